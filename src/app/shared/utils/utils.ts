/* The toolbox of the screens: `import * as Utils from '@shared/utils/utils'`. */
export * from './arithmetic';
export * from './deep-copy';
export * from './download';
export * from './energy';
export * from '@shared/format/value-texts';
