import { Service, inject } from '@angular/core';
import { Documents } from '#platform/documents/documents.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';

/** A code without the usual prefix of its region. */
interface CustomJoinCode {
  readonly country: string;
}

/** Finds the regions to which a code or PIN may belong, by its first letters. */
@Service()
export class JoinCodeService {
  private readonly config = inject(AppConfigService);
  private readonly documents = inject(Documents);
  private readonly failures = inject(FailureService);

  /** Returns the hosts of these regions, or of all regions if the letters don't tell. */
  async getApiUrls(pinOrCode: string): Promise<readonly string[]> {
    const regions = this.config.getValue('countryAppUrls');
    const country = await this.getCountryByCustomJoinCode(pinOrCode);
    const matching = regions.filter(({ pinPrefix, sorlaJoinCodePrefix, ...region }) =>
      country
        ? region.country === country
        : [...sorlaJoinCodePrefix, ...pinPrefix].some(prefix => pinOrCode.startsWith(prefix)),
    );
    return (matching.length ? matching : regions).map(({ apiUrl }) => apiUrl);
  }

  private async getCountryByCustomJoinCode(code: string): Promise<string | undefined> {
    const collection = this.config.getValue('joinCodeCollection');
    try {
      const [found] = await this.documents.list(collection, { code });
      return (found?.data as CustomJoinCode | undefined)?.country;
    } catch (error) {
      // Codes with a prefix work without this list.
      this.failures.report(error);
      return undefined;
    }
  }
}
