/** What an expression may ask about. */
export interface ExpressionVariables {
  model?: unknown;
  formState?: unknown;
  field?: unknown;
  control?: unknown;
  initialModel?: unknown;
}

type Evaluate = (variables: ExpressionVariables) => unknown;
type Combine = (left: Evaluate, right: Evaluate) => Evaluate;

const VARIABLES = ['model', 'formState', 'field', 'control', 'initialModel'];
const CONSTANTS: Record<string, unknown> = { true: true, false: false, null: null };
const TOKEN = /\s*(?:\d+(?:\.\d+)?(?:e[+-]?\d+)?|'(?:[^'\\]|\\.)*'|"(?:[^"\\]|\\.)*"|[a-z_$][\w$]*|[=!]==?|[<>]=?|&&|\|\||[-+*/%!().])/gisy;

// Reading and evaluating go as deep as an expression is long.
const MAX_TOKENS = 1000;
const DECIMAL = /^[+-]?(Infinity|(\d+\.?\d*|\.\d+)(e[+-]?\d+)?)$/i;

const isComposite = (value: unknown): value is object => typeof value === 'object' && value !== null;

/** Lists and records as texts. The language's own way would call members of theirs, which a site can set. */
export function plain(value: unknown): unknown {
  if (Array.isArray(value)) {
    return value.map(element => String(plain(element) ?? '')).join();
  }
  return isComposite(value) || typeof value === 'function' ? '[object]' : value;
}

function toNumber(value: unknown): number {
  const simple = plain(value);
  return typeof simple === 'string' && simple.trim() && !DECIMAL.test(simple.trim()) ? NaN : Number(simple);
}

/** Two texts are compared as texts, any other pair as numbers. */
function comparable(left: unknown, right: unknown): [string, string] | [number, number] {
  return typeof left === 'string' && typeof right === 'string' ? [left, right] : [toNumber(left), toNumber(right)];
}

function isAlike(left: unknown, right: unknown): boolean {
  if (left == null || right == null || (isComposite(left) && isComposite(right))) {
    return left == null ? right == null : left === right;
  }
  const [first, second] = comparable(plain(left), plain(right));
  return first === second;
}

const both =
  (operate: (left: unknown, right: unknown) => unknown): Combine =>
  (left, right) =>
  variables =>
    operate(left(variables), right(variables));
const order = (holds: (left: string | number, right: string | number) => boolean) =>
  both((...sides) => holds(...(comparable(...sides) as [number, number])));
const reckon = (operate: (left: number, right: number) => number) => both((left, right) => operate(toNumber(left), toNumber(right)));

/** From the loosest to the tightest. */
const OPERATORS: Record<string, Combine>[] = [
  { '||': (left, right) => variables => left(variables) || right(variables) },
  { '&&': (left, right) => variables => left(variables) && right(variables) },
  {
    '===': both((left, right) => left === right),
    '!==': both((left, right) => left !== right),
    '==': both(isAlike),
    '!=': both((left, right) => !isAlike(left, right)),
  },
  {
    '<': order((left, right) => left < right),
    '<=': order((left, right) => left <= right),
    '>': order((left, right) => left > right),
    '>=': order((left, right) => left >= right),
  },
  // The sum joins where one side is a text.
  { '+': both((left, right) => (plain(left) as number) + (plain(right) as number)), '-': reckon((left, right) => left - right) },
  { '*': reckon((left, right) => left * right), '/': reckon((left, right) => left / right), '%': reckon((left, right) => left % right) },
];

const PREFIXES: Record<string, (value: unknown) => unknown> = { '!': value => !value, '-': value => -toNumber(value), '+': toNumber };

/**
 * A condition or a text that a site writes into the forms it describes, such as "+model.POWER < 10".
 * It can compare and calculate, and reads plain members only: it can't call anything, so no text of a site ever runs as code.
 */
export class FieldExpression {
  readonly evaluate: Evaluate;
  private readonly tokens: string[];
  private position = 0;

  /** Throws if the text is no expression. */
  constructor(private readonly text: string) {
    const tokens = text.match(TOKEN) ?? [];
    this.tokens = tokens.map(token => token.trim());
    this.evaluate = tokens.length > MAX_TOKENS ? this.refuse() : this.parse(0);
    if (this.position < tokens.length || tokens.join('') !== text.trimEnd()) {
      this.refuse();
    }
  }

  private parse(level: number): Evaluate {
    if (level === OPERATORS.length) {
      return this.parsePrefixed();
    }
    let left = this.parse(level + 1);
    for (let combine; (combine = own(OPERATORS[level], this.tokens[this.position]));) {
      this.position++;
      left = combine(left, this.parse(level + 1));
    }
    return left;
  }

  private parsePrefixed(): Evaluate {
    const apply = own(PREFIXES, this.tokens[this.position]);
    if (!apply) {
      return this.parseValue();
    }
    this.position++;
    const value = this.parsePrefixed();
    return variables => apply(value(variables));
  }

  private parseValue(): Evaluate {
    const token = this.tokens[this.position++] ?? this.refuse();
    if (token === '(') {
      const value = this.parse(0);
      return this.tokens[this.position++] === ')' ? value : this.refuse();
    }
    if (/^\d/.test(token)) {
      return () => Number(token);
    }
    if (/^['"]/.test(token)) {
      const text = token.slice(1, -1).replace(/\\(.)/gs, (_, character) => ({ n: '\n', t: '\t' })[character as string] ?? character);
      return () => text;
    }
    if (Object.hasOwn(CONSTANTS, token)) {
      return () => CONSTANTS[token];
    }
    return VARIABLES.includes(token) ? this.parsePath(token) : this.refuse();
  }

  private parsePath(variable: string): Evaluate {
    const names: string[] = [];
    while (this.tokens[this.position] === '.') {
      const name = this.tokens[this.position + 1] ?? '';
      names.push(/^[a-z_$]/i.test(name) ? name : this.refuse());
      this.position += 2;
    }
    return variables => names.reduce(read, variables[variable as keyof ExpressionVariables]);
  }

  private refuse(): never {
    throw new Error(`Unreadable expression: ${this.text.slice(0, 200)}`);
  }
}

function own<T>(record: Record<string, T>, name: string | undefined): T | undefined {
  return name !== undefined && Object.hasOwn(record, name) ? record[name] : undefined;
}

/** A missing member is no fault. What a record inherits isn't its own and stays out of reach. */
function read(value: unknown, name: string): unknown {
  if (typeof value === 'string' || Array.isArray(value)) {
    return name === 'length' ? value.length : undefined;
  }
  return isComposite(value) ? own(value as Record<string, unknown>, name) : undefined;
}
