/*
 * Tries out how LoadedList loads, reads again and fails, through a small subclass and a fake
 * service. Service and list are set up anew before each test; a test then sets what GetHoldings
 * answers, drives the list, and looks at its rows, its state and the number of requests sent. An
 * answer holds until the next one is set, so the order of setting and asking decides which reading
 * gets which rows.
 */
import { beforeEach, expect, it } from 'vitest';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { Global } from '../Global';
import { type LockKind, whileLocked } from '../instruct';
import { newGuestUser } from '../session';
import { request, type WebServiceResponse } from '../request';
import { type Page, LoadedList } from './LoadedList';

interface Holding {
  name: string;
}

class Holdings extends LoadedList<Holding> {
  protected override readonly rereadOn = 'AccountChanged';

  protected override get changedBy(): readonly LockKind[] {
    return ['plan'];
  }

  protected override load(page: number, signal: AbortSignal) {
    // `TotalRecords` gives the number of pages; without it LoadedList takes 1, and there is
    // nothing more to load. An empty `ResponseString` splits into one empty name, which is dropped
    // and leaves no rows. `refused` looks at the rows held when the reply is read, so the same
    // refusal means an empty list at one time and a failed reading at another.
    const read = ({ ResponseStatus, ResponseString, TotalRecords }: WebServiceResponse): Page<Holding> =>
      ResponseStatus === false
        ? this.refused(ResponseString)
        : {
            rows: ResponseString!.split('|').flatMap((name) => (name ? { name } : [])),
            pages: TotalRecords,
          };
    return request('trading', 'GetHoldings', [['page', page]], { signal, read });
  }

  override identityOf({ name }: Holding): string {
    return name;
  }

  get names(): string[] {
    return this.rowsOnShow.map(({ name }) => name);
  }
}

let services: FakeServices;
let list: Holdings;
beforeEach(() => {
  services = startWithFakeServices();
  list = new Holdings();
});

const holds = (...names: string[]) => services.answer('GetHoldings', { ResponseString: names.join('|') });

it('shows what was asked last, and keeps what is there in sight and open until then', async () => {
  holds('ASTERA', 'CALDERA');
  await list.doRefresh();
  list.details.toggle(list.rowsOnShow[1]!);

  let answerLate = () => {};
  services.answer('GetHoldings', async () => {
    await new Promise<void>((resolve) => (answerLate = resolve));
    return { ResponseString: 'OLD' };
  });
  const first = list.doRefresh();
  // The second request has to be out before the answer is changed below, or it would bring the new
  // rows instead of the late ones.
  await eventually(() => expect(services.sent('GetHoldings')).toHaveLength(2));
  expect([list.names, list.isWCFReqInProgress]).toEqual([['ASTERA', 'CALDERA'], true]);

  holds('CALDERA', 'JALTECH');
  await list.doRefresh();
  answerLate();
  await first;
  expect(list.names).toEqual(['CALDERA', 'JALTECH']);
  // CALDERA has moved from index 1 to 0. The open row is found again by its name, and must be the
  // newly read object.
  expect(list.details.row).toBe(list.rowsOnShow[0]);
});

it('keeps its rows when they cannot be read again, and says so; without any it has failed', async () => {
  services.answer('GetHoldings', new Error('no network'));
  await list.doRefresh();
  expect(list.state).toBe('failed');
  holds('ASTERA');
  await list.retry();
  // A reply without `ResponseString` counts as failed, but the row from before keeps the state at
  // "filled".
  services.answer('GetHoldings', {});
  await list.doRefresh();
  expect([list.state, list.hasFailed, list.names]).toEqual(['filled', true, ['ASTERA']]);
});

it('reads on page by page, and as far again after a trade, as long as it is on show', async () => {
  services.answer('GetHoldings', (text) => ({ ResponseString: `page ${text}`, TotalRecords: '3' }));
  await list.doRefresh();
  await list.LoadMore();
  expect([list.names, list.noMoreItemsAvailable]).toEqual([['page page=1', 'page page=2'], false]);

  Global.pubsub.publish('AccountChanged', 'news');
  // Pages 1 and 2 were asked for once each, and the news has both read again: 4 requests. Page 3
  // was never wanted.
  await eventually(() => expect(services.sent('GetHoldings')).toHaveLength(4));
  await settled();
  expect(list.names).toHaveLength(2);

  Global.pubsub.publish('AccountChanged', 'news');
  await settled();
  // The last news has planned a reading 900 ms later; leaving the screen clears that timer, so the
  // count stays at 4.
  list.release();
  await settled(1000);
  expect(services.sent('GetHoldings')).toHaveLength(4);
});

it('shows and filters all of its rows until all of the new ones are there, also if one page is lost', async () => {
  services.answer('GetHoldings', (text) => ({ ResponseString: `old ${text}`, TotalRecords: '3' }));
  await list.doRefresh();
  await list.LoadMore();
  const old = ['old page=1', 'old page=2'];
  const seen: unknown[] = [];
  const answerUntil = (lost: number) => (text: string) => {
    // Noted at the moment of each request, to prove that half-read pages reach neither the rows on
    // show nor those behind the filters.
    seen.push([list.names, list.rows.length]);
    return text === `page=${lost}` ? {} : { ResponseString: `new ${text}`, TotalRecords: '3' };
  };
  services.answer('GetHoldings', answerUntil(2));
  await list.readAgain();
  // Page 1 came and page 2 was lost. That is fewer than the 2 pages on show, so the new one is
  // thrown away.
  expect([list.names, list.isOld, list.isCurrent]).toEqual([old, true, false]);
  // With 3 pages in all, page 4 is never asked for, so this time nothing is lost.
  services.answer('GetHoldings', answerUntil(4));
  const reading = list.readAgain();
  // Who wants more meanwhile gets it.
  await list.LoadMore();
  await reading;
  expect([list.names, list.isOld]).toEqual([['new page=1', 'new page=2', 'new page=3'], false]);
  expect(seen).toEqual(seen.map(() => [old, 2]));
});

it('brings a page that was on its way as rows were read again, and keeps the new ones if it fails alone', async () => {
  const holdPages = (state: string, lost?: string) =>
    services.answer('GetHoldings', (text) =>
      text === lost ? {} : { ResponseString: `${state} ${text}`, TotalRecords: '3' },
    );
  holdPages('old');
  await list.doRefresh();
  // `readAgain` overtakes this request, but 2 pages remain wanted, so the reading goes on to the
  // second by itself.
  void list.LoadMore();
  await list.readAgain();
  expect([list.names.length, list.noMoreItemsAvailable]).toEqual([2, false]);

  holdPages('new', 'page=3');
  // Now 3 pages are wanted and the last is lost. The 2 that came are as many as were on show, so
  // they replace the old ones, and only `hasFailed` tells of the third.
  void list.LoadMore();
  await list.readAgain();
  expect([list.names, list.isOld, list.hasFailed]).toEqual([['new page=1', 'new page=2'], false, true]);
});

it('keeps the place of who has read far down', async () => {
  services.answer('GetHoldings', (text) => ({ ResponseString: `page ${text}`, TotalRecords: '30' }));
  await list.doRefresh();
  // There must be more than 25 pages: at the end of the list `LoadMore` does nothing, and this
  // loop would never finish.
  while (list.pagesRead < 25) await list.LoadMore();
  const { names } = list;
  await list.readAgain();
  expect([list.names.length, list.names]).toEqual([25, names]);
});

it('takes a refusal for an empty list only where no rows are on show', async () => {
  const refuses = () =>
    services.answer('GetHoldings', { ResponseStatus: false, ResponseString: 'Server is busy' });
  refuses();
  await list.doRefresh();
  expect([list.state, list.refusal]).toEqual(['empty', '']);
  holds('ASTERA');
  await list.readAgain();
  // The same refusal as before now meets a row on show, so it counts as a failure and its words
  // are kept.
  refuses();
  await list.readAgain();
  expect([list.names, list.isOld, list.refusal]).toEqual([['ASTERA'], true, 'Server is busy']);
  holds('CALDERA');
  await list.retry();
  expect([list.names, list.isOld, list.refusal]).toEqual([['CALDERA'], false, '']);
});

it('goes on saying that there are none while it is read again by itself, also where that fails', async () => {
  const states: string[] = [];
  services.answer('GetHoldings', () => {
    states.push(list.state);
    // The state is noted first, so the third request, made by the second `readAgain`, is the one
    // that fails.
    return states.length === 3 ? {} : { ResponseString: '' };
  });
  await list.doRefresh();
  await list.readAgain();
  await list.readAgain();
  expect([list.state, list.isOld]).toEqual(['empty', true]);
  await list.retry();
  await list.doRefresh();
  // Reading again by itself leaves "empty" in place, whereas `retry` and `doRefresh` clear a list
  // without rows first and so show "loading".
  expect([...states, list.state]).toEqual(['loading', 'empty', 'empty', 'loading', 'loading', 'empty']);
});

it('what one client holds never reaches the next', async () => {
  holds('ASTERA');
  const reading = list.doRefresh();
  // The user changes after the reading has begun and before its rows are taken over.
  Global.User = newGuestUser();
  await reading;
  expect(list.names).toEqual([]);
});

it('is read again once what was on its way meanwhile has ended, unless the session has', async () => {
  // The first round makes two requests, one during the instruction and one after it. The second
  // makes only the one during it, as the session is over by then: 3 in all, and CALDERA is not
  // fetched again.
  for (const ends of [() => {}, () => void (Global.User = newGuestUser())]) {
    holds('ASTERA');
    let answer = () => {};
    const sent = whileLocked('plan CALDERA', () => new Promise<void>((resolve) => (answer = resolve)));
    await list.doRefresh();
    holds('ASTERA', 'CALDERA');
    ends();
    answer();
    await sent;
    await settled();
  }
  expect([services.sent('GetHoldings').length, list.names]).toEqual([3, ['ASTERA']]);
});

it('asks once more for what it could not get as soon as the line is back', async () => {
  services.answer('GetHoldings', new Error('no network'));
  await list.doRefresh();
  holds('ASTERA');
  Global.pubsub.publish('NW:SWITCH', true);
  // A reading that nobody asked for doesn't switch the state to "loading".
  expect(list.state).toBe('failed');
  await eventually(() => expect(list.names).toEqual(['ASTERA']));
  // Nothing has failed since, so the line coming back again brings no third request.
  Global.pubsub.publish('NW:SWITCH', true);
  await settled();
  expect(services.sent('GetHoldings')).toHaveLength(2);
});

it('shows what there is on a new day, for as long as it is on show', async () => {
  holds('ASTERA');
  await list.doRefresh();
  holds('CALDERA');
  Global.pubsub.publish('NewDay');
  await eventually(() => expect(list.names).toEqual(['CALDERA']));
  list.release();
  Global.pubsub.publish('NewDay');
  // What reads a list without showing it doesn't begin to follow it.
  await list.isReadAgain();
  // Only `doRefresh` subscribes, so the third and last request is the one `isReadAgain` made
  // itself.
  Global.pubsub.publish('NewDay');
  await settled();
  expect(services.sent('GetHoldings')).toHaveLength(3);
});
