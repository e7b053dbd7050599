import { execSync } from 'node:child_process';

/** Journeys try the app as it is now, not as it was last built. */
export default (): void => {
  execSync('npm run build --silent', { stdio: ['ignore', 'ignore', 'inherit'] });
};
