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
 * The steps before the user chooses people. It is called once for each opening, in an injection
 * context. `Payload` is the data that its screen collects.
 */
export type SelectionAssignerAction<Payload = never> = () => SelectionAssignerModalConfig<Payload>;

interface SelectionAssignerModalConfig<Payload> {
  readonly formTitle: string;
  /** Stands beside the title, in the color `formHeaderBg`. */
  readonly formIcon: string;
  readonly formHeaderBg: ModalOverlayColor;
  /** The label of the button. By default it says that people are chosen next. */
  readonly submitLabel?: string;
  /** The message when `handOver` fails. The reason is added to it. */
  readonly submitError?: string;
  /** The tabs. A single tab has no header. */
  readonly tabs: readonly SelectionAssignerTab<Payload>[];
  /**
   * A component for further input, below the tiles of all tabs. It reads the chosen item from
   * `SelectionAssignerService` and passes its data to `setPayload`.
   */
  readonly screen?: Type<unknown>;
}

export type SelectionAssignerTab<Payload, Item extends AssignerItem = AssignerItem> = {
  /** Identifies the tab in the URL and in the cache, so it must be unique among all actions. */
  readonly selector: string;
  readonly title: string;
  readonly icon?: string;
  /** The name of the icon's color. */
  readonly color?: string;
  readonly carouselTitle: string;
  readonly filterInfo: {
    readonly filterPlaceholder?: string;
    readonly filterEmptyHeading: string;
    readonly filterEmptyMsg: string;
  };
  readonly accessRestrictions?: AccessRestrictions;
  /** The handle of the selector form, if it isn't the one in the action's registry entry. */
  readonly form?: PeopleSelectorHandle;
  /**
   * Returns the data for the people selector, or undefined if no people need choosing, as when a
   * student takes a pass.
   */
  handOver(item: Item, payload: Payload): HandOver | undefined | Promise<HandOver | undefined>;
} & (
  | {
      /** Cached for five minutes. After changing them, clear `SELECTION_ASSIGNER_CAROUSEL`. */
      readonly loadItems: () => Promise<readonly Item[]>;
    }
  | {
      /** For tabs with the items of one period at a time. They load whenever the tab is opened. */
      readonly loadPeriods: () => Promise<readonly FlexPeriodOption<Item>[]>;
    }
);

/** An item that can be assigned. Features add further fields to it. */
export interface AssignerItem extends AssignerTile {
  readonly id: number;
}

export interface FlexPeriodOption<Item = AssignerItem> {
  readonly label: string;
  readonly value: readonly Item[];
  /** True for a past period. The others are offered first. */
  readonly isOver?: boolean;
}

/**
 * The data with which the people selector opens. Annotate `handOver` with `HandOver<typeof
 * YourSelector>`.
 */
export type HandOver<Handle extends PeopleSelectorHandle = PeopleSelectorHandle> =
  PageDataOf<Handle> & {
    readonly page: PageOf<Handle>;
    /** Set by the assigner. */
    readonly navigationBehaviors?: never;
  };
