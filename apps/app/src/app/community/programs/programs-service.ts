/*
 * Wraps the gRPC clients for programs, so that components neither build requests nor know which
 * lists a change affects. Reads return the response or a part of it. Each change first awaits its
 * call and then restarts the streams named for it, so a rejected call restarts nothing and the
 * error reaches the caller. The exported names tie this together: pages listen to them, and the
 * methods here pass them on for a restart.
 */
import { Service, inject } from '@angular/core';
import { Code } from '@connectrpc/connect';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { changedFields } from '#domain/equal/changed-fields.ts';
import { ErrorPriority } from '#generated/app_config';
import type { ProgramInfo, StreamProgramContentInfo_StreamItem } from '#generated/program';
import { ContentCleanup } from '#generated/services/content_cleanup';
import { Program } from '#generated/services/program';
import { ProgramContextStreamManager } from '#generated/services/program_context_stream_manager';
import { ProgramStreamManager } from '#generated/services/program_stream_manager';
import { SorlaContent } from '#generated/services/sorla_content';
import type { SorlaInfoMinimal } from '#generated/sorla';
import { type DateTimeOffset, toOffsetMilliseconds } from '#ui/date/date-time-offset.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { toDeltas } from '#wire/delta/to-deltas.ts';
import { ErrorReporterService } from '#app/core/errors/error-reporter-service.ts';

/** The names under which lists and pages of programs are reloaded. */
export const PROGRAMS_CHANGED = 'AdminProgramFeed';
export const PROGRAM_CONTENT_CHANGED = 'AdminProgramContentFeed';
export const SORLA_PROGRAMS_CHANGED = 'AdminProgramContextFeed';

/**
 * The form's view of a program. It holds one banner path, while the message holds a list, so
 * create and update convert it.
 */
export type ProgramFields = Pick<
  ProgramInfo,
  'title' | 'description' | 'active' | 'permittedRoleType' | 'logo'
> & { readonly banner: string };

/** Reads and changes programs and their content, and adds programs to the Sorla. */
@Service()
export class ProgramsService {
  private readonly errorReporter = inject(ErrorReporterService);
  private readonly programs = grpcClient(Program);
  private readonly cleanup = grpcClient(ContentCleanup);
  private readonly sorla = grpcClient(SorlaContent);
  private readonly streams = inject(StreamManager);
  readonly programStreamManager = grpcClient(ProgramStreamManager);
  readonly programContextStreamManager = grpcClient(ProgramContextStreamManager);

  /**
   * Also returns deleted programs. The hash comes from a link in the application, so a failure is
   * reported.
   */
  async getInfo(programHash: string): Promise<ProgramInfo> {
    try {
      return await this.programs.getInfo({ programHash, includeDeleted: true });
    } catch (error) {
      // The report is not awaited, so the caller gets the original error without waiting for it.
      void this.errorReporter.sendErrorReport(
        'client ProgramForm.component',
        `getProgram() failed for hash: ${programHash}`,
        ErrorPriority.WARN,
      );
      throw error;
    }
  }

  /** Counts the Sorlas that use the program only if asked to, which needs a right of its own. */
  async getDetails(programHash: string, countsSorlas: boolean) {
    // Both requests run at the same time, and if either fails the whole result is rejected.
    const [programInfo, sorlas] = await Promise.all([
      this.programs.getInfo({ programHash }),
      countsSorlas ? this.getSorlas(programHash) : [],
    ]);
    // A count of 0 means either that no Sorla uses the program or that the count was not asked
    // for.
    return { programInfo, sorlaCount: sorlas.length };
  }

  getInstanceInfo(programContextHash: string): Promise<ProgramInfo> {
    return this.programs.getInstanceInfo({ programContextHash });
  }

  async getSorlas(programHash: string): Promise<SorlaInfoMinimal[]> {
    return (await this.programs.getSorlas({ programHash })).sorla;
  }

  /** Returns the new program's hash. */
  async create({ banner, ...fields }: ProgramFields): Promise<string> {
    // A missing banner must become an empty list. Wrapping the empty path would create a program
    // with one blank banner.
    const { contentHash } = await this.programs.new({ ...fields, banner: banner ? [banner] : [] });
    this.refresh(PROGRAMS_CHANGED);
    return contentHash;
  }

  /**
   * The third argument holds the values as they were loaded. It is compared with the new ones, so
   * that title, description, active, logo and banner are sent as differences.
   */
  async update(programHash: string, fields: ProgramFields, before: ProgramFields): Promise<void> {
    const { title, description, active, logo, banner } = changedFields(before, fields);
    // The permitted roles are the exception: the full list is sent with each update, even if only
    // the title changed. The banner is left out altogether when it has no changed value.
    await this.programs.update({
      contentHash: programHash,
      ...toDeltas({ title, description, active, logo }),
      // An empty path removes the banner.
      ...(banner !== undefined && {
        banner: { insertInstruction: [{ insertOffset: 0n, insertString: banner }] },
      }),
      permittedRoleType: [...fields.permittedRoleType],
    });
    // The title and pictures of a program also appear in lists, so more streams restart here than
    // after a change to its content.
    this.refresh(PROGRAMS_CHANGED, PROGRAM_CONTENT_CHANGED, SORLA_PROGRAMS_CHANGED, 'HomeFeed');
  }

  async delete(programHash: string): Promise<void> {
    await this.cleanup.delete({ query: { case: 'contentHash', value: programHash } });
    this.refresh(PROGRAMS_CHANGED, SORLA_PROGRAMS_CHANGED, 'HomeFeed');
  }

  async moveContent(
    programHash: string,
    { contentHash }: Pick<StreamProgramContentInfo_StreamItem, 'contentHash'>,
    position: DateTimeOffset,
  ): Promise<void> {
    // The message takes a bigint, and BigInt() throws a RangeError for a fraction, so the offset
    // has to be in whole milliseconds.
    const contentStartPosition = {
      offset: BigInt(toOffsetMilliseconds(position)),
      relativeOffset: position.relative,
    };
    await this.programs.moveContent({ programHash, contentHash, contentStartPosition });
    this.refresh(PROGRAM_CONTENT_CHANGED, 'HomeFeed');
  }

  async removeContent(programHash: string, contentHash: string): Promise<void> {
    await this.programs.removeContent({ programHash, contentHash });
    this.refresh(PROGRAM_CONTENT_CHANGED, 'HomeFeed');
  }

  /** Resolves to false if the Sorla already uses the program. */
  async addToSorla(programHash: string, startDay: Date): Promise<boolean> {
    try {
      await this.sorla.addProgram({ programHash, programStartDate: toDate(startDay) });
    } catch (error) {
      // Returns before the refresh, because nothing has changed in this case. Other errors are
      // passed on for the caller to show.
      if (error instanceof GrpcError && error.code === Code.AlreadyExists) return false;
      throw error;
    }
    this.refresh(SORLA_PROGRAMS_CHANGED, PROGRAMS_CHANGED, 'HomeFeed');
    return true;
  }

  async removeFromSorla(programContextHash: string): Promise<void> {
    await this.sorla.removeProgram({ programContextHash });
    this.refresh(SORLA_PROGRAMS_CHANGED, PROGRAMS_CHANGED, 'HomeFeed');
  }

  /**
   * Starts the restart without waiting for it, so a change resolves before the lists have
   * reloaded.
   */
  private refresh(...names: string[]): void {
    void this.streams.restartStreams(names);
  }
}

/** Returns the name of a failed call's status, or its number if it has no name. */
export function statusNameOf(error: unknown): string {
  // A numeric enum also maps numbers to names, so code 5 gives "NotFound", while a number outside
  // the enum, such as 99, gives "99". An error without a code counts as Unknown.
  const { code = Code.Unknown } = error as Partial<GrpcError>;
  return (Code as Readonly<Record<number, string>>)[code] ?? String(code);
}
