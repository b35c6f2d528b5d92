/*
 * Offers one tile for each category in KioskService. A press only passes the value on, and no
 * selection is kept here. This is the page at the kiosk's empty path, where the route guard sends
 * the user on to the flow if kiosk mode is on and a category is already chosen.
 */
import { Component, inject } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { KioskMessages } from './kiosk-messages.ts';
import { KioskService } from './kiosk-service.ts';

@Component({
  selector: 'sl-kiosk-category-selector',
  imports: [SlIconComponent],
  template: `
    <h1>{{ messages.CATEGORY_SELECTION_TITLE }}</h1>
    <p class="lead">{{ messages.CATEGORY_SELECTION_SUBTITLE }}</p>
    @for (option of kiosk.categoryOptions(); track option.value) {
      <button
        type="button"
        class="tile"
        [id]="'kiosk-category-' + option.value"
        (click)="kiosk.setCategory(option.value)"
      >
        <sl-icon [iconName]="option.icon" />
        {{ option.label }}
      </button>
    }
  `,
  styleUrl: './kiosk-card.css',
})
export class KioskCategorySelectorComponent {
  protected readonly kiosk = inject(KioskService);
  protected readonly messages = KioskMessages;
}
