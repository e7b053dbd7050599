/*
 * Feeds raw records, whose fields are mainly texts, to `GetContractInfo` and `GetSecurityInfo` and
 * compares the texts meant for display. Each case lays a few fields over a complete record and
 * varies the segment, since the same field is shown differently from one segment to another.
 * `toMatchObject` looks only at the fields listed, so a case says nothing about the others.
 */
import { describe, expect, it } from 'vitest';
import { GetContractInfo } from './contractInfo';
import { GetLifeTimeHighCaption, GetLifeTimeLowCaption, GetSecurityInfo } from './securityInfo';

/** 5 January 2021, 15:30. */
const moment = '1294327800';

/**
 * A commodity future, the base of the contract cases. `moment` counts seconds from the start of
 * 1980: 14980 days and 55800 seconds lead to 5 January 2021, 15:30.
 */
const contract = {
  sSecurityDesc: 'SILVER MINI',
  nToken: '2301',
  sAssetName: 'SILVER',
  nRegularLot: '5',
  sInstrumentName: 'FUTCOM',
  nPriceTick: '100',
  nDecimalLocator: '0',
  nMarketSegmentId: '16',
  nStrikePrice: '0',
  nPriceQuotFactor: '1',
  sPriceQuotUnit: 'KG',
  nMarginTypeIndicator: '1',
  nMarginMultiplier: '12.5',
  nIntrinsicValue: '1',
  nIssuePDate: moment,
  nIssueStartDate: moment,
  nIssueMaturityDate: moment,
  nExpiryDate: moment,
  nExerciseStartDate: moment,
  nExerciseEndDate: moment,
  nNoDeliveryStartDate: '0',
  nNoDeliveryEndDate: moment,
  sDeliveryUnit: 'D_-1_1',
  nPreExpiryMargin: '2',
  nSpecialCashLongMargin: '0',
  nSpecialCashShortMargin: '-1.0000',
  nAdditionalLongMargin: '1',
  nAdditionalShortMargin: '1',
  nExposureMarginAdditional: '5.5',
};
/**
 * The segment argument and the record's own `nMarketSegmentId` are separate inputs and may differ,
 * as 5 and 16 do in the first case.
 */
const info = (segment: number, fields: Record<string, unknown> = {}) =>
  GetContractInfo({ ...contract, ...fields }, segment);

describe('contract information', () => {
  it('shows a commodity future', () => {
    // Zero is a figure and -1 is none: the special margins "0" and "-1.0000" show as "0.00 %" and
    // "NA". The long total is then 2 + 0 = "2.00 %", while the short one lacks a part and is "NA".
    expect(info(5)).toMatchObject({
      ContractName: 'SILVER MINI',
      PriceTick: '1.00',
      Maturity: '05JAN2021',
      ExDate: '05JAN2021',
      nStrikePrice: '',
      PriceQuote: '1 KG',
      Margin: '12.50%',
      IPDate: '05JAN2021',
      ContractStartDate: '05JAN2021 15:30:00',
      ContractEndDate: '05JAN2021 15:30:00',
      TenderEndDate: '05JAN2021',
      DelStartDate: 'NA',
      showSettlementType: false,
      OLongMargin: '0.00 %',
      OShortMargin: 'NA',
      InLongMargin: '2.00 %',
      AppLongMargin: '2.00 %',
      AppShortMargin: 'NA',
      LotUnit: 'NA',
    });
  });

  it('shows an option on shares', () => {
    const option = { nMarketSegmentId: '2', sInstrumentName: 'OPTSTK', nStrikePrice: '150050' };
    // The strike 150050 is in hundredths and becomes "1500.5"; the intrinsic value 10000 becomes
    // "1.00".
    expect(info(2, { ...option, nIntrinsicValue: '10000', nMaxSingleTransactionValue: '-1' })).toMatchObject({
      nStrikePrice: '1500.5',
      ExMultiplier: '1.00',
      showSettlementType: true,
      SettlementType: 'Physical Delivery',
      MaxOrderValue: 'Unlimited',
      InLongMargin: 'NA',
    });
    // Segment 4 shows no start or tender dates although the record has them, and the delivery unit
    // "C" changes the settlement type.
    expect(info(4, { ...option, sDeliveryUnit: 'C' })).toMatchObject({
      SettlementType: 'Cash Settled',
      ContractStartDate: 'NA',
      TenderStartDate: 'NA',
      TenderEndDate: 'NA',
    });
  });

  it('shows a spot commodity without dates', () => {
    const spot = { sInstrumentName: 'COMDTY', nMarginMultiplier: '1250' };
    // Some blanks are empty and others a single space; the comparison is exact, so the two can't
    // be swapped.
    const blanks = {
      ExDate: '',
      ContractEndDate: '',
      TenderStartDate: ' ',
      DelStartDate: ' ',
      DelEndDate: ' ',
    };
    expect(info(7, spot)).toMatchObject({ ...blanks, IPDate: ' ', Margin: '12.50' });
    expect(info(5, spot)).toMatchObject({ ...blanks, IPDate: 'NA' });
    expect([info(18, spot), info(19, spot)].map(({ IPDate }) => IPDate)).toEqual(['NA', ' ']);
  });

  it('writes strikes in rupees by segment and instrument', () => {
    // The divisor depends on the record's segment and instrument: 1234500 / 10000 = 123.45,
    // 730000000 / 10000000 = 73.0000, and for the currency future 730000 / 100 = 7300. A strike of
    // "NA" gives an empty text.
    const strikes: [string, string, string, string][] = [
      ['1024', 'OPTCUR', '1234500', '123.45'],
      ['2048', 'OPTCUR', '730000000', '73.0000'],
      ['2048', 'FUTCUR', '730000', '7300'],
      ['4096', 'OPTSTK', '730000000', '73.0000'],
      ['2', 'OPTIDX', 'NA', ''],
    ];
    for (const [nMarketSegmentId, sInstrumentName, nStrikePrice, text] of strikes) {
      // The locator and the segment argument stay the same for all rows, so the differences come
      // from the row's own fields.
      const fields = { nMarketSegmentId, sInstrumentName, nStrikePrice, nDecimalLocator: '10000000' };
      expect(info(13, fields).nStrikePrice).toBe(text);
    }
  });

  it('adds up only figures that are given', () => {
    // In segment 7 the long total is 2 + 0 + 1 + 5.5 = 8.5, and it is a number, not a text with a
    // percent sign.
    expect(info(7)).toMatchObject({ AppLongMargin: 8.5, AppShortMargin: 'NA', ExMargin: '5.50 %' });
    // A missing part makes the whole total "NA"; it isn't counted as zero.
    expect(info(7, { nAdditionalLongMargin: undefined })).toMatchObject({
      AppLongMargin: 'NA',
      AddLongMargin: 'NA',
      AddPreMargin: '2.00 %',
    });
    // Segment 5 takes margins that arrive ready for display as they are, and an empty one becomes
    // "NA"; segment 4 below pays them no heed.
    const ready = { 'Initial Margin Long': '10.00 %', 'Total Margin Long': '' };
    expect(info(5, ready)).toMatchObject({
      InLongMargin: '10.00 %',
      InShortMargin: 'NA',
      AppLongMargin: 'NA',
    });
    expect(info(4, ready)).toMatchObject({ InLongMargin: 'NA' });
  });

  it('shows the rest of a record that lacks nearly everything', () => {
    expect(GetContractInfo({ sSecurityDesc: 'X', nIssueMaturityDate: '0' }, 5)).toMatchObject({
      ContractName: 'X',
      PriceTick: 'NA',
      Maturity: 'NA',
      PriceQuote: 'NA',
      Margin: 'NA',
      AppLongMargin: 'NA',
      NearMonthId: 'NA',
    });
  });

  it('shows no figure or date of -1', () => {
    // What -1 turns into depends on the field: a maximum value becomes "Unlimited", a maximum
    // quantity "NA", and a price quotation keeps just its unit.
    const fields = {
      nRegularLot: '-1',
      nPriceQuotFactor: '-1',
      nIntrinsicValue: '-1',
      nIssueStartDate: '-1',
      nMaxSingleTransactionQty: '-1.0000',
      nMaxSingleTransactionValue: '-1',
      'Initial Margin Long': '-1',
    };
    expect(info(7, fields)).toMatchObject({
      MarketLot: 'NA',
      PriceQuote: 'KG',
      ExMultiplier: 'NA',
      ContractStartDate: 'NA',
      MaxOrderQty: 'NA',
      MaxOrderValue: 'Unlimited',
      InLongMargin: 'NA',
    });
  });

  it('names the near and the far month', () => {
    // The far month has a symbol but no expiry, which is not enough for a name. The day in the
    // near month's name has no leading zero, unlike the dates elsewhere.
    const months = { NearMonthSymbol: 'SILVER', NearMonthExpiry: moment, FarMonthSymbol: 'SILVER' };
    expect(info(5, months)).toMatchObject({ NearMonthId: 'SILVER 5JAN2021', FarMonthId: 'NA' });
  });
});

describe('security information', () => {
  const security = {
    sISINCode: 'INE062A01020',
    nPriceTick: '5',
    nIssuedCapital: '1234567.891',
    nFaceValue: '1050.75',
    nFreezePercent: '2000',
    nMarginMultiplier: '',
    SPOS: 12,
    SPOSTYPE: ' 12 ',
    nPriceQuotFactor: '0',
    nBookClosureStartDate: '0',
    nBookClosureEndDate: moment,
    nExDate: moment,
    sRemarks: 'DIVIDEND',
  };

  it('shows a share', () => {
    // The tick of 5 becomes 0.05 and the freeze of 2000 becomes 20.00%, but the issued capital is
    // only grouped. The face value 10.5075 shows as "10.50", so it is cut, not rounded.
    expect(GetSecurityInfo({ ...security }, 1)).toMatchObject({
      ISIN: 'INE062A01020',
      PriceTick: '0.05',
      IssuedCapital: '12,34,567.89',
      FaceValue: '10.50',
      QtyFreeze: '20.00%',
      Margin: '',
      SPOS: 'Yes',
      CallAuction: 'YES',
      StartDate: 'NA',
      EndDate: '05JAN2021',
      ExDate: '05JAN2021',
      Purpose: 'DIVIDEND',
    });
  });

  it('shows no figure or date of -1', () => {
    const names = ['nRegularLot', 'nPriceTick', 'nIssuedCapital', 'nFaceValue', 'nFreezePercent', 'nExDate'];
    const info = GetSecurityInfo(
      { ...security, ...Object.fromEntries(names.map((name) => [name, '-1'])) },
      1,
    );
    const { MarketLot, PriceTick, IssuedCapital, FaceValue, QtyFreeze, ExDate } = info;
    // Keeps the order of `names`, so a failing position points to its field.
    const shown = [MarketLot, PriceTick, IssuedCapital, FaceValue, QtyFreeze, ExDate];
    expect(shown).toEqual(names.map(() => 'NA'));
  });

  it('follows the segment and the pre-open flags', () => {
    expect(GetSecurityInfo({ ...security }, 9)).toMatchObject({ StartDate: '', EndDate: '' });
    // The type "0" gives "No" although `SPOS` is still 12, and in this segment the remark isn't
    // shown as a purpose.
    expect(GetSecurityInfo({ ...security, SPOSTYPE: '0' }, 15)).toMatchObject({
      SPOS: 'No',
      CallAuction: 'No',
      Purpose: '',
    });
    // Segment ids may come as numbers or as texts.
    expect([1, '17', 2, 16].map(GetLifeTimeHighCaption)).toEqual(['52W H', '52W H', 'LT H', 'LT H']);
    expect(GetLifeTimeLowCaption(33)).toBe('52W L');
  });
});
