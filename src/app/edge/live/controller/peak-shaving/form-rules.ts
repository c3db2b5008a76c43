/*
 * Turns the fields of the peak shaving dialogs into rules by which a form checks and converts its
 * entries. The rules for a time slot extend those for the plain limits: they keep the same order
 * of the two powers and add dates, times, weekdays and a charging power. Validators judge one
 * field, while relations compare two.
 */
import { Validators } from '@angular/forms';
import { type FormRules, type Relation, WHOLE_WATTS } from '@shared/components/modal/own-form';
import type { ControlRule } from '@shared/components/modal/settings-form';

export const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

const LIMITS_IN_ORDER: Relation = {
  // Equal limits pass. A missing entry becomes NaN, which makes the comparison false.
  holds: values => Number(values['peakShavingPower']) >= Number(values['rechargePower']),
  message: 'Edge.Index.Widgets.Peakshaving.relationError',
};

export const LIMITS: FormRules = {
  controls: { peakShavingPower: WHOLE_WATTS, rechargePower: WHOLE_WATTS },
  relation: LIMITS_IN_ORDER,
};

const FREE: ControlRule = { keepsEntry: true };
/**
 * textLike is hoisted but reads FREE, so this has to stay below that constant.
 */
const TIME = textLike(/^([0-1]?[0-9]|2[0-3]):[0-5][0-9]$/);
/**
 * The lookahead refuses days that a month lacks, such as 30.02. or 31.04.
 */
const DATE_PATTERN = /^(?!3[01][.]02|31[.](?:0[469]|11))(0[1-9]|[12][0-9]|3[01])[.](0[1-9]|1[012])[.](19|20)[0-9]{2}$/;

const DATES_IN_ORDER: Relation = {
  holds({ startDate, endDate }) {
    const [start, end] = [startDate, endDate].map(String);
    // 24.12.2025 becomes 2025,12,24. As the parts have fixed widths, comparing such texts compares
    // the dates.
    const toSortable = (date: string) => date.split('.').reverse().join();
    // An empty or malformed date passes here, since the patterns of the two fields judge that.
    return ![start, end].every(date => DATE_PATTERN.test(date)) || toSortable(start) <= toSortable(end);
  },
  message: 'Edge.Index.Widgets.Peakshaving.END_BEFORE_START',
  ifChanged: ['startDate', 'endDate'],
};

export const TIME_SLOT: FormRules = {
  ...LIMITS,
  controls: {
    ...LIMITS.controls,
    // For the storage, charging is negative. The user enters an amount: with less than nothing it would discharge.
    slowChargePower: {
      ...FREE,
      validators: [Validators.min(0)],
      isCheckedOnlyWhenChanged: true,
      toField: properties => negated(properties['slowChargePower']),
      toWire: negated,
    },
    slowChargeStartTime: TIME,
    startDate: textLike(DATE_PATTERN),
    startTime: TIME,
    // Without one, the slot has no end.
    endDate: { ...FREE, validators: [Validators.pattern(DATE_PATTERN)], isCheckedOnlyWhenChanged: true },
    endTime: TIME,
    ...Object.fromEntries(WEEKDAYS.map(day => [day, FREE])),
  },
  relation: [LIMITS_IN_ORDER, DATES_IN_ORDER],
};

function textLike(pattern: RegExp): ControlRule {
  return { ...FREE, validators: [Validators.required, Validators.pattern(pattern)], isCheckedOnlyWhenChanged: true };
}

function negated(power: unknown): number {
  // Its own inverse, so it serves both directions: -500 becomes 500, and 500 becomes -500.
  // Subtracting keeps 0 as 0, where a minus sign would give -0.
  return 0 - Number(power ?? 0);
}
