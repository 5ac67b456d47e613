// The table pack: each row's place is found at start, its texts are read when somebody asks for them.
import { device } from '../engine/device.ts';
import { ArrayByte } from '../utils/ArrayByte.ts';
import { logger } from '../utils/log/Logger.ts';

/** A table of texts; its rows go by the text of their first column. */
export interface TextTable {
  readonly columns: readonly string[];
  /** Whole numbers first, ascending, then the others as they came. */
  keys(): string[];
  /** All rows with that key, as they came. */
  read(key: string): string[][];
}
/** Every table that has been taken in. */
export const tables = new Map<string, TextTable>();

/** The table of texts that recur in a pack: each stands there once, by number. */
export const SHARED = { table: 'mydb_sharedStr_internaltbl', columns: ['id', 'str'] } as const;

export const TableParser = {
  /** Takes in the tables of a file; they take the place of their namesakes from files before. */
  async parse(file: Uint8Array<ArrayBuffer>) {
    const pack = new Pack();
    try {
      pack.read(await device.unpack(file));
    } catch (cause) {
      throw new Error(`the table pack is damaged after ${[...pack.tables.keys()].at(-1) ?? 'its beginning'}`, { cause });
    }
    for (const [name, table] of pack.tables) tables.set(name, table);
  },
};
/** The tables of one file, which keeps its bytes to read rows from. */
class Pack {
  readonly tables = new Map<string, TextTable>();
  #bytes = new ArrayByte();
  readonly #shared = new Map<number, string>();

  read(content: Uint8Array<ArrayBuffer>) {
    this.#bytes = new ArrayByte(content);
    while (this.#bytes.bytesAvailable) this.tables.set(this.#bytes.readUTF(), this.#nextTable());
  }

  #nextTable(): TextTable {
    const bytes = this.#bytes;
    const count = bytes.readInt();
    const columns = Array.from({ length: bytes.readByte() }, () => bytes.readUTF());
    const start = bytes.position;
    if (count < 0) throw new RangeError(`${count} rows`);
    for (let n = 0; n < count; n++) bytes.skip(bytes.readInt());
    let places: Record<string, number[]> | undefined; // most tables of a visit are never looked at
    const index = () => (places ??= this.#index(start, count));
    return {
      columns,
      keys: () => Object.keys(index()),
      read: (key) => index()[key]?.map((place) => this.#readRow(place, columns.length)) ?? [],
    };
  }
  /** Where the rows of each key lie. */
  #index(place: number, count: number) {
    const places: Record<string, number[]> = Object.create(null);
    for (let n = 0; n < count; n++) {
      const end = this.#enter(place);
      (places[this.#readText()] ??= []).push(place);
      place = end;
    }
    return places;
  }
  #readRow(place: number, columns: number) {
    const end = this.#enter(place);
    const texts: string[] = [];
    while (texts.length < columns && this.#bytes.position < end) texts.push(this.#readText());
    return texts;
  }
  /** Goes to a row's first text and tells where the row ends. */
  #enter(place: number) {
    this.#bytes.position = place;
    return this.#bytes.readInt() + this.#bytes.position;
  }
  #readText() {
    return this.#bytes.readBoolean() ? this.#sharedText(this.#bytes.readInt()) : this.#bytes.readUTF();
  }
  #sharedText(id: number) {
    let text = this.#shared.get(id);
    if (text === undefined) {
      const { position } = this.#bytes;
      const all = this.tables.get(SHARED.table) ?? tables.get(SHARED.table);
      text = all?.read(String(id))[0]?.[all.columns.indexOf(SHARED.columns[1])];
      this.#bytes.position = position;
      if (text === undefined) logger.error(`the table pack has no shared text ${id}`);
      this.#shared.set(id, (text ??= ''));
    }
    return text;
  }
}
