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

/** Both sides count. They may be of any kind: texts that hold numbers compare with numbers as such. */
const both =
  (operate: (left: never, right: never) => unknown): Combine =>
  (left, right) =>
  variables =>
    operate(left(variables) as never, right(variables) as never);

/** From the loosest to the tightest. */
const OPERATORS: Record<string, Combine>[] = [
  { '||': (left, right) => variables => left(variables) || right(variables) },
  { '&&': (left, right) => variables => left(variables) && right(variables) },
  {
    '===': both((left, right) => left === right),
    '!==': both((left, right) => left !== right),
    '==': both((left, right) => left == right),
    '!=': both((left, right) => left != right),
  },
  {
    '<': both((left, right) => left < right),
    '<=': both((left, right) => left <= right),
    '>': both((left, right) => left > right),
    '>=': both((left, right) => left >= right),
  },
  { '+': both((left, right) => left + right), '-': both((left, right) => left - right) },
  {
    '*': both((left: number, right: number) => left * right),
    '/': both((left: number, right: number) => left / right),
    '%': both((left: number, right: number) => left % right),
  },
];

const PREFIXES: Record<string, (value: unknown) => unknown> = {
  '!': value => !value,
  '-': value => -(value as number),
  '+': value => Number(value),
};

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
    this.evaluate = this.parse(0);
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
    throw new Error(`Unreadable expression: ${this.text}`);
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
  return typeof value === 'object' && value !== null ? own(value as Record<string, unknown>, name) : undefined;
}
