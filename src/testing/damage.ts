/*
 * Makes a repeatable source of broken texts for tests. Both returned functions draw from one
 * generator, so the order in which they are called decides what each later call yields.
 */
import { seededRandom } from '../../practice/random';

const delimiters = ['|', '$', '=', '#', ',', '^', '~', '/', '\n', '\0', '__proto__', '<b>'];

/** Damages texts as broken servers and lines do: cut, with pieces lost, said twice, or holding delimiters. */
export function damager(seed: number) {
  const random = seededRandom(seed);
  const below = (count: number) => Math.floor(random() * count);
  const once = (text: string): string => {
    // The added 1 lets the cut fall behind the last character.
    const at = below(text.length + 1);
    const [before, after] = [text.slice(0, at), text.slice(at)];
    switch (below(4)) {
      case 0:
        return before;
      case 1:
        return before + after.slice(below(20));
      case 2:
        // Repeats or skips a piece: "abcdef" cut at 4 and resumed from 2 becomes "abcdcdef".
        return before + text.slice(below(text.length));
      default:
        return before + delimiters[below(delimiters.length)]! + after;
    }
  };
  return {
    below,
    damage: (text: string): string => once(below(2) === 0 ? text : once(text)),
  };
}
