import { readdirSync, readFileSync } from 'node:fs';
import { kept } from '../kept';
import type { Broker } from '../broker';

const folder = new URL('./captchas/', import.meta.url);

/** Each picture is named after what can be read in it. */
const pictures = readdirSync(folder).map((name) => ({
  answer: name.replace('.jpg', ''),
  picture: readFileSync(new URL(name, folder)).toString('base64'),
}));

/** The answers that are waited for, by the name that the app sends back; each picture counts once. */
const awaited = kept((_broker: Broker) => ({ last: 0, answers: new Map<string, string>() }));

export function nextCaptcha(broker: Broker): { key: string; picture: string } {
  const state = awaited(broker);
  const { answer, picture } = pictures[state.last++ % pictures.length]!;
  const key = `c${state.last}`;
  state.answers.set(key, answer);
  return { key, picture };
}

export function useCaptcha(broker: Broker, key: string, answer: string): boolean {
  const { answers } = awaited(broker);
  const isRight = answers.get(key) === answer;
  answers.delete(key);
  return isRight;
}

/** What can be read in a picture. */
export const readCaptcha = (shown: string): string | undefined =>
  pictures.find(({ picture }) => picture === shown)?.answer;
