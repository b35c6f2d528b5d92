import { Injector, Service, computed, inject, resource } from '@angular/core';

/** Whether the Sorla's own list lets the user comment. The feed shows before its code and the roles are there. */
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
