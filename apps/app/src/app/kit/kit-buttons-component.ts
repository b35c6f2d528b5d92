/*
 * Shows the buttons of the application side by side, so that their variants, sizes and states can
 * be compared. The rows go from text buttons through sizes, states and icon buttons to the color
 * themes, the older buttons and a footer. Nothing in the template handles a press, apart from the
 * links that open the kit itself.
 */
import { Component } from '@angular/core';
import { RouterLink } from '@angular/router';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import {
  GenericButtonColorTheme,
  SlGenericButtonComponent,
} from '#ui/generic-button/sl-generic-button-component.ts';
import { SlLayoutFooterComponent } from '#ui/layout-footer/sl-layout-footer-component.ts';
import { SlButtonComponent } from '#ui/legacy-button/sl-button-component.ts';
import { SlButtonIconComponent } from '#ui/legacy-button/sl-button-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';

/**
 * Attributes without a value, such as loading or active, reach an input as an empty string, so
 * they count as true only where the input converts them. The plain link gets its look from
 * classes, because the router link sits on the anchor itself. The last icon button has its active
 * class on a span around it, not on the button.
 */
@Component({
  selector: 'sl-kit-buttons',
  imports: [
    RouterLink,
    SlBtnComponent,
    SlButtonComponent,
    SlButtonIconComponent,
    SlGenericButtonComponent,
    SlLayoutFooterComponent,
    SlPressComponent,
  ],
  template: `
    <div>
      <sl-btn>Save</sl-btn>
      <sl-btn variant="outlined" icon="sl-import">Import</sl-btn>
      <sl-btn variant="text">Cancel</sl-btn>
      <sl-btn variant="text-secondary" icon="back">Back</sl-btn>
      <sl-btn variant="destructive" icon="trash-o">Delete</sl-btn>
    </div>
    <div>
      <sl-btn size="xsmall">Okay</sl-btn>
      <sl-btn size="small">End</sl-btn>
      <sl-btn>Next</sl-btn>
      <sl-btn size="large">Next</sl-btn>
      <sl-btn size="kiosk">Enter</sl-btn>
    </div>
    <div>
      <sl-btn loading>Saving</sl-btn>
      <sl-btn disabled>Save</sl-btn>
      <sl-btn variant="outlined" icon="check" active>Going</sl-btn>
      <sl-btn variant="outlined" iconRight="open_in_new" href="/kit" target="_blank">Open</sl-btn>
      <a slPress class="button medium text" routerLink="/kit">Link</a>
    </div>
    <div>
      <sl-btn variant="icon" icon="sl-edit">Edit</sl-btn>
      <sl-btn variant="icon" icon="sl-filter-on" active>Filter</sl-btn>
      <sl-btn variant="icon-secondary" icon="close">Close</sl-btn>
      <sl-btn variant="icon-destructive" icon="trash-o">Delete</sl-btn>
      <sl-btn variant="icon" icon="sl-refresh" loading>Refresh</sl-btn>
      <sl-btn variant="icon" icon="sl-export" disabled>Export</sl-btn>
    </div>
    <div>
      @for (theme of themes; track theme) {
        <sl-generic-button size="small" variant="pill" [colorTheme]="theme">{{
          theme
        }}</sl-generic-button>
      }
    </div>
    <div>
      <sl-button type="outline" color="warn">Older</sl-button>
      <sl-button color="accent">Older</sl-button>
      <sl-button-icon icon="camera-o" label="Photo" />
      <span class="active"><sl-button-icon icon="camera-o" label="Photo, chosen" /></span>
    </div>
    <sl-layout-footer enableBackButton><sl-btn size="large">Publish</sl-btn></sl-layout-footer>
  `,
  styleUrl: './kit-section.css',
})
export class KitButtonsComponent {
  /**
   * Taken from the enum itself, so a new theme shows up here without a change to the template.
   * Each pill is labeled with its own value.
   */
  protected readonly themes = Object.values(GenericButtonColorTheme);
}
