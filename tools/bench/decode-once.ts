import { create, fromBinary, toBinary, toJsonString } from '@bufbuild/protobuf';
import { GetPeopleForSelectorResponseSchema } from '#generated/people_collection';

const answer = create(GetPeopleForSelectorResponseSchema, {
  people: Array.from({ length: 5000 }, (_, index) => ({
    personHash: `person-${index}`,
    displayName: `Student Number ${index}`,
    firstName: 'Student',
    lastName: `Number ${index}`,
    profileImageUrl: `https://pictures.example/people/${index}/avatar.webp`,
    badgeRoleName: 'Student',
    studentId: `${100_000 + index}`,
    grade: `${index % 12}`,
  })),
});
const bytes = toBinary(GetPeopleForSelectorResponseSchema, answer);
const text = toJsonString(GetPeopleForSelectorResponseSchema, answer);

console.log(
  JSON.stringify({
    'ms from protobuf': time(() => fromBinary(GetPeopleForSelectorResponseSchema, bytes)),
    'ms from JSON': time(() => JSON.parse(text) as unknown),
  }),
);

function time(work: () => unknown): number {
  const start = performance.now();
  work();
  return performance.now() - start;
}
