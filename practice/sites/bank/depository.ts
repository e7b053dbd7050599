/*
 * Serves two bank pages: one that asks the client to allow a look at the shares, and one that
 * confirms a pending hold or release. The confirmation is visited twice with the same session and
 * reference: first to show the question, then with "confirmed" added to carry it out. The pending
 * requests of the client are the state that ties the two visits together.
 */
import type { Pages, Visit } from '..';
import { changeHolds, toConfirm } from '../../accounts/shareHolds';
import { asText, page } from '../../web/replies';

/** Where Orchard Bank has holds and releases confirmed, each once. */
function confirmation({ broker, parameters }: Visit) {
  const client = broker.sessions.find(parameters.get('SessionID') ?? '')?.client;
  if (!client) return page('Orchard Bank', '<p>You are not logged in.</p>');
  const reference = parameters.get('dpreq') ?? '';
  const asked = toConfirm(client).get(reference);
  if (!asked) return page('Orchard Bank', '<p>Your broker can see your shares. You can close this page.</p>');
  if (!parameters.has('confirmed')) {
    const link = new URLSearchParams(parameters);
    link.set('confirmed', 'yes');
    // Shares are parted by "^" and their fields by "$"; the first field is the name and the third
    // the quantity. "ABC$x$5^DEF$y$2" reads as "5 ABC, 2 DEF".
    const shares = asked.items.split('^').map((item) => item.split('$'));
    const names = shares.map(([name, , quantity]) => `${quantity} ${name}`).join(', ');
    return page(
      'Orchard Bank',
      `<p>${asked.type} ${asText(names)}?</p><p><a href="?${asText(link.toString())}">Confirm</a></p>`,
    );
  }
  // Taken out before the change is made, so loading the confirmed address again finds no request
  // and changes nothing a second time.
  toConfirm(client).delete(reference);
  return page('Orchard Bank', `<p>${changeHolds(broker, client, asked) ?? 'It is done.'}</p>`);
}

export const pages: Pages = {
  /** Meru Bank shows shares on its page. The app closes it when it says that everything is read. */
  DPGateway: (visit) =>
    visit.parts[0] === 'DPHoldingView.aspx'
      ? confirmation(visit)
      : page(
          'Meru Bank',
          `<p>Your broker asks to see your shares.</p>
  <button onclick="done.textContent = 'EMBERON_LOADING_COMPLETED'">Allow</button>
  <p id="emberonSuccessMessage"></p>
  <script>const done = document.getElementById('emberonSuccessMessage');</script>`,
        ),
};
