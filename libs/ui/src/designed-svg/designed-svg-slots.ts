/*
 * Tells the kind of a slot from its ID and reads or writes its value in a data record. IDs of
 * template slots carry their kind as a prefix and are keys of the record, while IDs of added slots
 * carry only an index into `additionalSlots`, whose pairs hold kind and value. Reading the value
 * of a missing slot gives an empty string, but writing to a missing added slot throws.
 */
import type { AdditionalSlot, DesignedSvgData, SlotId, SlotValue } from './designed-svg.ts';

export const SLOT_PREFIXES = { bg: 'sorla_bg_', img: 'sorla_image_', txt: 'sorla_text_' } as const;
const ADDITIONAL_PREFIX = 'additionalSlots[';

const isImage = (id: string): boolean => id.startsWith(SLOT_PREFIXES.img);
const isBackground = (id: string): boolean => id.startsWith(SLOT_PREFIXES.bg);
const isText = (id: string): boolean => id.startsWith(SLOT_PREFIXES.txt);
const isAdditionalSlot = (id: string): boolean => id.startsWith(ADDITIONAL_PREFIX);

function getAdditionalSlotIndex(id: string): number {
  if (!isAdditionalSlot(id)) {
    throw new Error('getAdditionalSlotIndex() called on non-additional slot');
  }
  // `parseInt` stops at the closing bracket, so `additionalSlots[12]` gives 12.
  return parseInt(id.slice(ADDITIONAL_PREFIX.length), 10);
}

function getAdditionalSlotValuePair(data: DesignedSvgData, id: string): AdditionalSlot {
  const pair: unknown = data.additionalSlots?.[getAdditionalSlotIndex(id)];
  if (!pair) throw new Error(`Invalid additional slot value pair id ${id}`);
  if (!Array.isArray(pair) || pair.length !== 2) {
    throw new Error(`Invalid additional slot value: ${JSON.stringify(pair)}`);
  }
  return pair as AdditionalSlot;
}

function getSlotValue(data: DesignedSvgData, id: string): SlotValue {
  const value = isAdditionalSlot(id)
    ? data.additionalSlots?.[getAdditionalSlotIndex(id)]?.[1]
    : data[id as SlotId];
  return value ?? '';
}

/**
 * Changes the record in place. An added slot must exist already, because only the value in its
 * pair is replaced.
 */
function setSlotValue(data: DesignedSvgData, id: string, value: SlotValue): void {
  if (isAdditionalSlot(id)) getAdditionalSlotValuePair(data, id)[1] = value;
  else data[id as SlotId] = value;
}

/**
 * A type stored with a sized image wins. A plain URL has none, so the place of the slot decides.
 */
function getImageSlotType(data: DesignedSvgData, id: string): string {
  const value = getSlotValue(data, id);
  const type = typeof value === 'object' && 'type' in value ? value.type : undefined;
  return type ?? (isAdditionalSlot(id) ? 'sticker' : 'photo');
}

function getSlotType(id: string, data?: DesignedSvgData): keyof typeof SLOT_PREFIXES {
  if (isImage(id)) return 'img';
  if (isText(id)) return 'txt';
  if (isBackground(id)) return 'bg';
  if (!isAdditionalSlot(id)) throw new Error(`Invalid slot id: ${id}`);
  // Only an added slot needs the data, because its ID doesn't tell the kind.
  if (!data) throw new Error('getSlotType with additionalSlot id must include svgData');
  return getAdditionalSlotValuePair(data, id)[0];
}

/**
 * Reads and writes slots by their ID. The ID of an added slot has the form
 * "additionalSlots[INDEX]".
 */
export const DesignedSvgSlots = {
  isImage,
  isBackground,
  isText,
  isAdditionalSlot,
  getAdditionalSlotIndex,
  getAdditionalSlotValuePair,
  getSlotValue,
  setSlotValue,
  getImageSlotType,
  getSlotType,
};
