import { Component, computed, inject, viewChild } from '@angular/core';
import type { ActivatedRouteSnapshot, RouterStateSnapshot } from '@angular/router';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import {
  PREVENT_NAVIGATION_HANDLED,
  type PreventsNavigation,
} from '#app/core/leave-page/prevent-navigation-guard.ts';
import { ComposerMessages } from './composer-messages.ts';
import { ComposerRoute } from './composer-route.ts';
import { ComposerStepsComponent } from './composer-steps-component.ts';

/** Loads the code for the type of content, and starts over if the URL names other content. */
@Component({
  selector: 'sl-composer-page',
  imports: [ComposerStepsComponent, SlLoadStatusComponent],
  providers: [ComposerRoute],
  template: `
    <sl-load-status [source]="route.type" [failed]="messages.LOADING_FAILED" />
    @if (route.type.hasValue()) {
      @for (key of [route.typeString() + route.contentHash()]; track key) {
        <sl-composer-steps />
      }
    }
  `,
})
export default class ComposerPageComponent implements PreventsNavigation {
  private readonly steps = viewChild(ComposerStepsComponent);
  protected readonly route = inject(ComposerRoute);
  protected readonly messages = ComposerMessages;

  readonly isPreview = this.route.isPreview;
  readonly title = computed(() => this.steps()?.title() ?? ComposerMessages.CREATE);
  readonly step = computed(() => this.steps()?.step());

  /** Asks before the user leaves a changed draft, but not between its form and its preview. */
  async preventNavigation(
    route: ActivatedRouteSnapshot,
    _state: RouterStateSnapshot,
    next: RouterStateSnapshot,
  ): Promise<string | undefined> {
    if (findComposer(next.root, route) || ((await this.steps()?.mayLeave()) ?? true))
      return undefined;
    return PREVENT_NAVIGATION_HANDLED;
  }
}

/** Whether the same content is still open in the composer after the navigation. */
function findComposer(next: ActivatedRouteSnapshot, current: ActivatedRouteSnapshot): boolean {
  const isSame =
    next.routeConfig === current.routeConfig &&
    ['typeString', 'contentHash'].every(name => next.params[name] === current.params[name]);
  return isSame || next.children.some(child => findComposer(child, current));
}
