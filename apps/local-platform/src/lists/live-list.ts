import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { type StreamControl, type StreamFilter, type StreamID } from '#generated/list_stream';
import { callerOf } from '../caller.ts';
import type { Person, School } from '../school.ts';
import type { ListSource } from './list-source.ts';
import { ListWindow } from './list-window.ts';
import { matchesFilter } from './matches-filter.ts';
import { nextWake } from './wake-live-lists.ts';

interface OpenList<Item, View> {
  readonly caller: Person;
  readonly filter: StreamFilter | undefined;
  readonly window: ListWindow<Item, View>;
}

/** A live list that sends the items of its source as they are. */
export const liveList = <Item>(school: School, source: ListSource<Item>) =>
  liveViews(school, source, () => item => item);

/**
 * The stream call and the control call of a live list. After every call and every job, each open
 * stream sends the views that differ from those that its client has received. `viewsFor` returns
 * the function that creates them for a reader.
 */
export function liveViews<Item, View>(
  school: School,
  source: ListSource<Item>,
  viewsFor: (reader: Person) => (item: Item) => View,
) {
  const lists = new Map<number, OpenList<Item, View>>();
  let lastId = 0;

  function find({ id }: StreamID, context: HandlerContext): OpenList<Item, View> {
    const list = lists.get(id);
    if (list?.caller.hash !== callerOf(context).hash)
      throw new ConnectError('No such stream', Code.NotFound);
    return list;
  }

  function control({ action, info }: StreamControl, context: HandlerContext) {
    if (info.case === 'streamId') {
      find(info.value, context).window.seek(action);
      return { streamId: info.value };
    }
    const window = new ListWindow<Item, View>(source);
    lists.set(++lastId, { caller: callerOf(context), filter: info.value, window });
    return { streamId: { id: lastId } };
  }

  async function* stream(streamId: StreamID, context: HandlerContext) {
    const { signal } = context;
    const { caller, filter, window } = find(streamId, context);
    try {
      while (!signal.aborted) {
        // Start listening first, so that a change isn't missed while items are being sent.
        const changed = nextWake(signal);
        // The reader's role and groups may have changed, too.
        const reader = school.people.get(caller.hash) ?? caller;
        const matches = matchesFilter(filter, reader, source.rules);
        yield* window.update(source.find(reader, filter).filter(matches), viewsFor(reader));
        await changed;
      }
    } finally {
      lists.delete(streamId.id);
    }
  }

  return { control, stream };
}
