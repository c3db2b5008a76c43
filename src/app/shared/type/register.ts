/** Where another system writes the set-points of the storage over Modbus/TCP. `ChannelRegister[706]` gives the name. */
export enum ChannelRegister {
  SetActivePowerEquals = 706,
  SetReactivePowerEquals = 708,
  SetActivePowerLessOrEquals = 710,
  SetReactivePowerLessOrEquals = 712,
  SetActivePowerGreaterOrEquals = 714,
  SetReactivePowerGreaterOrEquals = 716,
}
