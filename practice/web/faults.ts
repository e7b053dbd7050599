import { setTimeout as wait } from 'node:timers/promises';

/**
 * "unheard" does what is asked for, but the answer is lost, and "replaced" by that of a gateway on the way; all others
 * but "late" do nothing.
 */
type Kind = 'late' | 'nonsense' | 'refused' | 'dropped' | 'unheard' | 'replaced';

interface Fault {
  name: string;
  kind: Kind;
  times: number;
  /** When it happens. */
  due: () => Promise<unknown>;
}

/** What tests make the broker do wrong. */
export class Faults {
  private planned: Fault[] = [];

  /**
   * The next `times` requests are answered late, with nonsense, or not at all; whatever happens does so after
   * `milliseconds`. They are named by a web method ("GetAppsMenu"), by a site and its page ("vendor/Get-Quote-Details"),
   * by a whole site ("vendor"), or "*" for whatever the app may ask for. The app's own files always arrive.
   */
  plan(name: string, kind: Kind, { times = Infinity, milliseconds = 0 } = {}): void {
    this.planned.push({ name, kind, times, due: () => wait(milliseconds) });
  }

  /** The next such request waits until the returned function is called: a test that looks meanwhile runs no race. */
  hold(name: string): () => void {
    let release = () => {};
    const released = new Promise<void>((resolve) => (release = resolve));
    this.planned.push({ name, kind: 'late', times: 1, due: () => released });
    return release;
  }

  clear(): void {
    this.planned = [];
  }

  next(name: string): Fault | undefined {
    const names = ['*', name, name.split('/')[0]!];
    const fault = this.planned.find((plan) => plan.times > 0 && names.includes(plan.name));
    if (fault) fault.times--;
    return fault;
  }
}
