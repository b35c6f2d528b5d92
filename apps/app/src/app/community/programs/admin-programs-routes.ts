import { programCatalogueRoutes } from './program-catalogue-routes.ts';

export default programCatalogueRoutes('/admin/program', '');
