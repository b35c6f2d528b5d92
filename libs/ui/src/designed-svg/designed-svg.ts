export interface Gradient {
  readonly linearGradient?: true;
  readonly radialGradient?: true;
  readonly stops: readonly { readonly color: string; readonly offset: string | number }[];
  readonly transform?: { readonly degrees: number; readonly rotate: boolean };
}

/** The size is the picture's natural size in pixels. */
export interface SizedImage {
  readonly src: string;
  readonly width: number;
  readonly height: number;
  readonly type?: string;
}

export interface StyledText {
  readonly text: string;
  readonly fontSize?: number;
  readonly color?: string;
  readonly textAnchor?: string;
  readonly textDecoration?: string;
  readonly fontWeight?: number;
  readonly fontStyle?: string;
  readonly fontFamily?: string;
}

export type BackgroundValue = string | Gradient;
export type ImageValue = string | SizedImage;
export type TextValue = string | StyledText;
export type SlotValue = BackgroundValue | ImageValue | TextValue;
export type AdditionalSlot = [type: 'img' | 'txt', value: SlotValue];

/** The ID of a slot in a template, which starts with the slot's kind. */
export type SlotId = `sorla_${'bg' | 'image' | 'text'}_${string}`;

export interface DesignedSvgData {
  [slot: SlotId]: SlotValue | null | undefined;
  /** The pictures and texts that the author added to the template. */
  additionalSlots?: AdditionalSlot[];
}

/** A size in view-box units, and a transform matrix from a to f. */
export interface SlotManipulation {
  w?: number;
  h?: number;
  m?: readonly number[];
}

export interface DesignedSvgManipulations {
  [slot: SlotId]: SlotManipulation | undefined;
  /** Aligned with `additionalSlots`, index by index. */
  additionalManipulations?: SlotManipulation[];
}

/** A template with the author's content and changes. */
export interface IDesignedSvg {
  readonly svgUrl: string;
  readonly svgData: DesignedSvgData;
  readonly svgManipulations: DesignedSvgManipulations;
  readonly stockImageSlots: readonly string[];
}

export interface SlotRecord<Value = SlotValue> {
  /** `fullId` without its prefix. */
  readonly id: string;
  readonly fullId: SlotId;
  readonly inputLabel: string;
  node: SVGGraphicsElement;
  /** The content of the template itself. */
  defaultValue: Value;
}

export interface TextSlotRecord extends SlotRecord<TextValue> {
  /** An editor may change the line height. The change applies when the graphic is drawn again. */
  readonly textOptions: { textLineHeight: string | undefined };
}

export interface DesignedSvgMetadata {
  readonly backgroundSlots: readonly SlotRecord<BackgroundValue>[];
  readonly imageSlots: readonly SlotRecord<ImageValue>[];
  readonly textSlots: readonly TextSlotRecord[];
}
