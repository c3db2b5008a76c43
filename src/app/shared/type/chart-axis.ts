/** What a chart's axis measures: decides its title, scale and unit. */
export enum YAxisType {
  CURRENCY,
  CURRENT,
  ENERGY,
  LEVEL,
  NONE,
  PERCENTAGE,
  POWER,
  REACTIVE,
  RELAY,
  TIME,
  VOLTAGE,
  HEAT_PUMP,
  HEATING_ELEMENT,
}

export enum ChartAxis {
  LEFT = 'left',
  RIGHT = 'right',
  RIGHT_2 = 'right2',
}
