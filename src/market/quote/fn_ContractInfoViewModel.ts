import * as tags from '@/core/constants';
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
    const isShareOfMsx = Number(ScripDet.MktSegId) === tags.C_V_MSX_CASH && InstrumentName === 'EQUITIES';
    return [
      [tags.C_V_TAG_MKTSEGID, mappedSegmentIdOnWire(ScripDet.MktSegId)],
      [tags.C_V_TAG_SCRIPTOKEN, ScripDet.Token || '0'],
      [tags.C_V_TAG_SYMBOL, Symbol],
      [tags.C_V_TAG_EXPIRYDATE, ExpiryDate],
      [tags.C_V_TAG_INSTRUMENTNAME, isShareOfMsx ? 'EQUITY' : InstrumentName],
      [tags.C_V_TAG_STRIKEPRICE, StrikePrice],
      [tags.C_V_TAG_OPTIONTYPE, OptionType],
      [tags.C_V_TAG_DECIMALLOCATOR, DecimalLocator || '100'],
      [tags.C_V_TAG_SI_TEMPLATEID, Global.User.SITemplateId],
    ];
  }

  protected read(record: DetailRecord) {
    return GetContractInfo(record, Number(this.scrip.ScripDet.MktSegId));
  }
}
