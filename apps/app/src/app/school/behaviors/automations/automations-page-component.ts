/*
 * Brings together the list of automation groups, the overlay for editing a group and the routed
 * editor for a step. The URL is the source of truth for what is being edited: `editStep`
 * navigates, `editing` reads the IDs back from the child route after each finished navigation, and
 * the panels and the scroll target follow from that. Only the expanded groups and the last created
 * group are kept as state here. Creating a group leads straight on to the editor for its first
 * step.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, NavigationEnd, Router, RouterOutlet } from '@angular/router';
import { filter, map, startWith } from 'rxjs';
import { ReportType } from '#domain/report/report-type.ts';
import type { Automation } from '#generated/automation';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { ScrollIntoViewDirective } from '#ui/scroll-target/scroll-into-view-directive.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { AUTOMATIONS_URL, BmRoutes, bmReportUrl } from '../bm-route-names.ts';
import { injectActiveSwitch } from '#ui/toggle/inject-active-switch.ts';
import { injectBehaviorTypes, injectList } from '../inject-types.ts';
import { BmReportsService } from '../reports/bm-reports-service.ts';
import { behaviorLook } from '../type-look.ts';
import { AUTOMATIONS_CHANGED, AutomationGroupDataService } from './automation-data-service.ts';
import { AutomationGroupEditComponent } from './automation-group-edit-component.ts';
import { BmTypesAutomationsMessages as messages } from './automation-messages.ts';
import { AutomationStepListComponent } from './automation-step-list-component.ts';

/**
 * Gives an empty string for no groups, which `warnings` takes as a sign to leave the message out.
 */
const namesOf = (groups: readonly Automation[]) => groups.map(({ name }) => name).join(', ');

/** The automation groups with their steps, and the editor for steps beside them. */
@Component({
  selector: 'sl-bm-automations-page',
  imports: [
    AutomationStepListComponent,
    FormToggleComponent,
    RouterOutlet,
    ScrollIntoViewDirective,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SystemAlertComponent,
  ],
  templateUrl: './automations-page-component.html',
  styleUrls: ['../page.css', './automations-page-component.css'],
})
export class AutomationsPageComponent {
  private readonly isMobileView = inject(MediaService).isMobileView;
  private readonly overlays = inject(ModalOverlayService);
  private readonly reports = inject(BmReportsService).reports;
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly service = inject(AutomationGroupDataService);
  protected readonly sorla = inject(SorlaFacade);

  private readonly types = injectBehaviorTypes();
  /**
   * A second list beside `groups`, fetched with `true`, that supplies the names for the warning
   * about deactivated consequences. It is registered under the same key as `groups`, so both
   * follow the same changes.
   */
  private readonly withInactiveConsequence = injectList(AUTOMATIONS_CHANGED, () =>
    this.service.fetchAll(true),
  );
  protected readonly groups = injectList(AUTOMATIONS_CHANGED, () => this.service.fetchAll());
  protected readonly toggleGroupActiveStatus = injectActiveSwitch<Automation>(
    this.groups.source,
    { get: id => this.service.fetch(id), save: group => this.service.update(group) },
    messages.STATUS_ERROR,
  );

  protected readonly messages = messages;
  private readonly createdId = signal(0);
  /**
   * Holds the groups expanded by hand or by `editStep`. The group being edited is expanded by
   * `panels` whether or not it is in here.
   */
  private readonly expandedIds = signal<readonly number[]>([]);
  /** The group and the step that are open in the editor. */
  protected readonly editing = toSignal(
    this.router.events.pipe(
      filter(event => event instanceof NavigationEnd),
      startWith(undefined),
      map(() => this.route.snapshot.firstChild?.paramMap),
      map(params => params && { groupId: +params.get('groupId')!, stepId: +params.get('stepId')! }),
    ),
  );
  /**
   * Remembers the group after its editor has closed. If `editing` goes from group 7 to undefined,
   * this stays 7; before the first edit it is 0. A plain computed value would lose the ID just
   * when phones need it to scroll back.
   */
  private readonly lastEditedId = linkedSignal<{ groupId: number } | undefined, number>({
    source: this.editing,
    computation: (editing, previous) => editing?.groupId ?? previous?.value ?? 0,
  });
  /**
   * The group to scroll to. It is a new group or, on phones, the one whose step editor had replaced
   * the list.
   */
  protected readonly soughtId = computed(() => {
    const id = this.lastEditedId();
    const isEditing = !!this.editing();
    // The two layouts need opposite conditions. On phones the list is visible again once editing
    // has ended; on wider screens it stands beside the editor, so the scroll happens during
    // editing and just for the new group.
    const isSought = this.isMobileView() ? !isEditing : isEditing && id === this.createdId();
    return isSought ? id : undefined;
  });

  /**
   * Combines groups, behavior types and editing state for the template. A triggering behavior that
   * isn't found in the list of types, because that is still loading or the type is gone, is
   * dropped by the empty array inside `flatMap`. The other triggers of the group still show.
   */
  protected readonly panels = computed(() =>
    this.groups.list().map(group => ({
      group,
      isEditing: group.id === this.editing()?.groupId,
      isExpanded: group.id === this.editing()?.groupId || this.expandedIds().includes(group.id),
      triggers: (group.triggers?.behaviors ?? [])
        .flatMap(({ id }) => this.types.list().find(type => type.id === id) ?? [])
        .map(type => ({ type, ...behaviorLook(type) })),
    })),
  );
  protected readonly warnings = computed(() => {
    // Holds the IDs of active types, not of inactive ones. A trigger whose type has been removed
    // from the list is therefore reported as well.
    const active = new Set(this.types.list().flatMap(type => (type.active ? [type.id] : [])));
    // While the types haven't loaded, `active` is empty and every group with a trigger would look
    // affected. The first filter prevents that by letting no group through until the list is
    // there.
    const behavior = namesOf(
      this.groups
        .list()
        .filter(() => this.types.source.hasValue())
        .filter(({ triggers }) => triggers?.behaviors.some(({ id }) => !active.has(id))),
    );
    const consequence = namesOf(this.withInactiveConsequence.list());
    return [
      ...(this.groups.list().some(({ active }) => !active) ? [messages.INACTIVE_GROUP] : []),
      ...(behavior ? [messages.INACTIVE_BEHAVIOR(behavior)] : []),
      ...(consequence ? [messages.INACTIVE_CONSEQUENCE(consequence)] : []),
    ];
  });

  /**
   * Removes the ID before adding it again, so it can't be in the list twice: expanding 4 in `[4,
   * 7]` gives `[7, 4]`, collapsing it gives `[7]`.
   */
  protected setExpanded(id: number, isExpanded: boolean): void {
    this.expandedIds.update(ids => [...ids.filter(one => one !== id), ...(isExpanded ? [id] : [])]);
  }

  /** Without an ID, this creates a group and continues with its first step. */
  protected editGroup(id?: number): void {
    // The editor must stay open when resetting counters opens the people selector, which is a
    // navigation.
    const config = { data: { id }, disposeOnNavigation: false };
    const editor = this.overlays.open<Automation>(AutomationGroupEditComponent, config);
    editor.afterClosed.subscribe(({ type, data: created }) => {
      // If the deleted group is the one whose step is open, the step editor has to go too, or it
      // would stay on a group that no longer exists. Deleting another group leaves the editor
      // alone.
      if (type === 'delete' && id === this.editing()?.groupId) {
        void this.router.navigateByUrl(AUTOMATIONS_URL);
      }
      if (type !== 'create' || !created) return;
      // Set before `editStep` navigates, so that `soughtId` recognizes the new group as soon as
      // its editor is open.
      this.createdId.set(created.id);
      // Collapses the other groups; `editStep` then expands the new one. The other way round, the
      // new group would be removed from the list again.
      this.expandedIds.set([]);
      this.editStep(created);
    });
  }

  /**
   * Expanding the group here keeps it open after the editor is closed, when `editing` no longer
   * does so. Without a step ID the path ends at the group, which the step editor takes as a new
   * step, and `editing` then reports 0 as the step.
   */
  protected editStep({ id }: Automation, stepId?: number): void {
    this.setExpanded(id, true);
    const path = [AUTOMATIONS_URL, BmRoutes.AUTOMATIONS_STEP_EDIT, id];
    void this.router.navigate(stepId ? [...path, stepId] : path);
  }

  /**
   * Clears the old filters first, so the report is limited by this group and not also by earlier
   * choices. The filter is in place before the report page opens.
   */
  protected goToSummary({ id }: Automation): void {
    this.reports.clearFilter();
    this.reports.setAndApplyFilter('automationTypes', id);
    void this.router.navigateByUrl(bmReportUrl(ReportType.PBIS_AUTOMATION_COUNT));
  }
}
