import * as tags from '@/core/constants';
import { AjaxCall, type WebServiceResponse } from '@/core/gateway';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { tagValues } from '@/core/records';
import type { OrderForm } from './form';

const institutional = 5;
/** The series in which institutions bid. */
const institutionalSeries = 'IS';

export function GetOTSCutOffParams(form: OrderForm): void {
  const request = tagValues([
    [tags.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    [tags.C_V_TAG_MKTSEGID, form.MarketSegmentId],
    [tags.C_V_TAG_SCRIPTOKEN, form.SelToken],
  ]);
  AjaxCall(
    Global.URL_TRADINGWCF,
    'LoadOTSCutOffParams',
    `${request}/${Global.User.QCToken}`,
    form.replies.only('cutOff', form.fn_GetOTSCutOffParams),
  );
}

export function fn_GetOTSCutOffParams(form: OrderForm, reply: WebServiceResponse): void {
  if (reply.ResponseStatus && reply.ResponseString) {
    const [cap, floor, set, lastClosing, cutOffAllowed, setPriceUsed] = reply.ResponseString.split('|');
    form.CapPrice = numberOf(cap);
    form.FloorPrice = numberOf(floor);
    form.SetPrice = numberOf(set);
    form.IsLastClosingPrice = numberOf(lastClosing);
    form.IsCutOffAllowed = numberOf(cutOffAllowed);
    form.IsSetPrice = numberOf(setPriceUsed);
  }
  const isInstitution = Number(Global.User.HarnCategory) === institutional;
  form.hasCutOff = form.IsCutOffAllowed === 1 && !isInstitution && form.SelSeries !== institutionalSeries;
  // A booked bid may be one at the cut-off price.
  if (form.hasCutOff && form.SelCutOff) OnSelCutOffChanges(form);
}

/** What a bid at the cut-off price is sent with; 0 for any other order, and where the offer doesn't say. */
export const cutOffPrice = ({ hasCutOff, SelCutOff, IsSetPrice, SetPrice }: OrderForm): number =>
  hasCutOff && SelCutOff && IsSetPrice === 1 ? SetPrice : 0;

/** A bid at the cut-off price names no price of its own. */
export function OnSelCutOffChanges(form: OrderForm): void {
  if (form.SelCutOff) form.SelPrice = undefined;
  form.hasPrice = !form.SelCutOff;
  form.IsPopulatePrice = false;
}
