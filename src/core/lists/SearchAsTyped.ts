import { markRaw } from 'vue';
import { onceOnline } from '../loadScript';
import { Questions } from '../Questions';
import { ScreenModel } from '../ScreenModel';

/** Finds what a text names; nothing when no answer came. */
export type Find<Found> = (text: string, signal: AbortSignal) => Promise<readonly Found[] | undefined>;

/** Searches while a name is typed. Only the answer to the last text counts, however late the others come. */
export class SearchAsTyped<Found extends object> extends ScreenModel {
  text = '';
  /** What the last answered text has found; it stays on show until the next answer. */
  found: readonly Found[] = markRaw([]);
  state: 'idle' | 'loading' | 'found' | 'empty' | 'failed' = 'idle';
  /** What was picked last; the next key takes it back. */
  picked: Found | undefined;
  private questions = new Questions();
  private signal = this.newAttempt();
  private answered = Promise.resolve();

  constructor(
    private find: Find<Found>,
    readonly shortest = 2,
  ) {
    super();
  }

  type(text: string): void {
    this.text = text;
    this.picked = undefined;
    const signal = this.newAttempt();
    if (text.trim().length < this.shortest) return this.show([], 'idle');
    if (this.state !== 'found') this.state = 'loading';
    this.answered = this.search(text, signal);
  }

  retry(): void {
    this.type(this.text);
  }

  /** What was picked, or the first match of the text once that is known; none if the text changes meanwhile. */
  async first(): Promise<Found | undefined> {
    const { signal } = this;
    await this.answered;
    return signal.aborted ? undefined : (this.picked ?? this.found[0]);
  }

  /** The text becomes the name of what was picked. The other matches stay to be picked in its place. */
  pick(found: Found, name: string): void {
    this.newAttempt();
    this.text = name;
    this.picked = markRaw(found);
    if (this.state !== 'found') this.state = 'idle';
  }

  /** Starts over; answers on their way count no more. */
  clear(): void {
    this.type('');
  }

  private newAttempt(): AbortSignal {
    this.answered = Promise.resolve();
    return (this.signal = this.questions.newest());
  }

  private async search(text: string, signal: AbortSignal): Promise<void> {
    const found = await this.find(text, signal);
    if (signal.aborted) return;
    if (found) return this.show(found, found.length > 0 ? 'found' : 'empty');
    this.show([], 'failed');
    signal.addEventListener(
      'abort',
      onceOnline(() => this.retry()),
    );
  }

  private show(found: readonly Found[], state: SearchAsTyped<Found>['state']): void {
    this.found = markRaw(found.map((one) => markRaw(one)));
    this.state = state;
  }
}
