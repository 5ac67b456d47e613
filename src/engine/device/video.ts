// A silent film over the whole stage.
import type { Loader } from '../device.ts';
import { set } from '../set.ts';
import { overlay } from './overlay.ts';

/** A film that comes to a halt for so long has failed. */
const PATIENCE = 5000;

export function playVideo(loader: Loader, path: string, done: () => void, skips = true) {
  const film = set(document.createElement('video'), { muted: true, playsInline: true, autoplay: true, src: loader.url(path) });
  set(film.style, { position: 'absolute', width: '100%', height: '100%', objectFit: 'cover', pointerEvents: 'auto' });
  let halt = 0;
  const end = () => {
    clearTimeout(halt);
    document.removeEventListener('visibilitychange', play);
    if (!film.isConnected) return;
    film.remove();
    film.removeAttribute('src');
    film.load(); // frees what was loaded ahead
    done();
  };
  const wait = () => {
    clearTimeout(halt);
    halt = window.setTimeout(() => (document.hidden ? wait() : end()), PATIENCE);
  };
  /** The browser halts it with the page. */
  const play = () => void (document.hidden || film.play().catch(end));
  film.onwaiting = film.onpause = wait;
  film.onplaying = () => clearTimeout(halt);
  film.oncanplay = play;
  film.onended = end;
  film.onerror = () => {
    if (film.isConnected) loader.failed(film.src, 'no film that can be played');
    end();
  };
  if (skips) film.onclick = end;
  document.addEventListener('visibilitychange', play);
  overlay.append(film);
  wait();
}
