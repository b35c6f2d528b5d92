import { GROUP_CATEGORY_TYPE } from '#domain/group/group-constants.ts';
import { CategoryManager } from '#generated/services/category_manager';
import { platformService } from '../platform-service.ts';

export const GroupCategory = {
  Clubs: 1,
  Sports: 2,
  Arts: 3,
  Classes: 4,
  Staff: 5,
  Community: 6,
} as const;

export const groupCategories = Object.entries(GroupCategory).map(([name, id]) => ({
  id,
  name,
  type: GROUP_CATEGORY_TYPE,
}));

export const categoryManager = platformService(
  CategoryManager,
  { getAllCategories: 'signed in' },
  () => ({ getAllCategories: () => ({ category: groupCategories }) }),
);
