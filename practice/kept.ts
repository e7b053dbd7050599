/**
 * What belongs to a client, or to a broker, and is made when it is first asked for. An area keeps its data this way in
 * a module of its own: `export const alertsOf = kept((_client: Client): Alert[] => [])`.
 */
export function kept<Owner extends object, Further extends unknown[], State>(
  make: (owner: Owner, ...further: Further) => State,
): (owner: Owner, ...further: Further) => State {
  const states = new WeakMap<Owner, { state: State }>();
  return (owner, ...further) => {
    const known = states.get(owner) ?? { state: make(owner, ...further) };
    states.set(owner, known);
    return known.state;
  };
}
