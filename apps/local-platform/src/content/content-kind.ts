import type { MessageInitShape } from '@bufbuild/protobuf';
import {
  type ContentTypeInfo,
  type ContentTypeString,
  contentTypeInfo,
} from '#domain/content/content-type-string.ts';
import type { Permission } from '#domain/role/permission.ts';
import type { CommentView } from '#generated/comment';
import type { ContentFeedItemViewSchema } from '#generated/content_feed';
import type { ContentViewSchema, FeedComment } from '#generated/content_view';
import type { SchoolActor } from '../roles/actor-of.ts';
import type { School } from '../school.ts';
import type { CardFacts } from './card-facts.ts';
import type { Content, Placement } from './placement.ts';

type ShortView = NonNullable<MessageInitShape<typeof ContentFeedItemViewSchema>['view']>;
type LongView = NonNullable<MessageInitShape<typeof ContentViewSchema>['view']>;

interface KindDefinition<Data> {
  readonly typeString: ContentTypeString;
  /** The text for search and moderation. */
  text(data: Data): string;
  /** The asset paths of the pictures for moderation. */
  pictures?(data: Data): readonly string[];
  /** The asset paths of other files. Other Sorlas get them with the content of a program. */
  files?(data: Data): readonly string[];
  /**
   * Returns the data without what it has taken over from other content, which was moderated there.
   */
  ownPart?(data: Data): Data;
  /**
   * Returns the view for short cards. Spread `facts` into it. Kinds without it don't appear in
   * feeds.
   */
  shortView?(
    data: Data,
    facts: CardFacts & { comment: FeedComment[] },
    viewer: SchoolActor,
  ): ShortView;
  longView?(
    data: Data,
    facts: CardFacts & { comment: CommentView[] },
    viewer: SchoolActor,
  ): LongView;
  /** A further condition for `maySee`. */
  isVisibleTo?(viewer: SchoolActor, placement: Placement<Data>): boolean;
  /** A permission that allows changing the content of others, as the one for all content does. */
  readonly managePermission?: Permission;
  /** Returns false if nobody may comment, whatever their role. */
  takesComments?(data: Data): boolean;
  /**
   * Whether the content is also visible to people who may not see the group in which it is placed.
   */
  isOpenTo?(viewer: SchoolActor, placement: Placement<Data>): boolean;
  /**
   * Returns the data for another Sorla that gets it through a program. It must not contain people's
   * answers or IDs of other records, except for those in `own`, which is what that Sorla has so far.
   * Defaults to the same data.
   */
  copyForSorla?(data: Data, own: Data | undefined, school: School): Data;
  /** The time by which feeds order content that was published together. */
  dateOf?(data: Data): number;
  /** Whether something newer has replaced blocked or deleted content. */
  isReplaced?(school: School, placement: Placement<Data>): boolean;
  /** Whether the content was made from a design template. */
  isDesigned?(data: Data): boolean;
}

export interface ContentKind<Data = unknown> extends KindDefinition<Data>, ContentTypeInfo {
  is(content: Content): content is Content<Data>;
}

const kinds = new Map<ContentTypeString, ContentKind>();

/** Registers a kind of content. Call it at the top level of a file in the kind's topic. */
export function contentKind<Data>(definition: KindDefinition<Data>): ContentKind<Data> {
  const { typeString } = definition;
  if (kinds.has(typeString)) throw new Error(`The content kind ${typeString} is defined twice`);
  const kind: ContentKind<Data> = {
    ...contentTypeInfo(typeString),
    ...definition,
    is: (content): content is Content<Data> => content.typeString === typeString,
  };
  kinds.set(typeString, kind);
  return kind;
}

export const kindOf = ({ typeString }: Content): ContentKind => kinds.get(typeString)!;
