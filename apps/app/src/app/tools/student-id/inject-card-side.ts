import { ElementRef, afterNextRender, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';

/** What the front and the back share: whose ID it is, whether it may be printed, and turning it over. */
export function injectCardSide(otherSide: string) {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const router = inject(Router);
  const params = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });
  const hash = computed(() => params().get('hash') ?? '');

  // The button that turned the card went away with the other side.
  afterNextRender(() => {
    if (document.activeElement === document.body) element.querySelector('button')?.focus();
  });

  return {
    hash,
    showPrint: computed(() => params().has('print')),
    flip: () =>
      router.navigate(viewIdCommands(hash(), params().get('print') === 'true', otherSide), {
        queryParamsHandling: 'preserve',
        replaceUrl: true,
      }),
  };
}
