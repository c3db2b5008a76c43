/** Names one channel of one component. Its text form keys every channel value in the client. */
export class ChannelAddress {
  constructor(
    readonly componentId: string,
    readonly channelId: string,
  ) {}

  /** Reads "componentId/channelId". Whatever follows a second "/" is dropped. */
  static fromString(address: string): ChannelAddress {
    const [componentId, channelId] = address.split('/');
    return new ChannelAddress(componentId, channelId);
  }

  toString(): string {
    return `${this.componentId}/${this.channelId}`;
  }
}
