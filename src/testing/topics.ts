import { Global } from '@/core/Global';
import type { Topic, Topics } from '@/core/TopicBus';

/** Some fields of a record, and of the records in it. */
type Part<Whole> = Whole extends object ? { [Field in keyof Whole]?: Part<Whole[Field]> } : Whole;

/** Publishes a record of which a test needs some fields only. */
export function publishPart<Name extends Topic>(topic: Name, record: Part<Topics[Name]>): void {
  Global.pubsub.publish(topic, record as Topics[Name]);
}

/** Everything published on a topic from now on. */
export function collect<Name extends Topic>(topic: Name): Topics[Name][] {
  const collected: Topics[Name][] = [];
  Global.pubsub.subscribe(topic, (_topic, record) => collected.push(record));
  return collected;
}

/** The names of the topics among these that are published from now on, in their order. */
export function topicsHeard(...topics: Topic[]): Topic[] {
  const heard: Topic[] = [];
  for (const topic of topics) Global.pubsub.subscribe(topic, () => heard.push(topic));
  return heard;
}
