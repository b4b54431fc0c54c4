/** A store's file where no test looks at the disk: nothing was saved before, and every save succeeds. */
export const memoryFile = { load: () => undefined, saveLogged: () => true }
