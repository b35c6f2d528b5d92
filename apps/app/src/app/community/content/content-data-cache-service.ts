import { Service, inject } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import type { ContentView } from '#generated/content_view';
import { ContentViews } from '#generated/services/content_views';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { sessionSignal } from '#app/session/session-key.ts';

interface ContentQuery {
  /** Takes precedence if both hashes are given. */
  readonly contextHash?: string | undefined;
  readonly contentHash?: string | undefined;
  /** Keeps the view in the cache. By default, a view is passed on only once. */
  readonly storeData?: boolean;
}

const keyOf = ({ contextHash, contentHash }: ContentQuery) =>
  [contextHash, contentHash].find(Boolean);

/** Loads content views, and passes them from one screen to the next. */
@Service()
export class ContentDataCacheService {
  private readonly client = grpcClient(ContentViews);
  private readonly permissions = inject(PermissionsService);
  private readonly cache = sessionSignal(() => new Map<string, ContentView>());

  storeData(hash: string, view: ContentView): void {
    this.cache().set(hash, view);
  }

  consumeCachedData(query: ContentQuery): ContentView | null {
    const key = keyOf(query) ?? '';
    const view = this.cache().get(key);
    if (!query.storeData) this.cache().delete(key);
    return view ?? null;
  }

  /** Resolves to null when the content is gone or hidden, and rejects when the call fails. */
  async retrieveContent(query: ContentQuery): Promise<ContentView | null> {
    const value = keyOf(query);
    if (!value) return null;
    const cache = this.cache();
    const request = query.contextHash
      ? { contentContextHash: [{ value }] }
      : { contentHash: [{ value }] };
    const [view] = (await expectOk(this.client.loadContent(request))).content;
    if (view && query.storeData) cache.set(value, view);
    return view ?? null;
  }

  async getData(query: ContentQuery): Promise<ContentView | null> {
    return this.consumeCachedData(query) ?? this.retrieveContent(query);
  }

  /**
   * Returns undefined if that is unknown: the views of some kinds don't contain their state, and
   * blocked content opens for people who may see it.
   */
  isPublished({ view: { value } }: ContentView): boolean | undefined {
    if (value && 'disableActions' in value) return !value.disableActions;
    return this.permissions.hasPermission(Permission.CONTENT_ANY_GET_DELETED) ? undefined : true;
  }
}
