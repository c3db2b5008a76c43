/** The products, as the Backend writes them. Sites of other products exist: their text matches none of these. */
export enum Producttype {
  BRANA_6 = 'brana-6',
  /** First generation of the Brana 10. */
  BRANA = 'brana',
  /** Second generation. */
  BRANA_10 = 'brana-10',
  /** What Brana 20 and 30 were called before they had names of their own. */
  BRANA_20_30 = 'Brana 20 & 30',
  BRANA_15 = 'brana-15',
  BRANA_20 = 'brana-20',
  BRANA_30 = 'brana-30',
  MAXIL_30 = 'Maxil 30-Serie',
  MAXIL_50 = 'Maxil 50-Serie',
  MAXIL_40_45 = 'MAXIL 40-45',
  MAXIL_92 = 'maxil-92',
  MAXIL_92_CLUSTER = 'maxil-92-cluster',
  MAXIL_92_CLUSTER_SLAVE = 'maxil-92-cluster-slave',
  GRAVOR_S = 'Gravor S',
  GRAVOR_M = 'Gravor M',
  GRAVOR_L = 'Gravor L',
}

export interface Product {
  /** In the filter of the list of sites, which leaves out those without a name. */
  readonly name: string | null;
  readonly family: 'Brana' | 'Maxil' | 'Gravor';
  /** Whether the service assistant of its family knows it. */
  readonly hasAssistant: boolean;
  /** The texts that tell how its unit is restarted. Without own ones it is told in general. */
  readonly restart: 'BRANA_10' | 'BRANA_20_30' | null;
}

const BRANA = { family: 'Brana', hasAssistant: true, restart: 'BRANA_20_30' } as const;
const MAXIL = { family: 'Maxil', hasAssistant: true, restart: null } as const;
const GRAVOR = { family: 'Gravor', hasAssistant: false, restart: null } as const;

/** In the order of the filter. */
export const PRODUCTS: Record<Producttype, Product> = {
  [Producttype.BRANA_6]: { ...BRANA, name: 'Brana 6' },
  [Producttype.BRANA]: { ...BRANA, name: 'Brana 10', restart: 'BRANA_10' },
  [Producttype.BRANA_10]: { ...BRANA, name: 'Brana 10 (Gen2)' },
  [Producttype.BRANA_20_30]: { ...BRANA, name: 'Brana 20 & 30' },
  [Producttype.BRANA_15]: { ...BRANA, name: 'Brana 15' },
  [Producttype.BRANA_20]: { ...BRANA, name: 'Brana 20' },
  [Producttype.BRANA_30]: { ...BRANA, name: 'Brana 30' },
  [Producttype.MAXIL_30]: { ...MAXIL, name: 'Maxil 30' },
  [Producttype.MAXIL_50]: { ...MAXIL, name: 'Maxil 50' },
  [Producttype.MAXIL_40_45]: { ...MAXIL, name: null },
  [Producttype.MAXIL_92]: { ...MAXIL, name: 'Maxil 92', hasAssistant: false },
  [Producttype.MAXIL_92_CLUSTER]: { ...MAXIL, name: 'Maxil 92 Cluster', hasAssistant: false },
  [Producttype.MAXIL_92_CLUSTER_SLAVE]: { ...MAXIL, name: 'Maxil 92 Cluster Slave', hasAssistant: false },
  [Producttype.GRAVOR_S]: { ...GRAVOR, name: 'Gravor S' },
  [Producttype.GRAVOR_M]: { ...GRAVOR, name: 'Gravor M' },
  [Producttype.GRAVOR_L]: { ...GRAVOR, name: 'Gravor L', hasAssistant: true },
};

export function productOf(producttype: string): Product | undefined {
  return Object.hasOwn(PRODUCTS, producttype) ? PRODUCTS[producttype as Producttype] : undefined;
}
