import { C_V_TAG_SESSIONID } from '@/core/constants';
import type { Handler } from '../handlers';

const loggedOut = 0;

/** A session that has ended never gets here: its token is refused before. */
export const CheckSession: Handler = () => ({ ResponseStatus: true, ResponseString: '1' });

export const LogOff: Handler = ({ broker, fields }) => {
  const session = broker.sessions.find(fields[C_V_TAG_SESSIONID] ?? '');
  if (session) broker.sessions.end(session, loggedOut);
  return { ResponseStatus: true };
};
