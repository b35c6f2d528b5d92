import { Service, computed, inject, signal } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import type {
  UserListFields,
  UserListRecord,
} from '#app/shared/user-list-data/user-list-record.ts';
import { UserListService } from '#app/shared/user-list-data/user-list-service.ts';
import { isManagedBy } from './user-list-filters.ts';
import { UserListMessages } from './user-list-messages.ts';

/** All user lists that the person may see. They are kept while their page is open. */
@Service({ autoProvided: false })
export class UserListStore {
  private readonly permissions = inject(PermissionsService);
  private readonly service = inject(UserListService);
  private readonly held = signal<readonly UserListRecord[]>([]);
  private readonly saveSwitch = injectSwitchSaver({ reload: () => this.reload() });
  private loading: Promise<void> | undefined;

  private readonly createdIds = signal<readonly number[]>([]);

  readonly lists = this.held.asReadonly();
  /** The IDs of the lists that were created on this page. */
  readonly created = this.createdIds.asReadonly();
  readonly ownHash = inject(AuthInfoService).authPersonHash;
  readonly isAdmin = computed(() => this.permissions.hasPermission(Permission.USER_LIST_ADMIN));
  readonly canCreateLists = computed(
    () => this.isAdmin() || this.permissions.hasPermission(Permission.USER_LIST_CREATE),
  );

  canEditList(list: UserListRecord): boolean {
    return this.isAdmin() || isManagedBy(list, this.ownHash());
  }

  /** Resolves when the lists have loaded. They are fetched only once, unless that fails. */
  load(): Promise<void> {
    return (this.loading ??= this.service.fetchAll().then(
      lists => {
        // A list that was created meanwhile may be missing from the answer.
        const heldIds = new Set(this.held().map(({ id }) => id));
        this.held.update(held => [...lists.filter(({ id }) => !heldIds.has(id)), ...held]);
      },
      (error: unknown) => {
        this.loading = undefined;
        throw error;
      },
    ));
  }

  /** Loads again if the lists were changed meanwhile, because the answer may be older. */
  private async reload(): Promise<void> {
    const held = this.held();
    const lists = await this.service.fetchAll();
    if (this.held() === held) this.held.set(lists);
    else await this.reload();
  }

  /** Fetches the current state of the list. */
  async fetch(id: number): Promise<UserListRecord> {
    return this.hold(await this.service.get(id));
  }

  async create(fields: Partial<UserListFields>): Promise<UserListRecord> {
    const list = await this.service.create(fields);
    this.createdIds.update(ids => [...ids, list.id]);
    return this.hold(list);
  }

  async update(id: number, changes: Partial<UserListFields>): Promise<UserListRecord> {
    return this.hold(await this.service.update(id, changes));
  }

  async delete(id: number): Promise<void> {
    await this.service.delete(id);
    this.held.update(lists => lists.filter(list => list.id !== id));
  }

  async setHomeroom(ids: readonly number[], isHomeroom: boolean): Promise<void> {
    await this.service.setHomeroom(ids, isHomeroom);
    this.patch(ids, { isHomeroom, updateTime: new Date() });
  }

  /** The change is visible at once, and reverted if it fails. */
  async setActive({ id, title }: UserListRecord, active: boolean): Promise<void> {
    const change = {
      id,
      active,
      show: (isOn: boolean) => this.patch([id], { active: isOn }),
      save: async () => {
        const { updateTime } = await this.service.update(id, { active });
        this.patch([id], { updateTime });
      },
    };
    await this.saveSwitch(change, { failed: UserListMessages.UPDATE_ERROR(title) });
  }

  private hold(list: UserListRecord): UserListRecord {
    if (this.held().some(({ id }) => id === list.id)) this.patch([list.id], list);
    else this.held.update(lists => [...lists, list]);
    return list;
  }

  private patch(ids: readonly number[], changes: Partial<UserListRecord>): void {
    const wanted = new Set(ids);
    this.held.update(lists =>
      lists.map(list => (wanted.has(list.id) ? { ...list, ...changes } : list)),
    );
  }
}
