import { Service, type Signal, inject, signal } from '@angular/core';
import { EmailContent } from '#generated/services/email_content';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { ContentMessages } from './content-messages.ts';

export interface EmailContentOptions {
  /** An empty list means all roles. */
  readonly roleTypes: readonly string[];
  readonly includeUnregistered: boolean;
}

@Service()
export class ContentEmailService {
  private readonly client = grpcClient(EmailContent);
  private readonly failures = inject(FailureService);
  private readonly allowedTypes = signal<readonly string[]>([]);
  private config: Promise<void> | undefined;

  /**
   * The types of content that may be sent by e-mail. The list is empty until it has been fetched.
   */
  observeAllowedContentTypes(): Signal<readonly string[]> {
    this.getAllowedContentTypes().catch(this.failures.report);
    return this.allowedTypes.asReadonly();
  }

  /** The list is fetched once, and again after a failure or after `invalidateConfig`. */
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

  /**
   * Sends published content by e-mail. Failures are shown here, because they don't affect the
   * content itself.
   */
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
