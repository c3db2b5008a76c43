import { inTime } from '@shared/connection/in-time';
import { GetModbusProtocolExportXlsxRequest } from '@shared/jsonrpc/component';
import { downloadXlsx } from '@shared/utils/download';
import type { ChangeReporter } from '@shared/service/change-reporter';
import type { Service } from '@shared/service/service';

/** Saves the registers of a Modbus interface of the open site as a spreadsheet, or tells why it can't. */
export async function getModbusProtocol(
  service: Service,
  reporter: ChangeReporter,
  componentId: string,
  type: 'tcp' | 'rtu',
): Promise<void> {
  const edge = await service.getCurrentEdge();
  try {
    const result = await inTime(edge.askComponent(service.websocket, componentId, new GetModbusProtocolExportXlsxRequest()));
    downloadXlsx({ result }, `Modbus-${type}-${edge.id}`);
  } catch (failure) {
    const words = service.translate.instant('Edge.Config.PROFILE.ERROR_DOWNLOADING_MODBUS_PROTOCOL');
    reporter.tellFailure(failure, reason => `${words}: ${reason}`);
  }
}
