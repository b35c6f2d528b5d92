/*
 * Shows the control that fits the key of the given kind and writes what the user picks to the
 * `value` model. User lists and people have controls of their own; the other kinds share a select,
 * whose options load through the injected source when the key changes. People are edited through
 * the same source, while their number comes from the `people` resource that is passed in.
 */
import {
  Component,
  type ResourceRef,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  resource,
} from '@angular/core';
import type { MembershipList } from '#generated/membership_list';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlLoadStatusComponent } from '../load-status/sl-load-status-component.ts';
import { FormSelectComponent } from '../select/form-select-component.ts';
import { withDeletedOptions } from '../select/with-deleted-options.ts';
import { RESTRICTION_SOURCE } from '../source/restriction-source.ts';
import { UserListFilterComponent } from '../user-list/user-list-filter-component.ts';
import type { RestrictionKind } from './restriction-kinds.ts';
import { RestrictionInputMessages } from './restriction-messages.ts';

/** Selects the condition of one kind, such as roles, grades or people. */
@Component({
  selector: 'sl-restriction-condition',
  imports: [FormSelectComponent, SlBtnComponent, SlLoadStatusComponent, UserListFilterComponent],
  template: `
    @switch (kind().key) {
      @case ('userLists') {
        <sl-user-list-filter
          [placeholder]="kind().placeholder"
          [disabled]="disabled()"
          [value]="$any(value())"
          (valueChange)="value.set($event)"
        />
      }
      @case ('membershipList') {
        <sl-btn
          variant="outlined"
          icon="sl-user-list"
          [disabled]="disabled()"
          [loading]="people().isLoading()"
          (pressed)="editPeople()"
        >
          {{ peopleLabel() }}
        </sl-btn>
        <sl-load-status failureOnly [source]="people()" [failed]="MESSAGE.ERROR_PEOPLE" />
      }
      @default {
        @if (options.error()) {
          <sl-load-status [source]="options" [failed]="MESSAGE.ERROR_OPTIONS" />
        } @else {
          <sl-form-select
            enableMobileSheet
            isClearable
            [multiple]="kind().key !== 'restrictedCheckinReasonId'"
            [placeholder]="kind().placeholder"
            [options]="offered()"
            [loading]="options.isLoading()"
            [selectedItemsToShow]="kind().selectedItemsToShow ?? 1"
            [disabled]="disabled()"
            [value]="value()"
            (valueChange)="value.set($event)"
          />
        }
      }
    }
  `,
})
export class RestrictionConditionComponent {
  readonly kind = input.required<RestrictionKind>();
  /**
   * Handed to `editPeople` of the source, so it matters only for the membershipList kind.
   */
  readonly listType = input.required<string>();
  /** The list of chosen people as it is now. */
  readonly people = input.required<ResourceRef<Pick<MembershipList, 'memberCount'> | undefined>>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /**
   * The shape follows the kind: a list object for people, a single value for
   * restrictedCheckinReasonId and several values for the others.
   */
  readonly value = model<unknown>();

  protected readonly MESSAGE = RestrictionInputMessages;
  private readonly source = inject(RESTRICTION_SOURCE);
  protected readonly options = resource({
    // With undefined as its params the resource stays idle, so the loader doesn't run for the two
    // kinds without a select.
    params: () => {
      const { key } = this.kind();
      return key === 'userLists' || key === 'membershipList' ? undefined : key;
    },
    loader: ({ params }) => this.source.options(params),
    defaultValue: [],
  });
  /**
   * The template reads this only while the options have no error, because reading the value of a
   * failed resource throws.
   */
  protected readonly offered = computed(() => {
    const options = this.options.value();
    // A group that is missing may only be hidden from this user.
    const areAll = !this.options.isLoading() && this.kind().key !== 'sorlaGroupHashes';
    // During loading the options are the empty default, so each selected value would look deleted.
    // They are passed on unchanged until loading ends.
    return areAll ? withDeletedOptions(options, this.value()) : options;
  });
  /**
   * `hasValue()` is asked first, since `value()` throws after a failed load. A failed load, no
   * list and a count of 0 all show the placeholder.
   */
  protected readonly peopleLabel = computed(() => {
    const people = this.people();
    const { memberCount = 0 } = (people.hasValue() ? people.value() : undefined) ?? {};
    return memberCount ? this.MESSAGE.LABEL_PEOPLE(memberCount) : this.kind().placeholder;
  });

  protected async editPeople(): Promise<void> {
    // The list can be undefined if nobody has been chosen yet, or contain little more than its ID.
    const list = this.value() as Partial<MembershipList> | undefined;
    const edited = await this.source.editPeople(this.listType(), list);
    // Without a result from the source, the earlier value stays and no change is emitted.
    if (edited) this.value.set(edited);
  }
}
