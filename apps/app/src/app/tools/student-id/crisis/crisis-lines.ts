import type { EnvironmentConfig } from '#app/core/config/environment-config.ts';
import { CrisisResourceMessages as Messages } from './crisis-resource-messages.ts';

const CrisisResourceLinks = {
  LIFELINE_988_TEL: 'tel:988',
  LIFELINE_988_SMS: 'sms:988',
  DOMESTIC_VIOLENCE_TEL: 'tel:1.800.799.7233',
  DOMESTIC_VIOLENCE_SMS: 'sms:88788?&body=START',
} as const;

const asText = (url: string) => url.replace(/^https?:\/\/(www\.)?|\/$/g, '');

/**
 * The public crisis lines. On screen, each depends on a setting; the printed back lists all of
 * them.
 */
export function crisisLines(urls: EnvironmentConfig['crisisUrls']) {
  const lifeline = (language: 'EN' | 'ES') => ({
    lang: language.toLowerCase(),
    logo: '/assets/crisis/988-lifeline.svg',
    name: Messages[`CRISIS_LIFELINE_${language}`],
    actions: [
      { label: Messages[`LIFELINE_CALL_${language}`], href: CrisisResourceLinks.LIFELINE_988_TEL },
      { label: Messages[`LIFELINE_TEXT_${language}`], href: CrisisResourceLinks.LIFELINE_988_SMS },
      { label: Messages[`LIFELINE_CHAT_${language}`], href: urls.lifelineChat },
    ],
    website: { label: Messages[`WEBSITE_LINK_${language}`], href: urls.lifeline },
    printed: [Messages[`LIFELINE_CONTACT_${language}`], asText(urls.lifeline)],
  });
  return [
    { setting: 'idShowEnglishSuicideLifeline' as const, ...lifeline('EN') },
    { setting: 'idShowSpanishSuicideLifeline' as const, ...lifeline('ES') },
    {
      setting: 'idShowDomesticViolenceHotline' as const,
      lang: 'en',
      logo: '/assets/crisis/national-domestic-violence.png',
      name: Messages.DOMESTIC_VIOLENCE,
      actions: [
        { label: Messages.DOMESTIC_CALL, href: CrisisResourceLinks.DOMESTIC_VIOLENCE_TEL },
        { label: Messages.DOMESTIC_TEXT, href: CrisisResourceLinks.DOMESTIC_VIOLENCE_SMS },
      ],
      website: { label: Messages.WEBSITE_LINK_EN, href: urls.domesticViolence },
      printed: [Messages.DOMESTIC_TEXT, Messages.DOMESTIC_CALL, asText(urls.domesticViolence)],
    },
  ];
}
