import batteryChargingOutline from 'ionicons-svg/battery-charging-outline.svg' with { loader: 'text' };
import carOutline from 'ionicons-svg/car-outline.svg' with { loader: 'text' };
import cloudOutline from 'ionicons-svg/cloud-outline.svg' with { loader: 'text' };
import flaskOutline from 'ionicons-svg/flask-outline.svg' with { loader: 'text' };
import logInOutline from 'ionicons-svg/log-in-outline.svg' with { loader: 'text' };
import megaphoneOutline from 'ionicons-svg/megaphone-outline.svg' with { loader: 'text' };
import optionsOutline from 'ionicons-svg/options-outline.svg' with { loader: 'text' };
import radioButtonOffOutline from 'ionicons-svg/radio-button-off-outline.svg' with { loader: 'text' };
import repeatOutline from 'ionicons-svg/repeat-outline.svg' with { loader: 'text' };
import resizeOutline from 'ionicons-svg/resize-outline.svg' with { loader: 'text' };
import speedometerOutline from 'ionicons-svg/speedometer-outline.svg' with { loader: 'text' };
import statsChartOutline from 'ionicons-svg/stats-chart-outline.svg' with { loader: 'text' };
import swapHorizontalOutline from 'ionicons-svg/swap-horizontal-outline.svg' with { loader: 'text' };
import thermometerOutline from 'ionicons-svg/thermometer-outline.svg' with { loader: 'text' };

/** The icons of the categories in which factories and components are listed: `addIcons(CATEGORY_ICONS)`. */
export const CATEGORY_ICONS = {
  batteryChargingOutline,
  carOutline,
  cloudOutline,
  flaskOutline,
  logInOutline,
  megaphoneOutline,
  optionsOutline,
  radioButtonOffOutline,
  repeatOutline,
  resizeOutline,
  speedometerOutline,
  statsChartOutline,
  swapHorizontalOutline,
  thermometerOutline,
};
