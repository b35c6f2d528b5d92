/*
 * Drives the form for one automation step, with the route deciding which group and step it works
 * on. A stored step is flattened by `toDraft` into a draft signal, the form edits that draft, and
 * `toStep` turns it back into message fields when `crud` creates or updates. Wrapped optional
 * numbers are plain numbers or null inside the draft and become wrappers again on the way out. The
 * lists of behavior and consequence types load separately, so values derived from them must also
 * make sense before they arrive.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormField, disabled, form, hidden, required } from '@angular/forms/signals';
import { ActivatedRoute, Router } from '@angular/router';
import { consequenceKindLabel, requiresCompletion } from '#domain/behavior/consequence-rules.ts';
import { plainMessage } from '#domain/type/plain-message.ts';
import type { AutomationAction } from '#generated/automation';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { BmMessages } from '../bm-messages.ts';
import { AUTOMATIONS_URL } from '../bm-route-names.ts';
import { injectEditorSupport } from '../editor-support.ts';
import { requiredCount, wholeNumber } from '../form-rules.ts';
import { injectBehaviorTypes, injectConsequenceTypes } from '../inject-types.ts';
import { InvalidFormAlertComponent } from '../invalid-form-alert-component.ts';
import { activeFirst } from '../type-options.ts';
import {
  AutomationGroupDataService,
  AutomationStepDataService,
} from './automation-data-service.ts';
import { AutomationStepEditMessages } from './automation-messages.ts';

/**
 * The step texts are spread last and win over `BmMessages` where both have a key.
 */
const messages = { ...BmMessages, ...AutomationStepEditMessages };

/**
 * Without a step this gives the blank draft for a new one. Missing numbers become null rather than
 * 0, so an empty input can be told from a real 0. The end of the repetition is a oneof in the
 * message: a set `AFTER.case` becomes `AFTER` with its number, an unset one becomes `NEVER` with
 * null.
 */
const toDraft = (step?: AutomationAction) => ({
  name: step?.name ?? '',
  description: step?.description ?? '',
  enableNotes: step?.enableNotes ?? false,
  note: step?.note ?? '',
  threshold: step?.threshold ?? null,
  consequenceId: step?.consequenceId?.value ?? null,
  completeByDays: step?.completeByDays?.value ?? null,
  repeatStep: step?.repeatStep ?? false,
  repeatEvery: step?.repeatEvery?.value ?? null,
  repeatEnd: step?.AFTER.case ? 'AFTER' : 'NEVER',
  additionalBehaviors: step?.AFTER.value?.value ?? null,
});

/**
 * The reverse of the unwrapping in `toDraft`. It tests for null and not for falsiness, because 0
 * is a valid number of days: `wrap(0)` gives `{ value: 0 }`, `wrap(null)` gives undefined.
 */
const wrap = (value: number | null) => (value === null ? undefined : { value });

/** The panel for adding, changing or deleting a step. It stands beside the groups. */
@Component({
  selector: 'sl-bm-automation-step-edit',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    InvalidFormAlertComponent,
    SlCrudFormActionsComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
    SystemAlertComponent,
    ToggleGroupComponent,
  ],
  templateUrl: './automation-step-edit-component.html',
  styleUrls: ['../editor.css', './automation-step-edit-component.css'],
})
export class AutomationStepEditComponent {
  private readonly groups = inject(AutomationGroupDataService);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly steps = inject(AutomationStepDataService);
  private readonly behaviorTypes = injectBehaviorTypes();
  protected readonly types = injectConsequenceTypes();

  /**
   * The router's `paramMap` emits as soon as it is subscribed to, which `requireSync` relies on.
   * The signal therefore has a value from the start and needs no undefined case.
   */
  private readonly params = toSignal(this.route.paramMap, { requireSync: true });
  private readonly groupId = computed(() => Number(this.params().get('groupId')));
  /**
   * Fetches again when the group in the route changes, as the ID signal is the resource's
   * parameter.
   */
  private readonly fetchedGroup = resource({
    params: this.groupId,
    loader: ({ params }) => this.groups.fetch(params),
  });
  /**
   * Reading `value()` of a failed resource throws, so the check with `hasValue()` must come first.
   * Readers get undefined while loading and after a failure.
   */
  protected readonly group = computed(() =>
    this.fetchedGroup.hasValue() ? this.fetchedGroup.value() : undefined,
  );

  protected readonly messages = messages;
  /**
   * The single store of the input. The form writes into this signal, and the computed values and
   * the rules below read from it.
   */
  protected readonly draft = signal(toDraft());
  protected readonly typeOptions = computed(() =>
    activeFirst(this.types.list(), messages.DISABLED_CONSEQUENCE_OPTION_LABEL),
  );
  /**
   * Undefined in three cases: nothing is chosen, the list has not arrived, or the chosen type is
   * no longer in it. `usesInactiveType` waits for the list so that the second case gives no
   * warning.
   */
  protected readonly type = computed(() =>
    this.types.list().find(({ id }) => id === this.draft().consequenceId),
  );
  /** An inactive or deleted type isn't assigned any more. */
  protected readonly usesInactiveType = computed(
    () => this.types.source.hasValue() && !!this.draft().consequenceId && !this.type()?.active,
  );
  protected readonly kind = computed(() => consequenceKindLabel(this.type()?.typeId));
  /** Stored days must be kept while the list of types is loading. */
  protected readonly takesDays = computed(() => {
    // With a known type, days need both a due date and a kind that requires completion. With an
    // unknown type, a chosen ID is enough; otherwise saving before the list arrives would drop the
    // stored days, since `toStep` asks this same signal.
    const type = this.type();
    return type
      ? type.enableDueDate && requiresCompletion(type.typeId)
      : !!this.draft().consequenceId;
  });
  protected readonly noteVariables = computed(() => {
    // A group can have several triggering behaviors. The first one supplies the name, and the name
    // is empty until both the group and the behavior types are there.
    const counted = this.group()?.triggers?.behaviors[0]?.id;
    return {
      behaviorCount: this.draft().threshold ?? 0,
      automationGroupName: this.draft().name,
      behaviorName: this.behaviorTypes.list().find(({ id }) => id === counted)?.name ?? '',
      consequenceName: this.type()?.name ?? '',
    };
  });

  /**
   * Hidden and disabled fields don't take part in validation. That is why a rule can stand
   * unconditionally beside a `hidden` or `disabled` condition: an empty note doesn't block saving
   * while notes are switched off, but does once they are on. The values of such fields stay in the
   * draft, so `toStep` has to drop those that must not be saved.
   */
  protected readonly fields = form(this.draft, path => {
    requiredText(path.name);
    hidden(path.note, { when: () => !this.draft().enableNotes });
    requiredText(path.note);
    requiredCount(path.threshold, 1);
    required(path.consequenceId);
    disabled(path.completeByDays, { when: () => !this.takesDays() });
    wholeNumber(path.completeByDays, 0);
    hidden(path.repeatEvery, { when: () => !this.draft().repeatStep });
    requiredCount(path.repeatEvery, 1);
    // Depends on two inputs, the repeat switch and the chosen end, so it shares `hasEnd` with
    // `toStep`. The field is then required in just the cases in which its number is saved.
    hidden(path.additionalBehaviors, { when: () => !this.hasEnd() });
    requiredCount(path.additionalBehaviors, 2);
  });
  protected readonly crud = createCrudForm<AutomationAction>({
    ...injectEditorSupport(messages, () => void this.router.navigateByUrl(AUTOMATIONS_URL)),
    form: this.fields,
    get: id => this.steps.fetch(Number(id)),
    // Resetting with a value replaces the draft and also clears the touched and dirty state, so a
    // freshly loaded step doesn't count as edited.
    onSetForm: step => this.fields().reset(toDraft(step)),
    // The group's ID comes from the route, as the draft has no field for it.
    create: () => this.steps.create({ ...this.toStep(), automationId: this.groupId() }),
    // The stored step is spread first and the edited fields over it. This keeps what the form
    // doesn't show, such as the step's ID; the reverse order would overwrite the edits with the
    // stored values.
    update: stored => this.steps.update({ ...plainMessage(stored), ...this.toStep() }),
    delete: ({ id }) => this.steps.delete(id),
  });

  /**
   * Subscribes instead of reading the parameters once, because the router reuses this component
   * when only the IDs in the URL change. A URL without `stepId` calls `init` with undefined, which
   * is the case of a new step.
   */
  constructor() {
    this.route.paramMap.pipe(takeUntilDestroyed()).subscribe(params => {
      void this.crud.init(params.get('stepId') ?? undefined);
    });
  }

  /**
   * Choosing an end also clears the number of occurrences, so going from `AFTER` to `NEVER` and
   * back starts with an empty field.
   */
  protected setRepeatEnd(end: unknown): void {
    this.draft.update(draft => ({ ...draft, repeatEnd: String(end), additionalBehaviors: null }));
  }

  /**
   * `repeatEnd` stays `AFTER` in the draft when repeating is switched off, so the switch must be
   * checked as well.
   */
  private hasEnd(): boolean {
    return this.draft().repeatStep && this.draft().repeatEnd === 'AFTER';
  }

  /**
   * Builds the message fields from the draft, leaving out numbers whose switch is off. With
   * `repeatStep` on, `repeatEvery` 2, end `AFTER` and 4 occurrences, it gives `repeatEvery: {
   * value: 2 }` and `AFTER` with `{ value: 4 }`. With `repeatStep` off, the same numbers give
   * undefined and an unset case. The note is passed on even when notes are off. The fallbacks to 0
   * satisfy the types, as the form requires these numbers whenever they are used.
   */
  private toStep() {
    const { repeatEnd, additionalBehaviors, ...draft } = this.draft();
    return {
      ...draft,
      name: draft.name.trim(),
      threshold: draft.threshold ?? 0,
      consequenceId: wrap(draft.consequenceId),
      completeByDays: wrap(this.takesDays() ? draft.completeByDays : null),
      repeatEvery: wrap(draft.repeatStep ? draft.repeatEvery : null),
      AFTER: this.hasEnd()
        ? ({ case: 'additionalBehaviors', value: { value: additionalBehaviors ?? 0 } } as const)
        : { case: undefined },
    };
  }
}
