// What machine the page runs on.
import type { DeviceFacts } from '../device.ts';

const SYSTEMS: [RegExp, DeviceFacts['system']][] = [
  [/Windows Phone|IEMobile/i, 'wp'],
  [/iPhone|iPad|iPod/i, 'ios'],
  [/Android/i, 'android'],
  [/Mac OS/i, 'mac'],
];
const BROWSERS: [RegExp, DeviceFacts['browser']][] = [
  [/MicroMessenger/i, 'weixin'],
  [/MQQBrowser/i, 'mqq'],
  [/\bQQ\//i, 'qq'],
  [/Version\/.*Safari/i, 'safari'],
];
/** Tablets of one maker call themselves computers; their screens can be touched. */
function systemOf(agent: string, touches: number): DeviceFacts['system'] {
  const system = SYSTEMS.find(([words]) => words.test(agent))?.[1] ?? 'pc';
  return system === 'mac' && touches > 1 ? 'ios' : system;
}

let astc: boolean | undefined;
export function facts(): DeviceFacts {
  const system = systemOf(navigator.userAgent, navigator.maxTouchPoints);
  return {
    system,
    browser: BROWSERS.find(([words]) => words.test(navigator.userAgent))?.[1] ?? 'unknown',
    mobile: system !== 'pc' && system !== 'mac',
    native: 'appShell' in globalThis,
    secure: location.protocol === 'https:',
    trusted: isSecureContext,
    /** To ask the graphics card takes a while: only who has compressed pictures does. */
    get astc() {
      return (astc ??= !!document.createElement('canvas').getContext('webgl2')?.getExtension('WEBGL_compressed_texture_astc'));
    },
  };
}
