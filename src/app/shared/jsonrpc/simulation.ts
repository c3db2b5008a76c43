import type { Value } from '@shared/type/value';
import { formatDate } from '@shared/utils/date-utils';
import { recordsIn } from '@shared/utils/records';
import { JsonrpcRequest } from './base';

/** What one size of the battery would have meant. */
export interface SimulationEntry {
  readonly numberOfModules?: Value;
  /** Wh */
  readonly capacity?: Value;
  /** W, in spite of its name */
  readonly kWPeak?: Value;
  /** kWh */
  readonly gridBuy?: Value;
  /** Cent */
  readonly gridBuyCosts?: Value;
}

export interface SimulationResult {
  /** The present system first, then the larger ones. */
  readonly simulationData: readonly SimulationEntry[];
  readonly charge: number;
  readonly discharge: number;
}

/** The price is a text, in cent per kWh. */
export class PossibleBatteryExtensionRequest extends JsonrpcRequest<
  { fromDate: string; toDate: string; electricityPrice: string },
  SimulationResult
> {
  static readonly METHOD = 'possibleBatteryCapacityExtension';
  constructor(from: Date, to: Date, electricityPrice: string) {
    const [fromDate, toDate] = [from, to].map(date => formatDate(date, 'yyyy-MM-dd'));
    super(PossibleBatteryExtensionRequest.METHOD, { fromDate, toDate, electricityPrice });
  }

  override readResult(result?: SimulationResult): SimulationResult {
    // All others are compared with the first.
    if (!Array.isArray(result?.simulationData) || result.simulationData[0] === null) {
      throw new Error('Simulation not available');
    }
    return { ...result, simulationData: recordsIn(result.simulationData) };
  }
}

/** Asks an Edge for the simulation that the inner request describes. */
export class SimulationRequest<R> extends JsonrpcRequest<{ payload: JsonrpcRequest<object, R> }, R> {
  static readonly METHOD = 'simulation';
  constructor(params: { payload: JsonrpcRequest<object, R> }) {
    super(SimulationRequest.METHOD, params);
  }

  override readResult(result: unknown): R {
    return this.params.payload.readResult(result);
  }
}
