import {
  Directive,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  resource,
} from '@angular/core';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { showLoadFailure } from '#ui/load-status/show-load-failure.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { compareTexts } from '#ui/sort/compare-texts.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PeopleFacade } from '../people-facade.ts';

const STAFF_ROLES = [
  SorlaRoleType.TEACHER,
  SorlaRoleType.STAFF,
  SorlaRoleType.MANAGER,
  SorlaRoleType.OWNER,
  SorlaRoleType.SCHOOL_MANAGER,
  SorlaRoleType.DISTRICT_LEADER,
  SorlaRoleType.DISTRICT_MANAGER,
];

const TeacherSearchMessages = { LOAD_FAILED: 'The staff could not be loaded' } as const;

/**
 * Offers the Sorla's staff in an `sl-form-select`. The search finds them by name and e-mail
 * address.
 */
@Directive({ selector: 'sl-form-select[slTeacherSearch]' })
export class TeacherSearchDirective {
  private readonly auth = inject(AuthInfoService);
  private readonly people = inject(PeopleFacade);

  readonly excludeCurrentUser = input(false, { transform: booleanAttribute });
  readonly canGrantHallPass = input(false, { transform: booleanAttribute });
  /** The field that becomes an option's value. People without one are left out. */
  readonly staffValue = input<'personHash' | 'email'>('personHash');

  /** Is also offered if the user can't find them, because they belong to another school. */
  readonly selectedPerson = input<FormSelectOption<string>>();

  private readonly staff = resource({
    params: () => ({ canGrant: this.canGrantHallPass() }),
    loader: ({ params }) => this.people.fetchPeopleByRoleTypes(STAFF_ROLES, params.canGrant),
  });

  private readonly options = computed<FormSelectOption<string>[]>(() => {
    const excluded = this.excludeCurrentUser() ? this.auth.authPersonHash() : undefined;
    const selected = this.selectedPerson();
    const staff = (this.staff.hasValue() ? this.staff.value() : [])
      .filter(person => person.personHash !== excluded && person[this.staffValue()])
      .map(person => ({
        label: person.displayName,
        value: person[this.staffValue()],
        keywords: person.email,
      }));
    const isMissing = selected && staff.every(({ value }) => value !== selected.value);
    return [...(isMissing ? [selected] : []), ...staff].toSorted((a, b) =>
      compareTexts(a.label, b.label),
    );
  });

  constructor() {
    const select = inject(FormSelectComponent);
    effect(() => {
      // Until the staff have loaded, keeps the caller's option for the person who is already
      // selected.
      if (this.staff.hasValue()) select.options.set(this.options());
      select.loading.set(this.staff.isLoading());
    });
    showLoadFailure(this.staff, TeacherSearchMessages.LOAD_FAILED);
  }
}
