/*
 * Mounts the program catalogue under the admin path, without a create form.
 */
import { programCatalogueRoutes } from './program-catalogue-routes.ts';
import { ProgramsMessages } from './programs-messages.ts';

export default programCatalogueRoutes('/admin/program', '', {
  headline: ProgramsMessages.ALL_PROGRAMS,
});
