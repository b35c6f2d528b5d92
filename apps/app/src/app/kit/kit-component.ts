import { NgComponentOutlet } from '@angular/common';
import { Component, type Type, effect, signal } from '@angular/core';
import { SlScrollTargetDirective } from '#ui/scroll-target/sl-scroll-target-directive.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { KitAssignerComponent } from './kit-assigner-component.ts';
import { KitRestrictionListComponent } from './kit-restriction-list-component.ts';
import { KitBannersComponent } from './kit-banners-component.ts';
import { KitButtonsComponent } from './kit-buttons-component.ts';
import { KitChoicesComponent } from './kit-choices-component.ts';
import { KitDialogsComponent } from './kit-dialogs-component.ts';
import { KitFeedsComponent } from './kit-feeds-component.ts';
import { KitFieldsComponent } from './kit-fields-component.ts';
import { KitIconsComponent } from './kit-icons-component.ts';
import { KitLayersComponent } from './kit-layers-component.ts';
import { KitListsComponent } from './kit-lists-component.ts';
import { KitNoticesComponent } from './kit-notices-component.ts';
import { KitPeopleComponent } from './kit-people-component.ts';
import { KitPicturesComponent } from './kit-pictures-component.ts';
import { KitReportComponent } from './kit-report-component.ts';
import { KitSchoolFieldsComponent } from './kit-school-fields-component.ts';
import { KIT_SOURCES } from './kit-sources.ts';
import { KitTagsComponent } from './kit-tags-component.ts';
import { KitTextsComponent } from './kit-texts-component.ts';
import { KitTilesComponent } from './kit-tiles-component.ts';
import { KitTimesComponent } from './kit-times-component.ts';
import { KitWritingComponent } from './kit-writing-component.ts';
import { KitUploadsComponent } from './kit-uploads-component.ts';

/**
 * Shows every component of the UI library in its states. Look here before building another one.
 * Only `npm start` serves the page, at /kit. Its texts are samples.
 */
@Component({
  selector: 'sl-kit',
  imports: [KitReportComponent, NgComponentOutlet, SlScrollTargetDirective, ToggleGroupComponent],
  providers: KIT_SOURCES,
  template: `
    <div slScrollTarget>
      <header>
        <h1 class="header-xl">Components</h1>
        <a href="kit-membership-lists">Membership lists</a>
        <sl-toggle-group label="Colors" [options]="schemes" [(value)]="scheme" />
      </header>
      <main>
        <div>
          @for (section of sections; track section.title) {
            <section>
              <h2 class="header-xs">{{ section.title }}</h2>
              <ng-container [ngComponentOutlet]="section.component" />
            </section>
          }
        </div>
        <section>
          <h2 class="header-xs">Reports</h2>
          <sl-kit-report />
        </section>
      </main>
    </div>
  `,
  styleUrl: './kit-component.css',
})
export default class KitComponent {
  protected readonly sections: { title: string; component: Type<unknown> }[] = [
    { title: 'Buttons', component: KitButtonsComponent },
    { title: 'Tags and chips', component: KitTagsComponent },
    { title: 'People', component: KitPeopleComponent },
    { title: 'Tiles', component: KitTilesComponent },
    { title: 'Selection assigner', component: KitAssignerComponent },
    { title: 'Restriction list editor', component: KitRestrictionListComponent },
    { title: 'Fields', component: KitFieldsComponent },
    { title: 'Fields that ask the school', component: KitSchoolFieldsComponent },
    { title: 'Choices', component: KitChoicesComponent },
    { title: 'Messages, overlays and hints', component: KitLayersComponent },
    { title: 'Dialogs', component: KitDialogsComponent },
    { title: 'Empty, loading, many', component: KitListsComponent },
    { title: 'Feeds and swipes', component: KitFeedsComponent },
    { title: 'Files and uploads', component: KitUploadsComponent },
    { title: 'Pictures', component: KitPicturesComponent },
    { title: 'Banners and categories', component: KitBannersComponent },
    { title: 'Texts', component: KitTextsComponent },
    { title: 'Formatted text', component: KitWritingComponent },
    { title: 'Times and refreshing', component: KitTimesComponent },
    { title: 'Points, celebrations and QR codes', component: KitNoticesComponent },
    { title: 'Icons', component: KitIconsComponent },
  ];
  protected readonly schemes = [
    { label: 'Of the device', value: '' },
    { label: 'Light', value: 'scheme-light' },
    { label: 'Dark', value: 'scheme-dark' },
  ];
  protected readonly scheme = signal<unknown>('');

  constructor() {
    effect(() => (document.documentElement.className = String(this.scheme())));
  }
}
