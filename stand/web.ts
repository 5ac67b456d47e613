// The web calls of the platform host that the way into the game needs.
import { TplReCharge } from '#gen/tables';
import { WealthDefine } from '../src/define/WealthDefine.ts';
import { type SrvList, type SrvRecord, SrvState } from '../src/logic/logon/server.ts';
import { row } from '../src/tables/rows.ts';
import { by } from '../src/utils/by.ts';
import { webCalls } from './feature.ts';
import { openPlatform } from './platform.ts';
import { player } from './player.ts';
import type { Role } from './Role.ts';
import { settings } from './settings.ts';
import type { World, Zone } from './world.ts';

/** Where the two game sockets wait. */
interface Ports {
  /**
   * Chosen anew by the system at each start, which is why they are passed in and not kept in
   * settings.
   */
  login: number;
  game: number;
}
/**
 * Zones on a page of the server list; the client is told it as pagenum.
 */
const PAGE = 5;
const AGREEMENT = [
  '<!DOCTYPE html>\n<html><head><title>协议</title></head><body><p>欢迎您进入本游戏。请在开始游戏前仔细阅读以下内容：',
  '一、您的账号仅供本人使用，请妥善保管，不得转让或出借。',
  '二、请文明游戏，不发布违法、辱骂或广告内容，不使用外挂程序。',
  '三、游戏内的道具与数据仅限在游戏中使用。',
  '四、本服务器只在这台设备上运行，不收集任何个人信息。',
  '祝您游戏愉快！</p></body></html>',
].join('</p>\n<p>');

/**
 * The level is kept among the player's amounts, like his coins.
 */
export const levelOf = (role: Role) => role.of(player).amount(WealthDefine.WT_DENGJI);

/**
 * Registers its handlers in webCalls, which outlive this call: they keep hold of the world and the
 * ports.
 */
export function openWeb(world: World, { login: loginPort, game: gamePort2 }: Ports) {
  const record = ({ id, name, state }: Zone): SrvRecord => ({
    id,
    name,
    state,
    mpf: '0',
    pf: 'S',
    subID: 1,
    server: '127.0.0.1',
    loginPort,
    gamePort2,
  });
  const zones = (type: string | null, account: string) => {
    // Copied before sorting, since rolesOf hands out the world's own array.
    if (type === 'his')
      return [...world.rolesOf(account)].sort(by((role) => -role.seen)).flatMap((role) => {
        const zone = world.zones.find(({ id }) => id === role.who.zone.id);
        return zone ? { ...record(zone), rolename: role.who.name, lv: levelOf(role) } : [];
      });
    // States are bit flags, so a zone that is both REC and HOT is found as well.
    if (type === 'rec') return world.zones.filter(({ state }) => state & SrvState.REC).map(record);
    // A missing type becomes 0 and other words NaN; both are falsy and bring all zones. With 5 to
    // a page, type "2" brings ids 6 to 10, of which 6, 7 and 8 exist.
    const page = Number(type);
    return world.zones.filter(({ id }) => !page || Math.ceil(id / PAGE) === page).map(record);
  };
  openPlatform(world);
  webCalls.set('getVer.php', () => String(settings.clientVer));
  webCalls.set('serverlist.php', (ask): SrvList => {
    // The total counts all zones, whatever part of them was asked for.
    return { data: zones(ask.get('type'), ask.get('account') ?? ''), pagenum: PAGE, total: world.zones.length };
  });
  webCalls.set('getBalance.php', () => ({ cmd: 1, balance: 9999 }));
  webCalls.set('PayCallback.php', (_, body) => {
    const { openid, serverid, goodsid, exts } = JSON.parse(body);
    // The id is made a number because roleOn compares strictly, and "3" would match no zone.
    const role = world.roleOn(Number(serverid), openid);
    const goods = row(TplReCharge, { id: goodsid });
    // Nothing is bought unless both the role and the goods are known, and the answer below follows
    // the same condition.
    if (role && goods) role.buy(goods, exts);
    return { body: role && goods ? '购买成功' : '购买失败' };
  });
  webCalls.set('getInfo/Agreement.php', () => AGREEMENT);
  webCalls.set('SendAccountLogin.php', () => '');
  webCalls.set('SendRoleInfo.php', () => ({}));
  webCalls.set('errorInfo.php', (_, body) => {
    // This body is read as form fields, unlike the JSON of the payment call.
    console.warn(`the client reports: ${new URLSearchParams(body).get('errorInfo')}`);
    return '';
  });
}
