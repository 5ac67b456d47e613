// The loader: files of the resource tree by path, whatever machine reads them.
import type { Atlas, Loaded, Loader, LoadHow } from '../device.ts';
import { atlas } from './atlas.ts';
import { Queue } from './Queue.ts';
import { type Answer, type Get, type Progress, Shelf } from './Shelf.ts';

/** Reads what comes as one file. */
export type Read = <K extends Exclude<keyof Loaded, 'atlas'>>(
  address: string,
  as: K,
  answer: Answer<Loaded[K]>,
  progress: Progress,
) => () => void;
/**
 * A colon anywhere after the first character counts as a scheme: "data:,c" has one at index 4 and
 * is absolute, and so is any path of the tree that has a colon in its name.
 */
const absolute = (address: string) => address.indexOf(':') > 0;

export class Files implements Loader {
  root = '';
  address = (path: string) => path;
  failed = (address: string, why: string) => console.warn(`${address} did not load: ${why}`);
  #told = new Set<string>();
  /**
   * One shelf for each kind, so a path asked for as text and as JSON is fetched and kept twice.
   * That is why cancel and release, which are told no kind, go through all of them.
   */
  #shelves: { [K in keyof Loaded]: Shelf<Loaded[K]> };
  constructor(
    readonly read: Read,
    soon: (run: () => void) => void,
  ) {
    // All shelves share this queue, so its limit on running jobs counts across kinds, not for
    // each.
    const queue = new Queue();
    const shelf = <C>(get: Get<C>) => new Shelf(queue, soon, get, (path, why) => this.#tell(path, why));
    // The address is worked out when the job begins, not when it is asked for: a new root or
    // rewriting rule reaches files that still wait in the queue.
    const single = <K extends Exclude<keyof Loaded, 'atlas'>>(as: K) =>
      shelf<Loaded[K]>((path, answer, progress) => read(this.url(path), as, answer, progress));
    this.#shelves = {
      text: single('text'),
      json: single('json'),
      binary: single('binary'),
      picture: single('picture'),
      sound: single('sound'),
      font: single('font'),
      atlas: shelf((path, answer, progress) => this.#atlas(path, answer, progress)),
    };
  }
  load<K extends keyof Loaded>(path: string, as: K, done: (content: Loaded[K] | undefined) => void, how: LoadHow = {}) {
    const shelf: Shelf<Loaded[K]> = this.#shelves[as];
    return shelf.load(path, done, how);
  }
  cancel(path: string) {
    for (const shelf of Object.values(this.#shelves)) shelf.cancel(path);
  }
  cached<K extends keyof Loaded>(path: string, as: K) {
    const shelf: Shelf<Loaded[K]> = this.#shelves[as];
    return shelf.cached(path);
  }
  release(path: string) {
    for (const shelf of Object.values(this.#shelves)) shelf.release(path);
  }

  /** Below the root of the resources, for which "~" stands, too; addresses with a scheme or a leading stroke stay as they are. */
  url(path: string) {
    const address = absolute(path) ? path : this.address(path);
    return absolute(address) || address.startsWith('/') ? address : this.root + address.replace(/^~/, '');
  }
  #tell(path: string, { message }: Error) {
    // Told by address, across all kinds, and nothing empties the set: a file that fails again
    // later stays silent.
    const address = this.url(path);
    if (this.#told.has(address)) return;
    this.#told.add(address);
    this.failed(address, message);
  }
  /** The list of frames first, then the picture that it names, which lies beside it. */
  #atlas(path: string, answer: Answer<Atlas>, progress: Progress) {
    let stop = () => {};
    stop = this.read(
      this.url(path),
      'json',
      (json) => {
        const list = json instanceof Error ? json : atlas(json);
        if (list instanceof Error) return answer(list);
        // For "ui/shop.json" the slice gives "ui/", and for a path without a stroke nothing, as -1
        // + 1 is 0. The picture is read directly, past the picture shelf: it runs within the
        // atlas's own place in the queue, and is not shared with a load of the same picture.
        stop = this.read(
          this.url(path.slice(0, path.lastIndexOf('/') + 1) + list.image),
          'picture',
          (picture) => answer(picture instanceof Error ? new Error(`${list.image}: ${picture.message}`) : { picture, frames: list.frames }),
          progress,
        );
      },
      () => {},
    );
    // Looks up `stop` when it is called, so it gives up whichever of the two files is on its way
    // by then.
    return () => stop();
  }
}
