/*
 * Lets a tester change the settings of an overlay through a form and see the frame react. All
 * fields write to one settings signal. An effect pushes the width, the viewport limit and the
 * backgrounds to the frame through a callback that the frame registers, while the frame asks for
 * the previous and next actions through methods. The remaining settings don't pass through this
 * class's methods.
 */
import { Component, computed, effect, inject, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { Router } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { iconSet } from '#ui/icon/icon-set.ts';
import { closeOverlayOutlet } from '#ui/outlet/close-overlay-outlet.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import type {
  OverlayAction,
  OverlayConfig,
  OverlayContent,
} from '#app/shell/overlay/overlay-content.ts';
import { OverlayStructureDirective } from '#app/shell/overlay/overlay-structure-directive.ts';
import { TEST_OVERLAY_SWITCHES, TestOverlayMessages } from './test-overlay-messages.ts';

/**
 * Serves both as the initial state and as the target of a reset, so it must never be changed in
 * place.
 */
const SETTINGS = {
  hasHeader: false,
  hasCover: false,
  splitContent: false,
  stickySplitContent: false,
  fillAreaSplitContent: false,
  hasOverlayBottom: false,
  hasPrevious: true,
  previousText: 'Previous',
  previousIcon: '',
  previousDisabled: false,
  hasNext: true,
  nextText: 'Next',
  nextIcon: '',
  nextDisabled: false,
  testOverlayHeightEnabled: false,
  wideOverlay: false,
  containWithinViewport: false,
  background: '',
  contentBackground: '',
};

/** Demonstrates everything that a page can put into the frame of its overlay. */
@Component({
  selector: 'sl-test-overlay',
  imports: [
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    OverlayStructureDirective,
    SlBtnComponent,
  ],
  templateUrl: './test-overlay-component.html',
  styleUrl: './test-overlay-component.css',
})
export default class TestOverlayComponent implements OverlayContent {
  private readonly router = inject(Router);
  /**
   * A signal and not a plain field, so that the effect runs again once the callback arrives, even
   * if that is after its first run.
   */
  private readonly setConfig = signal<((config: OverlayConfig) => void) | undefined>(undefined);
  private readonly sprite = iconSet('icons.json');

  protected readonly messages = TestOverlayMessages;
  protected readonly settings = signal(SETTINGS);
  protected readonly fields = form(this.settings);
  protected readonly regions = switchesOf(TEST_OVERLAY_SWITCHES.regions);
  protected readonly look = switchesOf(TEST_OVERLAY_SWITCHES.look);
  /**
   * The additional first entry has no name, so its label falls back to a dash. The others follow
   * the keys of the icon set and are recalculated when it changes.
   */
  protected readonly icons = computed(() =>
    ['', ...Object.keys(this.sprite())].map(name => ({
      label: name || '—',
      value: name,
      icon: name,
    })),
  );

  constructor() {
    // Tracks the callback and the settings, since updateOverlayConfig reads both signals on each
    // run.
    effect(() => this.updateOverlayConfig());
  }

  /**
   * Storing the callback is enough: the effect notices it and sends the current configuration.
   */
  registerOnOverlayConfig(setConfig: (config: OverlayConfig) => void): void {
    this.setConfig.set(setConfig);
  }

  /**
   * Undefined means that there is no such action, which differs from a disabled one. As it reads
   * the settings signal, a computed or template that calls it follows later edits.
   */
  hasOverlayPrevious(): OverlayAction | undefined {
    const { hasPrevious, previousText, previousIcon, previousDisabled } = this.settings();
    const action = { text: previousText, icon: previousIcon, disabled: previousDisabled };
    return hasPrevious ? action : undefined;
  }

  hasOverlayNext(): OverlayAction | undefined {
    const { hasNext, nextText, nextIcon, nextDisabled } = this.settings();
    return hasNext ? { text: nextText, icon: nextIcon, disabled: nextDisabled } : undefined;
  }

  onOverlayClose(): Promise<boolean> {
    return closeOverlayOutlet(this.router);
  }

  protected reset(): void {
    // The fields, the actions and the frame all derive from this signal, so a single set restores
    // them together.
    this.settings.set(SETTINGS);
  }

  /**
   * Sends the four values together each time, even if only one has changed or the changed setting
   * is an unrelated one.
   */
  private updateOverlayConfig(): void {
    const {
      wideOverlay: wide,
      containWithinViewport,
      background,
      contentBackground,
    } = this.settings();
    // Nothing is sent while no callback is registered. The read still makes the effect depend on
    // it, so the configuration follows later.
    this.setConfig()?.({ wide, containWithinViewport, background, contentBackground });
  }
}

/**
 * Turns a record into a list for a template loop: { wide: 'Wide' } becomes [{ key: 'wide', label:
 * 'Wide' }]. Object.entries returns its keys as plain strings, so the cast restores the exact
 * names. Being a const below the class, it's available only because the class calls it on creation
 * of an instance, not while the module loads.
 */
const switchesOf = <Key extends string>(labels: Readonly<Record<Key, string>>) =>
  Object.entries<string>(labels).map(([key, label]) => ({ key: key as Key, label }));
