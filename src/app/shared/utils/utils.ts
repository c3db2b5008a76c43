/* The toolbox of the screens: `import * as Utils from '.../utils/utils'`. */
export * from './arithmetic';
export * from './deep-copy';
export * from './download';
export * from './energy';
export * from './lists';
export * from './value-texts';
