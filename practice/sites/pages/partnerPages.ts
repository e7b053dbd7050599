import type { Pages, Visit } from '..';
import { asText, html } from '../../web/replies';

const page = (title: string, text: string) =>
  html(`<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>${title}</title>
  <link rel="stylesheet" href="/pages/page.css" />
  <h1>${title}</h1>
  <p>${asText(text)}</p>
</html>`);

/** A page that knows a client by the session token that the app encrypts into its address. */
const partnerPage = (title: string) => (visit: Visit) => {
  const name = clientOf(visit)?.name;
  return page(title, name ? `You are signed in, ${name}.` : 'You are not signed in.');
};

export const pages: Pages = {
  'ZentraAlliedProducts.aspx': partnerPage('Statements'),
  news: ({ parameters }) => page('News', `All that is written about ${parameters.get('SCRIP')}.`),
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
