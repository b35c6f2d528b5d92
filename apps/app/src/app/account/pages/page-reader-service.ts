import { Service } from '@angular/core';
import type { Page } from '#generated/page';
import { PageService } from '#generated/services/page_service';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** Reads the pages that the backend stores. */
@Service()
export class PageReaderService {
  private readonly client = grpcClient(PageService);

  /** Undefined if there is no such page. */
  async readPage(pagePath: string): Promise<Page | undefined> {
    return (await this.client.readPage({ pagePath })).page;
  }
}
