import { Service, inject } from '@angular/core';
import { EmailContent } from '#generated/services/email_content';
import { FailureService } from '#ui/failure';
import { grpcClient } from '#wire/client';
import { ContentMessages } from './content-messages.ts';

export interface EmailContentOptions {
  /** Empty for all roles. */
  readonly roleTypes: readonly string[];
  readonly includeUnregistered: boolean;
}

@Service()
export class ContentEmailService {
  private readonly client = grpcClient(EmailContent);
  private readonly failures = inject(FailureService);

  /** Sends published content by e-mail. It shows a failure itself: the content stays published. */
  async send(contentHash: string, options: EmailContentOptions): Promise<void> {
    const { roleTypes, includeUnregistered } = options;
    try {
      await this.client.send({ contentHash, roleType: [...roleTypes], includeUnregistered });
    } catch (error) {
      this.failures.show(ContentMessages.EMAIL_FAILED, error, () =>
        this.send(contentHash, options),
      );
    }
  }
}
