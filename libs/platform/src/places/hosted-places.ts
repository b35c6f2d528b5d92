import type { HostedProject } from '../identity/create-identity.ts';
import type { Place, Places } from './places.ts';

const ADDRESS = 'https://places.googleapis.com/v1/places';
const TYPES = { school: 'school', city: 'locality', address: undefined };
const FIELDS = ['id', 'displayName', 'formattedAddress', 'addressComponents'];

/** The fields of the maps service's answer that are requested. */
interface Found {
  readonly id: string;
  readonly displayName: { readonly text: string };
  readonly formattedAddress: string;
  readonly addressComponents: readonly {
    readonly shortText: string;
    readonly types: readonly string[];
  }[];
}

export class HostedPlaces implements Places {
  private readonly project: HostedProject;

  constructor(project: HostedProject) {
    this.project = project;
  }

  async search(kind: keyof typeof TYPES, textQuery: string): Promise<readonly Place[]> {
    const response = await fetch(`${ADDRESS}:searchText`, {
      method: 'POST',
      headers: {
        'content-type': 'application/json',
        'x-goog-api-key': this.project.apiKey ?? '',
        'x-goog-fieldmask': FIELDS.map(field => `places.${field}`).join(),
      },
      body: JSON.stringify({ textQuery, includedType: TYPES[kind], pageSize: 8 }),
    });
    if (!response.ok) throw new Error(`No places: ${response.status}`);
    const { places = [] } = (await response.json()) as { places?: Found[] };
    return places.map(toPlace);
  }

  async lookUp(placeId: string): Promise<Place> {
    const response = await fetch(`${ADDRESS}/${encodeURIComponent(placeId)}`, {
      headers: { 'x-goog-api-key': this.project.apiKey ?? '', 'x-goog-fieldmask': FIELDS.join() },
    });
    if (!response.ok) throw new Error(`Failed to get place details: ${response.status}`);
    return toPlace((await response.json()) as Found);
  }
}

const toPlace = ({ id, displayName, formattedAddress, addressComponents }: Found): Place => ({
  placeId: id,
  displayName: displayName.text,
  formattedAddress,
  country: addressComponents.find(({ types }) => types.includes('country'))?.shortText ?? '',
});
