/*
 * Checks that a saved preference is read back and that unsuitable ones are refused. The calls
 * share one client and build on each other, so their order matters.
 */
import { expect, it } from 'vitest';
import { practiceClients } from '../../accounts/clients';
import type { Call } from '../handlers';
import { GetUserPreferencesForApp, SaveUserPreferencesForApp } from './preferences';

it('keeps what a client prefers, if the client can order it', async () => {
  const client = practiceClients().find(({ userId }) => userId === 'CD5678')!;
  // Only the session and the fields are filled in, which is what these handlers are given to work
  // with here.
  const call = (fields = {}) => ({ session: { client }, fields }) as unknown as Call;
  const save = (segment: number, product: string) =>
    SaveUserPreferencesForApp(call({ 200: `${segment}`, 368: product, 32: '12' }));
  expect(await save(1, 'MARGIN')).toEqual({ ResponseStatus: true });
  expect(await save(1, 'CARRYFORWARD')).toMatchObject({ ResponseStatus: false });
  expect(await save(2, 'MARGIN')).toMatchObject({ ResponseStatus: false });
  const { Table } = JSON.parse((await GetUserPreferencesForApp(call())).ResponseString!) as {
    Table: unknown;
  };
  // An array must match in length too, so this also shows that the refused saves added no row and
  // left MARGIN in place.
  expect(Table).toMatchObject([{ sExchangeName: '1', sDefaultWatchList: '12', sProductType: 'MARGIN' }]);
});
