let tabs = 0;

/**
 * The deployment's "/config.json". It tells the client that this platform is its backend, with a
 * host for each region. Browsers open at most six connections to a host and every live list uses
 * one, so each tab gets its own host names.
 */
export function clientConfig(host: string) {
  const tab = `http://tab-${++tabs}`;
  const region = (country: string, pinPrefix: string, joinCodePrefix: string) => ({
    country,
    apiUrl: `${tab}.${country.toLowerCase()}.${host}`,
    pinPrefix: [pinPrefix],
    sorlaJoinCodePrefix: [joinCodePrefix],
  });
  return {
    version: 'local',
    kioskEnabled: true,
    bellScheduleEnabled: true,
    quickStartTourId: btoa('my-class-quick-start'),
    helpCenterUrl: `http://${host}/local-platform/help-center`,
    teacherResourcesUrl: `http://${host}/local-platform/help-center`,
    contactEmail: 'hello@sorla.example',
    missionStatement: [
      'Sorla is where a school’s day comes together.',
      'Passes, check-ins and points take a moment, so that lessons keep their time.',
      'Students, families and staff hear the same news, and everybody can take part.',
      'What people write here belongs to their school.',
    ],
    slsrvGatewayHost: `${tab}.usa.${host}`,
    clever: {
      clientId: 'local',
      host: '/local-platform/clever',
      redirectUri: '/',
      devMode: false,
      loginEnabled: true,
    },
    rosterStreamSSO: {
      clientId: 'local',
      host: '/local-platform/broker',
      callbacks: { browser: '/landing/email/rosterstream-callback' },
    },
    rosterStreamSSOEnabled: 'disabled',
    countryAppUrls: [region('CAN', '42', 'C'), region('USA', '62', 'U'), region('INTL', '42', 'I')],
  };
}
