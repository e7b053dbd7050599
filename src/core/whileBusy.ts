import { computed, ref } from 'vue';
import { ViewGlobal } from './ViewGlobal';

/** Shows that the app is at work until this has ended, and all else that was begun so. */
export const withLoader = <Result>(work: Promise<Result>): Promise<Result> =>
  ViewGlobal.Progress.during(work);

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
