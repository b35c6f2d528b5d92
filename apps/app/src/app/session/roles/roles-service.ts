import { Service, type Signal, computed, inject, resource } from '@angular/core';
import { toObservable } from '@angular/core/rxjs-interop';
import { filter, firstValueFrom } from 'rxjs';
import { RoleFields } from '#domain/role-catalogue/user-role.ts';
import type { PlainMessage } from '#domain/type/plain-message.ts';
import type { SorlaRoleSetting } from '#generated/role';
import { PeopleManager } from '#generated/services/people_manager';
import { SorlaRoles } from '#generated/services/sorla_roles';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { expectOk } from '#wire/status/expect-ok.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { type RoleInfo, toRoleInfo } from './role-info.ts';

type RoleSetting = Partial<PlainMessage<SorlaRoleSetting>>;

/** The roles of the current Sorla and their rights. They load with the first use. */
@Service()
export class RolesService {
  private readonly people = grpcClient(PeopleManager);
  private readonly sorlaRoles = grpcClient(SorlaRoles);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly sorlaHash = computed(() => this.sorlaFacade.sorlaInfo()?.hash);

  private readonly loaded = resource({
    params: this.sorlaHash,
    loader: async () => {
      const [roles, settings] = await Promise.all([this.fetchRoles(), this.fetchSettings()]);
      return { roles, settings };
    },
  });
  private readonly snapshot$ = toObservable(this.loaded.snapshot);

  readonly isLoading = this.loaded.isLoading;
  readonly error = this.loaded.error;

  readonly roles = computed(() => (this.loaded.hasValue() ? this.loaded.value().roles : []));
  private readonly settings = computed(() =>
    this.loaded.hasValue() ? this.loaded.value().settings : {},
  );
  readonly adminRoles = this.rolesWhere(role => role.admin);

  // The roles to which a right can be given.
  readonly availableFeedPermitableRoles = this.rolesWhere(role => role.feedPermittable);
  readonly availableGalleryPermitableRoles = this.rolesWhere(role => role.galleryPermittable);
  readonly availableVideoUploadPermitableRoles = this.rolesWhere(
    role => role.videoUploadPermittable,
  );
  readonly availableCommentPermitableRoles = this.rolesWhere(role => role.commentPermittable);
  readonly availableGroupCreatePermittableRoles = this.rolesWhere(
    role => role.groupCreatePermittable,
  );
  readonly availablePublicJoinableRoles = this.rolesWhere(role => role.joinViaCodeApplicable);
  readonly availableProgramManageRoles = this.rolesWhere(
    role => role.programManagePermittable || role.immutableProgramManagePermittable,
  );

  // The roles that have the right.
  readonly feedPermitableRoles = this.havingRight('feedPermittable');
  readonly galleryPermitableRoles = this.havingRight('galleryPermittable');
  readonly videoUploadPermitableRoles = this.havingRight('videoUploadPermittable');
  readonly commentPermitableRoles = this.havingRight('commentPermittable');
  readonly groupCreatePermittableRoles = this.havingRight('groupCreatePermittable');
  readonly publicJoinableRoles = this.havingRight('joinViaCode');

  /** Tries again after a failure. */
  reload(): void {
    this.loaded.reload();
  }

  /** Waits until the roles have loaded. If they failed to load, tries again. */
  async getRoles(): Promise<readonly RoleInfo[]> {
    if (this.error()) this.reload();
    // The stream lags a moment behind the resource, so use it only as a signal to look again.
    const isSettled = () => ['resolved', 'local', 'error'].includes(this.loaded.status());
    await firstValueFrom(this.snapshot$.pipe(filter(isSettled)));
    const error = this.error();
    if (error) throw error;
    return this.roles();
  }

  getRoleByType(roleType: string): RoleInfo | undefined {
    return this.roles().find(role => role.roleType === roleType);
  }

  async formShouldShowGrade(roleType: string): Promise<boolean> {
    const fields = await this.getRoleFields(roleType);
    return fields === RoleFields.GRAD || fields === RoleFields.GRAD_STUDENT;
  }

  async formShouldShowStudentId(roleType: string): Promise<boolean> {
    const fields = await this.getRoleFields(roleType);
    return fields === RoleFields.STUDENT || fields === RoleFields.GRAD_STUDENT;
  }

  setFeedPermittableRole(roleType: string, feedPermittable: boolean): Promise<void> {
    return this.change(this.sorlaRoles.setFeedPermittableRole, { roleType, feedPermittable });
  }

  setJoinViaCodeRole(roleType: string, joinViaCode: boolean): Promise<void> {
    return this.change(this.sorlaRoles.setJoinViaCodeRole, { roleType, joinViaCode });
  }

  setGalleryPermittableRole(roleType: string, galleryPermittable: boolean): Promise<void> {
    return this.change(this.sorlaRoles.setGalleryPermittableRole, { roleType, galleryPermittable });
  }

  setVideoUploadPermittableRole(roleType: string, videoUploadPermittable: boolean): Promise<void> {
    return this.change(this.sorlaRoles.setVideoUploadPermittableRole, {
      roleType,
      videoUploadPermittable,
    });
  }

  setCommentPermittableRole(roleType: string, commentPermittable: boolean): Promise<void> {
    return this.change(this.sorlaRoles.setCommentPermittableRole, { roleType, commentPermittable });
  }

  setGroupCreatePermittableRole(roleType: string, groupCreatePermittable: boolean): Promise<void> {
    return this.change(this.sorlaRoles.setGroupCreatePermittableRole, {
      roleType,
      groupCreatePermittable,
    });
  }

  private rolesWhere(test: (role: RoleInfo) => boolean): Signal<readonly RoleInfo[]> {
    return computed(() => this.roles().filter(test));
  }

  private havingRight(right: keyof RoleSetting): Signal<readonly RoleInfo[]> {
    return this.rolesWhere(({ roleType }) => this.settings()[roleType]?.[right] ?? false);
  }

  private async fetchRoles(): Promise<RoleInfo[]> {
    const { role } = await expectOk(this.people.getRoles({}));
    return role.map(toRoleInfo);
  }

  private async fetchSettings(): Promise<Readonly<Record<string, RoleSetting>>> {
    return (await this.sorlaRoles.getSorlaRoleSettings({})).settings;
  }

  private async getRoleFields(roleType: string): Promise<RoleFields | undefined> {
    await this.getRoles();
    return this.getRoleByType(roleType)?.roleFields;
  }

  private async change<R extends { readonly roleType: string }>(
    save: (request: R) => Promise<unknown>,
    request: R,
  ): Promise<void> {
    const sorlaHash = this.sorlaHash();
    await save(request);
    // The user may have changed the Sorla meanwhile.
    if (this.sorlaHash() !== sorlaHash) return;
    const { roleType, ...change } = request;
    this.loaded.update(loaded => {
      if (!loaded) return loaded;
      // A role to which the Sorla has given nothing yet may have no settings.
      const setting = { ...loaded.settings[roleType], ...change };
      return { ...loaded, settings: { ...loaded.settings, [roleType]: setting } };
    });
  }
}
