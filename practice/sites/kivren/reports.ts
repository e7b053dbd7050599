/*
 * Answers report requests for one client out of the back office's ledger, deals and shares. A
 * posted line names the report and the user; the matching function builds a list of flat records,
 * whose values are turned into texts and sent as JSON in the reply's reason, with an empty body.
 * Reports that read the ledger share one window of sixty days up to today.
 */
import { dayText } from '@/core/dates';
import { inDaysFrom } from '@/core/days';
import type { Client } from '../../accounts/clients';
import { dealsOf, sharesOf } from '../../backOffice/deals';
import { entriesOf, rupees, sidesOf } from '../../backOffice/ledger';
import { slashed } from '../../backOffice/report';
import type { Broker } from '../../broker';
import { plain } from '../../web/replies';
import type { Pages } from '..';

type Element = Record<string, string | number>;

/**
 * Without a list of exchanges, the choice is left to the ledger; the balances below name theirs.
 */
const recent = (broker: Broker, client: Client, exchanges?: string[]) => {
  const today = dayText(broker.market.now());
  return entriesOf(client, broker, { from: inDaysFrom(today, -60), to: today, exchanges });
};

/**
 * The keys are the report names as they come in the posted line, so renaming one changes what a
 * caller must send.
 */
const reports: Record<string, (broker: Broker, client: Client) => Element[]> = {
  // A balance is that of the last ledger entry in the window for the given exchanges, or 0 when
  // there is none. The uncleared amounts are fixed.
  FINBAL(broker, client): Element[] {
    const balanceOf = (...exchanges: string[]) =>
      rupees(recent(broker, client, exchanges).at(-1)?.balance ?? 0);
    return [
      { Overall: balanceOf('NSE', 'BSE', 'NFO', 'MCX'), UnClgChq: '12500.00' },
      { Capital: balanceOf('NSE', 'BSE', 'NFO'), UnClgChq: '12500.00' },
      { Commodity: balanceOf('MCX'), UnClgChq: '0.00' },
    ];
  },
  // The margins are the same for whichever client asks; only the date moves.
  MRGBAL: (broker) => {
    const MgnDate = slashed(dayText(broker.market.now()));
    return [
      { Exchange: 'NFO', MgnDate, InitMargin: '284500.00', TotalMgn: '341400.00' },
      { Exchange: 'MCX', MgnDate, InitMargin: '61200.00', TotalMgn: '73440.00' },
    ];
  },
  LEDGER: (broker, client) =>
    recent(broker, client).map((entry) => {
      const [Debit = '', Credit = ''] = sidesOf(entry);
      return { Narration: entry.narration, Date: slashed(entry.day), Debit, Credit };
    }),
  // Positions that net to zero are left out. A short one keeps its sign in the value: -50 at a
  // close of 20 gives "-1000.00".
  OPENPOS: (broker, client) =>
    ['EQUITY', 'DERIVATIVE', 'COMMODITY']
      .flatMap((kind) => dealsOf(client, broker.market, kind))
      .filter(({ net }) => net !== 0)
      .map((deal) => ({
        Product: deal.exchange,
        'Security Name': deal.name,
        'Net Qty': deal.net,
        'Net Value': (deal.net * deal.close).toFixed(2),
        PL: deal.unrealised.toFixed(2),
      })),
  // Held shares count as margin stock and the rest as free holding, so the two add up to the
  // quantity. The margin is four fifths of the held value: 10 held at 100 give "800.00".
  DEMAT: (broker, client) =>
    sharesOf(client, broker.market).map(({ symbol, quantity, held, rate, value }) => ({
      'Scrip Name': symbol,
      Stock: quantity,
      Rate: rate.toFixed(2),
      Value: value.toFixed(2),
      'Holding(Benf)': quantity - held,
      'Margin Stock': held,
      'Demat Margin': (held * rate * 0.8).toFixed(2),
      'Dp.Stock': quantity - held,
      'Com Stock': 0,
      'FXF Stock': 0,
    })),
};

/** The vendor takes a line such as "LEDGER~R1~AB1234" and answers in the status line. */
export const pages: Pages = {
  reports({ broker, posted }) {
    // The middle part of the line is not used.
    const [name = '', , userId] = posted.split('~');
    const client = broker.clients.find((one) => one.userId === userId);
    // A report name that is not in the table gives no result either, and so the same reason as an
    // unknown client.
    const result = client && reports[name]?.(broker, client);
    const texts = result?.map((element) =>
      Object.fromEntries(Object.entries(element).map(([key, value]) => [key, String(value)])),
    );
    return { ...plain(''), reason: texts ? JSON.stringify({ result: texts }) : 'No such client' };
  },
};
