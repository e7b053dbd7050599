/*
 * Checks the small building blocks that other code leans on: message delivery, keyed storage,
 * error collection, configured times, text building and storage on the device. The cases
 * concentrate on behaviour at the edges, such as a subscriber that throws, a key without a value
 * or a full device. Delivery on the bus happens after `publish` returns, so those tests wait
 * before they look at what was heard.
 */
import { describe, expect, it } from 'vitest';
import { eventually, memoryStorage, settled, startWithFakeServices } from '@/testing/fakeServices';
import { configuredMilliseconds } from './configuredTimes';
import { fn_HashTable } from './fn_HashTable';
import { fn_StringBuilder } from './fn_StringBuilder';
import { fn_Validations } from './fn_Validations';
import { Global } from './Global';
import { localStorageService } from './services/localStorageService';
import { TopicBus } from './TopicBus';

describe('topic bus', () => {
  it('delivers to the newest first, and to the others when one throws', async () => {
    const heard: string[] = [];
    const bus = new TopicBus((topic) => heard.push(`${topic} failed`));
    // Without a subscriber, `publish` reports false.
    expect(bus.publish('APPRESUME')).toBe(false);
    bus.subscribe('APPRESUME', () => heard.push('first'));
    bus.subscribe('APPRESUME', () => {
      throw new Error('broken');
    });
    const token = bus.subscribe('APPRESUME', () => heard.push('gone'));
    bus.publish('APPRESUME');
    // Released after publishing but before delivery, this subscriber must hear nothing. The
    // throwing one is reported through the callback given to the bus, and the older one still gets
    // its turn.
    bus.unsubscribe(token);
    await settled();
    expect(heard).toEqual(['APPRESUME failed', 'first']);
  });

  it('delivers once to a subscriber that releases older ones', async () => {
    const heard: string[] = [];
    const bus = new TopicBus(() => undefined);
    const oldest = bus.subscribe('APPRESUME', () => heard.push('released'));
    bus.subscribe('APPRESUME', () => heard.push('older'));
    bus.subscribe('APPRESUME', () => {
      heard.push('newest');
      // Removing the oldest shifts the others down while delivery is under way. A plain index
      // counting down from 2 would then find the newest again at 1 and call it twice.
      bus.unsubscribe(oldest);
    });
    bus.publish('APPRESUME');
    await eventually(() => expect(heard).toEqual(['newest', 'older']));
  });
});

it('lists whole-number keys first and keeps an absent value apart from an absent key', () => {
  const table = new fn_HashTable<string | undefined>();
  // The number 10 becomes the key '10' and sorts after '2' by value, not as text. All values are
  // undefined, so presence has to be decided by key.
  for (const key of ['B', 10, 'A', '2']) table.Add(key, undefined);
  expect(table.keys()).toEqual(['2', '10', 'B', 'A']);
  expect([table.ContainsKey('B'), table.ContainsKey('C'), table.Count()]).toEqual([true, false, 4]);
});

it('groups errors by field, in the order in which the fields first failed', () => {
  const validations = new fn_Validations();
  validations.AddError('Price', 'P1');
  validations.AddError('Quantity', 'Q1');
  validations.AddError('Price', 'P2');
  expect(validations.GetErrorMessage()).toBe('P1\nP2\nQ1');
  // Counts fields, not messages: three messages, two fields.
  expect(validations.errorList.Count()).toBe(2);
});

// Timers in browsers hold a delay as a signed 32-bit number, and a larger one would fire almost at
// once, hence the cap at 2147483647. Zero and texts that are no number give the default of 60.
it.each([
  ['3000', 3000],
  ['9999999999', 2 ** 31 - 1],
  ['0', 60],
  ['soon', 60],
  ['', 60],
])('a time configured as %j is one of %i ms', (configured, milliseconds) => {
  startWithFakeServices();
  Global.dConfigMaster.TIMER = configured;
  expect(configuredMilliseconds('TIMER', 60)).toBe(milliseconds);
});

it('joins texts and leaves out what is absent', () => {
  // `appendLine` puts its break in front of the line, so 'b' after 67 gives "67\r\nb". A builder
  // that is still empty gets no break.
  const text = new fn_StringBuilder().appendLine('').Append(67).Append(null).appendLine('b').appendLine('');
  expect(text.toString()).toBe('67\r\nb\r\n');
});

describe('device storage', () => {
  const full = memoryStorage();
  // Stored before `setItem` is replaced, so that an outdated entry exists when the later write
  // fails.
  full.setItem('LIST', 'old');
  full.setItem = () => {
    throw new DOMException('No room', 'QuotaExceededError');
  };

  it('keeps for this run what it has no room for, and nothing out of date for the next', () => {
    const storage = new localStorageService(full);
    storage.set('LIST', 'new');
    expect(storage.get('LIST')).toBe('new');
    // A second instance stands for the next start. The failed write has to remove 'old' as well,
    // or it would come back here as if it were current.
    expect(new localStorageService(full).get('LIST', 'nothing')).toBe('nothing');
  });

  // 'null' is valid JSON but holds no object, and '[1' can't be parsed; both must end in the
  // default and not in an exception.
  it.each(['null', '[1', ''])('gives the default for an object stored as %j', (text) => {
    const storage = new localStorageService(memoryStorage());
    storage.set('LIST', text);
    expect(storage.getObject('LIST', ['default'])).toEqual(['default']);
  });
});
