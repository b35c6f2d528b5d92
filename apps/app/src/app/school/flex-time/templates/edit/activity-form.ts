import { max, maxLength, min, required, schema } from '@angular/forms/signals';
import { MAX_POINT_AMOUNT } from '#domain/points/point-amount.ts';
import type { FlexTimeActivity } from '#generated/flex_time';
import { requiredText } from '#ui/form/required-text.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import type { SelectedImage } from './form-image-select-component.ts';

export type ActivityFormValue = ReturnType<typeof toActivityForm>;

/** Returns the form values of an activity, or those of a new one. */
export const toActivityForm = (activity?: FlexTimeActivity) => ({
  name: activity?.name ?? '',
  description: activity?.description ?? '',
  teacherHash: activity?.createdByPerson?.hash ?? '',
  location: activity?.location ?? '',
  typeId: activity?.type?.id ?? null,
  registrationLimit: (activity?.registrationLimit ?? 0) as number | null,
  points: (activity?.points ?? 0) as number | null,
  banner: toImage(activity?.asset),
  allowStudentToRegister: activity?.allowStudentToRegister ?? true,
  teacherListId: activity?.teacherListId ?? 0,
  enableSelfCheckin: !!activity?.enableSelfCheckin,
  showStudentPhotoOnCheckin: !!activity?.showStudentPhotoOnCheckin,
  restriction: activity?.restriction as RestrictionValue | undefined,
});

const toImage = (asset?: FlexTimeActivity['asset']): SelectedImage => ({
  assetPath: asset?.case === 'imagePath' ? asset.value : null,
  bannerHash: asset?.case === 'bannerHash' ? asset.value : null,
});

export const activityFormSchema = schema<ActivityFormValue>(path => {
  requiredText(path.name);
  maxLength(path.name, 65);
  maxLength(path.description, 1000);
  maxLength(path.location, 65);
  required(path.teacherHash);
  min(path.registrationLimit, 0);
  max(path.registrationLimit, 9999);
  min(path.points, 0);
  max(path.points, MAX_POINT_AMOUNT);
});

/**
 * Merges the form's values into the stored activity, because saving replaces the whole activity.
 */
export function fromActivityForm(value: ActivityFormValue, stored: Partial<FlexTimeActivity> = {}) {
  const { $typeName, $unknown, teacherList, bannerImage, ...kept } = stored;
  const { teacherHash, typeId, banner, ...fields } = value;
  return {
    ...kept,
    ...fields,
    name: value.name.trim(),
    registrationLimit: Math.round(value.registrationLimit ?? 0),
    points: Math.round(value.points ?? 0),
    createdByPerson: { hash: teacherHash },
    type: typeId ? { id: typeId } : undefined,
    asset: toAsset(banner),
  };
}

function toAsset({ assetPath, bannerHash }: SelectedImage): FlexTimeActivity['asset'] {
  if (assetPath) return { case: 'imagePath', value: assetPath };
  return bannerHash ? { case: 'bannerHash', value: bannerHash } : { case: undefined };
}
