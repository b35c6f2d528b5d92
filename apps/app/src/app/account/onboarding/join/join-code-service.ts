import { Service, inject } from '@angular/core';
import { Documents } from '#platform/documents/documents.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';

/** A code that does not begin like the others of its region. */
interface CustomJoinCode {
  readonly country: string;
}

/** Knows by its letters which regions a code or PIN may belong to. */
@Service()
export class JoinCodeService {
  private readonly config = inject(AppConfigService);
  private readonly documents = inject(Documents);
  private readonly failures = inject(FailureService);

  /** The hosts of these regions; of all where the letters tell nothing. */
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
      // The other codes are found without.
      this.failures.report(error);
      return undefined;
    }
  }
}
