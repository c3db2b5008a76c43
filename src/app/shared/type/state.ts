/** What something is doing, or how it is set. */
export interface ShownState {
  /** The key of its text. */
  readonly text: string;
  /** Only what runs has the colour of its source. */
  readonly meaning: 'running' | 'quiet' | 'warning';
}

export const running = (text: string): ShownState => ({ text, meaning: 'running' });
export const quiet = (text: string): ShownState => ({ text, meaning: 'quiet' });
export const warning = (text: string): ShownState => ({ text, meaning: 'warning' });
