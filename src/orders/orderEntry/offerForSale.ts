import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import { numberOf } from '@/core/numbers';
import { request, type WebServiceResponse } from '@/core/request';
import type { OrderForm } from './form';

const institutional = 5;
/** The series in which institutions bid. */
const institutionalSeries = 'IS';

export async function GetOTSCutOffParams(form: OrderForm): Promise<void> {
  const fields = [
    [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    [constants.C_V_TAG_MKTSEGID, form.MarketSegmentId],
    [constants.C_V_TAG_SCRIPTOKEN, form.SelToken],
  ] as const;
  const answer = await request('trading', 'LoadOTSCutOffParams', fields, {
    signal: form.questions.newest('cutOff'),
  });
  if (answer?.reply) form.fn_GetOTSCutOffParams(answer.reply);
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
  if (!form.hasCutOff || !form.SelCutOff) return;
  // A booked bid was one at the cut-off price, unless the client has named another meanwhile.
  if (numberOf(form.SelPrice) === 0) OnSelCutOffChanges(form);
  else form.SelCutOff = false;
}

/** What a bid at the cut-off price is sent with; 0 for any other order, and where the offer doesn't say. */
export const cutOffPrice = ({
  hasCutOff,
  SelCutOff,
  IsSetPrice,
  SetPrice,
}: Pick<OrderForm, 'hasCutOff' | 'SelCutOff' | 'IsSetPrice' | 'SetPrice'>): number =>
  hasCutOff && SelCutOff && IsSetPrice === 1 ? SetPrice : 0;

/** A bid at the cut-off price names no price of its own. */
export function OnSelCutOffChanges(form: OrderForm): void {
  if (form.SelCutOff) form.SelPrice = undefined;
  form.IsAtMarket = false;
  form.hasPrice = !form.SelCutOff;
  form.IsPopulatePrice = false;
}
