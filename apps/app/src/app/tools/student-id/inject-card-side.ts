import { ElementRef, afterNextRender, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';

/**
 * What both sides of the card need: the holder, whether the card may be printed, and turning it
 * over.
 */
export function injectCardSide(otherSide: string) {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const router = inject(Router);
  const params = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });
  const hash = computed(() => params().get('hash') ?? '');

  // The button that turned the card has disappeared with the other side, so move the focus here.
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
