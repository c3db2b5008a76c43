/** The client's own version: that of the newest entry of the changelog. */
export const UI_VERSION = '2025.4.1';
