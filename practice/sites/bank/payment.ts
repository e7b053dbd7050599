/*
 * Plays the bank's side of a money transfer. The first visit checks what the address asks for and
 * shows links to pay or refuse; following one comes back to the same page with an answer, which is
 * recorded as a transfer and reported with its reference. The visit id carried in both links,
 * together with the set of finished visits, keeps one question from being settled twice.
 */
import type { Pages, Visit } from '..';
import { moneyProduct } from '../../accounts/money';
import { amountText, newReference, payInBank, transfer } from '../../accounts/transfers';
import { asText, page } from '../../web/replies';

/**
 * In paise, so Rs. 10. It is taken off for the bank id "BILL" alone: of Rs. 500 the client pays
 * 50000 paise and 49000 are credited.
 */
const charge = 1000;

/** What the app asks to be paid; nothing for an address that names no client, product or amount. */
function paymentIn({ broker, parameters }: Visit) {
  const client = broker.clients.find(({ userId }) => userId === parameters.get('UserID'));
  const product = moneyProduct(parameters.get('ProductId') ?? '');
  // Rounding is needed because the product may fall just short of a whole number: 19.99 * 100
  // gives 1998.99..., which becomes 1999.
  const paise = Math.round(Number(parameters.get('Amount')) * 100);
  // Written as a negation so that an amount that is not a number, which gives NaN, is turned away
  // along with zero and negative ones.
  if (!client || !product || !(paise > 0)) return undefined;
  const bankId = parameters.get('BankID') ?? '';
  const bank = payInBank(bankId)?.name ?? (bankId === 'BILL' ? 'Harbour Bank' : bankId);
  const how = parameters.get('UPIID') ? 'UPI' : bankId === 'CARDS' ? 'Debit card' : 'Net banking';
  return { client, product, paise, bank, how, credited: bankId === 'BILL' ? paise - charge : paise };
}

/** Addresses whose payment is over: going back in the browser pays nothing twice. */
const done = new Set<string>();

/** The bank's page, where the client pays, lets it fail, or goes away. */
export const pages: Pages = {
  PaymentGateway(visit) {
    const { broker, parameters } = visit;
    const payment = paymentIn(visit);
    if (!payment) return page('Payment', '<p>This payment is not known.</p>');
    const { client, product, paise, bank, how, credited } = payment;
    const answer = parameters.get('answer');
    // Made when the question is first shown and then handed on in both links, so paying and
    // refusing count as the same visit.
    const visitId = parameters.get('visit') ?? newReference('V', broker.market.now());
    if (!answer || done.has(visitId)) {
      const link = (kind: string) => {
        const again = new URLSearchParams(parameters);
        again.set('answer', kind);
        again.set('visit', visitId);
        return asText(`?${again}`);
      };
      return page(
        asText(bank),
        `<p>Pay Rs. ${amountText(paise)} to your broker?</p>
  <p><a href="${link('pay')}">Pay</a> <a href="${link('fail')}">Refuse</a></p>`,
      );
    }
    // Marked for a refusal too: after either answer, the other link of that page only shows the
    // question again.
    done.add(visitId);
    const at = broker.market.now();
    // Whatever answer is not "pay" counts as a refusal, and it is still passed to the transfer,
    // with the status "Failed".
    const status = answer === 'pay' ? 'Successful' : 'Failed';
    const account = parameters.get('BankAcctNo') ?? '';
    const reference = newReference('TF', at);
    transfer(client, { at, product, bank, how, status, account, reference, paise: credited });
    const word = status === 'Successful' ? 'was successful' : 'has failed';
    return page(
      asText(bank),
      `<div id="divTransactionStatus">Your transfer of Rs. ${amountText(paise)} ${word}. Transaction id ${reference}</div>`,
    );
  },
};
