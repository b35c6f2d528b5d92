import { Service, inject } from '@angular/core';
import type { ReadStudentIdResponse } from '#generated/student_id';
import { StudentIdManager } from '#generated/services/student_id_manager';
import { saveBytesAsFile } from '#platform/file/save-bytes-as-file.ts';
import type { ReportPage, ReportQuery } from '#ui/report/create-report-table.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExport } from '#wire/export/save-export.ts';
import { toStreamFilter } from '#wire/live-list/to-stream-filter.ts';
import { StudentIdImageService } from '#app/session/id-photo/student-id-image-service.ts';
import { type IdFilters, toFilterObject } from './id-filters.ts';

export type IdRow = ReadStudentIdResponse;

export const DEFAULT_SORT = { active: 'lastName', direction: 'asc' } as const;

/** The calls for the list of IDs. `StudentIdService` changes single IDs. */
@Service()
export class IdDashboardService {
  private readonly client = grpcClient(StudentIdManager);
  private readonly images = inject(StudentIdImageService);

  async fetchIds(
    filters: IdFilters,
    { limit, offset, sort = DEFAULT_SORT }: ReportQuery,
  ): Promise<ReportPage<IdRow>> {
    const { items, totalSize } = await this.client.getSorlaStudentIds({
      filter: toStreamFilter(toFilterObject(filters)),
      limit,
      offset,
      orderBy: { field: sort.active, direction: sort.direction },
    });
    return { items: items.flatMap(({ item }) => item ?? []), pageToken: totalSize };
  }

  /** Counts all IDs of the Sorla, whatever the filters are. */
  async fetchCounts() {
    return this.client.getStudentIdStatusCounts({});
  }

  downloadList(filters: IdFilters): Promise<void> {
    const filter = toStreamFilter(toFilterObject(filters));
    return saveExport(this.client.exportStudentIdList({ filter }));
  }

  /** Names the file after the ID number, so that a bulk upload can assign it again. */
  async downloadIdPicture({ fileName, studentIdNumber, personHash }: IdRow): Promise<void> {
    const photo = await this.images.getStudentIdImageAsBlob(fileName);
    const extension = /\.[^.]+$/.exec(fileName)?.[0] ?? '';
    if (photo) saveBytesAsFile(photo, (studentIdNumber || personHash) + extension);
  }
}
