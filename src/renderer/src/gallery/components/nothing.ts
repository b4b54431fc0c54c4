/** What a sample does where the program would leave the page. */
export const nothing = () => {}
