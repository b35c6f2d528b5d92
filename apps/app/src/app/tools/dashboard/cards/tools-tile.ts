/** A group or a sticker, as the dashboard's cards show it. */
export interface ToolsTile {
  readonly name: string;
  /** The URL of its picture, or empty. */
  readonly image: string;
  readonly link?: string;
}
