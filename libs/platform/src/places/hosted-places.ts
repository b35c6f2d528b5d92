import type { HostedProject } from '../identity/index.ts';
import type { Place, Places } from './places.ts';

const ADDRESS = 'https://places.googleapis.com/v1/places:searchText';
const TYPES = { school: 'school', city: 'locality' };
const FIELDS = ['id', 'displayName', 'formattedAddress', 'addressComponents'];

/** What the maps service answers, as far as it is asked for. */
interface Found {
  readonly places?: readonly {
    readonly id: string;
    readonly displayName: { readonly text: string };
    readonly formattedAddress: string;
    readonly addressComponents: readonly {
      readonly shortText: string;
      readonly types: readonly string[];
    }[];
  }[];
}

export class HostedPlaces implements Places {
  private readonly project: HostedProject;

  constructor(project: HostedProject) {
    this.project = project;
  }

  async search(kind: keyof typeof TYPES, textQuery: string): Promise<readonly Place[]> {
    const response = await fetch(ADDRESS, {
      method: 'POST',
      headers: {
        'content-type': 'application/json',
        'x-goog-api-key': this.project.apiKey ?? '',
        'x-goog-fieldmask': FIELDS.map(field => `places.${field}`).join(),
      },
      body: JSON.stringify({ textQuery, includedType: TYPES[kind], pageSize: 8 }),
    });
    if (!response.ok) throw new Error(`No places: ${response.status}`);
    const { places = [] } = (await response.json()) as Found;
    return places.map(({ id, displayName, formattedAddress, addressComponents }) => ({
      placeId: id,
      displayName: displayName.text,
      formattedAddress,
      country: addressComponents.find(({ types }) => types.includes('country'))?.shortText ?? '',
    }));
  }
}
