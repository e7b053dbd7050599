import { shallowRef, watch } from 'vue';

/** The login that the client is at. */
export const loginOnShow = shallowRef<{ readonly isLoginEnabled: boolean }>();

const isUnderWay = () => !!loginOnShow.value?.isLoginEnabled;

/**
 * Resolves once no login is under way, which may be at once. A client often leaves the app in the middle of one, for
 * the code that he is asked for: what else he presses there must not end it.
 */
export async function loginIsOver(): Promise<void> {
  if (isUnderWay()) await new Promise((resolve) => watch(isUnderWay, resolve, { once: true }));
}
