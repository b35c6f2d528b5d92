import {
  Component,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  resource,
} from '@angular/core';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import type { MembershipList } from '#generated/membership_list';
import { FormControlBase } from '../form/form-control-base.ts';
import { FormErrorComponent } from '../form/form-error-component.ts';
import { FormSelectComponent } from '../select/form-select-component.ts';
import { FormToggleComponent } from '../toggle/form-toggle-component.ts';
import { RESTRICTION_SOURCE } from '../source/restriction-source.ts';
import { RestrictionConditionComponent } from './restriction-condition-component.ts';
import {
  RESTRICTION_TAB_LIST,
  type RestrictionKind,
  type RestrictionValue,
  isSet,
  kindsOf,
} from './restriction-kinds.ts';
import { RestrictionInputMessages } from './restriction-messages.ts';

/** Limits something to certain people, with a switch, a kind of restriction and its condition. */
@Component({
  selector: 'sl-form-restriction-input',
  imports: [
    FormErrorComponent,
    FormSelectComponent,
    FormToggleComponent,
    RestrictionConditionComponent,
  ],
  templateUrl: './form-restriction-input-component.html',
  styles: `
    :host {
      display: grid;
      gap: 1rem;
    }
  `,
})
export class FormRestrictionInputComponent extends FormControlBase<RestrictionValue | undefined> {
  override readonly value = model<RestrictionValue>();
  override readonly label = input<string>(RestrictionInputMessages.DEFAULT_LABEL);
  readonly tooltip = input<string>();
  /** The kinds to offer. Defaults to all. */
  readonly selectableTypes = input<readonly RestrictionKind['key'][]>();
  /** Allows conditions of several kinds at the same time. */
  readonly allowMultiple = input(false, { transform: booleanAttribute });
  /** The type of the list that is created for chosen people. */
  readonly membershipListType = input.required<string>();
  readonly id = input<string>();

  protected readonly MESSAGE = RestrictionInputMessages;
  protected override readonly errorTexts = { required: RestrictionInputMessages.ERROR_REQUIRED };
  protected readonly options = computed(() => {
    const keys = this.selectableTypes();
    return RESTRICTION_TAB_LIST.filter(({ key }) => keys?.includes(key) ?? true).map(
      ({ key, label }) => ({ label, value: key }),
    );
  });

  /** The last value that was set in this component. Any other value comes from the form. */
  private own: RestrictionValue | undefined;
  protected readonly state = linkedSignal<RestrictionValue | undefined, State>({
    source: this.value,
    computation: (value, previous) =>
      previous && value === this.own ? previous.value : stateOf(value),
  });

  protected readonly chosen = computed(() => {
    const keys = this.state().kinds.map(({ key }) => key);
    return this.allowMultiple() ? keys : keys[0];
  });

  private readonly source = inject(RESTRICTION_SOURCE);
  private readonly peopleId = computed(() => {
    const { membershipListId: id } = this.state().entered;
    return id === 0 ? undefined : id;
  });
  /**
   * The chosen people. The restriction contains at most what their list was when it was saved, and
   * the list can have changed since.
   */
  protected readonly people = resource({
    params: this.peopleId,
    loader: ({ params }) => this.source.people(params),
  });
  /** The kinds with a condition, even if they aren't selected. An emptied list is no condition. */
  private readonly enteredKinds = computed(() => {
    const isEmptied = this.people.hasValue() && !this.people.value().memberCount;
    return kindsOf(this.state().entered).filter(
      ({ key }) => key !== 'membershipList' || !isEmptied,
    );
  });

  /** A restriction that is switched on without a condition would limit nothing. */
  readonly isIncomplete = computed(() => {
    const { isOn, kinds } = this.state();
    return isOn && !kinds.some(kind => this.enteredKinds().includes(kind));
  });
  /** Conditions of several kinds, where only one is allowed. */
  readonly hasSeveral = computed(
    () => this.state().isOn && !this.allowMultiple() && this.enteredKinds().length > 1,
  );

  protected choose(chosen: unknown): void {
    const keys = [chosen].flat();
    this.update({ kinds: RESTRICTION_TAB_LIST.filter(({ key }) => keys.includes(key)) });
  }

  protected setCondition(key: RestrictionKind['key'], condition: unknown): void {
    const entered: RestrictionValue = { ...this.state().entered, [key]: condition };
    // The restriction also contains the list's ID, which has to match.
    const membershipListId = entered.membershipList?.listId ?? 0;
    this.update({ entered: { ...entered, membershipListId } });
    // The edited list often has the same ID, for which it wouldn't load again.
    if (key === 'membershipList') this.people.set(condition as MembershipList);
  }

  protected update(change: Partial<State>): void {
    const state = { ...this.state(), ...change };
    this.state.set(state);
    const { given } = state;
    const restriction = toRestriction(state);
    // Unlike a stored restriction, this one has no empty fields. It would count as a change even if
    // the user has undone everything.
    const isUndone = isDeepEqual(sorted(restriction), sorted(toRestriction(stateOf(given))));
    this.own = isUndone ? given : restriction;
    this.value.set(this.own);
  }
}

interface State {
  readonly isOn: boolean;
  readonly kinds: readonly RestrictionKind[];
  /**
   * All entered conditions, including those of kinds that aren't selected. They return when their
   * kind is selected again.
   */
  readonly entered: RestrictionValue;
  /** The value that the form has set. */
  readonly given: RestrictionValue | undefined;
}

function stateOf(given: RestrictionValue | undefined): State {
  const kinds = kindsOf(given);
  return { isOn: kinds.length > 0, kinds, entered: withPeople(given), given };
}

/** Roles that are removed and chosen again are in another order. */
const sorted = (restriction: RestrictionValue = {}) =>
  Object.fromEntries(
    Object.entries(restriction).map(([key, value]: [string, unknown]) => [
      key,
      Array.isArray(value) ? value.toSorted() : value,
    ]),
  );

/** Some stored restrictions contain only the ID of their list of people. */
function withPeople(restriction: RestrictionValue = {}): RestrictionValue {
  const { membershipList, membershipListId: listId } = restriction;
  return membershipList || !listId ? restriction : { ...restriction, membershipList: { listId } };
}

/**
 * Contains only the selected conditions. A stored restriction keeps its ID, even without
 * conditions.
 */
function toRestriction({ isOn, kinds, entered }: State): RestrictionValue | undefined {
  const keys: readonly string[] = isOn ? kinds.map(({ key }) => key) : [];
  const fields = Object.entries(entered).filter(
    ([key, value]) =>
      isSet(value) &&
      (key === 'id' || keys.includes(key === 'membershipListId' ? 'membershipList' : key)),
  );
  return fields.length ? Object.fromEntries(fields) : undefined;
}
