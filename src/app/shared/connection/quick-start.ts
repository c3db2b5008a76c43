import { Subject } from 'rxjs';
import { type EdgeRpcNotification, EdgeRpcRequest, JsonrpcRequest, type JsonrpcResponse } from '@shared/jsonrpc/base';
import { SubscribeChannelsRequest } from '@shared/jsonrpc/edge';
import { firstQuestions } from './first-questions';
import { type HeadStart, questionOf } from './head-start';

// Later, the same question deserves a fresh answer.
const HEAD_START_MS = 10_000;

/** What was asked before any page could ask, and what has come of it. Whoever asks the same gets the answer that is on its way. */
export class QuickStart {
  /** The questions, with the ids under which their answers come. */
  private readonly asked = new Map<string, string>();
  private readonly answers = new Map<string, JsonrpcResponse>();
  /** While the questions are out: what a site has told before the answer that tells about it was taken. */
  private notifications: EdgeRpcNotification[] | null = null;
  private hasAsked = false;

  /** The questions are out, and somebody is logged in. */
  readonly asking = new Subject<void>();

  constructor(private readonly send: (request: JsonrpcRequest) => void) {}

  /** Goes on with what the page has asked before the client was there. */
  takeOver({ asked }: HeadStart): void {
    asked.forEach((id, question) => this.asked.set(question, id));
    // Beside the login, the page has asked everything or nothing.
    if (asked.size > 1) {
      this.waitForAnswers();
    }
  }

  /** What the page at the present address is going to ask. It all goes out at once, before the page does so, and once in a login. */
  ask(): void {
    if (!this.hasAsked) {
      const requests = firstQuestions(location.pathname).map(({ method, params }) => new JsonrpcRequest(method, params));
      requests.forEach(request => this.asked.set(questionOf(request), request.id));
      this.waitForAnswers();
      requests.forEach(this.send);
    }
    this.asking.next();
  }

  /** It all holds for the page of that moment. Whoever comes later asks for himself. */
  end(): void {
    this.asked.clear();
    this.answers.clear();
    this.notifications = null;
  }

  onLoginEnded(): void {
    this.end();
    this.hasAsked = false;
  }

  isExpected(request: JsonrpcRequest): boolean {
    return this.asked.has(questionOf(request));
  }

  /** The id under which the answer comes, for the first who asks. */
  takeQuestion(request: JsonrpcRequest): string | undefined {
    if (this.asked.size === 0) {
      return undefined;
    }
    const question = questionOf(request);
    const id = this.asked.get(question);
    this.asked.delete(question);
    return id;
  }

  takeAnswer(id: string): JsonrpcResponse | undefined {
    return this.answers.get(id);
  }

  /** False if nobody is going to ask for it. */
  keepAnswer(response: JsonrpcResponse): boolean {
    const isExpected = [...this.asked.values()].includes(response.id);
    if (isExpected) {
      this.answers.set(response.id, response);
    }
    return isExpected;
  }

  /** The site has changed or returned since it gave the answers that nobody has taken yet. Whoever wants one asks anew. */
  forgetAnswersOfEdge(): void {
    for (const [question, id] of this.asked) {
      if (question.startsWith(`["${EdgeRpcRequest.METHOD}"`) && this.answers.delete(id)) {
        this.asked.delete(question);
      }
    }
  }

  keepNotification(notification: EdgeRpcNotification): void {
    this.notifications?.push(notification);
  }

  takeNotifications(): EdgeRpcNotification[] {
    return this.notifications?.splice(0) ?? [];
  }

  private waitForAnswers(): void {
    this.hasAsked = true;
    if ([...this.asked.keys()].some(question => question.includes(SubscribeChannelsRequest.METHOD))) {
      SubscribeChannelsRequest.skipCount();
    }
    const notifications = (this.notifications = []);
    setTimeout(() => this.notifications === notifications && this.end(), HEAD_START_MS);
  }
}
