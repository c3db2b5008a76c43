import type { EdgePlan } from '../edge.ts';
import { BASE, component, record } from '../plans.ts';

/** A large roof, a large household and a small battery: more modules would pay. */
export const ANALYSIS_SITE: EdgePlan = {
  habit: 'family',
  mean: 1_500,
  record: record('Familie Winter', 'brana', { firstSetupProtocol: '2023-05-01' }),
  components: {
    ...BASE,
    meter0: component('GoodWe.Grid-Meter', 'Netzzähler', { type: 'GRID' }),
    charger0: component('GoodWe.Charger.Two-String', 'Dach'),
    ess0: component('Ess.Generic.ManagedSymmetric', 'Batteriespeicher'),
  },
  sizes: { charger0: { power: 15_000 }, ess0: { power: 5_600, capacity: 14_000 } },
};
