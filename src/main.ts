// Where everything comes together: the machine, the stage, every feature, and the modules that bring them to life.
import { pictureOf } from '../art/picture.ts';
import { hideSigns, openingQuery } from './address.ts';
import { ShowBGImg } from './boot.ts';
import { browserDevice } from './engine/device/browser.ts';
import { device } from './engine/device.ts';
import { Screen } from './engine/pixi/Screen.ts';
import { listen } from './frame/hub.ts';
import { LoginDefine } from './logic/logon/LoginDefine.ts';
import { page as pageGlobals } from './logic/plat/channels.ts';
import { PlatformInterface } from './logic/plat/PlatformInterface.ts';
import { ErrHandler, type HostPage, launch } from './logic/startor/AppLauncher.ts';
import { MODULES } from './modules.ts';
import { stage } from './render/logic/MgrStage.ts';

import.meta.glob('./features/*/*/index.ts', { eager: true });

async function Kestrun() {
  const page: HostPage = JSON.parse(document.querySelector('#page')?.textContent ?? '');
  const query = openingQuery();
  if (query) page.gameArgs.urlVal = query;
  if (pageGlobals.apkName) page.apkName = pageGlobals.apkName;
  // App shells read how the screen is to stand; tools that play the page from outside find its controls on the stage.
  Object.assign(globalThis, { screenOrientation: 'sensor_portrait', Kestrun: { stage } });
  Object.assign(device, browserDevice());
  addEventListener('error', ({ message, error }) => ErrHandler(message, error));
  addEventListener('unhandledrejection', ({ reason }) => ErrHandler('', reason));
  if (page.askImei) LoginDefine.s_Imei = prompt('IMEI') || LoginDefine.s_Imei;

  const main = document.querySelector('main');
  if (!main) throw new Error('the page has no place for the game');
  const hideBoot = ShowBGImg(page, main);
  listen('LoadingScreen', () => {
    hideBoot();
    pageGlobals.loadingView?.hideLoadingView();
    requestAnimationFrame(() => performance.mark('loading screen'));
  });
  listen('LoadingStage1Comp', () => {
    document.body.classList.add('ready');
    document.addEventListener('visibilitychange', () => document.hidden || PlatformInterface.getMe().onGameFocus());
  });
  listen('login_click', hideSigns);
  await Promise.all([Screen.open(stage, main, pictureOf, device), launch(page, MODULES, import('./second/index.ts'))]);
}
Kestrun();
