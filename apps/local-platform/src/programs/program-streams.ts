import { publishTimeOf } from '#domain/program/publish-time-of.ts';
import { toWallClock } from '#domain/program/wall-clock.ts';
import { Permission } from '#domain/role/permission.ts';
import type { StreamFilter } from '#generated/list_stream';
import { PollLayout } from '#generated/poll';
import { ProgramContextStreamManager } from '#generated/services/program_context_stream_manager';
import { ProgramStreamManager } from '#generated/services/program_stream_manager';
import { kindOf } from '../content/content-kind.ts';
import { placementsOf } from '../content/content-store.ts';
import type { Content } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { pollStyleOf } from '../libraries/poll-styles.ts';
import { liveList } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import { pollKind } from '../polls/poll.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { School } from '../school.ts';
import { readItem } from './program-content.ts';
import {
  type Program,
  type ProgramItem,
  carriersOf,
  contextsOf,
  pictureOf,
  programContexts,
  programs,
} from './programs.ts';

const readers = [Permission.SORLA_PROGRAMS_MANAGE, Permission.SUPERADMIN] as const;

function wanted(filter: StreamFilter | undefined, key: string): string {
  const { values } = filter?.keyValues[key] ?? {};
  return values?.case === 'stringValue' ? values.value : '';
}

const programFacts = ({ hash, info }: Program) => ({
  contentHash: hash,
  title: info.title,
  description: info.description,
  logo: pictureOf(info.logo),
  banner: pictureOf(info.banner[0]),
});

/** Returns the fields of an item's card. The pictures of polls and graphics fill the whole card. */
function itemFacts(school: School, content: Content) {
  const kind = kindOf(content);
  const { typeString } = kind;
  const [title = '', ...lines] = kind.text(content.data).split('\n');
  const poll = pollKind.is(content) ? content.data.info : undefined;
  const background = poll && pollStyleOf(school, poll.pollStyleId)?.pollStyleAsset;
  const isList = poll?.pollChoices.case === 'listPollChoices';
  return {
    contentHash: content.hash,
    typeString,
    title: plainText(title),
    description: poll ? '' : lines.join('\n').trim(),
    imageInfo: pictureOf(background ?? kind.pictures?.(content.data)[0]),
    fullImage: !!poll || typeString === 'fullGraphic',
    lightContent: !!background,
    ...(poll && {
      overlayImage: {
        case: 'pollLayout' as const,
        value: isList ? PollLayout.PL_LIST : PollLayout.PL_GRID,
      },
    }),
  };
}

/** Items for a day of the program come first, and then those with a fixed date. */
const byPosition = (a: ProgramItem, b: ProgramItem) =>
  Number(b.relativeOffset) - Number(a.relativeOffset) || a.offset - b.offset;

export const programStreams = platformService(
  ProgramStreamManager,
  {
    streamPrograms: readers,
    streamProgramsControl: readers,
    streamProgramContent: readers,
    streamProgramContentControl: readers,
  },
  school => {
    const { region } = school;
    const catalogue = liveList(school, {
      find(caller) {
        const seesAll = hasPermission(school, caller, Permission.SUPERADMIN);
        return [...programs(region).catalogue.values()]
          .filter(({ info, isDeleted }) => !isDeleted && (seesAll || info.active))
          .map(program => ({
            ...programFacts(program),
            active: program.info.active,
            sorlaCount: carriersOf(region, program.hash).length,
            permittedRoleType: program.info.permittedRoleType,
          }));
      },
      idOf: ({ contentHash }) => contentHash,
      rules: {
        // The page that offers programs requests these. A Sorla can use each program only once.
        active: ({ active, contentHash }, only) =>
          !only || (active && !contextsOf(school, contentHash).length),
        query: ({ title, description }, text) =>
          `${title} ${plainText(description)}`.toLowerCase().includes(String(text).toLowerCase()),
      },
    });
    const content = liveList(school, {
      find(caller, filter) {
        const program = programs(region).catalogue.get(wanted(filter, 'programHash'));
        const seesAll = hasPermission(school, caller, Permission.SUPERADMIN);
        if (!program || (!seesAll && !program.info.active)) return [];
        return program.items.toSorted(byPosition).map(item => ({
          ...itemFacts(school, readItem(school, item)),
          positionOffset: BigInt(item.offset),
          positionRelative: item.relativeOffset,
        }));
      },
      idOf: ({ contentHash }) => contentHash,
      rules: { programHash: () => true },
    });
    return {
      streamPrograms: catalogue.stream,
      streamProgramsControl: catalogue.control,
      streamProgramContent: content.stream,
      streamProgramContentControl: content.control,
    };
  },
);

export const programContextStreams = platformService(
  ProgramContextStreamManager,
  {
    streamProgramContexts: readers,
    streamProgramContextsControl: readers,
    streamProgramContextContent: readers,
    streamProgramContextContentControl: readers,
  },
  school => {
    const contexts = liveList(school, {
      find: () =>
        [...programContexts(school).values()].map(({ hash, programHash }) => ({
          ...programFacts(programs(school.region).catalogue.get(programHash)!),
          programContextHash: hash,
          sorlaHash: school.hash,
        })),
      idOf: ({ programContextHash }) => programContextHash,
    });
    const content = liveList(school, {
      find(_caller, filter) {
        const context = programContexts(school).get(wanted(filter, 'programContextHash'));
        const program = context && programs(school.region).catalogue.get(context.programHash);
        if (!program) return [];
        return program.items
          .map(item => ({ item, time: publishTimeOf(item, context.startDay) }))
          .sort((a, b) => a.time.getTime() - b.time.getTime())
          .map(({ item, time }) => {
            const held = readItem(school, item);
            const placement = placementsOf(school, held).find(
              one => one.programContextHash === context.hash && one.state === 'live',
            );
            return {
              ...itemFacts(school, held),
              timestamp: BigInt(toWallClock(time)),
              contextHash: placement?.contextHash ?? '',
            };
          });
      },
      idOf: ({ contentHash }) => contentHash,
      rules: { programContextHash: () => true },
    });
    return {
      streamProgramContexts: contexts.stream,
      streamProgramContextsControl: contexts.control,
      streamProgramContextContent: content.stream,
      streamProgramContextContentControl: content.control,
    };
  },
);
