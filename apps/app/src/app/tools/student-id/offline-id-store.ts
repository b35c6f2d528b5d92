import { Service, inject } from '@angular/core';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { type StudentIdData, getCurrentSchoolYear } from './student-id-data.ts';

const RECORD_KEY = 'sorla_student_id';
const PHOTO_KEY = 'studentIdImage';
const STICKERS_KEY = 'studentIdStickers';

/** A person can have an ID at several schools, so each entry names its school. */
interface Entry<T> {
  readonly sorlaHash: string;
  readonly value: T;
}
/** The pictures by file name or URL. */
type Pictures = Readonly<Record<string, Blob | undefined>>;

/** Stores the user's own ID on this device, for times without a connection. */
@Service()
export class OfflineIdStore {
  private readonly personHash = inject(AuthInfoService).authPersonHash;
  private readonly sorla = inject(SorlaFacade);
  private readonly storage = inject(UserStorage);

  async hasCopy(): Promise<boolean> {
    return !!(await this.get(this.recordKey()));
  }

  /** `toUrl` creates the URLs of the stored pictures, so that the caller can release them. */
  async restore(toUrl: (picture: Blob) => string): Promise<StudentIdData | undefined> {
    const [id, photos, stickers] = await Promise.all([
      this.get<StudentIdData>(this.recordKey()),
      this.get<Pictures>(PHOTO_KEY),
      this.get<Pictures>(STICKERS_KEY),
    ]);
    if (!id) return undefined;
    const photo = photos?.[id.fileName];
    const kept = (url: string) => (stickers?.[url] ? toUrl(stickers[url]) : url);
    const keepsStickers = this.sorla.getSetting('ID_ENABLE_OFFLINE');
    return {
      ...id,
      idPhoto: photo ? toUrl(photo) : '',
      stickerIcons: keepsStickers ? id.stickerIcons.map(kept) : [],
      noAccess: keepsStickers ? kept(id.noAccess) : '',
      sorlaYear: getCurrentSchoolYear(),
      currentClasses: [],
      isOffline: true,
    };
  }

  async save(id: StudentIdData, signal: AbortSignal): Promise<void> {
    await this.set(this.recordKey(), id);
    const urls = this.sorla.getSetting('ID_ENABLE_OFFLINE')
      ? [...id.stickerIcons, id.noAccess]
      : [];
    const pictures = urls.filter(Boolean).map(async url => [url, await download(url)] as const);
    const stickers = Object.fromEntries(await Promise.all(pictures));
    if (!signal.aborted) await this.set(STICKERS_KEY, stickers);
  }

  savePhoto(fileName: string, photo: Blob): Promise<void> {
    return this.set(PHOTO_KEY, { [fileName]: photo });
  }

  async delete(): Promise<void> {
    await Promise.all([this.recordKey(), PHOTO_KEY].map(key => this.storage.removeItem(key)));
  }

  private recordKey(): string {
    return RECORD_KEY + this.personHash();
  }

  private async get<T>(key: string): Promise<T | undefined> {
    const entry = (await this.storage.getItem(key)) as Entry<T> | null;
    return entry && entry.sorlaHash === this.sorla.sorlaInfo()?.hash ? entry.value : undefined;
  }

  private set(key: string, value: unknown): Promise<void> {
    return this.storage.setItem(key, { sorlaHash: this.sorla.sorlaInfo()?.hash, value });
  }
}

/**
 * A sticker that can't be downloaded keeps its URL, since the browser's cache may still have it.
 */
async function download(url: string): Promise<Blob | undefined> {
  const response = await fetch(url).catch(() => undefined);
  return response?.ok ? response.blob().catch(() => undefined) : undefined;
}
