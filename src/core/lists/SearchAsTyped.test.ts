import { expect, it } from 'vitest';
import { SearchAsTyped } from './SearchAsTyped';

it('takes the first match of the text as it stands, and none of an earlier one', async () => {
  const answers = new Map<string, (found?: { name: string }[]) => void>();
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
  search.pick(picked, 'ASTERA:EQ');
  answers.get('ASTRI')!([{ name: 'ASTRIDWIRE' }]);
  expect(await overtaken).toBeUndefined();
  expect([search.text, search.picked, await search.first()]).toEqual(['ASTERA:EQ', picked, picked]);
  search.type('ASTERA:E');
  expect(search.picked).toBeUndefined();
});
