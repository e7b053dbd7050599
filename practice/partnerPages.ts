import type { Broker } from './broker';

/** Pages that know a client by the session token that the app encrypts into their address. */
const titles: Record<string, string | undefined> = {
  '/pages/ZentraAlliedProducts.aspx': 'Statements',
  '/pages/assistant': 'Assistant',
};

export function partnerPage(broker: Broker, { pathname, searchParams }: URL): string | undefined {
  const title = titles[pathname];
  if (title === undefined) return undefined;
  const name = clientOf(broker, searchParams)?.name;
  const text = name ? `You are signed in, ${asText(name)}.` : 'You are not signed in.';
  return `<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>${title}</title>
  <link rel="stylesheet" href="/pages/page.css" />
  <h1>${title}</h1>
  <p>${text}</p>
</html>`;
}

const asText = (text: string) => text.replace(/[&<]/g, (sign) => `&#${sign.charCodeAt(0)};`);

function clientOf({ keys, sessions }: Broker, parameters: URLSearchParams) {
  // The app puts the encrypted texts of statements in as they are; a "+" reads as a space then.
  const [forStatements, token] = [parameters.get('QCToken')?.replaceAll(' ', '+'), parameters.get('token')];
  try {
    const found = forStatements ? keys.decryptPassword(forStatements) : keys.decryptToken(token ?? '');
    return sessions.find(found)?.client;
  } catch {
    return undefined;
  }
}
