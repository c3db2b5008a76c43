import type { AbstractControl, ValidationErrors } from '@angular/forms';

const NUMBER = '(?:25[0-5]|2[0-4]\\d|[01]?\\d?\\d)';
const IP = new RegExp(`^${NUMBER}(?:\\.${NUMBER}){3}$`);
const SUBNETMASK = /^255(?:\.(?:0|128|192|224|240|248|252|254|255)){3}$/;

export function IpValidator(control: AbstractControl): ValidationErrors | null {
  return IP.test(String(control.value)) ? null : { ip: true };
}

export function SubnetmaskValidator(control: AbstractControl): ValidationErrors | null {
  return SUBNETMASK.test(String(control.value)) ? null : { subnetmask: true };
}
