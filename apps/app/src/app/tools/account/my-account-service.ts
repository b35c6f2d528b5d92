import { Service, inject } from '@angular/core';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { PeopleManager } from '#generated/services/people_manager';
import { Profile } from '#generated/services/profile';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';

/** Changes the signed-in person's account. */
@Service()
export class MyAccountService {
  private readonly auth = inject(AuthService);
  private readonly people = grpcClient(PeopleManager);
  private readonly profile = grpcClient(Profile);

  /** Resolves to the reason for which the backend refuses the new password, or to an empty text. */
  async updatePassword(oldPassword: string, newPassword: string): Promise<string> {
    const answer = await this.profile.updateProfile({ oldPassword, newPassword });
    const refusal = answer.reason?.message || answer.error;
    if (!refusal) await expectOk(Promise.resolve(answer));
    return refusal;
  }

  /** Archives the account and then signs out. */
  async selfArchivePerson(): Promise<void> {
    await expectOk(this.people.selfArchivePerson({}));
    await this.auth.logout();
  }
}
