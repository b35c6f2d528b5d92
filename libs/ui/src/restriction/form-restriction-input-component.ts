import { Component, booleanAttribute, computed, input, linkedSignal, model } from '@angular/core';
import { FormControlBase } from '../form/form-control-base.ts';
import { FormErrorComponent } from '../form/form-error-component.ts';
import { FormSelectComponent } from '../select/form-select-component.ts';
import { FormToggleComponent } from '../toggle/form-toggle-component.ts';
import { RestrictionConditionComponent } from './restriction-condition-component.ts';
import {
  RESTRICTION_TAB_LIST,
  type RestrictionKind,
  type RestrictionValue,
  isSet,
  kindsOf,
} from './restriction-kinds.ts';
import { RestrictionInputMessages } from './restriction-messages.ts';

/** Limits something to some people: a switch, a kind of limit, and its condition. */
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
  /** The kinds on offer; all unless told. */
  readonly selectableTypes = input<readonly RestrictionKind['key'][]>();
  /** Conditions of several kinds can stand beside each other. */
  readonly allowMultiple = input(false, { transform: booleanAttribute });
  /** The type of a new list of people. */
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

  /** The value as it was last set here; any other comes from the form. */
  private own: RestrictionValue | undefined;
  protected readonly state = linkedSignal<RestrictionValue | undefined, State>({
    source: this.value,
    computation: (value, previous) => {
      if (previous && value === this.own) return previous.value;
      const kinds = kindsOf(value);
      return { isOn: kinds.length > 0, kinds, entered: withPeople(value) };
    },
  });

  protected readonly chosen = computed(() => {
    const keys = this.state().kinds.map(({ key }) => key);
    return this.allowMultiple() ? keys : keys[0];
  });

  /** On without a condition, it would limit nothing. */
  readonly isIncomplete = computed(() => this.state().isOn && !kindsOf(this.value()).length);

  protected choose(chosen: unknown): void {
    const keys = [chosen].flat();
    this.update({ kinds: RESTRICTION_TAB_LIST.filter(({ key }) => keys.includes(key)) });
  }

  protected setCondition(key: RestrictionKind['key'], condition: unknown): void {
    const entered: RestrictionValue = { ...this.state().entered, [key]: condition };
    // The list is named by its id, too, which has to follow it.
    const membershipListId = entered.membershipList?.listId ?? 0;
    this.update({ entered: { ...entered, membershipListId } });
  }

  protected update(change: Partial<State>): void {
    const state = { ...this.state(), ...change };
    this.state.set(state);
    this.own = toRestriction(state);
    this.value.set(this.own);
  }
}

interface State {
  readonly isOn: boolean;
  readonly kinds: readonly RestrictionKind[];
  /** All conditions, those of other kinds too: they come back when their kind does. */
  readonly entered: RestrictionValue;
}

/** Some restrictions know of their list of people no more than its id. */
function withPeople(restriction: RestrictionValue = {}): RestrictionValue {
  const { membershipList, membershipListId: listId } = restriction;
  return membershipList || !listId ? restriction : { ...restriction, membershipList: { listId } };
}

/** Only the conditions that count. A restriction that was stored keeps its id, also without any. */
function toRestriction({ isOn, kinds, entered }: State): RestrictionValue | undefined {
  const keys: readonly string[] = isOn ? kinds.map(({ key }) => key) : [];
  const fields = Object.entries(entered).filter(
    ([key, value]) =>
      isSet(value) &&
      (key === 'id' || keys.includes(key === 'membershipListId' ? 'membershipList' : key)),
  );
  return fields.length ? Object.fromEntries(fields) : undefined;
}
