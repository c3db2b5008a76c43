import { Validators } from '@angular/forms';
import { type ControlRule, type FormRules, WHOLE_WATTS } from '@shared/components/modal/own-form';

export const WEEKDAYS = ['monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday', 'sunday'];

export const LIMITS: FormRules = {
  controls: { peakShavingPower: WHOLE_WATTS, rechargePower: WHOLE_WATTS },
  relation: {
    holds: values => Number(values['peakShavingPower']) >= Number(values['rechargePower']),
    message: 'Edge.Index.Widgets.Peakshaving.relationError',
  },
};

const FREE: ControlRule = { keepsEntry: true };
const TIME = textLike(/^([0-1]?[0-9]|2[0-3]):[0-5][0-9]$/);
const DATE = textLike(/^(0[1-9]|[12][0-9]|3[01])[.](0[1-9]|1[012])[.](19|20)[0-9]{2}$/);

export const TIME_SLOT: FormRules = {
  ...LIMITS,
  controls: {
    ...LIMITS.controls,
    // For the storage, charging is negative. The user enters an amount.
    slowChargePower: { ...FREE, toField: properties => negated(properties['slowChargePower']), toWire: negated },
    slowChargeStartTime: TIME,
    startDate: DATE,
    startTime: TIME,
    endDate: FREE,
    endTime: TIME,
    ...Object.fromEntries(WEEKDAYS.map(day => [day, FREE])),
  },
};

function textLike(pattern: RegExp): ControlRule {
  return { ...FREE, validators: [Validators.required, Validators.pattern(pattern)], isCheckedOnlyWhenChanged: true };
}

function negated(power: unknown): number {
  return 0 - Number(power ?? 0);
}
