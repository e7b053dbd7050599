/** "unheard" does what is asked for, but the answer is lost; all others but "late" do nothing. */
type Kind = 'late' | 'nonsense' | 'refused' | 'dropped' | 'unheard';

interface Fault {
  method: string;
  kind: Kind;
  milliseconds: number;
  times: number;
}

/** What tests make the broker do wrong. */
export class Faults {
  private planned: Fault[] = [];

  /** The next `times` calls of a web method ("*" for any) are answered late, with nonsense, or not at all. */
  plan(method: string, kind: Kind, { times = Infinity, milliseconds = 0 } = {}): void {
    this.planned.push({ method, kind, times, milliseconds });
  }

  clear(): void {
    this.planned = [];
  }

  next(method: string): Fault | undefined {
    const fault = this.planned.find((plan) => plan.times > 0 && ['*', method].includes(plan.method));
    if (fault) fault.times--;
    return fault;
  }
}
