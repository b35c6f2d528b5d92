/*
 * Lets the user narrow a search by groups, lists, grades and roles, which are kept in the filters
 * of the open form. `fields` decides what is shown and feeds both layouts. On wide screens each
 * choice goes through `set` straight into the form, but the search waits for the button. On phones
 * the filter form hands over its values together, and `apply` stores them and searches at once.
 */
import { Component, computed, inject } from '@angular/core';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import {
  type FilterField,
  FilterFieldType,
  type FilterValues,
  type FiltersFormData,
} from '#ui/filter/filter-field.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { UserListFilterComponent } from '#ui/user-list/user-list-filter-component.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { GradesService } from '#app/shared/sorla/grades-service.ts';
import type { SearchFilter } from '../people-selector-form.ts';
import { PeopleSelectorSearchMessages as messages } from '../people-selector-messages.ts';
import { injectSeesRecords } from '../state/inject-sees-records.ts';
import { OpenForm } from '../state/open-form.ts';

/** The filters of a search page. They stand beside the results or, on phones, behind a button. */
@Component({
  selector: 'sl-ps-filters',
  imports: [FiltersFormComponent, FormSelectComponent, SlBtnComponent, UserListFilterComponent],
  template: `
    @if (isMobileView()) {
      <sl-filters-form appearance="secondary" [data]="mobileFields()" (state)="apply($event)" />
    } @else {
      <h2 class="label-md">{{ messages.LABEL_FILTER }}</h2>
      @for (field of fields(); track field.key) {
        @if (field.options; as options) {
          <sl-form-select
            multiple
            isClearable
            closeOnSelect
            [id]="field.id"
            [placeholder]="field.label"
            [notFoundText]="messages.NONE_FOUND(field.label)"
            [options]="options"
            [value]="field.value"
            (selectionChanged)="set(field.key, $event)"
          />
        } @else {
          <sl-user-list-filter
            [id]="field.id"
            [placeholder]="field.label"
            [value]="$any(field.value)"
            (selectChanged)="set(field.key, $event)"
          />
        }
      }
      <sl-btn
        wide
        variant="outlined"
        id="ps-apply-filters-btn"
        [loading]="form.searchResults.isLoading()"
        (pressed)="form.search()"
      >
        {{ messages.BUTTON_SEARCH }}
      </sl-btn>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 0.875rem;
    }
    /* Without it the filters do nothing, so it stays in view where the column has to scroll. */
    sl-btn {
      position: sticky;
      z-index: 1;
      bottom: -0.5rem; /* counts from the column's padding */
      background: var(--sl-bg-raised);
      box-shadow: 0 0 0 0.75rem var(--sl-bg-raised);
    }
    @media (height < 800px) {
      h2 {
        display: none;
      }
    }
  `,
})
export class SearchFiltersComponent {
  private readonly gradesService = inject(GradesService);
  private readonly groupsFacade = inject(GroupsFacade);
  private readonly rolesService = inject(RolesService);
  /**
   * Read once when the component is created, as a plain boolean and not a signal.
   */
  private readonly seesRecords = injectSeesRecords();
  private readonly sorla = inject(SorlaFacade);
  protected readonly form = inject(OpenForm);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly messages = messages;

  private readonly grades = computed(() =>
    this.gradesService.grades().map(grade => ({ label: grade, value: grade })),
  );
  /**
   * The filter stores the hash, and the name is only the label, so groups with equal names stay
   * distinct.
   */
  private readonly groups = computed(() =>
    this.groupsFacade.getAllGroups().map(({ hash, name }) => ({ label: name, value: hash })),
  );
  /**
   * The superadmin role is left out of the choices.
   */
  private readonly roles = computed(() =>
    this.rolesService
      .roles()
      .filter(({ roleType }) => roleType !== SorlaRoleType.SUPERADMIN)
      .map(({ name, roleType }) => ({ label: name, value: roleType })),
  );

  /**
   * Computed again whenever the filters, the page or the options change, so the controls show what
   * the form holds. List IDs are stored as strings, like the other filters, and become numbers
   * here for the list control: ['4', '7'] is shown as [4, 7].
   */
  protected readonly fields = computed(() => {
    const { groups, lists, grades, roles } = this.form.filters();
    const offered = this.form.activePage().filters;
    const { MULTI_SELECT, USER_LIST } = FilterFieldType;
    // `key` is both the name of the filter in the form and the key that `set` writes to, so the
    // two have to match.
    const fields: (FilterField & { key: SearchFilter })[] = [
      {
        key: 'groups',
        type: MULTI_SELECT,
        id: 'ps-group-filter',
        label: messages.FILTER_GROUPS,
        value: groups,
        options: this.groups(),
      },
      {
        key: 'lists',
        type: USER_LIST,
        id: 'ps-list-filter',
        label: messages.FILTER_LISTS,
        value: lists.map(Number),
      },
      {
        key: 'grades',
        type: MULTI_SELECT,
        id: 'ps-grade-filter',
        label: messages.FILTER_GRADES,
        value: grades,
        options: this.grades(),
      },
      {
        key: 'roles',
        type: MULTI_SELECT,
        id: 'ps-role-filter',
        label: messages.FILTER_ROLES,
        value: roles,
        options: this.roles(),
      },
    ];
    // Reasons to hide a filter that apply whatever the page offers. Groups need their module to be
    // enabled, and lists need a user who may see them.
    const hidden = {
      groups: !this.sorla.getModuleEnabled(ModuleToggleKey.COMMUNITY_ENABLED),
      lists: !this.seesRecords,
      grades: false,
      roles: false,
    };
    // A page that names no filters offers all four, one with ['grades'] offers only grades, and
    // one with an empty array offers none. With no names given and a user who doesn't see records,
    // lists still drop out.
    return fields.filter(({ key }) => (offered?.includes(key) ?? true) && !hidden[key]);
  });
  /**
   * Keyed by filter, so that `apply` can find each value under the same key.
   */
  protected readonly mobileFields = computed((): FiltersFormData =>
    Object.fromEntries(this.fields().map(field => [field.key, field])),
  );

  /**
   * Gives grades or roles that failed to load another try each time the filters are created. It is
   * a single check, so an error that comes later triggers no reload from here.
   */
  constructor() {
    for (const options of [this.gradesService, this.rolesService]) {
      if (options.error()) options.reload();
    }
  }

  protected set(key: SearchFilter, value: unknown): void {
    // Controls deliver numbers, strings or, when cleared, possibly no array at all. [4, 7] becomes
    // ['4', '7'], and anything that isn't an array empties the filter.
    const texts = Array.isArray(value) ? value.map(String) : [];
    // A new object is needed for the signal to notice the change. No search starts here, so
    // several choices can be collected first.
    this.form.filters.update(filters => ({ ...filters, [key]: texts }));
  }

  protected apply(values: FilterValues): void {
    // Only the fields on show are written, so a hidden filter keeps its value, while a shown one
    // that is absent from `values` is emptied. The list of fields is read once before the loop,
    // although each `set` makes it compute again.
    for (const { key } of this.fields()) this.set(key, values[key]);
    void this.form.search();
  }
}
