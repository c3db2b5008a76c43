import { type AbstractControl, FormArray, FormGroup } from '@angular/forms';
import type { Edge } from '@shared/edge/edge';
import type { EdgeConfig, EdgeFactory, FactoryProperty } from '@shared/edge/edge-config';
import { Draft } from '@shared/components/form/draft';
import { getFactoryIcon } from '@shared/edge/factory-categories';
import type { Property } from '@shared/jsonrpc/edge';
import { rememberIfPassword } from '@shared/connection/redact';
import type { Websocket } from '@shared/connection/websocket';
import type { PropertyFields } from './property-fields';

/** A factory's form as the user fills it in. */
export class ComponentForm {
  readonly group = new FormGroup<Record<string, AbstractControl>>({});
  readonly draft;

  constructor(
    readonly factory: EdgeFactory,
    readonly icon: string,
    readonly content: PropertyFields,
  ) {
    this.draft = new Draft(content.model);
  }

  static async load(
    { edge, websocket, config }: { edge: Edge; websocket: Websocket; config: EdgeConfig },
    factoryId: string,
    toFields: (properties: FactoryProperty[]) => PropertyFields,
  ): Promise<ComponentForm> {
    const [factory, properties] = await edge.getFactoryProperties(websocket, factoryId);
    return new ComponentForm(factory, getFactoryIcon(config, factory), toFields(properties));
  }

  /** What is to be sent of the wanted controls. A field that is hidden has none. */
  collect(isWanted: (control: AbstractControl) => boolean, values = this.draft.model()): Property[] {
    return [...this.content.properties].flatMap(([key, property]) => {
      const control = this.group.controls[key];
      if (!control || !isWanted(control)) {
        return [];
      }
      rememberIfPassword(property);
      return [{ name: property.id, value: values[key] }];
    });
  }

  /** Something that was typed is no number, or a list has got an entry that is still empty. All else is for the site to refuse. */
  hasUnreadableEntry(): boolean {
    return isUnreadable(this.group);
  }

  /** What the user has changed during the save stays changed. */
  markAsSaved(): void {
    Object.entries(this.group.controls)
      .filter(([key]) => !this.draft.isChanged(key))
      .forEach(([, control]) => control.markAsPristine());
  }
}

function isUnreadable(control: AbstractControl): boolean {
  const entries = control instanceof FormArray || control instanceof FormGroup ? Object.values<AbstractControl>(control.controls) : [];
  const hasGap = control instanceof FormArray && control.dirty && entries.some(({ value }) => value == null);
  return hasGap || control.hasError('number') || entries.some(isUnreadable);
}
