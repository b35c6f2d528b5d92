/*
 * Shows tags, chips, a toggle group and menu items in their colours, sizes and states. Most of it
 * is fixed markup; two signals hold what a user can change, namely the Grade 7 chip and the chosen
 * time span. The other chips have no press handler, so pressing them changes nothing here.
 */
import { Component, signal } from '@angular/core';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { SlMenuItemComponent } from '#ui/menu/sl-menu-item-component.ts';
import { SlTagComponent } from '#ui/tag/sl-tag-component.ts';
import { SlTagCollectionComponent } from '#ui/tag-collection/sl-tag-collection-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';

@Component({
  selector: 'sl-kit-tags',
  imports: [
    SlChipComponent,
    SlMenuItemComponent,
    SlTagCollectionComponent,
    SlTagComponent,
    ToggleGroupComponent,
  ],
  template: `
    <div>
      <sl-tag color="green">Active</sl-tag>
      <sl-tag color="yellow">Pending approval</sl-tag>
      <sl-tag color="red">Overdue</sl-tag>
      <sl-tag color="blue">Scheduled</sl-tag>
      <sl-tag color="grey">Ended</sl-tag>
    </div>
    <div>
      <sl-tag size="small">Beta</sl-tag>
      <sl-tag color="yellow" type="button">Tier 2</sl-tag>
      <sl-tag color="grey" iconLeft="sl-user-list">Math 6</sl-tag>
      <sl-tag color="grey" [maxChars]="8">A long name</sl-tag>
    </div>
    <sl-tag-collection color="green" [maxLines]="1" [tags]="schedules" />
    <div>
      <sl-chip [active]="isSeventh()" (pressed)="isSeventh.set(!isSeventh())">Grade 7</sl-chip>
      <sl-chip>Grade 8</sl-chip>
      <sl-chip iconRight="close-thin">Teacher: Menon</sl-chip>
      <sl-chip disabled>Grade 9</sl-chip>
      <sl-chip subTitle="8:00 to 8:45">Period 1</sl-chip>
    </div>
    <sl-toggle-group label="Time" [options]="spans" [(value)]="span" />
    <sl-menu-item badgeLabel="3 open" badgeColor="yellow">Approve activities</sl-menu-item>
    <sl-menu-item disabled>Print</sl-menu-item>
  `,
  styleUrl: './kit-section.css',
})
export class KitTagsComponent {
  /**
   * Wraps each name in an object, the shape handed to the tag collection. There are several names
   * because the collection is limited to one line, so a narrow width leaves some that do not fit.
   */
  protected readonly schedules = [
    'Regular',
    'Early release',
    'Assembly',
    'Testing',
    'Snow day',
  ].map(name => ({ name }));
  /**
   * The chip gets its state from this signal, and the press handler writes the opposite value
   * back.
   */
  protected readonly isSeventh = signal(true);
  /**
   * Typed as unknown so that the two-way binding can write back an option value of any type. The
   * start value equals that of the first entry in spans.
   */
  protected readonly span = signal<unknown>('day');
  protected readonly spans = [
    { label: 'Day', value: 'day' },
    { label: 'Week', value: 'week' },
    { label: 'Month', value: 'month' },
  ];
}
