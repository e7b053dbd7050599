import { onBeforeUnmount, ref, type Ref } from 'vue';

/** Whether two columns have room beside each other; follows the turns of a tablet. */
export function useRoomForTwo(): Readonly<Ref<boolean>> {
  const query = matchMedia('(min-width: 900px) and (min-height: 500px)');
  const hasRoom = ref(query.matches);
  const follow = () => (hasRoom.value = query.matches);
  query.addEventListener('change', follow);
  onBeforeUnmount(() => query.removeEventListener('change', follow));
  return hasRoom;
}
