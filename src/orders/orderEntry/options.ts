/*
 * Switches the form between more and fewer options, and shows in a popup the disclaimers that the
 * form already holds.
 */
import { Global } from '@/core/Global';
import { isBracket, type OrderForm } from './form';

export function ShowMoreOEOptions(form: OrderForm, operation: 'more' | 'less'): void {
  // True once the client has asked for less.
  form.ShowMoreLessFlag = operation === 'less';
}

export function ShowCOLDisclaimer({ COLDisclaimer }: OrderForm): void {
  Global.Popup.showAlert('Cancel On Logout', COLDisclaimer);
}

export function ShowMPDisclaimerMsg(form: OrderForm): void {
  // Any product but a bracket gets the margin plus title; fn_CheckForMarginPlus chooses the text
  // to match.
  Global.Popup.showAlert(isBracket(form) ? 'Bracket Order' : 'Margin Plus', form.MPDisclaimer);
}

export function ShowTrailingSLDisclaimerMsg({ TrailingSLDisclaimer }: OrderForm): void {
  Global.Popup.showAlert('Trailing SL', TrailingSLDisclaimer);
}

export function ShowProtPercDisclaimerMsg({ ProtPercDisclaimer }: OrderForm): void {
  Global.Popup.showAlert('Prot %', ProtPercDisclaimer);
}
