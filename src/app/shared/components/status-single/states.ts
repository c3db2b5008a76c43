/** How a site or a component is, by the value of its channel "State". */
export const STATES = [
  { icon: 'checkmark-circle-outline', look: 'good', text: 'General.ok' },
  { icon: 'information-outline', look: 'good', text: 'General.info' },
  { icon: 'alert-outline', look: 'care', text: 'General.warning' },
  { icon: 'alert-outline', look: 'stop', text: 'General.fault' },
];
