import * as constants from '@/core/constants';
import { ConvertFromMappedSegmentIdToNormal } from '@/core/segmentTable';
import type { Instrument } from '../../market/instruments';
import { expiryText } from '../../market/scripRecords';
import { row } from '../../records';
import { answered, type ClientCall, forClient, refused } from '../handlers';

/** A leg as the app reads it, by position. Strike prices are whole numbers of the contract's unit. */
const legRecord = (instrument: Instrument): string =>
  row([
    instrument.token,
    instrument.symbol,
    instrument.lot,
    instrument.tick,
    '',
    '',
    instrument.kind,
    expiryText(instrument.expiry),
    instrument.locator,
    instrument.strike ?? -1,
    instrument.optionType ?? 'XX',
    '0',
  ]);

const named = ({ broker, fields }: ClientCall) =>
  broker.market.quote(
    ConvertFromMappedSegmentIdToNormal(Number(fields[constants.C_V_TAG_MKTSEGID])),
    fields[constants.C_V_TAG_SCRIPTOKEN] ?? '',
  )?.instrument;

/** The two months that a spread consists of, the near one first. */
export const GetScripFromSpreadSymbol = forClient((call) => {
  const legs = named(call)?.spreadOf;
  return legs ? answered(legs.map(legRecord).join('#')) : refused;
});

/** The same contract in the next expiry; nothing when there is none. */
export const GetScripForSecondLeg = forClient((call) => {
  const first = named(call);
  const others = call.broker.market.quotes.map(({ instrument }) => instrument);
  const next = others.find(
    ({ segment, symbol, kind, strike, optionType, expiry }) =>
      first?.expiry !== undefined &&
      [segment, symbol, kind, strike, optionType].join() ===
        [first.segment, first.symbol, first.kind, first.strike, first.optionType].join() &&
      expiry! > first.expiry,
  );
  return answered(next ? legRecord(next) : '');
});
