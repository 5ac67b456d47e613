// What the stand-in and the host page must agree on.
export const settings = {
  /** Where the page finds the resource tree and the platform host. */
  tree: '/res/',
  web: '/api/',
  /** Version of the client that may play. */
  clientVer: 25,
  /** What a client has to say before it may sign in. */
  dwCheckCode: 20250101,
  fclientver: 25,
  /** App ids of those who come without a channel, and of test accounts. */
  apps: '0,1',
  /** Accounts with such names have just begun; all others have played for long. */
  beginner: 'new',
};
