import { computed, ref } from 'vue';
import { whenSessionEnds } from './session';
import { ViewGlobal } from './ViewGlobal';

const shown = new Set<Promise<unknown>>();
// The next client doesn't wait for it.
whenSessionEnds(() => shown.clear());

/** Shows that the app is at work until the last of what was begun has ended, however it ends. */
export async function withLoader<Result>(work: Promise<Result>): Promise<Result> {
  shown.add(work);
  ViewGlobal.Progress.showLoader();
  try {
    return await work;
  } finally {
    shown.delete(work);
    if (shown.size === 0) ViewGlobal.Progress.hideLoader();
  }
}

const underWay = ref(0);

/** Something that was asked for is still to come: a form that needs it can't be judged yet, nor sent. */
export const isBusy = computed(() => underWay.value > 0);

/** The same for what the form on show needs. */
export async function whileBusy<Result>(work: Promise<Result>): Promise<Result> {
  underWay.value++;
  try {
    return await withLoader(work);
  } finally {
    underWay.value--;
  }
}
