/*
 * Pins down how raw scrip fields are cleaned and how the same scrip reads in watch lists, in the
 * header, in running text and in order messages. The cases share a few sample contracts, which the
 * scrip helper turns into full objects. The last group goes the other way and reads a scrip from
 * the server's text. Blanks and empty parts are compared exactly, so a change of spacing fails
 * here.
 */
import { beforeEach, describe, expect, it } from 'vitest';
import { fn_Scrip } from '@/core/fn_Scrip';
import { type FakeServices, startWithFakeServices } from '@/testing/fakeServices';
import { WWTradingMethods } from '../WWTradingMethods';
import { ConvertScripDetailStringToObj } from './scripDetails';
import { FormatScripDescForMW, GetScripDescForMW } from './scripDescriptions';
import { FormatScripDisplayName, FormatScripDisplayNameForMultiLeg, fullNameOf } from './scripDisplay';
import { GetExchangeName } from './segments';
import { GetExpiryDate, GetInstrName, GetOptionType, GetSeries, GetStrikePrice } from './scripFields';

let services: FakeServices;
// New services for each test keep the count of logged errors from carrying over.
beforeEach(() => void (services = startWithFakeServices()));

describe('fields of a scrip', () => {
  it('have one form for every source', () => {
    expect(GetInstrName('', 1)).toBe('EQUITIES');
    expect(GetInstrName(' futidx ', 2)).toBe('FUTIDX');
    // The segment comes as a number or as text, and decides whether COM stays or turns into SPOT.
    expect([GetInstrName('COM', 257), GetInstrName('COM', '16')]).toEqual(['COM', 'SPOT']);
    // On 512, the mapped id of segment 15, the instrument is replaced whatever it says.
    expect(GetInstrName('FUTSTK', 512)).toBe('EQUITIES');
    // Blanks around a series go, while XX and a missing series both become NA.
    expect([GetSeries(' EQ ', 1), GetSeries('XX', 1), GetSeries(undefined, 1)]).toEqual(['EQ', 'NA', 'NA']);
    // BE turns into EQ on 257, the mapped NSEL spot id. Case is kept, so "be" is not made into
    // capitals.
    expect([GetSeries('BE', '257'), GetSeries('be', 1)]).toEqual(['EQ', 'be']);
    expect([GetOptionType(' CE '), GetOptionType('XX')]).toEqual(['CE', 'NA']);
    // A date comes back in capitals. 01Jan1980 in mixed case counts as no expiry, yet the same
    // date in capitals is kept as it is.
    const expiries = ['25Oct2018', '01Jan1980', '0', ' 01jan2020', '01JAN1980', undefined];
    expect(expiries.map((text) => GetExpiryDate(text, 2, 'FUTIDX'))).toEqual([
      '25OCT2018',
      'NA',
      'NA',
      'NA',
      '01JAN1980',
      'NA',
    ]);
    // On one segment the instrument decides: SPTCOM loses the date and FUTCOM keeps it.
    expect(GetExpiryDate('25OCT2018', 256, 'SPTCOM')).toBe('NA');
    expect(GetExpiryDate('25OCT2018', 256, 'FUTCOM')).toBe('25OCT2018');
    expect(GetExpiryDate('25OCT2018', 512, 'EQUITIES')).toBe('NA');
  });

  // A strike with a decimal point is already scaled and stays 10000.00, while 1000000 is divided
  // by its locator of 100. Segment 1024 gives 73.0000 from 730000 despite a locator of 100, so the
  // divisor there is 10000. Without segment and locator the divisor is 100. Zero, -1 and NA all
  // mean no strike.
  it.each([
    ['0.00', 2, 'OPTIDX', '100', 'NA'],
    ['-1', 2, 'OPTIDX', '100', 'NA'],
    ['NA', 2, 'OPTIDX', '100', 'NA'],
    ['10000.00', 2, 'OPTIDX', '100', '10000.00'],
    ['1000000', 2, 'OPTIDX', '100', '10000.00'],
    ['730000000', 2048, 'OPTCUR', '10000000', '73.0000'],
    ['730000', 1024, 'OPTCUR', '100', '73.0000'],
    ['730000000', undefined, undefined, undefined, '7300000.00'],
  ])('strike %s in segment %s for %s with locator %s is %s', (raw, segment, instrument, locator, strike) => {
    expect(GetStrikePrice(raw, segment, instrument, locator)).toBe(strike);
  });
});

/**
 * Unset fields start as NA, and the given ones follow so that they win. The exchange name is
 * derived from the segment, so a row need not repeat it.
 */
function scrip(MktSegId: number, fields: Partial<fn_Scrip>): fn_Scrip {
  const made = Object.assign(new fn_Scrip(), {
    Series: 'NA',
    ExpiryDate: 'NA',
    StrikePrice: 'NA',
    OptionType: 'NA',
    ExchangeName: GetExchangeName(MktSegId),
    ...fields,
  });
  // The segment id sits in the nested ScripDet, which the flat assignment above doesn't reach.
  made.ScripDet.MktSegId = MktSegId;
  return made;
}

const share = {
  Symbol: 'SBIN',
  Series: 'EQ',
  InstrumentName: 'EQUITIES',
  SecurityDesc: 'STATE BANK OF INDIA',
};
const future = { Symbol: 'NIFTY', InstrumentName: 'FUTIDX', ExpiryDate: '25OCT2018' };
const option = { ...future, InstrumentName: 'OPTIDX', StrikePrice: '10000.00', OptionType: 'CE' };
const currencyOption = {
  Symbol: 'USDINR',
  InstrumentName: 'OPTCUR',
  ExpiryDate: '19OCT2018',
  StrikePrice: '73.0000',
  OptionType: 'PE',
};
const silver = { Symbol: 'SILVER', InstrumentName: 'FUTCOM', ExpiryDate: '05DEC2018' };

/** Each blank reads as a middle dot here, since every empty part leaves one. */
it.each([
  [1, share, 'SBIN·STATE·BANK·OF·INDIA····EQ·NSE', 'SBIN····EQ·NSE'],
  [2, future, 'NIFTY··25OCT2018····NSE', 'NIFTY·25OCT2018····NSE'],
  [2, option, 'NIFTY··25OCT2018·10000.00·CE··NSE', 'NIFTY·25OCT2018·10000.00·CE··NSE'],
  [13, currencyOption, 'USDINR··19OCT2018·73.0000·PE··CUR·NSECDS', 'USDINR·19OCT2018·73.0000·PE··CUR·NSECDS'],
  [5, silver, 'SILVER··05DEC2018····COM·MCX', 'SILVER·05DEC2018····COM·MCX'],
  [18, silver, 'SILVER··05DEC2018····COM·BSECOMM', 'SILVER·05DEC2018····COM·BSECOMM'],
  [19, silver, 'SILVER··05DEC2018····COM·NSE·COMM', 'SILVER·05DEC2018····NSECOMM'],
  [25, silver, 'SILVER··05DEC2018····', 'SILVER·05DEC2018····BFX'],
  [
    6,
    { Symbol: 'SILVER', InstrumentName: 'SPOT', Series: 'EQ' },
    'SILVER······SPOT·MCX',
    'SILVER·····SPOT·MCX',
  ],
  [
    7,
    { Symbol: 'SOYBEAN', InstrumentName: 'COMDTY', ExpiryDate: '20DEC2018' },
    'SOYBEAN······COMDTY·NDX',
    'SOYBEAN·····COMDTY·NCDEX',
  ],
  [3, { ...share, Symbol: 'ABC', SecurityDesc: 'ABC, LTD' }, 'ABC·ABC··LTD····EQ·BSE', 'ABC····EQ·BSE'],
  [31, { ...share, SecurityDesc: '' }, 'SBIN·····EQ·DFM', 'SBIN····EQ·DFM'],
  [
    2,
    { ...future, Spread: '1', SecurityDesc: 'NIFTY SPREAD' },
    'NIFTY·SPREAD·25OCT2018',
    'NIFTY·SPREAD·25OCT2018',
  ],
])('segment %s: %o', (segment, fields, onServer, onDevice) => {
  // On the device the order is symbol, expiry, strike, option type, series, exchange. A share
  // lacks the three in the middle, hence four dots between SBIN and EQ. The server form has a slot
  // for the description after the symbol, so a future without one shows two dots there. A comma in
  // the description becomes a blank: "ABC, LTD" gives ABC··LTD. A spread shows its description and
  // expiry alone.
  const dotted = (text: string) => text.replaceAll(' ', '·');
  expect(dotted(FormatScripDescForMW(scrip(segment, fields)))).toBe(onServer);
  expect(dotted(GetScripDescForMW(scrip(segment, fields)))).toBe(onDevice);
});

it('fills what the scrip header shows', () => {
  const shown = (segment: number, fields: Partial<fn_Scrip>) => {
    // The expiry starts as "old" so that the share below proves that a stale value is cleared, not
    // just left unset.
    const made = FormatScripDisplayName(scrip(segment, { DisplayExpiryDate: 'old', ...fields }));
    return [
      made.DisplaySymbol,
      made.DisplaySeries,
      made.DisplayExchange,
      made.DisplayInstrument,
      made.DisplayExpiryDate,
      made.DisplayStrikePrice,
      made.DisplayOptionType,
      made.ExchangeColorCss,
    ].join('|');
  };
  // The four empty places are instrument, expiry, strike and option type. The series brings its
  // own dash and blanks.
  expect(shown(1, share)).toBe('SBIN| - EQ|NSE|||||nse');
  expect(shown(2, option)).toBe("NIFTY||NFAO||25 OCT'18|10000.00|CALL|nse");
  expect(shown(5, silver)).toBe("SILVER||MCX|FUT|05 DEC'18|||mcx");
  // Several legs share a prefix of exchange and one blank. For cash the name is dropped but the
  // blank stays.
  expect([2, 5, 1].map(FormatScripDisplayNameForMultiLeg)).toEqual(['NFAO ', 'MCX ', ' ']);
});

it('names a scrip in a line of text as the lists do, a spread by both its dates', () => {
  const named = (segment: number, fields: Partial<fn_Scrip>) =>
    fullNameOf(FormatScripDisplayName(scrip(segment, fields)));
  // The series that the header shows is left out of running text.
  expect(named(1, share)).toBe('SBIN');
  expect(named(2, option)).toBe("NIFTY 25 OCT'18 10000.00 CALL");
  expect(named(5, silver)).toBe("SILVER 05 DEC'18 FUT");
  // A spread carries both dates in one field, joined by a hyphen, and each is formatted on its
  // own.
  const spread = { ...silver, ExpiryDate: '05DEC2018-05FEB2019' };
  expect(named(5, spread)).toBe("SILVER 05 DEC'18-05 FEB'19 FUT");
});

// Each row is given the token 3045, but it appears for the two cash rows alone. The silver future
// drops its strike of 0.00 and option type XX, while OPTFUT on the same segment keeps both. AUCBI
// loses its expiry on MCX and keeps it on BSECOMM. An empty segment gives an empty text.
it.each([
  ['1', 'NSE', 'EQUITIES', 'SBIN', 'EQ', '', '', '', 'NSE EQUITIES 3045 SBIN EQ'],
  [1, 'NSE', 'EQUITIES', 'SBIN', undefined, '', '', '', 'NSE EQUITIES 3045 SBIN'],
  [2, 'NSE', 'FUTIDX', 'NIFTY', '', '25OCT2018', '', '', 'NSE FUTIDX NIFTY 25OCT2018'],
  [
    '2',
    'NSE',
    'OPTIDX',
    'NIFTY',
    '',
    '25OCT2018',
    '10000.00',
    'CE',
    'NSE OPTIDX NIFTY 25OCT2018 10000.00 CE',
  ],
  [
    13,
    'NSECDS',
    'OPTCUR',
    'USDINR',
    '',
    '19OCT2018',
    '73.0000',
    'PE',
    'NSECDS OPTCUR USDINR 19OCT2018 73.0000 PE',
  ],
  [5, 'MCX', 'FUTCOM', 'SILVER', '', '05DEC2018', '0.00', 'XX', 'MCX FUTCOM SILVER 05DEC2018'],
  [
    5,
    'MCX',
    'OPTFUT',
    'SILVER',
    '',
    '05DEC2018',
    '38000.00',
    'CE',
    'MCX OPTFUT SILVER 05DEC2018 38000.00 CE',
  ],
  [5, 'MCX', 'AUCBI', 'SILVER', '', '05DEC2018', '', '', 'MCX AUCBI SILVER '],
  [18, 'BSECOMM', 'AUCBI', 'SILVER', '', '05DEC2018', '', '', 'BSECOMM AUCBI SILVER 05DEC2018'],
  [9, 'NSEL', 'SPTCOM', 'SILVER', '', '05DEC2018', '', '', 'NSEL SPTCOM SILVER'],
  [6, 'MCX', 'SPOT', 'SILVER', '', '', '', '', 'MCX SPOT SILVER'],
  ['', '', '', '', '', '', '', '', ''],
])('an order message of segment %s names %s %s %s', (segment, exchange, instrument, symbol, ...rest) => {
  // The test title uses up the first four values of a row, so the others arrive together and are
  // split here.
  const [series, expiry, strike, optionType, description] = rest;
  expect(
    WWTradingMethods.GetScripDesc(
      segment,
      exchange,
      instrument,
      symbol,
      series,
      expiry,
      strike,
      optionType,
      '3045',
    ),
  ).toBe(description);
});

describe('scrip details of the server', () => {
  const read = ConvertScripDetailStringToObj;

  it('become a scrip', () => {
    // Key 31 comes twice and the first, USDINR, is kept. Instrument and expiry are put in
    // capitals, and 730000000 divided by the locator 10000000 gives 73.0000.
    const made = read(
      '1=13$7=2885$31=USDINR$31=EURINR$43=optcur$33=19Oct2018$399=10000000$34=730000000$35=PE$',
    )!;
    // The mapped id 2048 isn't in the text; it is derived from segment 13.
    expect(made.ScripDet).toEqual({ IsGlobal: '0', MktSegId: 13, Token: '2885', MapMktSegId: 2048 });
    expect(made).toMatchObject({
      Symbol: 'USDINR',
      Series: 'NA',
      InstrumentName: 'OPTCUR',
      ExchangeName: 'NSECDS',
      ExpiryDate: '19OCT2018',
      StrikePrice: '73.0000',
      DisplayExchange: 'NCDS',
      MWSecurityDescShort: 'USDINR 19OCT2018 73.0000 PE  CUR NSECDS',
    });
  });

  it('give nothing for an expired scrip, and log one that lacks its instrument', () => {
    // With 701=1 the scrip is dropped quietly, which is why no error may be logged before the next
    // read.
    expect(read('1=1$7=22$43=$34=$701=1')).toBeUndefined();
    expect(services.sent('LogError')).toEqual([]);
    // Key 43 is absent here, which is an error. Present but empty, as in the last case, it means
    // EQUITIES.
    expect(read('1=1$7=22$34=0')).toBeUndefined();
    expect(services.sent('LogError')).toHaveLength(1);
    // A locator of 0 can't divide a strike, so 100 takes its place.
    expect(read('1=1$7=22$43=$34=$399=0')).toMatchObject({
      InstrumentName: 'EQUITIES',
      DecimalLocator: '100',
    });
  });
});
