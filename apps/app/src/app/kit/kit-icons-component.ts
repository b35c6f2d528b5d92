import { Component } from '@angular/core';
import icons from '../../../../../libs/ui/icons.json' with { type: 'json' };
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SleIconComponent } from '#ui/icon/sle-icon-component.ts';

/** Each icon with its name. */
@Component({
  selector: 'sl-kit-icons',
  imports: [SlIconComponent, SleIconComponent],
  template: `
    @for (set of sets; track set.title) {
      <h3 class="label-sm">{{ set.title }}</h3>
      <div>
        @for (name of set.names; track name) {
          <sl-icon
            role="img"
            data-hint=""
            [iconName]="name"
            [icon-namespace]="set.namespace"
            [attr.aria-label]="name"
          />
        }
      </div>
    }
    <div class="filled"><sle-icon icon="sl-person" /> An icon in the fill of its surroundings</div>
  `,
  styleUrl: './kit-section.css',
  styles: `
    .filled {
      fill: var(--sl-error);
    }
  `,
})
export class KitIconsComponent {
  protected readonly sets = Object.entries(icons.sets)
    .filter(([title]) => title !== 'roles')
    .map(([title, names]) => ({
      title,
      names: Object.keys(names),
      namespace: title.startsWith('sorla.') ? title : 'sorla',
    }));
}
