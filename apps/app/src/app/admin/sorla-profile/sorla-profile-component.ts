/*
 * Shows the profile page and decides what a press on a contact or link does. The data comes from
 * the service's resource, and the computed contacts combine it with the fixed list of contact
 * fields. While isEditing is set, a press opens the matching form. Otherwise it opens the website,
 * phone number, mail address or link itself.
 */
import { DecimalPipe } from '@angular/common';
import { Component, ViewContainerRef, computed, inject, signal } from '@angular/core';
import { RouterLink } from '@angular/router';
import { WEB_ADDRESS } from '#domain/sorla-directory/web-address.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { CONTACTS, type Contact, ContactFormComponent } from './contact-form-component.ts';
import { SorlaDetailsFormComponent } from './sorla-details-form-component.ts';
import { LINK_ICON_NAMES, NEW_LINK, type ProfileLink } from './sorla-link.ts';
import { SorlaProfileMessages } from './sorla-profile-messages.ts';
import { SorlaProfileService } from './sorla-profile-service.ts';

/**
 * The current Sorla's details, contacts and links. Everybody can read them, and managers can edit
 * them.
 */
@Component({
  selector: 'sl-sorla-profile',
  imports: [
    DecimalPipe,
    HasPermissionPipe,
    RouterLink,
    SlAvatarComponent,
    SlBtnComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SorlaDetailsFormComponent,
  ],
  providers: [SorlaProfileService],
  templateUrl: './sorla-profile-component.html',
  styleUrl: './sorla-profile-component.css',
})
export class SorlaProfileComponent {
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly overlays = inject(ModalOverlayService);
  private readonly viewContainer = inject(ViewContainerRef);
  protected readonly service = inject(SorlaProfileService);

  protected readonly messages = SorlaProfileMessages;
  protected readonly newLink = NEW_LINK;
  /**
   * Names only the overlay outlet, so the page below keeps its route.
   */
  protected readonly filesLink = ['/', { outlets: { [OverlayOutlet.OVERLAY]: ['files'] } }];
  protected readonly isEditing = signal(false);

  /** If a reload fails, the profile and the open form stay on the page. */
  protected readonly profile = lastLoaded(this.service.profile);
  /**
   * Readers see only the contacts that have a value. While editing, the empty ones appear too, so
   * that they can be filled in. Until a profile is loaded, all values are empty.
   */
  protected readonly contacts = computed(() =>
    CONTACTS.map(contact => ({ ...contact, value: this.profile()?.[contact.field] ?? '' })).filter(
      ({ value }) => value || this.isEditing(),
    ),
  );

  /**
   * An icon that isn't in the list, such as 'pizza', is shown as 'link'.
   */
  protected iconOf({ icon }: ProfileLink): string {
    return LINK_ICON_NAMES.includes(icon) ? icon : NEW_LINK.icon;
  }

  /**
   * Outside of editing, empty contacts are filtered out, so there is a value to open here. The
   * phone number 555 becomes tel:555, and a field that is neither the phone nor the website is
   * taken as a mail address.
   */
  protected pressContact(contact: Contact): void {
    if (this.isEditing())
      this.overlays.open(ContactFormComponent, { data: contact }, this.viewContainer);
    else if (contact.field === 'websiteUrl') this.openWebAddress(contact.value);
    else this.linkOpener.open(`${contact.field === 'phone' ? 'tel' : 'mailto'}:${contact.value}`);
  }

  protected pressLink(link: ProfileLink): void {
    // The link form is a route, unlike the contact form, so the link is passed through the
    // storage.
    if (this.isEditing()) void this.service.openSorlaLinkForm(link);
    else this.openWebAddress(link.url);
  }

  /** The backend may contain addresses that no form has validated. */
  private openWebAddress(url: string): void {
    // Tests and opens the same trimmed text, so spaces around an address do no harm. If it doesn't
    // match, the press does nothing.
    if (WEB_ADDRESS.test(url.trim())) this.linkOpener.open(url.trim());
  }
}
