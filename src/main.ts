// Where everything comes together: the machine, the stage, and the modules that bring them to life. The features follow.

import './older.ts'; // before all that may need it

import { first } from '#gen/first';
import { pictureOf } from '../art/picture.ts';
import layoutFile from '../gen/ui.json?url';
import { hideSigns, openingQuery } from './address.ts';
import { takeBackSteps } from './backSteps.ts';
import { ShowBGImg } from './boot.ts';
import { browserDevice } from './engine/device/browser.ts';
import { device } from './engine/device.ts';
import { layouts } from './engine/layout.ts';
import { Screen } from './engine/pixi/Screen.ts';
import { set } from './engine/set.ts';
import type { GameState } from './frame/GlobalRef.ts';
import { hub, listen } from './frame/hub.ts';
import { LoginDefine } from './logic/logon/LoginDefine.ts';
import { page as pageGlobals } from './logic/plat/channels.ts';
import { PlatformInterface } from './logic/plat/PlatformInterface.ts';
import { ErrHandler, type HostPage, launch } from './logic/startor/AppLauncher.ts';
import { MODULES } from './modules.ts';
import { isTooOld } from './older.ts';
import { stage } from './render/windows/MgrStage.ts';
import './render/windows/FlowLines.ts'; // notices
import './features/start/login/index.ts'; // the player signs in while all others are on their way

const ESC = 27;
/** A phone that wakes has its network so many milliseconds later. Where it comes back by itself, nobody may be there to play. */
const WAKING = 15_000;
/** What a player waits for is measured. */
const seen = (what: string) => requestAnimationFrame(() => performance.mark(what));

async function Kestrun() {
  if (isTooOld()) return;
  const page: HostPage = JSON.parse(document.querySelector('#page')?.textContent ?? '');
  const query = openingQuery();
  if (query) page.gameArgs.urlVal = query;
  if (pageGlobals.apkName) page.apkName = pageGlobals.apkName;
  // App shells read how the screen is to stand; tools that play the page from outside find its controls on the stage.
  Object.assign(globalThis, { screenOrientation: 'sensor_portrait', Kestrun: { stage } });
  Object.assign(device, browserDevice());
  Object.assign(layouts, first);
  addEventListener('error', ({ message, error }) => ErrHandler(message, error));
  addEventListener('unhandledrejection', ({ reason }) => ErrHandler('', reason));
  const { failed } = hub;
  hub.failed = (name, e) => {
    failed(name, e);
    ErrHandler(`a listener of ${name} failed`, e, true);
  };
  if (page.askImei) LoginDefine.s_Imei = prompt('IMEI') || LoginDefine.s_Imei;

  const main = document.querySelector('main');
  if (!main) throw new Error('the page has no place for the game');
  main.textContent = '';
  const hideBoot = ShowBGImg(page, main);
  listen('LoadingScreen', () => {
    hideBoot();
    pageGlobals.loadingView?.hideLoadingView();
    seen('loading screen');
  });
  listen('ChangeState', (state: GameState) => state === 'login' && seen('login screen'));
  listen('LoadingStage1Comp', () => {
    document.body.classList.add('ready');
    const isBack = () => document.hidden || PlatformInterface.getMe().onGameFocus();
    let shown = 0;
    document.addEventListener('visibilitychange', ({ timeStamp }) => {
      shown = timeStamp;
      isBack();
    });
    addEventListener('online', ({ timeStamp }) => timeStamp - shown < WAKING && isBack());
    takeBackSteps(() => stage.emit('key', { code: ESC, ctrl: false }));
  });
  listen('GoResetLogin', hideSigns); // the channel has read them
  const isBlind = (why: unknown) => {
    main.append(set(document.createElement('p'), { textContent: '无法显示画面，请开启浏览器的硬件加速，或更换浏览器' }));
    ErrHandler('', why, true);
  };
  const code = () => import('./features/index.ts').then(() => import('./second/index.ts'));
  const screen = Screen.open(stage, main, pictureOf, device).catch(isBlind);
  await Promise.all([launch(page, MODULES, { code, layouts: layoutFile }), screen]);
}
queueMicrotask(Kestrun); // from within the module, whoever notes where a request came from would have to read all of it
