import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { TourFacts } from './first-use-screens.ts';

/** One step of a tour through the application. */
export interface TourStep {
  readonly title: string;
  readonly texts: readonly string[];
  /** Shown if there is no film. */
  readonly icon: string;
  /** The name of a short film for the step. */
  readonly video?: string;
}

const owner: readonly TourStep[] = [
  {
    title: 'Welcome to your Sorla',
    texts: ['Here are a few steps to bring your community together.'],
    icon: 'sl-home-menu',
    video: 'OwnerIntro2',
  },
  {
    title: 'Share Your Join Code',
    texts: [
      'Anyone with your unique 4 letter code can easily and quickly join your Sorla.',
      'It’s off by default so enable this in Settings / Joining and watch your community grow.',
    ],
    icon: 'sl-qr-code',
    video: 'Invite2',
  },
  {
    title: 'Invite Your Community',
    texts: [
      'Add people one at a time or upload a list and Sorla will send them an invite via email.',
      "Some district or school mail servers might block incoming emails to students' email addresses. Check this first or test with one or two students.",
    ],
    icon: 'sl-invite',
    video: 'JoinEmail1',
  },
  {
    title: 'Your Home Feed',
    texts: [
      'Your Home Feed is full of the latest news, events, activities and stories from your community.',
      'Activity from Groups you own or belong to will also show up here.',
    ],
    icon: 'sl-chat',
    video: 'Share3',
  },
  {
    title: 'Create a Welcome Message',
    texts: [
      'Start by adding a Welcome Message to your home feed.',
      'Click Add post (look at all the types of content you can easily add!) and select Post. Then write a short Welcome Message that everyone will see.',
    ],
    icon: 'sl-edit',
    video: 'Share4',
  },
];

const student = (sorlaName: string): readonly TourStep[] => [
  {
    title: `Welcome to ${sorlaName}`,
    texts: [`Your Home Feed is the easiest way to see everything happening at ${sorlaName}.`],
    icon: 'sl-home-menu',
    video: 'Welcome-FTUE-StudentWelcome',
  },
  {
    title: 'Never miss out',
    texts: [
      'News, events and polls come to you. A dot on your picture says that something is new.',
    ],
    icon: 'sl-bell',
    video: 'Welcome-FTUE-NeverMissout',
  },
  {
    title: 'All your groups',
    texts: ['Teams, clubs and classes each have a place of their own. Find yours under Groups.'],
    icon: 'sl-group-menu',
    video: 'Welcome-FTUE-AllYourGroups',
  },
  {
    title: "Let's get started",
    texts: ['Have a look around. What is meant for you alone is in My Tools.'],
    icon: 'sl-start-filled',
    video: 'Welcome-FTUE-LetsGetStartedStudent',
  },
];

const staff = (sorlaName: string): readonly TourStep[] => [
  {
    title: `Welcome to ${sorlaName}`,
    texts: ['Your Home Feed shows what happens at your school, as it happens.'],
    icon: 'sl-home-menu',
    video: 'Welcome-FTUE-TeacherWelcome',
  },
  {
    title: 'Organize your groups',
    texts: ['Give your classes, teams and clubs a group each, for news, events and files.'],
    icon: 'sl-group-menu',
    video: 'Welcome-FTUE-OrganizeGroups',
  },
  {
    title: 'Connect',
    texts: ['Reach students, parents and colleagues with what you post.'],
    icon: 'sl-chat',
    video: 'Welcome-FTUE-Connect',
  },
  {
    title: "Let's get started",
    texts: ['The tools for your day are in the navigation.'],
    icon: 'sl-start-filled',
    video: 'Welcome-FTUE-LetsGetStartedTeacher',
  },
];

const isAboutGroups = ({ icon }: TourStep) => icon === 'sl-group-menu';

const TOURS: Readonly<Partial<Record<SorlaRoleType, (sorlaName: string) => readonly TourStep[]>>> =
  {
    SUPERADMIN: () => owner,
    OWNER: () => owner,
    MANAGER: staff,
    TEACHER: staff,
    STAFF: staff,
    STUDENT_LEADER: student,
    STUDENT: student,
    PARENT: student,
  };

/** Shows new people what they can do here. */
export function welcomeSteps({ role, sorlaName, enableGroups }: TourFacts): readonly TourStep[] {
  const steps = (role && TOURS[role]?.(sorlaName || 'Your Sorla')) ?? [];
  return steps.filter(step => enableGroups || !isAboutGroups(step));
}
