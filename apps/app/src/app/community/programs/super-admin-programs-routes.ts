/*
 * Builds the catalogue routes for the super-admin path, with a separate creation page.
 */
import { programCatalogueRoutes } from './program-catalogue-routes.ts';

const PATH = '/super-admin/programs';

export default programCatalogueRoutes(PATH, 'view', { createPath: `${PATH}/create` });
