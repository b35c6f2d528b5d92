import type { Type } from '@angular/core';
import type { PeopleCollectionPersonDetails } from '#generated/people_collection';
import type { KioskCategory } from '../kiosk-category.ts';

export type KioskPerson = PeopleCollectionPersonDetails;

export interface KioskPass {
  /** Absent if the heading already names the pass. */
  readonly name?: string | undefined;
  readonly expire: Date | undefined;
  readonly endsManually: boolean;
}

/** The content of the card after an action. */
export interface KioskSummary {
  readonly title: string;
  readonly name: string;
  readonly iconName: string;
  readonly iconColor: string;
  readonly person: KioskPerson;
  readonly showsPhoto?: boolean;
  /** The pass that the student is now using. */
  readonly pass?: KioskPass | undefined;
  /**
   * Keeps the card open until the student presses "Done" or the next one scans. Other cards close
   * by themselves.
   */
  readonly staysOpen?: boolean;
  /** Set if the card asks a question instead of confirming something. */
  readonly action?: { readonly label: string; readonly run: () => Promise<KioskOutcome> };
}

/** A card, a refusal, or undefined if a failure was already shown. */
export type KioskOutcome =
  KioskSummary | { readonly heading: string; readonly refusals: readonly string[] } | undefined;

/** One item that a kiosk can offer. */
export interface KioskType {
  /** Unique within its category. The device stores the key. */
  readonly key: string;
  readonly name: string;
  readonly icon: string;
  readonly color: string;
  readonly act: (person: KioskPerson) => Promise<KioskOutcome>;
}

/**
 * A source of offers of one kind. A category with several sources shows a toggle during the setup.
 */
export interface KioskOfferSource {
  readonly label: string;
  readonly icon: string;
  readonly emptyTitle: string;
  readonly emptySubtitle: string;
  /** May read signals. */
  readonly isEnabled: () => boolean;
  readonly loadOffers: () => Promise<readonly KioskType[]>;
  /**
   * Filters the offers during the setup. The component contains the controls, and `matches` applies
   * them.
   */
  readonly filter?: {
    readonly component: Type<unknown>;
    readonly matches: (offer: KioskType) => boolean;
  };
}

/** The content of a category's steps: setup, ID, choice and result. */
export interface KioskFlowConfig {
  readonly category: KioskCategory;
  readonly texts: Readonly<
    Record<'SETUP_TITLE' | 'CARD_TITLE' | 'CHOICE_TITLE' | 'CHOICE_SUBMIT' | 'FAILED', string>
  >;
  readonly sources: readonly [KioskOfferSource, ...KioskOfferSource[]];
  readonly takesSingleOfferAtOnce?: boolean;
  /** Returns a card to show in place of the choice. */
  readonly intercept?: (person: KioskPerson) => Promise<KioskSummary | undefined>;
}
