import { nextTick, type ShallowRef, watch } from 'vue';

/** After a form was refused, the field with the error comes in sight, with what it says below. */
export function useErrorInSight(
  form: Readonly<ShallowRef<HTMLElement | null>>,
  errorOf: () => object | undefined,
): void {
  watch(errorOf, async (error) => {
    if (!error) return;
    await nextTick();
    form.value?.querySelector('[aria-invalid=true]')?.scrollIntoView({ block: 'center', behavior: 'smooth' });
  });
}
