/*
 * Turns the type of a points event into an icon with matching colors and a CSS class. The type
 * selects a look from a fixed table, and the icon color, the background and the host classes are
 * all computed from that look. The variant and the background switch then decide which of the
 * colors are applied, so a change to any input updates the host without further calls.
 */
import { Component, booleanAttribute, computed, input } from '@angular/core';
import type { PointsHistoryType } from '#domain/points/points-history-type.ts';
import { getAppColor } from '#ui/color/get-app-color.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';

interface Look {
  readonly icon: string;
  readonly typeClass?: string;
  /** The name of a theme color. "surface" is the text color. */
  readonly color: string;
  /**
   * Without a value the host gets no background in either variant.
   */
  readonly background?: string;
}

/**
 * Shared by the check-ins, the challenges and the poll, so a change here recolors all of them.
 */
const BLUE = { color: 'secondary-600', background: 'tertiary-200' };
const RED = { color: 'error-300', background: 'error-100' };
const CUSTOM = {
  icon: 'sl-points-menu',
  typeClass: 'custom',
  color: 'warning-300',
  background: 'warning-200',
};
/**
 * Has neither a class nor a background, which matters where it is spread over another look.
 */
const UNKNOWN = { icon: 'sl-points-menu', color: 'surface' };

/**
 * The annotation makes a lookup by any text possibly undefined, while `satisfies` still fails to
 * compile when a `PointsHistoryType` has no look.
 */
const LOOKS: Readonly<Partial<Record<string, Look>>> = {
  CUSTOM,
  EVENT_CHECKIN: { icon: 'sl-check-in', typeClass: 'event', ...BLUE },
  CHECKIN: { icon: 'sl-check-in', typeClass: 'checkin', ...BLUE },
  TEXT_CHALLENGE_RESPONSE: { icon: 'sl-challenge', typeClass: 'text-challenge', ...BLUE },
  IMAGE_CHALLENGE_RESPONSE: { icon: 'sl-challenge', typeClass: 'image-challenge', ...BLUE },
  POLL_RESPONSE: { icon: 'sl-bar-chart', typeClass: 'poll', ...BLUE },
  PRAISE: {
    icon: 'sl-praise',
    typeClass: 'praise',
    color: 'success-500',
    background: 'success-100',
  },
  GUIDANCE: { icon: 'sl-guidance', typeClass: 'guidance', ...RED },
  CONSEQUENCE: { icon: 'sl-guidance', typeClass: 'consequence', ...RED },
} satisfies Record<PointsHistoryType, Look>;

/** The icon of a kind of points event, in a history row or a notification. */
@Component({
  selector: 'sl-points-history-icon',
  imports: [SlIconComponent],
  template: `<sl-icon [iconName]="look().icon" [iconColor]="iconColor()" />`,
  styles: `
    :host {
      display: grid;
      place-items: center;
      --sl-icon-size: 40px;
    }
    :host(.variant-history) {
      --sl-icon-size: 74px;
    }
    @media (width < 37.5em) {
      :host(.variant-notification) {
        --sl-icon-size: 32px;
      }
    }
  `,
  host: {
    '[class]': '["variant-" + variant(), look().typeClass ?? ""]',
    '[class.disablebg]': 'disableBackground()',
    '[style.background]': 'background()',
  },
})
export class PointsHistoryIconComponent {
  /** A `PointsHistoryType`. Any other text gets a plain icon. */
  readonly type = input<string>();
  readonly variant = input<'history' | 'notification'>('history');
  /** Gives the icon the color of the surrounding text. */
  readonly disableBackground = input(false, { transform: booleanAttribute });

  protected readonly look = computed<Look>(() => {
    const type = this.type();
    // A missing or empty type merges both looks: the class "custom" and the background
    // "warning-200" stay, and the color becomes "surface". An unlisted type gets UNKNOWN alone.
    return type ? (LOOKS[type] ?? UNKNOWN) : { ...CUSTOM, ...UNKNOWN };
  });
  /**
   * Undefined leaves the color to the icon component.
   */
  protected readonly iconColor = computed(() =>
    this.disableBackground() ? undefined : getAppColor(this.look().color),
  );
  protected readonly background = computed(() => {
    const { background } = this.look();
    // A notification keeps the icon color but never gets a background from here.
    const isShown = this.variant() === 'history' && !this.disableBackground();
    return isShown && background ? getAppColor(background) : undefined;
  });
}
