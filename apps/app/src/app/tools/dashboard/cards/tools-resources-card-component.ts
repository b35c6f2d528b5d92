import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ResourcesCardMessages } from '../tools-dashboard-messages.ts';

/** Help for teachers: a tour of My Class, and films. */
@Component({
  selector: 'sl-tools-resources-card',
  imports: [SlIconComponent],
  template: `
    <header>
      <h2>{{ messages.CARD_HEADER }}</h2>
    </header>
    <div>
      @if (tourId()) {
        <button type="button" (click)="openQuickStartVideo()">
          <img alt="" src="/assets/teacher-tools/my-class.svg" />
          <span class="scheme-light">
            {{ messages.QUICKSTART_TITLE }}
            <img alt="" src="/assets/logo/sorla-logo-white.svg" />
            <sl-icon iconName="sl-start-filled" />
          </span>
        </button>
      }
      @if (resourcesUrl()) {
        <button type="button" class="light" (click)="openTeacherResources()">
          <img alt="" src="/assets/teacher-tools/teacher-guide.svg" />
          <span class="scheme-light">
            {{ messages.EXTRA_RESOURCES_TITLE }}
            <img alt="" src="/sorla-icon.svg" />
            <sl-icon iconName="sl-chevron-right" />
          </span>
        </button>
      }
    </div>
  `,
  styleUrls: ['./card.css', './tools-resources-card-component.css'],
  host: { '[hidden]': '!tourId() && !resourcesUrl()' },
})
export class ToolsResourcesCardComponent {
  private readonly config = inject(AppConfigService);
  private readonly links = inject(LinkOpenerService);
  private readonly router = inject(Router);

  protected readonly messages = ResourcesCardMessages;
  protected readonly tourId = () => this.config.getValue('quickStartTourId');
  protected readonly resourcesUrl = () => this.config.getValue('teacherResourcesUrl');

  /** The service of product tours starts the tour that the URL names. */
  protected async openQuickStartVideo(): Promise<void> {
    const queryParams = { userpilot: this.tourId() };
    await this.router.navigate([], { queryParams, replaceUrl: true });
  }

  protected openTeacherResources(): void {
    this.links.open(this.resourcesUrl());
  }
}
