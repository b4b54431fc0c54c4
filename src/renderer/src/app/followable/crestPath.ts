/** Where the service keeps the crest of a team that only its id is known of. */
export const crestPath = (teamId: string): string => `/v1/img/team/${teamId}`
