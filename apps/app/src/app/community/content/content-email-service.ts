import { Service, type Signal, inject, signal } from '@angular/core';
import { EmailContent } from '#generated/services/email_content';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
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
  private readonly allowedTypes = signal<readonly string[]>([]);
  private config: Promise<void> | undefined;

  /** The content types that may be sent. The list is empty until it has been fetched. */
  observeAllowedContentTypes(): Signal<readonly string[]> {
    this.getAllowedContentTypes().catch(this.failures.report);
    return this.allowedTypes.asReadonly();
  }

  /** Fetches the list once. After a failure or `invalidateConfig`, the next call fetches it again. */
  async getAllowedContentTypes(): Promise<readonly string[]> {
    await (this.config ??= this.client.config({}).then(
      ({ allowedContentType }) => this.allowedTypes.set(allowedContentType),
      (error: unknown) => {
        this.invalidateConfig();
        throw error;
      },
    ));
    return this.allowedTypes();
  }

  invalidateConfig(): void {
    this.config = undefined;
  }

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
