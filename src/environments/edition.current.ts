// The build puts another edition's file in this one's place.
export { TIRVANE as edition } from './edition';
