import { Component, inject, resource, signal } from '@angular/core';
import { FormField, form, required } from '@angular/forms/signals';
import { SlLoadStatusComponent } from '#ui/load-status';
import { SlBodyInputComponent } from '#app/community/body-input/components';
import { ContentFeedService } from '#app/community/content';
import { SlContentFeedItemComponent } from '#app/community/content-cards/components';
import { SlContentPublishControlsComponent } from '#app/community/publishing/components';

/** The first page of the feed beside the fields of the composer. */
@Component({
  selector: 'sl-kit-content',
  imports: [
    FormField,
    SlBodyInputComponent,
    SlContentFeedItemComponent,
    SlContentPublishControlsComponent,
    SlLoadStatusComponent,
  ],
  template: `
    <section>
      <sl-load-status [source]="page" failed="The feed could not be loaded" />
      @for (entry of page.hasValue() ? page.value() : []; track entry.itemId) {
        <sl-content-feed-item [content]="entry.item" />
      }
    </section>
    <section>
      <sl-body-input
        richContent
        showRemainingCountTilMaxLength
        placeholder="Body"
        requiredMessage="Write something first"
        [maxlength]="200"
        [formField]="body"
      />
      <sl-content-publish-controls enableEmailContentOption [emailContentRoleOptions]="roles" />
    </section>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(22rem, 100%), 1fr));
      align-items: start;
      gap: 2rem;
      padding: 1.75rem;
    }
    section {
      display: grid;
      gap: 1rem;
    }
  `,
})
export default class KitContentComponent {
  private readonly feed = inject(ContentFeedService);

  protected readonly page = resource({
    loader: () => this.feed.getContentFeed({ offset: 0, limit: 10, filter: {} }),
  });
  protected readonly body = form(signal(''), body => required(body));
  protected readonly roles = [
    { name: 'Student', roleType: 'STUDENT' },
    { name: 'Parent', roleType: 'PARENT' },
  ];
}
