/** The people whom the simulated identity services offer, with the result of their sign-in. */
export const SSO_PEOPLE = [
  {
    firstName: 'Dele',
    lastName: 'Adeyemi',
    email: 'dele.adeyemi@mapleridge.example',
    isLinked: true,
    note: 'Signs in this way already',
  },
  {
    firstName: 'Mira',
    lastName: 'Solberg',
    email: 'mira.solberg@mapleridge.example',
    isLinked: true,
    note: 'Signs in this way already, and works in several Sorlas',
  },
  {
    firstName: 'Noah',
    lastName: 'Tremblay',
    email: 'noah.tremblay@lakeshore.example',
    isLinked: true,
    note: 'Signs in this way already, in another region',
  },
  {
    firstName: 'Ravi',
    lastName: 'Menon',
    email: 'ravi.menon@mapleridge.example',
    isLinked: false,
    note: 'Has an account, but comes this way for the first time',
  },
  {
    firstName: 'Alex',
    lastName: 'Morgan',
    email: 'alex.morgan@mail.example',
    isLinked: false,
    note: 'Has no account',
  },
  {
    firstName: 'Sam',
    lastName: 'Rivers',
    email: '',
    isLinked: false,
    note: 'Has no account, and keeps the e-mail address private',
  },
] as const;
