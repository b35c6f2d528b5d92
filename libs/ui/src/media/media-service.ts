import { BreakpointObserver } from '@angular/cdk/layout';
import { Service, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { filter, map } from 'rxjs';

/** The widths at which layouts change. The build converts those in CSS to rem as well. */
const BREAKPOINTS = {
  xsmall: '(width < 37.5rem)',
  small: '(37.5rem <= width < 60rem)',
  medium: '(60rem <= width < 70rem)',
  'medium-large': '(70rem <= width < 80rem)',
  large: '(80rem <= width < 120rem)',
  xlarge: '(width >= 120rem)',
} as const;
type Breakpoint = keyof typeof BREAKPOINTS;

const names = Object.keys(BREAKPOINTS) as Breakpoint[];

/** Phones on their side, and pages at a high zoom. Use the same condition in CSS. */
const SHORT = '(height < 30rem)';

const isPrinting = () => 'matchMedia' in globalThis && matchMedia('print').matches;

/** Observes the window's size. If only the look depends on the size, use CSS instead. */
@Service()
export class MediaService {
  private readonly observer = inject(BreakpointObserver);

  readonly breakpoint = toSignal(
    this.observer.observe(Object.values(BREAKPOINTS)).pipe(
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
  /** In a short window, bars that stand still would leave little of the page. */
  readonly isShort = toSignal(this.observer.observe(SHORT).pipe(map(({ matches }) => matches)), {
    requireSync: true,
  });
  readonly isPhone = computed(() => this.breakpoint() === 'xsmall');
  readonly isDesktopView = computed(() => ['large', 'xlarge'].includes(this.breakpoint()));
}
