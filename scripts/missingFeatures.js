import { readFileSync } from 'node:fs';
import data from '@mdn/browser-compat-data/forLegacyNode';

/** The browsers by the names that `package.json` has for them. */
const browsers = { chrome: 'chrome', firefox: 'firefox', safari: 'safari', ios_saf: 'safari_ios' };

const { browserslist } = JSON.parse(readFileSync(new URL('../package.json', import.meta.url), 'utf8'));
const oldest = browserslist.map((entry) => {
  const [name, version] = entry.split(' ');
  return { browser: browsers[name], version };
});

const isLater = (added, version) =>
  typeof added !== 'string' || added.localeCompare(version, 'en', { numeric: true }) > 0;

/** Why a feature can't be used; nothing when each of the oldest engines has it. */
function messageFor({ __compat: { support } = { support: {} } }) {
  const lacking = oldest.filter(({ browser, version }) =>
    [support[browser] ?? []].flat().every((since) => since.flags || isLater(since.version_added, version)),
  );
  const names = lacking.map(({ browser, version }) => `${data.browsers[browser].name} ${version}`);
  return names.length > 0 && `${names.join(', ')} and older have no such thing.`;
}

const { Window, ...interfaces } = data.api;
const { builtins } = data.javascript;

function missing(features) {
  return Object.entries(features).flatMap(([name, feature]) => {
    const message = name !== '__compat' && messageFor(feature);
    return message ? [{ name, message }] : [];
  });
}

/** Such as `OffscreenCanvas`. What an engine may lack is asked of `window` instead. */
export const missingGlobals = missing({ ...Window, ...interfaces, ...builtins });

/** What stands on a class itself, such as `AbortSignal.any`. What its instances lack can't be seen here. */
export const missingProperties = Object.entries({ ...interfaces, ...builtins }).flatMap(
  ([object, features]) =>
    missing(features)
      .filter(({ name }) => object in builtins || name.endsWith('_static'))
      .map(({ name, message }) => ({ object, property: name.replace('_static', ''), message })),
);
