/*
 * Converts a graphic between its wire form, where each slot is a JSON string, and the form that is
 * edited, where slots hold values. The two exported functions mirror each other, apart from the
 * slots that each one drops.
 */
import type { DesignedSvg } from '#generated/content_base';
import type { IDesignedSvg } from './designed-svg.ts';

type WireForm = Omit<DesignedSvg, '$typeName' | '$unknown'>;

/** A slot whose value is not JSON is skipped, so that the rest of the graphic still shows. */
function parseSlots(slots: Readonly<Record<string, string>>) {
  const entries = Object.entries(slots).flatMap(([id, json]) => {
    try {
      return [[id, JSON.parse(json)] as [string, never]];
    } catch {
      return [];
    }
  });
  return Object.fromEntries(entries);
}

/**
 * Goes by truthiness: an empty string, null and undefined are dropped, but an empty object is kept
 * as `{}`.
 */
const stringifySlots = (slots: object) =>
  Object.fromEntries(
    Object.entries(slots).flatMap(([id, value]) => (value ? [[id, JSON.stringify(value)]] : [])),
  );

export const toIDesignedSvg = (wire: WireForm): IDesignedSvg => ({
  svgUrl: wire.svgUrl,
  svgData: parseSlots(wire.svgData),
  svgManipulations: parseSlots(wire.svgManipulations),
  stockImageSlots: wire.stockImageSlot,
});

/** Empty slots are dropped. */
export const fromIDesignedSvg = (graphic: IDesignedSvg): WireForm => ({
  svgUrl: graphic.svgUrl,
  svgData: stringifySlots(graphic.svgData),
  svgManipulations: stringifySlots(graphic.svgManipulations),
  stockImageSlot: [...graphic.stockImageSlots],
});
