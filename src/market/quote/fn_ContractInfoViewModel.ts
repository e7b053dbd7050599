/*
 * Supplies the request and the reader with which ScripInformation.DisplayDetails loads the
 * particulars of a contract. The base class calls fields for each question and read for its reply,
 * and keeps the state and the details itself.
 */
import * as constants from '@/core/constants';
import { Global } from '@/core/Global';
import type { Field } from '@/core/records';
import { GetContractInfo } from '@/trading/methods/contractInfo';
import type { DetailRecord } from '@/trading/methods/detailRecord';
import { mappedSegmentIdOnWire } from '@/trading/methods/segments';
import { ScripInformation } from './ScripInformation';

/** What is known of a future, an option or a commodity. */
export class fn_ContractInfoViewModel extends ScripInformation<
  ReturnType<typeof GetContractInfo<DetailRecord>>
> {
  protected readonly method = 'GetContractInfoForApp';

  protected fields(): Field[] {
    const { ScripDet, Symbol, ExpiryDate, InstrumentName, StrikePrice, OptionType, DecimalLocator } =
      this.scrip;
    // Shares of this exchange come here too, as fn_BestFiveModel doesn't count the segment among
    // its share segments; for them "EQUITIES" goes out as "EQUITY".
    const isShareOfMsx =
      Number(ScripDet.MktSegId) === constants.C_V_MSX_CASH && InstrumentName === 'EQUITIES';
    // An empty token is sent as "0" and an empty locator as "100".
    return [
      [constants.C_V_TAG_MKTSEGID, mappedSegmentIdOnWire(ScripDet.MktSegId)],
      [constants.C_V_TAG_SCRIPTOKEN, ScripDet.Token || '0'],
      [constants.C_V_TAG_SYMBOL, Symbol],
      [constants.C_V_TAG_EXPIRYDATE, ExpiryDate],
      [constants.C_V_TAG_INSTRUMENTNAME, isShareOfMsx ? 'EQUITY' : InstrumentName],
      [constants.C_V_TAG_STRIKEPRICE, StrikePrice],
      [constants.C_V_TAG_OPTIONTYPE, OptionType],
      [constants.C_V_TAG_DECIMALLOCATOR, DecimalLocator || '100'],
      [constants.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ];
  }

  protected read(record: DetailRecord) {
    return GetContractInfo(record, Number(this.scrip.ScripDet.MktSegId));
  }
}
