/** Seconds ahead of now up to which reminders and alarms are planned: a week. */
export const planningHorizon = 604_800
