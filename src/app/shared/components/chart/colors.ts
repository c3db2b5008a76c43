const RED = 'rgb(255,98,63)';
const GREEN = 'rgb(14,190,84)';
const YELLOW = 'rgb(255,206,0)';

export const Colors = {
  BLUE: 'rgb(54,174,209)',
  RED,
  GREEN,
  YELLOW,
  ORANGE: 'rgb(234,147,45)',
  PURPLE: 'rgb(91,92,214)',
  BLUE_GREY: 'rgb(77,106,130)',
  DARK_GREY: 'rgb(169,169,169)',
  GREY: 'rgb(189,189,189)',
  /** Spread into a dataset: on white, the silver of the dark theme could hardly be seen. */
  STATE_OF_CHARGE: { color: 'rgb(131,141,153)', darkColor: 'rgb(189,195,199)' },
  SHADES_OF_RED: [RED, 'rgb(204,78,50)', 'rgb(153,59,38)', 'rgb(102,39,25)', 'rgb(51,20,13)'],
  SHADES_OF_GREEN: [GREEN, 'rgb(11,152,67)', 'rgb(8,114,50)', 'rgb(6,76,34)', 'rgb(3,38,17)'],
  SHADES_OF_YELLOW: [YELLOW, 'rgb(204,165,0)', 'rgb(153,124,0)', 'rgb(102,82,0)', 'rgb(255,221,77)'],
  /** L1, L2, L3 */
  PHASES: ['rgb(255,127,80)', 'rgb(91,92,214)', 'rgb(128,128,0)'],
} as const;
