import { Service } from '@angular/core';
import type { Page } from '#generated/page';
import { PageService } from '#generated/services/page_service';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** Reads the pages that the backend keeps. */
@Service()
export class PageReaderService {
  private readonly client = grpcClient(PageService);

  /** Undefined where there is none. */
  async readPage(pagePath: string): Promise<Page | undefined> {
    return (await this.client.readPage({ pagePath })).page;
  }
}
