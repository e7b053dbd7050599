import type { Pages, Visit } from '..';
import { asText, page } from '../../web/replies';

/** A page that knows a client by the session token that the app encrypts into its address. */
const partnerPage = (title: string) => (visit: Visit) => {
  const name = clientOf(visit)?.name;
  return page(title, `<p>${name ? `You are signed in, ${asText(name)}.` : 'You are not signed in.'}</p>`);
};

export const pages: Pages = {
  'ZentraAlliedProducts.aspx': partnerPage('Statements'),
  news: ({ parameters }) =>
    page('News', `<p>All that is written about ${asText(parameters.get('SCRIP') ?? '')}.</p>`),
  assistant: partnerPage('Assistant'),
};

function clientOf({ broker: { keys, sessions }, parameters }: Visit) {
  // The app puts the encrypted texts of statements in as they are; a "+" reads as a space then.
  const [forStatements, token] = [parameters.get('QCToken')?.replaceAll(' ', '+'), parameters.get('token')];
  try {
    const found = forStatements ? keys.decryptPassword(forStatements) : keys.decryptToken(token ?? '');
    return sessions.find(found)?.client;
  } catch {
    return undefined;
  }
}
