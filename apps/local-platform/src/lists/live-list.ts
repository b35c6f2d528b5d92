import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { type StreamControl, type StreamFilter, type StreamID } from '#generated/list_stream';
import { callerOf } from '../caller.ts';
import type { Person, School } from '../school.ts';
import type { ListSource } from './list-source.ts';
import { ListWindow } from './list-window.ts';
import { matchesFilter } from './matches-filter.ts';
import { nextWake } from './wake-live-lists.ts';

interface OpenList<Item> {
  readonly caller: Person;
  readonly filter: StreamFilter | undefined;
  readonly window: ListWindow<Item>;
}

/**
 * The stream call and the control call of a live list. After every call and every job, each open
 * stream sends the differences between the source and the items that its client has received.
 */
export function liveList<Item>(school: School, source: ListSource<Item>) {
  const lists = new Map<number, OpenList<Item>>();
  let lastId = 0;

  function find({ id }: StreamID, context: HandlerContext): OpenList<Item> {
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
    const window = new ListWindow(source);
    lists.set(++lastId, { caller: callerOf(context), filter: info.value, window });
    return { streamId: { id: lastId } };
  }

  async function* stream(streamId: StreamID, context: HandlerContext) {
    const { signal } = context;
    const { caller, filter, window } = find(streamId, context);
    const matches = matchesFilter(filter, caller, source.rules);
    try {
      while (!signal.aborted) {
        // Start listening first, so that a change isn't missed while items are being sent.
        const changed = nextWake(signal);
        const items = source.find(school.people.get(caller.hash) ?? caller, filter);
        yield* window.update(items.filter(matches));
        await changed;
      }
    } finally {
      lists.delete(streamId.id);
    }
  }

  return { control, stream };
}
