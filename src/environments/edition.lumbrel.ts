export { LUMBREL as edition } from './edition';
