/*
 * Runs fourteen sample scrips through the two ways of wording a scrip, the coded line and the
 * inquiry line, and checks the texts letter by letter. Each row pairs a segment id with one of the
 * fixtures, so one contract can be tried under several exchanges. A separate test looks at the
 * requests that go out for expiry dates and strike prices.
 */
import { expect, it } from 'vitest';
import { startWithFakeServices } from '@/testing/fakeServices';
import { WWTradingMethods } from '../WWTradingMethods';
import { ConvertToMappedSegmentMobile } from './scripCodes';
import { FormatScripDescMktInquiry } from './scripInquiry';
import { GetExpiryDatesAndoptionType, GetStrikePriceForSymbol } from './contractTerms';

const share = { Symbol: 'SBIN', Series: 'EQ', InstrumentName: 'EQUITIES' };
const future = { Symbol: 'NIFTY', InstrumentName: 'FUTIDX', ExpiryDate: '25OCT2018' };
/**
 * The strike is a whole number of hundredths: the coded line prints 1000000 as it stands, while
 * the inquiry line shows 10000.00.
 */
const option = { ...future, InstrumentName: 'OPTIDX', StrikePrice: '1000000', OptionType: 'CE' };
const dollar = { Symbol: 'USDINR', InstrumentName: 'FUTCUR', ExpiryDate: '19OCT2018' };
/**
 * This strike has its decimal point already, so both wordings keep 73.0000.
 */
const dollarOption = { ...dollar, InstrumentName: 'OPTCUR', StrikePrice: '73.0000', OptionType: 'PE' };
const gold = { Symbol: 'GOLD', InstrumentName: 'FUTCOM', ExpiryDate: '05DEC2018' };
const goldSpot = { Symbol: 'GOLD', InstrumentName: 'SPOT', Series: 'A' };
const soy = { Symbol: 'SOY', InstrumentName: 'COMDTY', ExpiryDate: '20DEC2018' };

// A fifth text is needed just where `WWTradingMethods` words the inquiry differently, as for
// segments 7 and 20; elsewhere it defaults to the fourth.
it.each([
  [1, share, 'N E EQ SBIN', 'SBIN EQ'],
  [2, future, 'N F IDX NIFTY 25OCT2018', 'NIFTY 25OCT2018'],
  [4, option, 'B O IDX NIFTY 25OCT2018 1000000 CE', 'NIFTY 25OCT2018 10000.00 CE'],
  [5, gold, 'MCX F GOLD 05DEC2018', 'GOLD 05DEC2018'],
  [6, goldSpot, 'MCX SPOT GOLD', 'GOLD A'],
  [7, soy, 'NDX F SOY 20DEC2018', 'SOY', 'SOY 20DEC2018'],
  [9, { ...gold, InstrumentName: 'SPTCOM' }, 'NSL SCOM GOLD 05DEC2018', 'GOLD'],
  [10, { ...goldSpot, InstrumentName: 'COM' }, 'NSL COM GOLD', 'GOLD'],
  [11, dollar, 'MCXSX F USDINR 19OCT2018', 'USDINR 19OCT2018'],
  [2048, dollarOption, 'NSECDS O CUR USDINR 19OCT2018 73.0000 PE', 'OPTCUR USDINR 19OCT2018 73.0000 PE'],
  [14, { Symbol: 'USDINR', InstrumentName: 'UNDCUR' }, 'NSECDS CUR USDINR', 'USDINR'],
  [19, gold, 'NSECOMM F COM GOLD 05DEC2018', 'GOLD 05DEC2018'],
  [20, goldSpot, 'A GOLD', 'NSECOMM SPOT GOLD', 'GOLD A'],
  [99, share, 'EQ SBIN', 'NSECOMM EQUITIES SBIN'],
])('in segment %s %o is "%s", in inquiries "%s"', (MktSegId, fields, coded, inquiry, onChannel = inquiry) => {
  // The fields of the row are spread last, so a fixture's own option type replaces "NA". The
  // exchange name shows up in the inquiries of segments 20 and 99, but never in a coded line,
  // which takes its exchange from the segment.
  const scrip = { ScripDet: { MktSegId }, ExchangeName: 'NSECOMM', OptionType: 'NA', ...fields };
  expect(ConvertToMappedSegmentMobile(scrip)).toBe(coded);
  expect(FormatScripDescMktInquiry(scrip)).toBe(inquiry);
  expect(WWTradingMethods.FormatScripDescMktInquiry(scrip)).toBe(onChannel);
});

it('asks for the terms of a symbol without a session', () => {
  const services = startWithFakeServices();
  // The callbacks are empty because the test reads what was sent, not what is answered.
  GetExpiryDatesAndoptionType(2, 'OPTIDX', 'NIFTY', () => {});
  GetStrikePriceForSymbol(2, 'OPTIDX', 'NIFTY', '25OCT2018', () => {});
  expect(services.sent('LoadScripExpDateNOptionTypeForApp')).toEqual(['5015=HTML5|1=2|43=OPTIDX|31=NIFTY']);
  expect(services.sent('LoadScripStrikePriceForApp')).toEqual([
    '5015=HTML5|1=2|43=OPTIDX|31=NIFTY|33=25OCT2018',
  ]);
});
