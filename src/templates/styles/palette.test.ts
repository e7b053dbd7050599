/*
 * Reads the sources as text to keep colours in the palette alone, and the ground outside the app
 * equal to the one in it. The paths start at the project's root, so the tests must run from there.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, it } from 'vitest';

const palette = readFileSync('src/templates/styles/palette.css', 'utf8');

it('has all colours of the screens', () => {
  const files = readdirSync('src/templates', { recursive: true, encoding: 'utf8' });
  const others = files.filter(
    (file) => /\.(vue|css|ts)$/.test(file) && !/palette\.css|\.test\.ts/.test(file),
  );
  const colour = /#[\da-f]{3,8}\b(?=[;,'"` )])|\brgba?\(|\bhsla?\(/i;
  // Without this, a listing that finds no files would pass.
  expect(others.length).toBeGreaterThan(100);
  expect(others.filter((file) => colour.test(readFileSync(`src/templates/${file}`, 'utf8')))).toEqual([]);
});

it.each(['index.html', 'capacitor.config.json'])(
  'has the ground that %s shows until the app is there',
  (file) => {
    // The first hash colour in the palette is taken as the ground, so it must stay first.
    const [ground] = /#\w+/.exec(palette)!;
    const colours = readFileSync(file, 'utf8').match(/"#\w+"/g)!;
    expect(new Set(colours)).toEqual(new Set([`"${ground}"`]));
  },
);
