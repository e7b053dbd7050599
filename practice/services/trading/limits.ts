/*
 * Offers the kinds of market for which a client can ask his limits, and gives the limits statement
 * of one of them. The same list serves the choice and the check of a request, so an entry added to
 * it is at once offered and accepted.
 */
import { C_V_INT_PERIODICITIES, C_V_TAG_MANAGERVERSION } from '@/core/constants';
import { C_S_MANAGER_VER_10004, C_S_MANAGER_VER_10005 } from '@/core/constants/products';
import { limitsStatement } from '../../books/limitsStatement';
import { answered, forClient } from '../handlers';

const periodicities = [
  { Key: 'all', Value: 'All exchanges' },
  { Key: 'equity', Value: 'Shares' },
  { Key: 'derivatives', Value: 'Equity derivatives' },
  { Key: 'commodity', Value: 'Commodities' },
  { Key: 'currency', Value: 'Currency' },
];

export const GetPeriodicitesForFundsSummary = forClient(() => ({
  ResponseStatus: true,
  ResponseDictionary: periodicities,
}));

const withLongStatement = [C_S_MANAGER_VER_10004, C_S_MANAGER_VER_10005];

export const GetAdvanceFundsViewEmberon = forClient(({ broker, client, fields }) => {
  const asked = fields[C_V_INT_PERIODICITIES] ?? '';
  // Keys are compared exactly, case included, so 'Equity' is turned down.
  if (!periodicities.some(({ Key }) => Key === asked)) {
    return { ResponseStatus: false, ResponseString: 'These limits are not known.' };
  }
  // A version outside the list, or none at all, gets the plain statement.
  const isExtended = withLongStatement.includes(fields[C_V_TAG_MANAGERVERSION] ?? '');
  return answered(limitsStatement(broker, client, asked, isExtended));
});
