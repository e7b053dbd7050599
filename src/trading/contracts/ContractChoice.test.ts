/*
 * Checks how a contract is picked term by term against canned list and detail replies. The fake
 * details build a token out of the terms in the request, so comparing tokens shows which contract
 * was really asked for. Choices take effect at once but answers come later, so the tests look at
 * the emptied state synchronously and wait for the contract.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import type { WebServiceResponse } from '@/core/request';
import { eventually, settled } from '@/testing/fakeServices';
import { startTrading } from '@/testing/orderForm';
import { type Contract, ContractChoice } from './ContractChoice';

let services: ReturnType<typeof startTrading>;
const answerWith = (ResponseString: string): WebServiceResponse => ({ ResponseStatus: true, ResponseString });
/**
 * The tag must follow the start or a "|", so that 31 isn't found inside "131=". A missing tag
 * reads as an empty text.
 */
const valueOf = (text: string, tag: number) => new RegExp(`(?:^|\\|)${tag}=([^|]*)`).exec(text)?.[1] ?? '';

/** The record of whatever contract is asked for; its token says which. */
function details(text: string): WebServiceResponse {
  const [symbol, series, expiry, strike, option] = [31, 32, 33, 34, 35].map((tag) => valueOf(text, tag));
  // Empty terms are left out: a share gives "ASTERA EQ", a future "NIFTY 28JAN2027".
  const token = [symbol, series || expiry, strike, option].filter(Boolean).join(' ');
  const record = [token, symbol, option || 'XX', strike, expiry, series, valueOf(text, 43), '', 75, 5, 100];
  return answerWith([...record, ...Array<string>(14).fill(''), series ? 1 : 2].join('|'));
}

// The two months share only the strike 24500.00, which stands second in January and first in
// February. PE is paired with January alone, yet can be chosen for February too, because each term
// has a list of its own.
beforeEach(() => {
  services = startTrading()
    .answer('LoadScripSeries', answerWith('EQ#BE'))
    .answer('LoadScripExpDateNOptionType', answerWith('28JAN2027|CE#28JAN2027|PE#25FEB2027|CE'))
    .answer('LoadScripStrikePrice', (text) =>
      answerWith(text.includes('JAN') ? '24400.00#24500.00' : '24500.00#24600.00'),
    );
  for (const kind of ['EQ', 'Futures', 'Options']) services.answer(`LoadScripDetailsFor${kind}`, details);
});

const token = ({ contract }: ContractChoice) => contract?.scrip.Token;
/**
 * A former contract can't satisfy this by mistake, since each choice clears it before the new
 * answer comes.
 */
const isKnown = (choice: ContractChoice, expected: string) =>
  eventually(() => expect(token(choice)).toBe(expected));

it('goes from the symbol to the first contract, and follows each further choice', async () => {
  const heard: (string | undefined)[] = [];
  const onChange = (contract?: Contract) => heard.push(contract && String(contract.scrip.Token));
  const choice = new ContractChoice({ accepts: (instrument) => instrument.startsWith('OPT'), onChange });
  expect([choice.instruments, choice.state]).toEqual([['OPTIDX', 'OPTSTK'], 'incomplete']);
  choice.choose('symbol', 'NIFTY');
  await isKnown(choice, 'NIFTY 28JAN2027 24400.00 CE');
  choice.choose('strikePrice', '24500.00');
  expect(choice.contract).toBeUndefined();
  await isKnown(choice, 'NIFTY 28JAN2027 24500.00 CE');
  choice.choose('expiry', '25FEB2027');
  // The old strike list goes at once with the expiry it depended on; the strike itself is
  // remembered and picked again if the new list has it.
  expect([choice.terms.strikePrice, choice.offers.strikePrice]).toEqual(['', undefined]);
  await isKnown(choice, 'NIFTY 25FEB2027 24500.00 CE');
  choice.choose('optionType', 'PE');
  await isKnown(choice, 'NIFTY 25FEB2027 24500.00 PE');
  // One request for each expiry: neither another strike nor another option type asks for the list
  // again.
  expect(services.sent('LoadScripStrikePrice')).toHaveLength(2);
  // January offers 24400.00 first, so ending at 24500.00 shows that the wanted strike survives two
  // choices in a row, the second made while the strike is still empty.
  choice.choose('expiry', '28JAN2027');
  choice.choose('optionType', 'CE');
  await isKnown(choice, 'NIFTY 28JAN2027 24500.00 CE');
  // Contracts and `undefined` alternate, starting with a contract. The last two choices add a
  // single `undefined`, as the second finds no contract left to withdraw.
  expect(heard.filter((_, index) => index % 2)).toEqual([undefined, undefined, undefined, undefined]);
  choice.typeSymbol('NIFT');
  expect([choice.contract, choice.state, choice.offers]).toEqual([undefined, 'incomplete', {}]);
  choice.choose('exchange', 'MCX');
  expect(choice.terms).toMatchObject({ exchange: 'MCX', instrument: 'OPTFUT', symbol: '', expiry: '' });
});

it('drops what comes late for an earlier choice', async () => {
  let answerFirst!: () => void;
  const late = new Promise<void>((resolve) => (answerFirst = resolve));
  services.answer('LoadScripDetailsForEQ', async (text) => {
    if (text.includes('ASTERA')) await late;
    return details(text);
  });
  const choice = new ContractChoice({ forOrders: true });
  choice.choose('symbol', 'ASTERA');
  // The first details request must be under way before the next choice, or there would be no late
  // answer to drop.
  await eventually(() => expect(services.sent('LoadScripDetailsForEQ')).toHaveLength(1));
  choice.choose('symbol', 'BRIGHTWAY');
  await isKnown(choice, 'BRIGHTWAY EQ');
  answerFirst();
  // Gives the late answer time to arrive; checking at once would prove nothing.
  await settled();
  expect([token(choice), choice.state]).toEqual(['BRIGHTWAY EQ', 'known']);
});

it('a future has an expiry and nothing else', async () => {
  services.answer('LoadScripExpDateNOptionType', answerWith('28JAN2027|XX#25FEB2027|XX'));
  const choice = new ContractChoice();
  choice.choose('instrument', 'FUTIDX');
  choice.choose('symbol', 'NIFTY');
  await isKnown(choice, 'NIFTY 28JAN2027');
  // The "XX" beside each date doesn't become a list of option types, as a future doesn't have that
  // term.
  expect(choice.offers).toEqual({ expiry: ['28JAN2027', '25FEB2027'] });
});

it('says whether a contract is unknown or could not be loaded, and asks again for what is missing only', async () => {
  const choice = new ContractChoice();
  services.answer('LoadScripDetailsForEQ', new Error('offline'));
  choice.choose('symbol', 'ASTERA');
  await eventually(() => expect(choice.state).toBe('failed'));
  services.answer('LoadScripDetailsForEQ', details);
  await choice.load();
  // The series list had arrived before the details failed, so the second load skips it and the
  // count stays at 1.
  expect([token(choice), services.sent('LoadScripSeries').length]).toEqual(['ASTERA EQ', 1]);
  services.answer('LoadScripSeries', { ResponseStatus: false });
  choice.choose('symbol', 'NOWHERE');
  await eventually(() => expect(choice.state).toBe('unknown'));
});

it('opens with a contract from elsewhere, and hears of nothing once it is released', async () => {
  const onChange = vi.fn();
  const choice = new ContractChoice({ onChange });
  // Each of these is second in its list, so none could be picked by default. The strike "24600"
  // matches "24600.00" by its number, and the contract takes the spelling of the list.
  const wanted = { expiry: '25FEB2027', optionType: 'PE', strikePrice: '24600' };
  choice.open({ exchange: 'NSE', instrument: 'OPTIDX', symbol: 'NIFTY', ...wanted });
  await isKnown(choice, 'NIFTY 25FEB2027 24600.00 PE');
  choice.choose('optionType', 'CE');
  choice.release();
  // The choice before the release already reported `undefined`; clearing that call leaves only
  // what comes afterwards to be counted.
  onChange.mockClear();
  await settled();
  expect(onChange).not.toHaveBeenCalled();
});
