/*
 * Loads a challenge by either of its two hashes and turns the generated message into a
 * `ChallengeRecord`. Both public methods differ only in their query and share `toRecord`, which
 * converts the date, the enums and the roles. Pictures from the library need a further request
 * each, so a record is only complete after those have answered.
 */
import { Service } from '@angular/core';
import {
  ChallengeColor,
  ChallengePrivacy,
  ChallengeType,
} from '#domain/challenge/challenge-values.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { toRoleTypes } from '#domain/restriction/restriction-record.ts';
import { toEnumValue } from '#domain/type/enum-value.ts';
import type { ChallengeInfo } from '#generated/challenge';
import type { ImageInfo } from '#generated/common';
import { BannerLibrary } from '#generated/services/banner_library';
import { Challenge } from '#generated/services/challenge';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** Either a picture from the library or an uploaded one. */
export type ChallengePicture =
  | { readonly bannerHash: string; readonly image: ImageInfo | undefined }
  | { readonly asset: string };

/**
 * A challenge in the form that the composer and the answer screens use. Title and body are HTML.
 */
export interface ChallengeRecord {
  readonly contentHash: string;
  readonly contextHash: string;
  readonly title: string;
  readonly body: string;
  /**
   * Null if the challenge has no due date.
   */
  readonly dueDate: Date | null;
  /**
   * For type, privacy and color, `toRecord` passes TEXT, PUBLIC and RED as fallbacks.
   */
  readonly type: ChallengeType;
  readonly privacy: ChallengePrivacy;
  readonly color: ChallengeColor;
  readonly commentsAllowed: boolean;
  readonly requiresApproval: boolean;
  readonly points: number;
  readonly allowedRoles: readonly SorlaRoleType[];
  /**
   * Null if the message names no picture. The same goes for the badge.
   */
  readonly banner: ChallengePicture | null;
  readonly badge: ChallengePicture | null;
}

/** Loads complete challenges. */
@Service()
export class ChallengeContentInfoService {
  private readonly banners = grpcClient(BannerLibrary);
  private readonly challenges = grpcClient(Challenge);

  async getContentInfo(contentHash: string): Promise<ChallengeRecord> {
    return this.toRecord(
      await this.challenges.getInfo({ query: { case: 'contentHash', value: contentHash } }),
    );
  }

  async getContentInfoByContext(contextHash: string): Promise<ChallengeRecord> {
    return this.toRecord(
      await this.challenges.getInfo({ query: { case: 'contentContextHash', value: contextHash } }),
    );
  }

  private async toRecord(info: ChallengeInfo): Promise<ChallengeRecord> {
    const { contentHash, contextHash, title, body, commentsAllowed, requiresApproval } = info;
    // Both pictures load at the same time, and `Promise.all` keeps their order, so the first
    // result is the banner. If one request fails, the whole record is rejected.
    const [banner, badge] = await Promise.all([info.banner, info.badge].map(this.toPicture));
    return {
      contentHash,
      contextHash,
      title,
      body,
      commentsAllowed,
      requiresApproval,
      dueDate: info.dueDate ? fromDateTime(info.dueDate) : null,
      type: toEnumValue(ChallengeType, info.type, ChallengeType.TEXT),
      privacy: toEnumValue(ChallengePrivacy, info.privacy, ChallengePrivacy.PUBLIC),
      color: toEnumValue(ChallengeColor, info.color, ChallengeColor.RED),
      points: info.pointValue,
      allowedRoles: toRoleTypes(info.allowedRoles),
      banner: banner ?? null,
      badge: badge ?? null,
    };
  }

  /**
   * An arrow function, because `map` calls it without an object and `this.banners` would otherwise
   * be out of reach.
   */
  private readonly toPicture = async (
    picture: ChallengeInfo['banner'] | ChallengeInfo['badge'],
  ): Promise<ChallengePicture | null> => {
    // Covers a field that isn't set as well as an empty string, and saves a request that would
    // have nothing to look up.
    if (!picture.value) return null;
    // An uploaded picture is used as it is. Every other case holds a hash for the banner library,
    // also for badges.
    if (picture.case === 'bannerAsset' || picture.case === 'badgeAsset') {
      return { asset: picture.value };
    }
    const { bannerHash, image } = await this.banners.get({ bannerHash: picture.value });
    return { bannerHash, image };
  };
}
