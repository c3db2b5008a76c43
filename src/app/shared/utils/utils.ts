/* The toolbox of the screens: `import * as Utils from '@shared/utils/utils'`. */
export * from './arithmetic';
export { compareArraysSafely, isDataEmpty, isLastElement, matchAll, shuffleArray } from './array-utils';
export * from './deep-copy';
export * from './download';
export * from './energy';
export { isArrayExistingInSource } from './object-utils';
export * from './storage-segment';
export * from '@shared/format/value-texts';
