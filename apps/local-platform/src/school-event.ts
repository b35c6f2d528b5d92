import type { School } from './school.ts';

type Reaction<Details> = (school: School, details: Details) => void;

/**
 * Lets one topic react to another without being imported by it. The topic in which the event
 * happens exports it and calls `emit`. Other topics call `on` at the top level of a file, so that
 * it is registered when the platform loads. `emit` returns after all listeners have run.
 */
export function schoolEvent<Details>() {
  const reactions: Reaction<Details>[] = [];
  return {
    on(reaction: Reaction<Details>): void {
      reactions.push(reaction);
    },
    emit(school: School, details: Details): void {
      for (const react of reactions) react(school, details);
    },
  };
}
