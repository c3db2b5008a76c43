export { ARDENIX as edition } from './edition';
