/** Whether the system shows the program's notifications. */
export type NotificationPermission = 'notDetermined' | 'denied' | 'allowed'
