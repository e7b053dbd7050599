/*
 * Lists the tokens and strikes of the options that fit a request. The reply names the expiries
 * first and then, after '$', has one group for each, which begins with its expiry again.
 */
import * as tags from '@/core/constants/tags';
import { expiryText, strikeText } from '../../market/scripRecords';
import { row } from '../../records';
import { answered, type Handler } from '../handlers';

/** All options of one type on what the question names, by expiry; anybody may ask. */
export const LoadScripExpDateNStrikePriceForAppSymbollookup: Handler = ({ broker, fields }) => {
  const options = broker.market.quotes
    .map(({ instrument }) => instrument)
    .filter(
      ({ segment, kind, symbol, optionType }) =>
        String(segment) === fields[tags.C_V_TAG_MKTSEGID] &&
        kind === fields[tags.C_V_TAG_INSTRUMENTID] &&
        symbol === fields[tags.C_V_TAG_SYMBOL] &&
        optionType === fields[tags.C_V_TAG_OPTIONTYPE],
    );
  // Expiries are told apart by their text, so the grouping below has to compare the same text.
  // They keep the order in which the quotes first name them.
  const expiries = [...new Set(options.map(({ expiry }) => expiryText(expiry)))];
  const groups = expiries.map((expiry) =>
    row([
      expiry,
      ...options
        .filter((option) => expiryText(option.expiry) === expiry)
        .map((option) => `${option.token}-${strikeText(option)}`),
    ]),
  );
  return answered(`${row(expiries)}$${groups.join('#')}$`);
};
