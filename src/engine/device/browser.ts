// The machine as a page sees it.
import type { Device } from '../device.ts';
import { set } from '../set.ts';
import { Files } from './Files.ts';
import { facts } from './facts.ts';
import { read } from './read.ts';
import { request } from './request.ts';
import { PageSounds } from './sounds.ts';
import { KeptJson } from './storage.ts';
import { playVideo } from './video.ts';

export function browserDevice(): Device {
  // Each answer gets a microtask of its own: it runs after the code that asked, and an error
  // thrown in one does not keep the others from running.
  const loader = new Files(read, (run) => queueMicrotask(run));
  return {
    loader,
    sounds: new PageSounds(loader),
    storage: new KeptJson(() => localStorage),
    facts: facts(),
    now: () => Math.floor(performance.timeOrigin + performance.now()), // whoever sets the machine's clock moves no countdown
    request,
    unpack,
    // The constructor itself throws on an address that it cannot parse, which is what callers of
    // `connect` are promised.
    connect: (address) => new WebSocket(address),
    copy,
    playVideo: (path, done, skips) => playVideo(loader, path, done, skips),
    runScript: (path, sha) => runScript(loader.url(path), sha),
    alert: (text) => alert(text),
    reload: () => location.reload(),
  };
}

/** Sooner than a script could. The parts are joined here: by way of a blob or a response it takes twice as long. */
async function unpack(file: Uint8Array<ArrayBuffer>) {
  const packed = new ReadableStream({
    start(stream) {
      stream.enqueue(file);
      stream.close();
    },
  });
  // "deflate" stands for the zlib format, with header and checksum. A damaged or cut file makes a
  // read reject, and so the whole promise.
  const reader = packed.pipeThrough(new DecompressionStream('deflate')).getReader();
  const parts: Uint8Array[] = [];
  for (let next = await reader.read(); !next.done; next = await reader.read()) parts.push(next.value);
  // The size is known once all parts are there. Parts of 3 and 5 bytes give 8, and are laid at 0
  // and 3.
  const content = new Uint8Array(parts.reduce((size, { length }) => size + length, 0));
  let at = 0;
  for (const part of parts) {
    content.set(part, at);
    at += part.length;
  }
  return content;
}
const runScript = (src: string, sha: string) =>
  new Promise<void>((done, fail) => {
    // A file that did not come and one whose hash differs both end here, and the message does not
    // tell them apart.
    const onerror = () => fail(new Error(`${src} did not run`));
    // A script from another host can be checked against its hash only when it is fetched with
    // CORS, hence crossOrigin beside integrity.
    document.head.append(
      set(document.createElement('script'), {
        src,
        integrity: `sha256-${sha}`,
        crossOrigin: 'anonymous',
        // Comes after the script has run, even if it threw while running: a fulfilled promise does
        // not mean that it succeeded.
        onload: () => done(),
        onerror,
      }),
    );
  });
async function copy(text: string) {
  // Where the page has no clipboard object, reading writeText from it throws, too, and ends in the
  // same catch as a refusal.
  try {
    await navigator.clipboard.writeText(text);
    return true;
  } catch {
    return copyMarked(text); // pages without https, and old phones
  }
}
function copyMarked(text: string) {
  // The field has to be in the document to be selected, as the command copies the current
  // selection. Being read-only, it does not bring up the keyboard of a phone.
  const field = document.body.appendChild(set(document.createElement('textarea'), { value: text, readOnly: true }));
  field.select();
  const done = document.execCommand('copy');
  field.remove();
  return done;
}
