/*
 * Rebuilds the state of the assistant from the store: first the site, then the model with its
 * answers, then the step. Each depends on the one before, so without a readable site neither model
 * nor step is used.
 */
import type { Translate } from '@shared/type/translate';
import type { AbstractIbn } from './abstract-ibn';
import type { SystemId } from './enums';
import { GeneralIbn } from './general-ibn';
import { store } from './store';
import { System } from './system';

/** Where the installation of this window stands. What can't be understood of it means: from the beginning. */
export function resume(translate: Translate): { ibn: AbstractIbn; edgeId?: string; index: number } {
  const edgeId = store.readRecord<{ id: string }>('edge')?.id;
  const ibn = edgeId ? restoreModel(translate) : undefined;
  if (!ibn) {
    return { ibn: new GeneralIbn(translate), index: 0 };
  }
  // A missing index becomes 0 through Number(null), and text that is no number becomes NaN, which
  // the range check turns into 0.
  const index = Number(store.read('viewIndex'));
  // An index equal to views.length would end the assistant, so the last valid one is one less.
  const lastIndex = ibn instanceof GeneralIbn ? ibn.indexOfChoice : ibn.views.length - 1;
  return { ibn, edgeId, index: Number.isInteger(index) && index >= 0 && index <= lastIndex ? index : 0 };
}

/**
 * No stored model is a normal state and gives the general one. Undefined means that something is
 * stored but can't be used.
 */
function restoreModel(translate: Translate): AbstractIbn | undefined {
  if (store.read('ibn') === null) {
    return new GeneralIbn(translate);
  }
  const { systemId, ...answers } = store.readRecord<{ systemId: SystemId }>('ibn') ?? {};
  const ibn = systemId ? System.getSystemObjectFromSystemId(systemId, translate) : undefined;
  // Stored answers replace the model's defaults one by one at the top level. Answers that were not
  // stored keep their default.
  Object.assign(ibn?.answers ?? {}, answers);
  return ibn;
}

export function progressOf(index: number, { views, answers }: AbstractIbn) {
  const step = index + 1;
  // The third of five views gives 2 / 4 = 0.5 and the numbers 3 and 5. The lower bound of 1 avoids
  // 0 / 0 with a single view.
  return {
    value: index / Math.max(views.length - 1, 1),
    text: answers.showViewCount ? 'INSTALLATION.STEP_FROM_TO' : 'INSTALLATION.STEP_TO',
    numbers: { number: step, from: step, to: views.length },
  };
}
