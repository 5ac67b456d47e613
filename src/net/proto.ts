// Reads message files. A message is taken apart when it is first needed: no player meets them all.
export interface FieldOf {
  name: string;
  id: number;
  /** A kind of value, or the name of a message. */
  type: string;
  repeated: boolean;
  /** Of a map: the type of its keys. */
  key: string | undefined;
  options: string;
}
const COMMENT = /\/\/.*|\/\*[\s\S]*?\*\/|("(?:\\.|[^"\\])*"|'(?:\\.|[^'\\])*')/g;
const BLOCK = /\b(\w+)\s+(\w+)\s*\{([^{}]*)\}/g;
const FIELD = /(?:\b(\w+)\s+)?(?:\bmap\s*<\s*(\w+)\s*,\s*([\w.]+)\s*>|([\w.]+))\s+(\w+)\s*=\s*(\d+)\s*(?:\[([^\]]*)\]\s*)?;/g;

export class ProtoFiles {
  #bodies = new Map<string, string>();
  #enums = new Set<string>();
  #fields = new Map<string, readonly FieldOf[]>();
  #parts: Set<string> | undefined;

  constructor(files: Iterable<string>) {
    const keep = (_: string, kind: string, name: string, body: string) => {
      if (kind === 'message') this.#bodies.set(name, body);
      if (kind === 'enum') this.#enums.add(name);
      return kind === 'oneof' ? body : '';
    };
    for (const file of files) {
      let rest = file.replace(COMMENT, '$1');
      // the innermost first: what is declared within a message leaves it before its own fields are read
      for (let length = Number.NaN; length !== rest.length; rest = rest.replace(BLOCK, keep)) length = rest.length;
      if (/[{}]/.test(rest)) throw new Error(`a message never ends: ${rest.trim().slice(0, 80)}`);
    }
  }
  has(message: string) {
    return this.#bodies.has(message);
  }
  names() {
    return this.#bodies.keys();
  }
  /** Whether other messages hold one. */
  isPart(message: string) {
    this.#parts ??= new Set([...this.names()].flatMap((name) => this.fields(name).map(({ type }) => type)));
    return this.#parts.has(message);
  }
  /** Has a message under another name, too. */
  copy(message: string, name: string) {
    this.#bodies.set(name, this.#bodies.get(message) ?? '');
    this.#fields.set(name, this.fields(message));
  }
  changeField(message: string, field: string, as: Partial<FieldOf>) {
    const all = this.fields(message).map((one) => (one.name === field ? { ...one, ...as } : one));
    this.#fields.set(message, all);
  }
  /** In the order of their numbers. */
  fields(message: string): readonly FieldOf[] {
    let fields = this.#fields.get(message);
    if (!fields) this.#fields.set(message, (fields = this.#read(message)));
    return fields;
  }
  #read(message: string): FieldOf[] {
    const body = this.#bodies.get(message);
    if (body === undefined) throw new Error(`no message ${message}`);
    return [...body.matchAll(FIELD)]
      .filter(([, label]) => label !== 'option')
      .map(([, label, key, value, plain, name = '', id, options = '']) => {
        const named = (value ?? plain ?? '').replace(/.*\./, '');
        const type = this.#enums.has(named) ? 'int32' : named;
        return { name, id: Number(id), type, repeated: label === 'repeated', key, options };
      })
      .sort((a, b) => a.id - b.id);
  }
}
