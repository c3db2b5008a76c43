/** The products, as the Backend writes them. Sites of other products exist: their text matches none of these. */
export enum Producttype {
  /** First generation of the Brana 10. */
  BRANA = 'brana',
  BRANA_6 = 'brana-6',
  /** Second generation. */
  BRANA_10 = 'brana-10',
  BRANA_15 = 'brana-15',
  BRANA_20 = 'brana-20',
  BRANA_30 = 'brana-30',
  /** What Brana 20 and 30 were called before they had names of their own. */
  BRANA_20_30 = 'Brana 20 & 30',
  MAXIL_30 = 'Maxil 30-Serie',
  MAXIL_50 = 'Maxil 50-Serie',
  MAXIL_40_45 = 'MAXIL 40-45',
  GRAVOR_L = 'Gravor L',
}

/** The two products whose screens differ from the others'. */
export const ProductType = { BRANA: Producttype.BRANA, BRANA_20_30: Producttype.BRANA_20_30 } as const;
