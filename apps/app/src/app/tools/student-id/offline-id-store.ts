import { Service, computed, inject } from '@angular/core';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { deleteIdCopy, idCopyKeys } from '#app/session/id-photo/id-copy.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { type StudentIdData, getCurrentSchoolYear } from './student-id-data.ts';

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
  private readonly keys = computed(() => idCopyKeys(this.personHash()));

  async hasCopy(): Promise<boolean> {
    return !!(await this.get(this.keys().record));
  }

  /** `toUrl` creates the URLs of the stored pictures, so that the caller can release them. */
  async restore(toUrl: (picture: Blob) => string): Promise<StudentIdData | undefined> {
    const [id, photos, stickers] = await Promise.all([
      this.get<StudentIdData>(this.keys().record),
      this.get<Pictures>(this.keys().photo),
      this.get<Pictures>(this.keys().stickers),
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
    await this.set(this.keys().record, id);
    const urls = this.sorla.getSetting('ID_ENABLE_OFFLINE')
      ? [...id.stickerIcons, id.noAccess]
      : [];
    const pictures = urls.filter(Boolean).map(async url => [url, await download(url)] as const);
    const stickers = Object.fromEntries(await Promise.all(pictures));
    if (!signal.aborted) await this.set(this.keys().stickers, stickers);
  }

  savePhoto(fileName: string, photo: Blob): Promise<void> {
    return this.set(this.keys().photo, { [fileName]: photo });
  }

  delete(): Promise<void> {
    return deleteIdCopy(this.storage, this.personHash());
  }

  private async get<T>(key: string): Promise<T | undefined> {
    const entry = (await this.storage.getItem(key)) as Entry<T> | null;
    return entry && entry.sorlaHash === this.sorla.sorlaInfo()?.hash ? entry.value : undefined;
  }

  private async set(key: string, value: unknown): Promise<void> {
    await this.storage.setItem(key, { sorlaHash: this.sorla.sorlaInfo()?.hash, value });
  }
}

/**
 * A sticker that can't be downloaded keeps its URL, since the browser's cache may still have it.
 */
async function download(url: string): Promise<Blob | undefined> {
  const response = await fetch(url).catch(() => undefined);
  return response?.ok ? response.blob().catch(() => undefined) : undefined;
}
