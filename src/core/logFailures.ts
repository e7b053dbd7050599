import { Global } from './Global';

interface MethodRule {
  /** The name under which failures are logged, when it is not the method's own. */
  name?: string;
  /** What the method returns after a failure. */
  returns?: unknown;
  /** The method's callers handle its failures. */
  throws?: boolean;
}

export function messageOf(error: unknown): string {
  return error instanceof Error ? error.message : String(error);
}

/** Who works on the app reads it in the console. */
function showToDeveloper(error: unknown): void {
  if (import.meta.env?.MODE === 'development') reportError(error);
}

/** Logs a failure in the form that the broker's log expects. */
export function logFailure(error: unknown, functionName: string, fileTag: string): void {
  showToDeveloper(error);
  Global.LogManager?.WriteLog(`Exception: ${messageOf(error)}`, `${functionName}()`, fileTag, '');
}

/** The form of the streaming channel's lines: the message and the name alone. */
export function logChannelFailure(error: unknown, functionName: string, fileTag: string): void {
  showToDeveloper(error);
  Global.LogManager?.WriteLog(messageOf(error), functionName, fileTag, '');
}

/**
 * Makes every method of a class log what it throws, under `fileTag`, and go on. `rules` names the methods
 * that differ. Call it once, right after the class.
 */
export function logFailures<Instance extends object>(
  type: { prototype: Instance },
  fileTag: string,
  rules: Partial<Record<keyof Instance, MethodRule>> = {},
  log = logFailure,
): void {
  const prototype = type.prototype as Record<string, unknown>;
  for (const [name, member] of Object.entries(Object.getOwnPropertyDescriptors(prototype))) {
    const rule = rules[name as keyof Instance] ?? {};
    if (name === 'constructor' || typeof member.value !== 'function' || rule.throws) continue;
    prototype[name] = logged(member.value, rule.name ?? name, fileTag, rule.returns, log);
  }
}

/** The same for one function; a rejected promise counts as a failure too. */
/* @__NO_SIDE_EFFECTS__ */
export function logged<Arguments extends unknown[], Result>(
  call: (...given: Arguments) => Result,
  functionName: string,
  fileTag: string,
  returns?: unknown,
  log = logFailure,
): (...given: Arguments) => Result {
  const onFailure = (error: unknown) => {
    log(error, functionName, fileTag);
    return returns as Result;
  };
  return function (this: unknown, ...given: Arguments): Result {
    try {
      const result = call.apply(this, given);
      return result instanceof Promise ? (result.catch(onFailure) as Result) : result;
    } catch (error) {
      return onFailure(error);
    }
  };
}
