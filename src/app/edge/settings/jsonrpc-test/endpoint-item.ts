/*
 * Shows one endpoint's types and examples, and lets the user send it a request. The text to send
 * starts as a dummy made from the request's type; on running, it is parsed, wrapped in the
 * endpoint's parents and sent, and the answer or the failure ends up as text in the same response
 * signal.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { IonButton } from '@ionic/angular/ion-button';
import { IonLabel } from '@ionic/angular/ion-label';
import { IonSegment } from '@ionic/angular/ion-segment';
import { IonSegmentButton } from '@ionic/angular/ion-segment-button';
import { IonTextarea } from '@ionic/angular/ion-textarea';
import chevronDownOutline from 'ionicons-svg/chevron-down-outline.svg' with { loader: 'text' };
import { environment } from '@environments/environment';
import { addIcons, Icon } from '@shared/components/icon/icon';
import { isUnanswered, JsonrpcRequest, JsonrpcResponseError } from '@shared/jsonrpc/base';
import { reasonOf } from '@shared/service/reason-of';
import { Service } from '@shared/service/service';
import { ownEdge } from '@shared/open-site/own-edge';
import { Waiting } from '../waiting';
import { createDummyRequest, type Endpoint, printType, wrapInParents } from './endpoint';
import { Examples } from './examples';

/**
 * JSON.stringify returns undefined for undefined, which becomes an empty text here.
 */
const toJson = (value: unknown): string => JSON.stringify(value, null, 2) ?? '';

/** One endpoint: what it takes and gives, and a place to try it. */
@Component({
  selector: 'ax-endpoint-item',
  imports: [Examples, Icon, IonButton, IonLabel, IonSegment, IonSegmentButton, IonTextarea, Waiting],
  templateUrl: './endpoint-item.html',
  styleUrl: './endpoint-item.css',
})
export class EndpointItem {
  readonly endpoint = input.required<Endpoint>();

  private readonly edge = ownEdge();
  private readonly service = inject(Service);
  private readonly websocket = this.service.websocket;

  /**
   * A message without a type yields no entry, so an endpoint may have two sides, one or none.
   */
  protected readonly sides = computed(() => {
    const { request, response } = this.endpoint();
    return Object.entries({ Request: request, Response: response }).flatMap(([name, message]) =>
      message?.json ? [{ name, type: printType(message.json), examples: message.examples }] : [],
    );
  });
  /**
   * Needs at least one example on either side; an empty list counts as none.
   */
  protected readonly hasExamples = computed(
    () => !!this.endpoint().request?.examples?.length && !!this.endpoint().response?.examples?.length,
  );
  protected readonly isOpen = signal(false);
  protected readonly tryRequest = signal(false);
  protected readonly requestMethod = signal<unknown>('raw');
  /**
   * The user can write over it, but another endpoint brings a new dummy. Without a request type
   * the text is empty, which is sent as "{}".
   */
  protected readonly modelRaw = linkedSignal(() => toJson(createDummyRequest(this.endpoint().request?.json)));
  protected readonly isRunning = signal(false);
  protected readonly response = signal('');

  constructor() {
    addIcons({ chevronDownOutline });
  }

  protected async request(): Promise<void> {
    const { method, parent } = this.endpoint();
    // What was typed may hold a password.
    console.info('Run!', method);
    this.isRunning.set(true);
    try {
      // Decides two things that must agree: which parents are wrapped around the request, and
      // whether it goes by way of the edge or straight over the websocket.
      const isThroughBackend = environment.backend !== 'Ardenix Edge';
      // Parsed within the try, so that malformed JSON is shown as a failure in place of a
      // response.
      const request = wrapInParents(new JsonrpcRequest(method, JSON.parse(this.modelRaw().trim() || '{}')), parent, isThroughBackend);
      this.response.set(
        toJson(await (isThroughBackend ? this.edge.sendRequest(this.websocket, request) : this.websocket.sendRequest(request))),
      );
    } catch (failure) {
      // An error that the site answered with is shown in full as JSON. Any other Error, such as
      // the SyntaxError of a bad input, shows its name and message, and the rest is put into words
      // by reasonOf.
      const isAnswer = failure instanceof JsonrpcResponseError && !isUnanswered(failure);
      this.response.set(isAnswer ? toJson(failure) : failure instanceof Error ? String(failure) : reasonOf(failure, this.service));
    } finally {
      // Runs after a failure as well; otherwise the item would stay in its running state.
      this.isRunning.set(false);
    }
  }
}
