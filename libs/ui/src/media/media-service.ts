import { BreakpointObserver } from '@angular/cdk/layout';
import { Service, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map } from 'rxjs';

/** The widths at which layouts change. */
const BREAKPOINTS = {
  xsmall: '(width < 600px)',
  small: '(600px <= width < 960px)',
  medium: '(960px <= width < 1120px)',
  'medium-large': '(1120px <= width < 1280px)',
  large: '(1280px <= width < 1920px)',
  xlarge: '(width >= 1920px)',
} as const;
type Breakpoint = keyof typeof BREAKPOINTS;

const names = Object.keys(BREAKPOINTS) as Breakpoint[];

const isPrinting = () => 'matchMedia' in globalThis && matchMedia('print').matches;

/** Observes the window's width. If only the look depends on the width, use CSS instead. */
@Service()
export class MediaService {
  readonly breakpoint = toSignal(
    inject(BreakpointObserver)
      .observe(Object.values(BREAKPOINTS))
      .pipe(
        // Ignores the narrow width of paper, because the printout should match the screen.
        filter(() => !isPrinting()),
        map(({ breakpoints }) => names.find(name => breakpoints[BREAKPOINTS[name]]) ?? 'large'),
      ),
    { requireSync: true },
  );

  /**
   * True for phones and upright tablets, which have a bottom bar, cards instead of tables, and
   * sheets for choices.
   */
  readonly isMobileView = computed(() => ['xsmall', 'small'].includes(this.breakpoint()));
  readonly isDesktopView = computed(() => ['large', 'xlarge'].includes(this.breakpoint()));
}
