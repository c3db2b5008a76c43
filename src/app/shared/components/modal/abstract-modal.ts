import { Directive, inject, model, type OnInit, signal } from '@angular/core';
import type { FormGroup } from '@angular/forms';
import { AbstractWidget } from '@shared/components/widget/abstract-widget';
import type { EdgeComponent, EdgeConfig } from '@shared/edge/edge-config';
import { followEdge } from '@shared/open-site/follow';
import { PageChannels } from '@shared/open-site/page-channels';
import { type FormRules, OwnForm } from './own-form';
import { type ControlRules, createFormGroup, SettingsForm, type Values } from './settings-form';

/** A popup says which channels it needs, what it makes of their values and what can be set. The base says when. */
@Directive()
export abstract class AbstractModal extends AbstractWidget implements OnInit {
  /** What the popup is about. The opener gives it; from then on it is what the site's configuration holds. */
  readonly component = model<EdgeComponent>();

  /** What the user changes, and its present values for the template. The first run of `onCurrentData` is still without it. */
  protected readonly settings = signal<SettingsForm | null>(null);

  private readonly pageChannels = inject(PageChannels);

  ngOnInit(): void {
    void this.initialize();
  }

  protected override ownId(): string | undefined {
    return this.component()?.id;
  }

  /** For pages that find their component by the address. */
  protected async updateComponent(_config: EdgeConfig): Promise<void> {
    // The opener has given it.
  }

  /** What the user can change, by the names of the component's properties. */
  protected getControlRules(): ControlRules {
    return {};
  }

  protected getFormGroup(): FormGroup | null {
    const rules = this.getControlRules();
    return Object.keys(rules).length > 0 ? createFormGroup(rules) : null;
  }

  /** In place of `getControlRules`, for dialogs that check what the user has entered before they write it. */
  protected getFormRules(): FormRules | null {
    return null;
  }

  /** What the form shows and changes. For popups that set another component than the one they are about. */
  protected storedSettings(): Values | undefined {
    return this.component()?.properties;
  }

  protected onIsInitialized(): void {
    // For popups whose controls depend on each other.
  }

  private async initialize(): Promise<void> {
    const edge = await this.waitForEdge();
    const config = await edge.getFirstValidConfig(this.service.websocket);
    await this.updateComponent(config);
    if (this.destroyRef.destroyed) {
      return;
    }
    this.followConfig(edge, config, latest => this.followComponent(latest));
    this.followChannels(channels => followEdge(this.pageChannels, edge, channels, values => this.receive(values)));
    const rules = this.getFormRules();
    const form = this.getFormGroup();
    const stored = this.storedSettings();
    this.settings.set(rules ? new OwnForm(rules, stored ?? {}) : form && new SettingsForm(form, this.getControlRules(), stored));
    this.isInitialized.set(true);
    this.onIsInitialized();
  }

  protected followComponent(config: EdgeConfig): void {
    // One that is deleted meanwhile stays on the screen: the site will refuse what is sent to it.
    this.component.update(known => known && (config.getComponent(known.id) ?? known));
    const stored = this.storedSettings();
    if (stored) {
      this.settings()?.takeOver(stored);
    }
  }
}
