/*
 * Checks which answer a search accepts when texts, picks and answers overtake one another, and
 * what happens after a failure. Each test hands in its own `find`, and so decides when an answer
 * comes and whether there is one.
 */
import { expect, it } from 'vitest';
import { settled, startWithFakeServices } from '@/testing/fakeServices';
import { Global } from '../Global';
import { SearchAsTyped } from './SearchAsTyped';

it('takes the first match of the text as it stands, and none of an earlier one', async () => {
  const answers = new Map<string, (found?: { name: string }[]) => void>();
  // Keeps each search open under its text, so that the test can answer them in the order it likes.
  const search = new SearchAsTyped<{ name: string }>(
    (text) => new Promise((resolve) => answers.set(text, resolve)),
  );
  search.type('AS');
  const ofEarlier = search.first();
  search.type('ASTE');
  const first = search.first();
  answers.get('AS')!([{ name: 'ASHOK' }]);
  expect(await ofEarlier).toBeUndefined();
  answers.get('ASTE')!([{ name: 'ASTERA' }]);
  expect(await first).toEqual({ name: 'ASTERA' });

  search.type('ASTRI');
  const overtaken = search.first();
  const picked = { name: 'ASTERA' };
  // Picking ends the search for ASTRI, so its late match must replace neither the pick nor the
  // name in `text`.
  search.pick(picked, 'ASTERA:EQ');
  answers.get('ASTRI')!([{ name: 'ASTRIDWIRE' }]);
  expect(await overtaken).toBeUndefined();
  expect([search.text, search.picked, await search.first()]).toEqual(['ASTERA:EQ', picked, picked]);
  search.type('ASTERA:E');
  expect(search.picked).toBeUndefined();
});

it('a search that failed offline completes itself when the line is back, unless the text has changed', async () => {
  startWithFakeServices();
  const asked: string[] = [];
  let isOnline = false;
  const search = new SearchAsTyped<{ name: string }>(async (text) => {
    asked.push(text);
    return isOnline ? [{ name: text }] : undefined;
  });
  for (const text of ['AST', 'ASTE']) {
    search.type(text);
    await settled();
  }
  expect(search.state).toBe('failed');
  isOnline = true;
  Global.pubsub.publish('NW:SWITCH', true);
  await settled();
  // Typing ASTE has called off the retry of AST, so only ASTE is asked for twice.
  expect([asked, search.found]).toEqual([['AST', 'ASTE', 'ASTE'], [{ name: 'ASTE' }]]);
});
