import { InjectionToken } from '@angular/core';
import type { UserListMinimal } from '#generated/user_list';

/** Returns the user lists of the school, or only those of the signed-in person. */
export type UserLists = (options: {
  readonly onlyMyLists: boolean;
}) => Promise<readonly UserListMinimal[]>;

/** The app provides it. */
export const USER_LISTS = new InjectionToken<UserLists>('USER_LISTS');
