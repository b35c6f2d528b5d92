/*
 * Prints the device info of the runtime service as indented JSON.
 */
import { JsonPipe } from '@angular/common';
import { Component, inject, resource } from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';

@Component({
  selector: 'sl-sa-dev-device-info',
  imports: [JsonPipe],
  template: '<pre>{{ device.value() | json }}</pre>',
  styles: `
    pre {
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
  `,
})
export default class SaDevDeviceInfoComponent {
  private readonly runtime = inject(AppRuntimeService);
  /**
   * Without params, the loader runs once when the page is created. Until it resolves, the value is
   * undefined and nothing is printed.
   */
  protected readonly device = resource({ loader: () => this.runtime.getDeviceInfo() });
}
