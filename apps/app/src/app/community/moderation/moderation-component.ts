/*
 * Draws the title, a message if loading the reports fails, and the outlet for the child pages. The
 * title follows the current route's configuration, and the `globalContent` input together with the
 * user's permission decides whether reports are loaded at all.
 */
import { Component, computed, inject, input, resource } from '@angular/core';
import { RouterOutlet } from '@angular/router';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { injectCoversAllSorlas } from './inject-covers-all-sorlas.ts';
import { ModerationMessages } from './moderation-messages.ts';

/**
 * The frame of the moderation pages. It loads the open reports, so that every menu offers to
 * resolve them.
 */
@Component({
  selector: 'sl-moderation',
  imports: [RouterOutlet, SlLoadStatusComponent],
  template: `
    <h2 class="header-lg">{{ title() }}</h2>
    <sl-load-status failureOnly [source]="reported" [failed]="messages.REPORTED_FAILED" />
    <router-outlet />
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: 1rem;
      box-sizing: border-box;
      width: 100%;
      max-width: 46rem;
      margin-inline: auto;
      padding: 1.5rem 1rem;
    }
    router-outlet {
      display: none;
    }
  `,
})
export default class ModerationComponent {
  private readonly navigation = inject(NavigationService);
  private readonly reports = inject(ContentReportService);

  /** Set by the route's data. */
  readonly globalContent = input.required<boolean>();

  /**
   * The input is passed as a signal and not read here, because a required input has no value yet
   * during construction.
   */
  private readonly isGlobal = injectCoversAllSorlas(this.globalContent);
  protected readonly messages = ModerationMessages;
  protected readonly title = computed(() => this.navigation.currentRouteConfig()?.title);
  protected readonly reported = resource({
    // `undefined` keeps a resource idle, so the loader doesn't run when the page covers all
    // Sorlas. Otherwise the parameter is `true` and loading starts.
    params: () => !this.isGlobal() || undefined,
    loader: () => this.reports.retrieveReportedUgc(),
  });
}
