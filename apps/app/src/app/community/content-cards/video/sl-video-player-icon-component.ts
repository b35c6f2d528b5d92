/*
 * Draws a translucent dark disc with a white start icon at its centre. It is pure decoration,
 * without inputs or click handling of its own.
 */
import { Component } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';

@Component({
  selector: 'sl-video-player-icon',
  imports: [SlIconComponent],
  template: `<sl-icon iconName="sl-start-filled" />`,
  styles: `
    :host {
      --sl-icon-size: 28px;
      position: relative;
      display: grid;
      place-items: center;
      width: 4rem;
      height: 4rem;
      border-radius: 50%;
      background: rgb(0 0 0 / 70%);
      color: white;
    }
  `,
})
export class SlVideoPlayerIconComponent {}
