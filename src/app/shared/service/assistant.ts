/** The address of the installation assistant. */
export const ASSISTANT = '/overview/installation';

export const isInAssistant = (): boolean => location.pathname.startsWith(ASSISTANT);
