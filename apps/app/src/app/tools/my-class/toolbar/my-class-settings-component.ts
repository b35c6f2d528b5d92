/*
 * Offers three menus of settings and writes each change straight to the preferences in the store.
 * The tables at the top describe the menus, the switches and the sort options, and the component
 * combines the switches with the stored values and the enabled modules. The only state kept here
 * is the name of the open menu, which is set on opening and cleared when its popover closes.
 */
import { Component, ElementRef, type TemplateRef, computed, inject, signal } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import type { ValueOf } from '#domain/type/value-of.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { MyClassMessages as Messages } from '../my-class-messages.ts';
import { MyClassStore } from '../state/my-class-store.ts';
import type { MyClassPreferences, MyClassSortColumn } from '../state/my-class-types.ts';
import { TtDropdownBtnComponent } from './tt-dropdown-btn-component.ts';

/**
 * The values also serve as CSS classes: `open` finds a menu's button by its name, so the button
 * has to carry that value as a class.
 */
export const MyClassSettingsMenu = {
  VISIBILITY_SETTINGS: 'visibilitySettings',
  NOTIFICATIONS_SETTINGS: 'notificationsSettings',
  OTHER_SETTINGS_MENU: 'otherSettingsMenu',
} as const;
type MyClassSettingsMenu = ValueOf<typeof MyClassSettingsMenu>;

/**
 * `as const` keeps the names as literal types, so `open` can put the name of an entry into the
 * signal without a cast.
 */
const MENUS = [
  {
    name: MyClassSettingsMenu.VISIBILITY_SETTINGS,
    id: 'tools-myclass-click-visibility-settings',
    icon: 'sl-show',
    label: Messages.SETTINGS_VISIBILITY,
  },
  {
    name: MyClassSettingsMenu.NOTIFICATIONS_SETTINGS,
    id: 'tools-myclass-click-other-settings',
    icon: 'sl-sound',
    label: Messages.SETTINGS_NOTIFICATIONS,
  },
  {
    name: MyClassSettingsMenu.OTHER_SETTINGS_MENU,
    id: 'tools-myclass-click-other-settings',
    icon: 'sl-sorla-menu-o',
    label: Messages.SETTINGS_OTHER,
  },
] as const;

/**
 * Preferences with a boolean value, which `show` can therefore write in the same way.
 */
type Switch = 'hidePictureFilter' | 'showBehaviors' | 'showCheckIn' | 'showFlexTime';
/**
 * A switch without a `module` is never disabled. The pairs match those in the `view` of
 * `StudentsSectionComponent` and have to change together, or a switch would be enabled for a
 * detail that stays hidden.
 */
const SWITCHES: readonly { key: Switch; label: string; module?: ModuleToggleKey }[] = [
  { key: 'hidePictureFilter', label: Messages.SETTINGS_PICTURES },
  {
    key: 'showBehaviors',
    label: Messages.SETTINGS_BEHAVIORS,
    module: ModuleToggleKey.TRACKING_ENABLED,
  },
  {
    key: 'showCheckIn',
    label: Messages.SETTINGS_CHECK_INS,
    module: ModuleToggleKey.CHECKIN_ENABLED,
  },
  {
    key: 'showFlexTime',
    label: Messages.SETTINGS_FLEX_TIME,
    module: ModuleToggleKey.FLEX_TIME_ENABLED,
  },
];

/**
 * The header of the list layout can also sort by `flextimeName`, which isn't among these options.
 */
const SORT_OPTIONS: readonly { value: MyClassSortColumn; label: string }[] = [
  { value: 'firstName', label: Messages.SETTINGS_SORT_FIRST_NAME },
  { value: 'lastName', label: Messages.SETTINGS_SORT_LAST_NAME },
  { value: 'checkinPill', label: Messages.SETTINGS_SORT_CHECKIN_PILL },
  { value: 'flextimePill', label: Messages.SETTINGS_SORT_FLEXTIME_PILL },
  { value: 'praisePill', label: Messages.SETTINGS_SORT_PRAISE_PILL },
  { value: 'guidancePill', label: Messages.SETTINGS_SORT_GUIDANCE_PILL },
];

/** The settings for the layout, the order of the students and the sounds. */
@Component({
  selector: 'sl-tt-settings',
  imports: [FormSelectComponent, FormToggleComponent, TtDropdownBtnComponent],
  templateUrl: './my-class-settings-component.html',
  styleUrl: './my-class-settings-component.css',
})
export class MyClassSettingsComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly host = inject(OverlayHost);
  private readonly sorla = inject(SorlaFacade);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly store = inject(MyClassStore);

  protected readonly messages = Messages;
  protected readonly menus = MENUS;
  protected readonly sortOptions = SORT_OPTIONS;
  /**
   * Holds a single name, so at most one menu counts as open.
   */
  protected readonly openMenu = signal<MyClassSettingsMenu | undefined>(undefined);

  protected readonly isGrid = computed(() => this.store.preferences().pageLayout === 'grid');
  protected readonly switches = computed(() =>
    SWITCHES.map(({ key, label, module }) => {
      const isStored = this.store.preferences()[key];
      // The switch is on while the pictures are shown, but the preference says that they are
      // hidden.
      const isOn = key === 'hidePictureFilter' ? !isStored : isStored;
      // A disabled switch still shows the stored value: `showBehaviors` set to true gives a switch
      // that is on but can't be changed while its module is off.
      return { key, label, isOn, isDisabled: !!module && !this.sorla.getModuleEnabled(module) };
    }),
  );

  protected toggleLayout(): void {
    this.store.setPreferences({ pageLayout: this.isGrid() ? 'list' : 'grid' });
  }

  /**
   * Reverses the picture switch on its way to the store, so turning it on stores
   * `hidePictureFilter: false`. This has to mirror the inversion in `switches`, or the switch
   * would show the opposite of what was chosen.
   */
  protected show(key: Switch, isOn: boolean): void {
    const change: Partial<MyClassPreferences> = {
      [key]: key === 'hidePictureFilter' ? !isOn : isOn,
    };
    this.store.setPreferences(change);
  }

  protected open({ name, label }: (typeof MENUS)[number], content: TemplateRef<unknown>): void {
    this.openMenu.set(name);
    // The popover is attached to this button, which therefore has to be rendered already. The
    // search stays within this component, so the same class elsewhere doesn't matter.
    const button = this.element.querySelector<HTMLElement>(`.${name}`)!;
    this.host.openPopover(button, content, { ariaLabel: label }).closed.subscribe(() => {
      // Clears the name only if it is still this menu's. If another menu was opened before this
      // one reports its closing, the other one stays marked as open.
      this.openMenu.update(open => (open === name ? undefined : open));
    });
  }

  /** The direction stays as it is. */
  protected sortNameChanged(sortColumn: unknown): void {
    this.store.setPreferences({ sortColumn: sortColumn as MyClassSortColumn });
  }
}
