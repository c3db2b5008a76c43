/** What the native shell of the phone app offers to the client inside it. In a browser there is none. */
export interface PhoneBridge {
  /** The name of the phone's system. */
  readonly platform: string;
  /** Whether the app is in the foreground. */
  isActive(): Promise<boolean>;
  onStateChange(listener: () => void): void;
  hideSplashScreen(): void;
  /** Lets the phone ask whether its password store shall keep a login. Called on iOS alone. */
  offerToSavePassword(login: { username?: string; password: string }): void;
}

declare global {
  var phoneBridge: PhoneBridge | undefined;
}
