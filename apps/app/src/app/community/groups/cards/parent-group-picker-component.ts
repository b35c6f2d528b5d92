import {
  Component,
  ElementRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
} from '@angular/core';
import { SlChoiceSearchComponent } from '#ui/choice-search/sl-choice-search-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { SchoolPickerMessages } from '../groups-messages.ts';
import { GroupClickMode } from './group-click-mode.ts';
import { GroupListComponent } from './group-list-component.ts';

/**
 * The schools of a district, starting with the user's own. Titles and the texts for empty lists are
 * projected, each with the attribute of its slot.
 */
@Component({
  selector: 'sl-parent-group-picker',
  imports: [GroupListComponent, SlChoiceSearchComponent, SlLoadStatusComponent],
  template: `
    <sl-load-status [source]="groups" [failed]="messages.LOAD_FAILED" />
    @if (groups.getGroupsLoaded()) {
      @if (!groups.getParentGroups().length) {
        <ng-content select="[noGroups]" />
      } @else {
        @if (picked().length) {
          <ng-content select="[pickedTitle]" />
          <sl-group-list
            [groups]="picked()"
            [clickMode]="clickMode()"
            [noSuccessInterstitial]="noSuccessInterstitial()"
          />
        } @else {
          <ng-content select="[noPickedGroups]" />
        }
        @if (available().length) {
          <ng-content select="[availableTitle]" />
          <sl-choice-search [choices]="available()" [(term)]="searchTerm" #search />
          <sl-group-list
            [groups]="search.found()"
            [clickMode]="clickMode()"
            [noSuccessInterstitial]="noSuccessInterstitial()"
          />
        } @else {
          <ng-content select="[noAvailableGroups]" />
        }
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    sl-choice-search {
      margin-bottom: 0.75rem;
    }
  `,
})
export class ParentGroupPickerComponent {
  protected readonly groups = inject(GroupsFacade);

  readonly clickMode = input<GroupClickMode>(GroupClickMode.GROUP);
  /** Shows no success dialog after joining or leaving. */
  readonly noSuccessInterstitial = input(false, { transform: booleanAttribute });

  protected readonly messages = SchoolPickerMessages;
  protected readonly picked = this.groups.getMyParentGroups;
  protected readonly available = computed(() =>
    this.groups.getParentGroups().filter(({ rank }) => !rank),
  );
  /** Joining or leaving a school ends the search, which would find nothing once the school has moved. */
  protected readonly searchTerm = linkedSignal({
    source: computed(() => this.picked().length),
    computation: () => '',
  });

  constructor() {
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    let before: number | undefined;
    // A school that is joined moves to the top, often out of view.
    afterRenderEffect(() => {
      if (!this.groups.getGroupsLoaded()) return;
      const count = this.picked().length;
      if (count > (before ?? count)) nativeElement.scrollIntoView();
      before = count;
    });
  }
}
