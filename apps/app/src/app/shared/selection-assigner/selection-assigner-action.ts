import type { Type } from '@angular/core';
import type { ModalOverlayColor } from '#ui/overlay/modal-overlay-config.ts';
import type {
  PageDataOf,
  PageOf,
  PeopleSelectorHandle,
} from '#app/shared/people-selector/people-selector-handle.ts';
import type { AccessRestrictions } from '#app/session/access-restrictions.ts';
import type { AssignerTile } from './components/sa-tile-component.ts';

/**
 * What the user picks before choosing the people. Called once per opening, in an injection
 * context. `Payload` is what its screen collects.
 */
export type SelectionAssignerAction<Payload = never> = () => SelectionAssignerModalConfig<Payload>;

interface SelectionAssignerModalConfig<Payload> {
  readonly formTitle: string;
  /** Beside the title, in the colour `formHeaderBg`. */
  readonly formIcon: string;
  readonly formHeaderBg: ModalOverlayColor;
  /** By default the button says that people are chosen next. */
  readonly submitLabel?: string;
  /** Shown, with the reason, when a hand-over fails. */
  readonly submitError?: string;
  /** A single tab has no header. */
  readonly tabs: readonly SelectionAssignerTab<Payload>[];
  /**
   * Asks for the details, below the tiles of all tabs. It reads the chosen item from
   * `SelectionAssignerService` and passes its payload to `setPayload`.
   */
  readonly screen?: Type<unknown>;
}

export type SelectionAssignerTab<Payload, Item extends AssignerItem = AssignerItem> = {
  /** Names the tab in the URL and in the cache, so no two actions may share one. */
  readonly selector: string;
  readonly title: string;
  readonly icon?: string;
  /** The name of the icon's colour. */
  readonly color?: string;
  readonly carouselTitle: string;
  readonly filterInfo: {
    readonly filterPlaceholder?: string;
    readonly filterEmptyHeading: string;
    readonly filterEmptyMsg: string;
  };
  readonly accessRestrictions?: AccessRestrictions;
  /** The handle of a selector form, if it differs from the one in the action's registry row. */
  readonly form?: PeopleSelectorHandle;
  /** Returns undefined if no people need choosing, as when a student takes their own pass. */
  handOver(item: Item, payload: Payload): HandOver | undefined | Promise<HandOver | undefined>;
} & (
  | {
      /** Cached for five minutes. After changing them, clear `SELECTION_ASSIGNER_CAROUSEL`. */
      readonly loadItems: () => Promise<readonly Item[]>;
    }
  | {
      /** The items of one period at a time. They are loaded whenever the tab is chosen. */
      readonly loadPeriods: () => Promise<readonly FlexPeriodOption<Item>[]>;
    }
);

/** One thing that can be assigned. Features keep further fields in it. */
export interface AssignerItem extends AssignerTile {
  readonly id: number;
}

export interface FlexPeriodOption<Item = AssignerItem> {
  readonly label: string;
  readonly value: readonly Item[];
  /** Others are offered first. */
  readonly isOver?: boolean;
}

/** What the people selector opens with. Annotate `handOver` with `HandOver<typeof YourSelector>`. */
export type HandOver<Handle extends PeopleSelectorHandle = PeopleSelectorHandle> =
  PageDataOf<Handle> & {
    readonly page: PageOf<Handle>;
    /** The assigner sets it. */
    readonly navigationBehaviors?: never;
  };
