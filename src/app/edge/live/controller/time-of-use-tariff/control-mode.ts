/** Whether the storage may charge from the grid while prices are low, or only waits with its discharge. */
export enum ControlMode {
  CHARGE_CONSUMPTION = 'CHARGE_CONSUMPTION',
  DELAY_DISCHARGE = 'DELAY_DISCHARGE',
}
