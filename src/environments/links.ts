export const links = {};
export const PRODUCT_TYPES = (): null => null;
