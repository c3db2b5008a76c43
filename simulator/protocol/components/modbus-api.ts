/*
 * Exports the channels of _sum as a spreadsheet, two registers apart from 302 on, so the third
 * channel is at 306.
 */
import { spreadsheet } from '../documents.ts';
import { type EdgeMethod, forRole } from '../edge-method.ts';

export const MODBUS_API: Record<string, EdgeMethod> = {
  getModbusProtocolExportXlsx: forRole('guest', {}, ({ edge }) => ({
    payload: spreadsheet([
      ['Register', 'Kanal'],
      ...Object.keys(edge.readings.channelsOf('_sum')).map((id, index) => [302 + 2 * index, `_sum/${id}`]),
    ]),
  })),
};
