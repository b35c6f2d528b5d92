/*
 * Answers the calls that create, edit and read programs and manage their content. Programs belong
 * to the region and are shared by its schools, while content is stored per school. The calls here
 * therefore validate the input and change the program, and leave it to the functions for program
 * content to copy, place, move or remove items in the schools that carry it. An item is tied to
 * its program by the content hash.
 */
import { randomUUID } from 'node:crypto';
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import {
  type ProgramContentPosition,
  type ProgramInfo,
  ProgramInfoSchema,
} from '#generated/program';
import { Program as ProgramService } from '#generated/services/program';
import { callerOf } from '../caller.ts';
import { applyListDelta } from '../content/apply-list-delta.ts';
import { requireEditable } from '../content/content-rights.ts';
import { place, placementIn, verdictOn } from '../content/content-store.ts';
import { noSuchContent } from '../content/may-see.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { addItem, contentOf, removeItem, spreadItem } from './program-content.ts';
import {
  type Program,
  type ProgramItem,
  carriersOf,
  programs,
  requireContext,
  requireProgram,
} from './programs.ts';

const editors = [Permission.SUPERADMIN] as const;
/**
 * People who manage programs for a school can read them, but neither change them nor list the
 * schools that use them.
 */
const readers = [Permission.SORLA_PROGRAMS_MANAGE, ...editors] as const;
const access = {
  new: editors,
  update: editors,
  getSorlas: editors,
  addContent: editors,
  moveContent: editors,
  removeContent: editors,
  getInfo: readers,
  getInstanceInfo: readers,
};

const MOST_CHARACTERS = 5000;

export const programCalls = platformService(ProgramService, access, school => {
  const { region } = school;

  /** Only super administrators can see inactive programs. */
  function readable(caller: Person, hash: string, includeDeleted: boolean): Program {
    const isSuperAdmin = hasPermission(school, caller, Permission.SUPERADMIN);
    // For anyone else the flag is ignored, not refused.
    const program = requireProgram(region, hash, includeDeleted && isSuperAdmin);
    return isSuperAdmin || program.info.active ? program : requireProgram(region, '');
  }

  function check(info: ProgramInfo, before?: ProgramInfo): ProgramInfo {
    // Pictures that the program already has aren't looked up again. A new program has none, so
    // every path is checked.
    const known = [before?.logo, before?.banner[0]];
    for (const path of [info.logo, ...info.banner]) {
      // Called for its error alone: it throws if the path doesn't belong to an uploaded picture.
      if (path && !known.includes(path)) imageInfoOf(school, path);
    }
    if (info.description.length > MOST_CHARACTERS) {
      throw new ConnectError('The description is too long', Code.InvalidArgument);
    }
    // Applies to the merged result of an update too. Removing the logo of an active program fails
    // unless the same call makes it inactive.
    if (info.active && !(info.logo && info.banner.length)) {
      throw new ConnectError('An active program needs a banner and a logo', Code.InvalidArgument);
    }
    return info;
  }

  function requireItem(program: Program, contentHash: string): ProgramItem {
    // Blocked content joins the items when it is published. Until then it can't be moved or
    // removed through the program.
    const item = program.items.find(one => one.contentHash === contentHash);
    if (!item) throw noSuchContent();
    return item;
  }

  function toPosition(position: ProgramContentPosition | undefined) {
    if (!position) throw new ConnectError('The content needs a position', Code.InvalidArgument);
    return { offset: Number(position.offset), relativeOffset: position.relativeOffset };
  }

  return {
    new(given) {
      // Cuts before it filters, so a list with an empty first entry and a picture after it gives
      // no banner.
      const info = check({ ...given, banner: given.banner.slice(0, 1).filter(Boolean) });
      const program = { hash: randomUUID(), info, isDeleted: false, items: [] };
      const store = programs(region);
      // Puts the new program in front, as a Map keeps the order of insertion.
      store.catalogue = new Map([[program.hash, program], ...store.catalogue]);
      return { contentHash: program.hash };
    },

    update(changes) {
      const program = requireProgram(region, changes.contentHash);
      const { info } = program;
      const { title, description, active, banner, logo, permittedRoleType } = changes;
      // Falls back to the old value only where a delta is absent, so false and an empty text count
      // as changes. If the check throws, the program keeps its old info.
      program.info = check(
        create(ProgramInfoSchema, {
          title: title?.newString ?? info.title,
          description: description?.newString ?? info.description,
          active: active?.newBool ?? info.active,
          // A new banner becomes the first one, and an empty text removes the old one.
          banner: applyListDelta(info.banner, banner).slice(0, 1).filter(Boolean),
          logo: logo?.newString ?? info.logo,
          permittedRoleType,
        }),
        info,
      );
      return { contentHash: program.hash };
    },

    /** Copies the content to this school, so that it can be opened and edited from here. */
    getInfo({ programHash, includeDeleted }, context) {
      const program = readable(callerOf(context), programHash, includeDeleted);
      // Does nothing for items that this school already holds.
      for (const item of program.items) contentOf(school, program, item);
      return program.info;
    },

    getInstanceInfo: ({ programContextHash }) =>
      requireProgram(region, requireContext(school, programContextHash).programHash).info,

    getSorlas: ({ programHash }) => ({
      sorla: carriersOf(region, programHash).map(carrier => ({
        sorlaHash: carrier.hash,
        sorlaName: sorlaRecord(carrier).name,
        sorlaLogo: sorlaRecord(carrier).imageUrl,
      })),
    }),

    addContent({ programHash, contentHash, contentStartPosition }, context) {
      const program = requireProgram(region, programHash);
      const content = requireEditable(actorOf(school, callerOf(context)), contentHash);
      const owner = { type: 'program', hash: programHash } as const;
      const placed = placementIn(school, content, owner);
      // Adding the same content again returns its current verdict, even while it is blocked. The
      // new position is ignored; moving is a call of its own.
      if (placed) return { contentHash, ...verdictOn(school, placed) };
      // Read before placing, so that a missing position doesn't leave a placement without an item.
      const position = toPosition(contentStartPosition);
      const { placement, verdict } = place(school, content, owner);
      // This school is the first holder, and other schools copy the content from the first holder.
      const item = { contentHash, holders: new Set([school]), ...position };
      // Joins the program at once if the placement is live, otherwise when it is released.
      addItem(region, program, item, placement);
      return { contentHash, ...verdict };
    },

    moveContent({ programHash, contentHash, contentStartPosition }) {
      const program = requireProgram(region, programHash);
      const item = requireItem(program, contentHash);
      // A new object, but it shares the set of holders with the old one, so no school copies the
      // content again.
      const moved = { ...item, ...toPosition(contentStartPosition) };
      program.items = program.items.map(one => (one === item ? moved : one));
      // Existing placements get a new publishing time from the new position, counted from each
      // school's start day.
      spreadItem(program, moved, carriersOf(region, programHash));
      return { contentHash };
    },

    removeContent({ programHash, contentHash }, context) {
      const program = requireProgram(region, programHash);
      // Takes the content out of every school that holds it, including all its other placements
      // there, with the caller as the one who removed it.
      removeItem(program, requireItem(program, contentHash), callerOf(context));
      return { contentHash };
    },
  };
});
