import { Producttype } from '@environments/products';

export { Producttype };

/** The two products whose screens differ from the others'. */
export const ProductType = { BRANA: Producttype.BRANA, BRANA_20_30: Producttype.BRANA_20_30 } as const;
