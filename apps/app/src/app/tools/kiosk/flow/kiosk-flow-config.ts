import type { Type } from '@angular/core';
import type { PeopleCollectionPersonDetails } from '#generated/people_collection';
import type { KioskCategory } from '../kiosk-category.ts';

export type KioskPerson = PeopleCollectionPersonDetails;

export interface KioskPass {
  /** Absent where the heading names the pass. */
  readonly name?: string | undefined;
  readonly expire: Date | undefined;
  readonly endsManually: boolean;
}

/** What the card after an action shows. */
export interface KioskSummary {
  readonly title: string;
  readonly name: string;
  readonly iconName: string;
  readonly iconColor: string;
  readonly person: KioskPerson;
  readonly showsPhoto?: boolean;
  /** The pass with which the student is out now. */
  readonly pass?: KioskPass | undefined;
  /** Until the student presses "Done" or the next one scans. Other cards close by themselves. */
  readonly staysOpen?: boolean;
  /** Set where the card asks something instead of confirming it. */
  readonly action?: { readonly label: string; readonly run: () => Promise<KioskOutcome> };
}

/** A card, a refusal, or undefined after a failure that has been shown. */
export type KioskOutcome =
  KioskSummary | { readonly heading: string; readonly refusals: readonly string[] } | undefined;

/** One thing that a kiosk can offer. */
export interface KioskType {
  /** Unique within its category. The device stores it. */
  readonly key: string;
  readonly name: string;
  readonly icon: string;
  readonly color: string;
  readonly act: (person: KioskPerson) => Promise<KioskOutcome>;
}

/** Where offers of one kind come from. A category with several shows a toggle during setup. */
export interface KioskOfferSource {
  readonly label: string;
  readonly icon: string;
  readonly emptyTitle: string;
  readonly emptySubtitle: string;
  /** May read signals. */
  readonly isEnabled: () => boolean;
  readonly loadOffers: () => Promise<readonly KioskType[]>;
  /** Narrows the offers during setup: the component holds the controls, `matches` reads them. */
  readonly filter?: {
    readonly component: Type<unknown>;
    readonly matches: (offer: KioskType) => boolean;
  };
}

/** What a category puts into the steps setup, ID, choice and result. */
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
