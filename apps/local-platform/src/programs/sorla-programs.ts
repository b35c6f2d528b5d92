/*
 * Adds programs of the region to a school and takes them off again. The hash that an addition
 * returns names the program's use in this school, not the program itself, and a removal needs that
 * hash. An addition makes all its checks before it stores anything, so a refused one leaves the
 * school unchanged.
 */
import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { fromDate } from '#domain/date/proto-date-converters.ts';
import { mayAddProgram } from '#domain/program/may-add-program.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaContent } from '#generated/services/sorla_content';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import { addContext, removeContext } from './program-content.ts';
import { contextsOf, requireContext, requireProgram } from './programs.ts';

const managers = [Permission.SORLA_PROGRAMS_MANAGE] as const;

export const sorlaPrograms = platformService(
  SorlaContent,
  { addProgram: managers, removeProgram: managers },
  school => ({
    addProgram({ programHash, programStartDate }, context) {
      const program = requireProgram(school.region, programHash);
      const { active, permittedRoleType } = program.info;
      // The permission in `managers` isn't enough: the program must also be active, and its
      // permitted role type has to suit the caller.
      requireRight(active && mayAddProgram(actorOf(school, callerOf(context)), permittedRoleType));
      if (!programStartDate) {
        throw new ConnectError('The program needs a start date', Code.InvalidArgument);
      }
      // A second use would get its own random hash, so the duplicate has to be found by the
      // program's hash.
      if (contextsOf(school, programHash).length) {
        throw new ConnectError('This Sorla has the program already', Code.AlreadyExists);
      }
      const hash = randomUUID();
      addContext(school, program, { hash, programHash, startDay: fromDate(programStartDate) });
      return { programContextHash: hash };
    },

    removeProgram({ programContextHash }, context) {
      removeContext(school, requireContext(school, programContextHash), callerOf(context));
      return { programContextHash };
    },
  }),
);
