/*
 * Maps setting keys to the field names that the ID card view reads, and derives the type of those
 * settings from the same table. A key added to the table therefore adds a typed field to
 * `ViewIdSettings` without a second edit. `satisfies` rejects names that are not setting keys,
 * while `as const` keeps the literal field names that the type needs.
 */
import type { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import type { SorlaSettingValue } from '#domain/setting/sorla-settings.ts';

export const IdBarcodeType = { BAR_128: 'CODE128', BAR_39: 'CODE39', QR: 'QR Code' } as const;

/**
 * Accepts # with exactly three or six hex digits in either case: #fff and #A1B2C3 match, #ffff
 * does not.
 */
export const HEX_COLOR_PATTERN = /^#([\da-f]{3}){1,2}$/i;

/** The field of `ViewIdSettings` for each setting. `#domain/setting` contains the defaults. */
export const ID_SETTING_FIELDS = {
  ID_SCHOOL_NAME: 'idSchoolName',
  ID_SORLA_STUDENT_ID: 'idSorlaStudentId',
  ID_LOGO_ASSET_PATH: 'idLogoAssetPath',
  ID_BACKGROUND_COLOR: 'idBackgroundColor',
  ID_FONT_COLOR: 'idFontColor',
  ID_CLOCK_FONT_SIZE: 'idClockFontSize',
  ID_BARCODE_TYPE: 'idBarcodeType',
  ID_SHOW_ROLE: 'idShowRole',
  ID_SHOW_GRADE: 'idShowGrade',
  ID_UPLOAD_TEMP_PHOTO: 'idUploadTempPhoto',
  ID_STAFF_CHANGE_PICTURE: 'idStaffChangePicture',
  ID_SHOW_ENGLISH_SUICIDE_LIFELINE: 'idShowEnglishSuicideLifeline',
  ID_SHOW_SPANISH_SUICIDE_LIFELINE: 'idShowSpanishSuicideLifeline',
  ID_SHOW_DOMESTIC_VIOLENCE_HOTLINE: 'idShowDomesticViolenceHotline',
  ID_SHOW_MENTAL_HEALTH_RESOURCES: 'idShowMentalHealthResources',
  ID_MENTAL_HEALTH_RESOURCES_TITLE: 'idMentalHealthResourcesTitle',
  ID_MENTAL_HEALTH_RESOURCES_URL: 'idMentalHealthResourcesUrl',
  ID_SHOW_CUSTOM_LIFELINE: 'idShowCustomLifeline',
  ID_ENABLE_GRADE_COLORS: 'idEnableGradeColors',
  ID_GRADE_COLORS: 'idGradeColors',
  HIDE_ID_NUM: 'idHideNum',
  HIDE_ID_NUM_ON_IDS: 'idHideNumOnId',
  ID_ENABLE_OFFLINE: 'idEnableOffline',
  ID_SHOW_ID_FIELD_1: 'idShowIdField1',
  ID_SHOW_ID_FIELD_2: 'idShowIdField2',
  PASS_STUDENTS_END_PASSES: 'passStudentsEndPasses',
  ID_CARD_LAYOUT: 'idCardLayout',
} as const satisfies Partial<Record<SorlaSettingKey, string>>;
type Fields = typeof ID_SETTING_FIELDS;

/**
 * The `as` clause renames each key to its field but takes the value type from the key, so
 * `idClockFontSize` has the type of ID_CLOCK_FONT_SIZE. If that value is 20, `clockScale` returns
 * 1.2.
 */
export type ViewIdSettings = {
  readonly [Key in keyof Fields as Fields[Key]]: SorlaSettingValue<Key>;
};

/** The size of the clock above the card, relative to its normal size. */
export const clockScale = ({ idClockFontSize }: ViewIdSettings) => 1 + idClockFontSize / 100;
