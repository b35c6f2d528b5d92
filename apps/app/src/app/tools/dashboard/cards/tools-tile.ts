/** A group or a sticker, as the cards show them. */
export interface ToolsTile {
  readonly name: string;
  /** The address of its picture; empty without one. */
  readonly image: string;
  readonly link?: string;
}
