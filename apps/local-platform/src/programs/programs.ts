import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import type { ProgramPosition } from '#domain/program/publish-time-of.ts';
import { type ImageInfo, ImageInfoSchema } from '#generated/common';
import type { ProgramInfo } from '#generated/program';
import { contentStore } from '../content/content-store.ts';
import { type Region, regionData } from '../region.ts';
import { type School, schoolData } from '../school.ts';

export interface ProgramItem extends ProgramPosition {
  readonly contentHash: string;
  /** The schools that have the content, starting with the one in which it was written. */
  readonly holders: Set<School>;
}

export interface Program {
  readonly hash: string;
  info: ProgramInfo;
  isDeleted: boolean;
  items: readonly ProgramItem[];
}

/** A program that a school uses. Its content is published from the start day on. */
export interface ProgramContext {
  readonly hash: string;
  readonly programHash: string;
  readonly startDay: Date;
}

const regionPrograms = regionData(() => ({ catalogue: new Map<string, Program>() }));
const schoolContexts = schoolData(() => new Map<string, ProgramContext>());

/** Returns the programs of a region by hash, the newest first. */
export function programs(region: Region) {
  // Creates the first school's content, which includes that of the seeded programs.
  contentStore(region.schools[0]!);
  return regionPrograms(region);
}

/** Returns the programs that a school uses, by context hash. */
export function programContexts(school: School) {
  programs(school.region);
  return schoolContexts(school);
}

export function requireProgram(region: Region, hash: string, includeDeleted = false): Program {
  const program = programs(region).catalogue.get(hash);
  if (!program || (program.isDeleted && !includeDeleted)) {
    throw new ConnectError('No such program', Code.NotFound);
  }
  return program;
}

export function requireContext(school: School, hash: string): ProgramContext {
  const context = programContexts(school).get(hash);
  if (!context) throw new ConnectError('No such program in this Sorla', Code.NotFound);
  return context;
}

export const contextsOf = (school: School, programHash: string): ProgramContext[] =>
  [...programContexts(school).values()].filter(one => one.programHash === programHash);

export const carriersOf = ({ schools }: Region, programHash: string): School[] =>
  schools.filter(school => contextsOf(school, programHash).length);

export const pictureOf = (path: string | undefined): ImageInfo | undefined =>
  path ? create(ImageInfoSchema, { size: { raw: { path } } }) : undefined;
