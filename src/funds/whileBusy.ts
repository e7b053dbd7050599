import { computed, ref } from 'vue';
import { ViewGlobal } from '@/core/ViewGlobal';

const underWay = ref(0);

/** Something that was asked for is still to come: a form that needs it can't be judged yet, nor sent. */
export const isBusy = computed(() => underWay.value > 0);

/** Shows that the app is busy until the last of what was asked for has ended, however it ends. */
export async function whileBusy<Result>(work: Promise<Result>): Promise<Result> {
  underWay.value++;
  ViewGlobal.Progress.showLoader();
  try {
    return await work;
  } finally {
    if (--underWay.value === 0) ViewGlobal.Progress.hideLoader();
  }
}
