/** The models that have a home button below the screen, by generation. Others need room for a gesture. */
const HOME_BUTTON: Readonly<Record<string, readonly number[]>> = {
  iPhone7: [1, 2],
  iPhone8: [1, 2, 4],
  iPhone9: [1, 2, 3, 4],
  iPhone10: [1, 2, 4],
  iPad1: [1, 2],
  iPad2: [1, 2, 3, 4, 5, 6, 7],
  iPad3: [1, 2, 3, 4, 5, 6],
  iPad4: [1, 2, 3, 4, 5, 6, 7, 8, 9],
  iPad5: [1, 2, 3, 4],
  iPad6: [3, 4, 7, 8, 11, 12],
  iPad7: [3, 4, 5, 6, 11, 12],
  iPad8: [1, 2, 3, 4, 9, 10, 11, 12],
  iPad11: [1, 2, 3, 4, 6, 7],
  iPad12: [1, 2],
};

/** `model` is the device's full model name, as in "iPad6,3". */
export function hasHomeButton(model: string): boolean {
  const [generation = '', variant] = model.split(',');
  return HOME_BUTTON[generation]?.includes(Number(variant)) ?? false;
}
