import { expect, it } from 'vitest';
import { classes } from '../my-class/classes.ts';
import { seedRegions } from './seed-regions.ts';

const schools = (day: string) => seedRegions(new Date(day)).flatMap(region => region.schools);

it('seeds the same people each day, and lets their dates follow it', () => {
  const [today, tomorrow, nextYear] = ['2026-05-12', '2026-05-13', '2027-05-12'].map(day =>
    schools(`${day}T10:42`).flatMap(({ people }) => [...people.values()]),
  );
  expect(tomorrow!.map(({ hash }) => hash)).toEqual(today!.map(({ hash }) => hash));
  const theo = (people = today) => people!.find(({ hash }) => hash === 'theo-lindqvist')!;
  expect(theo().birthdate).toEqual(new Date(2012, 10, 2));
  expect(theo(nextYear).birthdate).toEqual(new Date(2013, 10, 2));
});

it('puts nobody into two classes at once', () => {
  for (const school of schools('2026-05-12T10:42')) {
    const places = classes(school).flatMap(({ period, teacherHash, studentHashes }) =>
      [teacherHash, ...studentHashes].map(hash => `${hash} in period ${period}`),
    );
    expect(places.filter((place, index) => places.indexOf(place, index + 1) > 0)).toEqual([]);
  }
});

it('leaves invites pending in every school of a district', () => {
  const district = schools('2026-05-12T10:42').find(({ seededName }) =>
    seededName.startsWith('Ridgeline'),
  )!;
  const invited = [...district.people.values()].filter(({ isRegistered }) => !isRegistered);
  expect(new Set(invited.flatMap(({ parentGroup }) => parentGroup)).size).toBe(3);
});

it('seeds the classes of a district although a student has left their school', () => {
  const district = schools('2026-05-12T10:42').find(({ seededName }) =>
    seededName.startsWith('Ridgeline'),
  )!;
  const student = [...district.people.values()].find(({ role }) => role === 'STUDENT')!;
  district.people.set(student.hash, { ...student, parentGroup: [] });
  const members = classes(district).flatMap(({ studentHashes }) => studentHashes);
  expect(members).not.toEqual([]);
  expect(members).not.toContain(student.hash);
});
