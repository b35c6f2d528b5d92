import { Injector, Service, computed, inject, resource } from '@angular/core';

/**
 * Whether the user may comment according to the Sorla's list of roles. The feed appears before this
 * service and the roles have loaded.
 */
@Service()
export class SorlaCommentingService {
  private readonly injector = inject(Injector);
  private readonly handler = resource({
    loader: async () => {
      const { CommentHandlerService } = await import('./comment-handler-service.ts');
      return this.injector.get(CommentHandlerService);
    },
  });

  /** False until it is known. */
  readonly mayComment = computed(
    () => this.handler.hasValue() && this.handler.value().canCurrentUserComment([]),
  );
}
