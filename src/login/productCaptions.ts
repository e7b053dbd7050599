import type { fn_Constants } from '@/core/constants/fn_Constants';
import { Global } from '@/core/Global';
import { logged } from '@/core/logFailures';
import { ViewGlobal } from '@/core/ViewGlobal';

type Caption = Extract<keyof fn_Constants, `C_S_PRODUCTTYPE_${string}`>;

/** Products by the names that the server knows them by. */
const captions: Record<string, Caption | undefined> = {
  MARGIN: 'C_S_PRODUCTTYPE_MARGIN_TEXT',
  DELIVERY: 'C_S_PRODUCTTYPE_DELIVERY_TEXT',
  MTF: 'C_S_PRODUCTTYPE_MTF_TEXT',
  MARGINPLUS: 'C_S_PRODUCTTYPE_MP_TEXT',
  PTST: 'C_S_PRODUCTTYPE_PTST_TEXT',
  INTRADAY: 'C_S_PRODUCTTYPE_INTRADAY_TEXT',
  CARRYFORWARD: 'C_S_PRODUCTTYPE_CARRYFORWARD_TEXT',
  'AMO MARGIN': 'C_S_PRODUCTTYPE_AMO_MARGIN_TEXT',
  'AMO DELIVERY': 'C_S_PRODUCTTYPE_AMO_DELIVERY_TEXT',
  'AMO INTRADAY': 'C_S_PRODUCTTYPE_AMO_INTRADAY_TEXT',
  'AMO CARRYFORWARD': 'C_S_PRODUCTTYPE_AMO_CARRYFORWARD_TEXT',
  OFS: 'C_S_PRODUCTTYPE_OFS_TXT',
  'BRACKET ORDER': 'C_S_PRODUCTTYPE_BRACKET_ORDER_TXT',
};

/** Takes over what the broker calls its products: "NAME:caption" joined by ";". */
export function fn_UpdateProductType(text: string): void {
  for (const entry of text.split(';')) {
    const [name = '', caption] = entry.split(':').map((part) => part.trim());
    const constant = captions[name];
    if (!constant || !caption) continue;
    Global.Constants[constant] = caption;
    Global.dcProductTypeOldNewName.Add(name, caption);
  }
}

/**
 * Takes over how long good-till-date orders may stand ("days at most$days at first$validity"), and in which
 * segments each product allows them ("product:segment$segment" joined by ",").
 */
export const fn_SetGTDConfigDetails = logged(
  (settings: string, segments: string): void => {
    const constants = Global.Constants;
    if (settings) {
      const [longest, preselected, validity] = settings.split('$');
      constants.C_S_GTD_MAX_DAYS = longest || constants.C_S_GTD_MAX_DAYS;
      constants.C_S_GTD_DEFAULT_DAYS = preselected || constants.C_S_GTD_DEFAULT_DAYS;
      constants.C_S_VALUE_EQUITY_GTD = validity || constants.C_S_VALUE_EQUITY_GTD;
      constants.C_S_GTD_ALLOWED = '1';
    }
    for (const entry of segments ? segments.split(',') : []) {
      const [product = '', allowed = ''] = entry.split(':');
      ViewGlobal.ProductWiseGTDAllowed.Add(product, allowed);
    }
  },
  'fn_SetGTDConfigDetails',
  'com_Login',
);
