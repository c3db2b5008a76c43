import {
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
  swapHorizontalOutline,
  thermometerOutline,
} from 'ionicons/icons';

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
  swapHorizontalOutline,
  thermometerOutline,
};
