/** What the form generator needs of a pattern. */
export interface Pattern {
  readonly source: string;
  test(value: unknown): boolean;
  replace(): string;
}

/** A point on the way through a pattern. `takes` wants the next character, `holds` only looks around. */
interface State {
  readonly takes?: (character: string) => boolean;
  readonly holds?: (search: Search, position: number) => boolean;
  readonly next: State[];
}

interface Search {
  readonly text: string;
  steps: number;
}

/** A part of a pattern, which is built from its end: given what follows, it returns where the part begins. */
type Part = (next: State) => State;

const TOKEN = /\(\?(?:[:=!]|<[a-z_$][\w$]*>)|[*+?]\??|\{\d+(?:,\d*)?\}\??|\[(?:\\.|[^\\\]])*\]|\\(?:u[\da-f]{4}|x[\da-f]{2}|c[a-z]|.)|./gis;
const REPEAT = /^([*+?]|\{\d)/;
const REPEATS: Record<string, [least: number, most: number]> = { '*': [0, Infinity], '+': [1, Infinity], '?': [0, 1] };
const BACK_REFERENCE = /^\\[1-9k]/;
const BORDERS: Partial<Record<string, (search: Search, position: number) => boolean>> = {
  '^': (_, position) => position === 0,
  $: ({ text }, position) => position === text.length,
  '\\b': ({ text }, position) => isWord(text[position - 1]) !== isWord(text[position]),
  '\\B': ({ text }, position) => isWord(text[position - 1]) === isWord(text[position]),
};

const MAX_STATES = 10_000;
const MAX_STEPS = 200_000;

/**
 * A pattern for whole texts that a site has written. The browser would try one way through it after the other, and "(a+)+" has so many
 * that the page stands still. Here all ways are followed at once, and never for long. Throws if the text is no pattern.
 */
export function toPattern(source: string): Pattern {
  const whole = `^(?:${source})$`;
  new RegExp(whole);
  const end: State = { next: [] };
  const start = new PatternReader(whole).read()(end);
  return {
    source,
    test: value => leadsTo(start, end, { text: String(value), steps: 0 }),
    // The form generator would hand it to the browser as an attribute, and tidies it up before.
    replace: () => '.*',
  };
}

function leadsTo(start: State, end: State, search: Search, from = 0): boolean {
  let states = new Set([start]);
  for (let position = from; states.size > 0; position++) {
    // It grows on the way, by all that is reached without another character.
    for (const { takes, holds, next } of states) {
      if (++search.steps > MAX_STEPS) {
        return false;
      }
      if (!takes && (!holds || holds(search, position))) {
        next.forEach(state => states.add(state));
      }
    }
    if (states.has(end)) {
      return true;
    }
    const character = search.text[position];
    states = new Set(character ? [...states].filter(({ takes }) => takes?.(character)).flatMap(({ next }) => next) : []);
  }
  return false;
}

class PatternReader {
  private readonly tokens: string[];
  private position = 0;
  private size = 0;

  constructor(source: string) {
    this.tokens = source.match(TOKEN) ?? [];
  }

  /** Up to the end of the group. */
  read(): Part {
    const choices: Part[] = [];
    do {
      const parts: Part[] = [];
      while (!['|', ')', undefined].includes(this.tokens[this.position])) {
        parts.push(this.readRepeated());
      }
      choices.push(next => parts.reduceRight((following, part) => part(following), next));
    } while (this.tokens[this.position++] === '|');
    return next => this.add({ next: choices.map(choice => choice(next)) });
  }

  private readRepeated(): Part {
    const part = this.readOne();
    const token = this.tokens[this.position] ?? '';
    if (!REPEAT.test(token)) {
      return part;
    }
    this.position++;
    const [least, most = token.includes(',') ? Infinity : least] = REPEATS[token[0]] ?? token.match(/\d+/g)!.map(Number);
    return next => {
      let following = next;
      if (most === Infinity) {
        following = this.add({ next: [next] });
        following.next.push(part(following));
      }
      for (let count = most === Infinity ? least : most; count > 0; count--) {
        following = this.add({ next: count > least ? [part(following), next] : [part(following)] });
      }
      return following;
    };
  }

  private readOne(): Part {
    const token = this.tokens[this.position++];
    if (token.startsWith('(')) {
      const group = this.read();
      return token === '(?=' || token === '(?!' ? this.lookAhead(group, token === '(?=') : group;
    }
    if (REPEAT.test(token) || BACK_REFERENCE.test(token)) {
      throw new SyntaxError(`Unreadable pattern at ${token}`);
    }
    const holds = BORDERS[token];
    const single = new RegExp(`^${token}$`);
    return next => this.add(holds ? { holds, next: [next] } : { takes: character => single.test(character), next: [next] });
  }

  private lookAhead(group: Part, isWanted: boolean): Part {
    const end: State = { next: [] };
    return next => {
      const start = group(end);
      return this.add({ holds: (search, position) => leadsTo(start, end, search, position) === isWanted, next: [next] });
    };
  }

  private add(state: State): State {
    if (++this.size > MAX_STATES) {
      throw new RangeError('Too large a pattern');
    }
    return state;
  }
}

function isWord(character = ''): boolean {
  return /\w/.test(character);
}
