import { DecimalPipe } from '@angular/common';
import { Component, computed, inject, resource } from '@angular/core';
import { AssetUrlPipe } from '#ui/asset/asset-url-pipe.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlImageComponent } from '#ui/image/sl-image-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { PointRewardsService } from '../point-rewards-service.ts';
import { RedeemMessages } from '../redeem/redeem-messages.ts';
import { RedeemPointsModalService } from '../redeem-points-modal-service.ts';

/** The available rewards. Staff who may redeem points can start with a press on a reward. */
@Component({
  selector: 'sl-points-rewards-list',
  imports: [
    AssetUrlPipe,
    DecimalPipe,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlImageComponent,
    SlLoadStatusComponent,
  ],
  template: `
    <sl-load-status [source]="rewards" [failed]="messages.REWARDS_ERROR" />
    @if (rewards.hasValue()) {
      <!--
        If the list contains no buttons, it gets the focus itself, so that it can be scrolled with
        the keyboard.
      -->
      <div class="cards" [attr.tabindex]="canRedeemPoints() ? null : 0">
        @for (reward of rewards.value(); track reward.id) {
          <article [attr.aria-label]="reward.name">
            @if (reward.imagePath) {
              <sl-image class="picture" [srcs]="[reward.imagePath | slAssetUrl]" />
            } @else {
              <span class="picture"><sl-icon iconName="sl-points-menu-o" /></span>
            }
            <b class="cost">
              <sl-icon iconName="sl-points-menu" />{{ reward.pointCost | number }}
              <span class="visually-hidden">{{ messages.POINTS }}</span>
            </b>
            <b class="lines lines-1" [title]="reward.name">{{ reward.name }}</b>
            <p class="lines lines-2">{{ reward.description }}</p>
            @if (canRedeemPoints()) {
              <sl-btn
                variant="outlined"
                size="small"
                wide
                (pressed)="modal.openPeopleSelector(reward)"
              >
                {{ messages.BUTTON_REDEEM }}
              </sl-btn>
            }
          </article>
        } @empty {
          <sl-empty-state [title]="messages.NO_REWARDS" />
        }
      </div>
    }
  `,
  styleUrl: './points-menu-component.css',
})
export class PointsMenuComponent {
  private readonly service = inject(PointRewardsService);
  private readonly isProfileView = injectShownPerson().isProfile;
  protected readonly modal = inject(RedeemPointsModalService);

  protected readonly messages = RedeemMessages;
  protected readonly rewards = resource({ loader: () => this.service.fetchRewardTypes(true) });
  protected readonly canRedeemPoints = computed(
    () => this.service.canRedeemPoints() && !this.isProfileView,
  );
}
