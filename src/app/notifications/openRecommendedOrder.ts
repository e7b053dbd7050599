import {
  C_S_STATE_NAME_LOGIN,
  C_S_STATE_NAME_OE,
  C_V_RECOMMENDATION_PAGE,
  C_V_TAG_MKTSEGID,
  C_V_TAG_RECOID,
  C_V_TAG_RECOPRICE,
  C_V_TAG_SCRIPTOKEN,
  C_V_TAG_SI_TEMPLATEID,
} from '@/core/constants';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { AjaxCall, type OnReply } from '@/core/gateway';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { type Field, tagValues } from '@/core/records';
import { ViewGlobal } from '@/core/ViewGlobal';
import { orderOnScrip } from '@/trading/methods/orderOnScrip';
import { ConvertScripDetailStringToObj } from '@/trading/methods/scripDetails';
import type { RecommendedOrder } from './pressNotification';

/** Asks for the recommended scrip and hands it to order entry, or to the login first. */
export function openRecommendedOrder(order: RecommendedOrder): void {
  const [segmentId = '', token = ''] = order.scrip.split('$');
  GetScripInfo(
    segmentId,
    token,
    logged((reply) => fnScripInfoCallback(order, reply), 'fnScripInfoCallback', 'app'),
  );
}

function GetScripInfo(segmentId: string, token: string, onReply: OnReply): void {
  const template = tagValues([[C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId]]);
  const segment = tagValues([[C_V_TAG_MKTSEGID, segmentId]]);
  const scrip = tagValues([[C_V_TAG_SCRIPTOKEN, token]]);
  AjaxCall(Global.URL_TRADINGWCF, 'LoadScripDetailsForApp', `${template}|${segment}$${scrip}|`, onReply);
}

function fnScripInfoCallback(
  order: RecommendedOrder,
  { ResponseStatus, ResponseString }: Parameters<OnReply>[0],
) {
  if (!ResponseStatus || !ResponseString) return;
  const scrips = ResponseString.split('|')
    .filter((record) => record !== '')
    .map((record) => ConvertScripDetailStringToObj(record));
  const scrip = scrips.findLast((found) => found !== undefined);
  if (!scrip) return;
  ViewGlobal.SharedObject = handOver(order, scrip);
  const { State } = ViewGlobal;
  if (!Global.User.QCToken) State.go(C_S_STATE_NAME_LOGIN);
  // An order form on show would go on with the scrip that it has.
  else if (State.current.name === C_S_STATE_NAME_OE) State.reenter();
  else State.go(C_S_STATE_NAME_OE);
}

function handOver({ action, recoId, price }: RecommendedOrder, scrip: fn_Scrip): string {
  const order = orderOnScrip(action, scrip, {
    pageSource: C_V_RECOMMENDATION_PAGE,
    price: 0,
    quantity: 1,
    closePrice: 0,
  });
  const recommendation: Field[] = [];
  if (recoId) recommendation.push([C_V_TAG_RECOID, recoId]);
  if (recoId && Number(price)) recommendation.push([C_V_TAG_RECOPRICE, price]);
  return [order, ...recommendation.map((field) => tagValues([field]))].join('|');
}
