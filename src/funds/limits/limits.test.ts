/*
 * Takes the statement of limits from the text of a reply to the fields that the model shows, with
 * fake services in place of the server. Both the services and the model are made anew before each
 * test, and an answer given to a service holds for its later requests too, until another replaces
 * it. Rows carry no names, so the replies are built to make a wrong position visible in the
 * amounts. The later tests drive the model through its screen, by published events, and count the
 * requests sent.
 */
import { beforeEach, expect, it } from 'vitest';
import { Global } from '@/core/Global';
import { eventually, type FakeServices, settled, startWithFakeServices } from '@/testing/fakeServices';
import { RptFVCtrl } from './RptFVCtrl';
import { fn_FundsViewModel } from './fn_FundsViewModel';
import { type ProductLine, statementLines } from './statementLines';
import { fn_GetTradingReserveBalaceAmount } from './tradingReserve';

/**
 * The number of rows in each layout; it must grow with the positions in statementLines.
 */
const layouts = { standard: 32, extended: 45 } as const;

/** A statement in which each row names its own position; `rows` replaces some of them. */
function statement(layout: keyof typeof layouts, rows: Record<number, string> = {}): string {
  // Row 7 becomes `+|row 7|7|1|2|3`: its trading amount is its own position, so a text of "7.00"
  // tells which row it came from.
  return Array.from(
    { length: layouts[layout] },
    (_row, position) => rows[position] ?? `+|row ${position}|${position}|1|2|3`,
  ).join('$');
}

let services: FakeServices;
let model: fn_FundsViewModel;
beforeEach(() => {
  services = startWithFakeServices();
  const periodicities = ['D', 'W'].map((Key) => ({ Key, Value: `period ${Key}` }));
  services.answer('GetPeriodicitesForFundsSummary', { ResponseDictionary: periodicities });
  model = new fn_FundsViewModel();
});

/**
 * Replaces what the next reading of the statement gets; it starts no reading itself.
 */
const gives = (ResponseString: string) =>
  services.answer('GetAdvanceFundsViewEmberon', { ResponseStatus: true, ResponseString });

it.each(['standard', 'extended'] as const)(
  'finds every row of the %s statement at its own place',
  async (layout) => {
    // layoutNow looks this version up in its list when the reply is read, so it has to be set
    // before Initialize.
    if (layout === 'extended') Global.User.ManagerVersion = '10.0.0.4';
    gives(statement(layout));
    await model.Initialize();
    // Lines and their details are put in one list, each with the field that takes its trading
    // amount.
    const lines = (statementLines as readonly ProductLine[]).flatMap((line) => [
      { ...line, amount: line.amounts[0] },
      ...(line.details ?? []),
    ]);
    const found = lines
      .filter((line) => line[layout] !== undefined)
      .map((line) => [line[layout], model.textOf(line.amount)]);
    // Order counts here: the table has to list its rows from the first to the last, with no gap
    // and no position used twice. The last row also passes through the reserve, which takes
    // nothing off here.
    expect(found).toEqual(
      Array.from({ length: layouts[layout] }, (_row, position) => [position, `${position}.00`]),
    );
  },
);

it('writes every amount as it is, also with grouped digits, below zero, and where there is none', async () => {
  // Grouping is dropped, so "2,50,000.50" gives "250000.50"; the empty field and the "x" are no
  // numbers and give "--".
  gives(
    statement('standard', {
      0: '+|Deposits|2,50,000.50|-1500||x',
      1: '+|Transferred|-1500|0|0|-1500',
      3: '+|Ad hoc|5|10|20|5',
    }),
  );
  await model.Initialize();
  expect([model.DepositTrading, model.DepositIPO, model.DepositMF, model.DepositTotal]).toEqual([
    '250000.50',
    '-1500.00',
    '--',
    '--',
  ]);
  // The same -1500 stands in brackets for trading but keeps its minus sign in the total.
  expect([model.FTDTrading, model.FTDTotal]).toEqual(['(1500.00)', '-1500.00']);
  model.ProductTypeClicked('MF');
  // The reply has 20 in this column of the ad hoc row, but the row is for trading only, so "NA"
  // wins.
  expect([model.AdHocDepositNew, model.DepositBalNew]).toEqual(['NA', '--']);
});

it('keeps back the larger of the two reserves, and never more than there is', () => {
  Global.dConfigMaster.RESERVE_BLOCK_FROM_ALLOCATION_FUND_SETTINGS_PERCENTAGE = '10';
  Global.dConfigMaster.RESERVE_BLOCK_FROM_ALLOCATION_FUND_SETTINGS_ABSOLUTE = '5,000.75';
  // The absolute reserve counts as 5,000, its decimals cut off. Of 100,000 the share of 10,000 is
  // larger; of 20,000 the share is just 2,000, so 5,000 goes; 3,000 is less than the reserve and
  // ends at 0, not below.
  const left = [100_000, 20_000, 3_000].map(fn_GetTradingReserveBalaceAmount);
  expect(left).toEqual([90_000, 15_000, 0]);
});

it('never shows the amounts of one period under the name of another', async () => {
  gives(statement('standard', { 30: '+|For trading|100|0|0|100' }));
  await model.Initialize();
  expect([model.state, model.AvailableFunds]).toEqual(['filled', '100.00']);

  // Read again without success, what is known stays; of another period nothing is.
  services.answer('GetAdvanceFundsViewEmberon', { ResponseStatus: false, ResponseString: 'Closed at night' });
  await model.RefreshAdvFundsView();
  expect([model.state, model.hasFailed, model.refusal]).toEqual(['filled', true, 'Closed at night']);
  // The refusal is still the answer, but no amounts of this period were ever read, so there is
  // nothing to keep.
  model.SelPeriodicity = model.dcPeriodicities[1];
  await model.RefreshAdvFundsView();
  expect(model.state).toBe('failed');
});

it('brings the amounts of a new day to what the client has on show, until he leaves', async () => {
  gives(statement('standard', { 0: '+|Deposits|1|2|3|6' }));
  const screen = new RptFVCtrl();
  screen.entering();
  const { RptFVModel } = screen;
  await eventually(() => expect(RptFVModel.state).toBe('filled'));
  RptFVModel.SelPeriodicity = RptFVModel.dcPeriodicities[1];
  await RptFVModel.RefreshAdvFundsView();
  RptFVModel.ProductTypeClicked('MF');
  RptFVModel.ShowDetailedView();

  gives(statement('standard', { 0: '+|Deposits|10|20|30|60' }));
  Global.pubsub.publish('NewDay');
  // 30 is the mutual funds amount of the new reply, so both the new reading and the chosen product
  // are proved by it.
  await eventually(() => expect(RptFVModel.DepositBalNew).toBe('30.00'));
  expect([RptFVModel.SelPeriodicity?.Key, RptFVModel.product, RptFVModel.isDetailedView]).toEqual([
    'W',
    'MF',
    true,
  ]);
  screen.leaving();
  Global.pubsub.publish('NewDay');
  await settled();
  // Entering, the refresh and the first new day make three; the one published after leaving adds
  // none.
  expect(services.sent('GetAdvanceFundsViewEmberon')).toHaveLength(3);
});

it('reads again once the network is back what could not be read without it', async () => {
  const periodicities = 'GetPeriodicitesForFundsSummary';
  const noNetwork = new Error('no network');
  services.answer(periodicities, noNetwork).answer('GetAdvanceFundsViewEmberon', noNetwork);
  const screen = new RptFVCtrl();
  screen.entering();
  const { RptFVModel } = screen;
  await eventually(() => expect(RptFVModel.state).toBe('failed'));
  services.answer(periodicities, { ResponseDictionary: [{ Key: 'D', Value: 'Day' }] });
  Global.pubsub.publish('NW:SWITCH', true);
  // This is the first request for the statement: while the periods could not be read, none was
  // sent.
  await eventually(() => expect(services.sent('GetAdvanceFundsViewEmberon')).toHaveLength(1));
  await eventually(() => expect(RptFVModel.state).toBe('failed'));
  gives(statement('standard', { 0: '+|Deposits|1|2|3|6' }));
  // The first round reads the statement; the second finds nothing left to read, so the counts
  // below stay at two.
  for (let times = 0; times < 2; times++) {
    Global.pubsub.publish('NW:SWITCH', true);
    await eventually(() => expect(RptFVModel.DepositBalNew).toBe('1.00'));
  }
  await settled();
  expect([services.sent(periodicities).length, services.sent('GetAdvanceFundsViewEmberon').length]).toEqual([
    2, 2,
  ]);
  screen.leaving();
});

it('shows what was asked last, and nothing of an earlier statement in a shorter one', async () => {
  gives(statement('standard'));
  await model.Initialize();
  let answerLate = () => {};
  services.answer('GetAdvanceFundsViewEmberon', async () => {
    await new Promise<void>((resolve) => (answerLate = resolve));
    return { ResponseStatus: true, ResponseString: '+|late|9|9|9|9' };
  });
  const late = model.RefreshAdvFundsView();
  // The slow request must have reached the service before the answer is replaced, or it would get
  // the new one.
  await eventually(() => expect(services.sent('GetAdvanceFundsViewEmberon')).toHaveLength(2));
  gives('+|Deposits|7|0|0|7');
  await model.RefreshAdvFundsView();
  answerLate();
  await late;
  // The late 9 must not replace the 7, and the texts of rows that only the full statement had are
  // empty again.
  expect([model.DepositBalNew, model.NetAvailText, model.AvailableFunds]).toEqual(['7.00', '', '']);
});
