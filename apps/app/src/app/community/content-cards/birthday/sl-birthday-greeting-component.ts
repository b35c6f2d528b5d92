/*
 * Draws the greeting that the short and the long birthday card share: a banner with a gradient,
 * the date, and the avatars and names of the first few people. Everything variable is computed
 * from the content input. The names build on the same shortened list as the avatars, which keeps
 * the two in step.
 */
import { Component, computed, input } from '@angular/core';
import { format } from 'date-fns';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import type { LongBirthdayCardView, ShortBirthdayCardView } from '#generated/content_view';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { SlCardGradientComponent } from '../parts/sl-card-gradient-component.ts';

/**
 * Limits avatars and names alike; people beyond it are only counted.
 */
const PEOPLE_SHOWN = 6;
/**
 * Also replaces an empty color, because the fallback is chosen with || and not with ??.
 */
const DEFAULT_COLOR = '#33CCFF';

/**
 * The picture, the day and the people of a birthday card. Projected content lies above the people.
 */
@Component({
  selector: 'sl-birthday-greeting',
  imports: [SlAvatarComponent, SlCardGradientComponent],
  template: `
    <div class="banner">
      <img
        src="assets/shortcard/happy-birthday.svg"
        width="1200"
        height="360"
        [alt]="messages.HAPPY_BIRTHDAY"
      />
      <sl-card-gradient [content]="gradient()" />
    </div>
    @if (date(); as date) {
      <h2>
        {{ date.topLine }}
        <b
          >{{ date.day }}<sup>{{ date.suffix }}</sup></b
        >
      </h2>
    }
    <div class="people">
      <div class="avatars">
        @for (person of shown(); track person.personHash) {
          <sl-avatar
            borderless
            [src]="person.profileImageUrl"
            [name]="person.displayName"
            [color]="person.badgeIconColor"
          />
        }
      </div>
      <p>{{ names() }}</p>
      <ng-content />
    </div>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.75rem;
      text-align: center;
    }
    .banner,
    .people {
      position: relative;
    }
    img {
      display: block;
      width: 100%;
      height: auto;
    }
    h2 {
      font: var(--sl-type-label-md);
      letter-spacing: 0.04em;
    }
    b {
      font: var(--sl-type-header-lg);
    }
    sup {
      font-size: 0.55em;
    }
    .avatars {
      --sl-avatar-size: 2.75rem;
      display: flex;
      flex-wrap: wrap;
      justify-content: center;
      gap: 0.375rem;
      margin-bottom: 0.5rem;
    }
  `,
})
export class SlBirthdayGreetingComponent {
  readonly content = input.required<ShortBirthdayCardView | LongBirthdayCardView>();

  protected readonly messages = ContentCardsMessages;
  /**
   * A copy of the view with the color filled in, so the input object stays unchanged.
   */
  protected readonly gradient = computed(() => ({
    ...this.content(),
    backgroundColor: this.content().backgroundColor || DEFAULT_COLOR,
  }));
  /**
   * Undefined without a birthdate, which leaves out the whole heading. Tuesday, March 3 gives the
   * top line "TUESDAY, MARCH", the day 3 and the suffix "rd", which is "3rd" without its digits.
   */
  protected readonly date = computed(() => {
    const { birthdate } = this.content();
    if (!birthdate) return undefined;
    const date = fromDate(birthdate);
    return {
      topLine: format(date, 'EEEE, MMMM').toUpperCase(),
      day: date.getDate(),
      suffix: format(date, 'do').replace(/\d+/, ''),
    };
  });
  protected readonly shown = computed(() => this.content().birthdayPerson.slice(0, PEOPLE_SHOWN));
  protected readonly names = computed(() => {
    const names = this.shown().map(({ displayName }) => displayName);
    // With 8 people, 6 names are listed and MORE_PEOPLE gets 2. With 6 or fewer, this is 0 and
    // nothing is appended.
    const others = this.content().birthdayPerson.length - names.length;
    return names.join(', ') + (others ? this.messages.MORE_PEOPLE(others) : '');
  });
}
