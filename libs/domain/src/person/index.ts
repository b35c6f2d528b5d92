export { type AuthPerson, type PersonMinimal, fromPersonMinimalProto } from './person-minimal.ts';
