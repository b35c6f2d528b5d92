import { BreakpointObserver } from '@angular/cdk/layout';
import { Service, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map } from 'rxjs';

/** The widths at which layouts change, as the design names them. */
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

/** How wide the window is. What only looks different in another width is a matter of CSS. */
@Service()
export class MediaService {
  readonly breakpoint = toSignal(
    inject(BreakpointObserver)
      .observe(Object.values(BREAKPOINTS))
      .pipe(
        // Paper is narrow, but shows what the screen shows.
        filter(() => !isPrinting()),
        map(({ breakpoints }) => names.find(name => breakpoints[BREAKPOINTS[name]]) ?? 'large'),
      ),
    { requireSync: true },
  );

  /** The bottom bar takes the place of the side column, and cards that of tables. */
  readonly isMobileView = computed(() => ['xsmall', 'small'].includes(this.breakpoint()));
  readonly isDesktopView = computed(() => ['large', 'xlarge'].includes(this.breakpoint()));
}
