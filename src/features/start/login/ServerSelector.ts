// The box in which the player looks for a server.
import type { denglu2UI } from '#gen/ui';
import { by, FlowTextUtils, querySrvList, type SrvList, type SrvRecord } from '#kit';
import type { SrvPage, SrvRow } from './cells.ts';
import { Drawer } from './Drawer.ts';

/** Its lists are at least so high, and scroll when they are longer. */
const [LEAST, MOST] = [320, 750];
/** Room for what stands above and below them. */
const AROUND = 110;

export class ServerSelector {
  readonly drawer: Drawer;
  #list: SrvList | undefined;
  #servers: readonly SrvRecord[] = [];
  /** The tab in front: a list that comes late for another one is dropped. */
  #tab = '';

  /** `choose` is told of the server that the player takes. */
  constructor(
    readonly ui: denglu2UI,
    readonly choose: (server: SrvRecord) => void,
  ) {
    this.drawer = new Drawer(ui.boxSelector, ui.imgCloseSelector, { in: 10, out: 100 }, () => this.#unfold());
    ui.btnCloseSelector.tap = () => this.drawer.close();
    ui.btnCurrent.tap = () => this.#showOwn();
    ui.btnRec.tap = () => this.#ask('rec');
    ui.listSrvSecs.renderHandler = (cell, index) => {
      cell.ui.btnSrvSec.selected = index === ui.listSrvSecs.selectedIndex;
    };
    ui.listSrvSecs.selectHandler = (index) => index >= 0 && this.#ask(String(ui.listSrvSecs.array[index]?.page));
    ui.listSrvs.selectHandler = (index) => index >= 0 && this.#tapped(ui.listSrvs.array[index]!);
    ui.listSrvs.scrollBar.on('end', () => this.#unfold());
  }
  /** The servers that the login brought, and the pages that they stand on. */
  show(list: SrvList | undefined) {
    const isNew = !list?.data.some(({ rolename }) => rolename);
    this.#list = list;
    this.ui.listSrvSecs.array = list ? pagesOf(list) : [];
    this.ui.btnCurrent.disabled = isNew;
    this.#showOwn();
    if (isNew) this.#mark('rec');
  }
  #showOwn() {
    this.#mark('own');
    this.#fill(this.#list?.data ?? []);
  }
  async #ask(type: string) {
    this.#mark(type);
    try {
      const { data } = await querySrvList(type);
      if (type === this.#tab) this.#fill([...data].sort(by((server) => -server.id)));
    } catch {
      FlowTextUtils.show('获取服务器列表出错');
    }
  }
  #mark(type: string) {
    const { btnCurrent, btnRec, listSrvSecs } = this.ui;
    this.#tab = type;
    btnCurrent.selected = type === 'own';
    btnRec.selected = type === 'rec';
    if (btnCurrent.selected || btnRec.selected) listSrvSecs.selectedIndex = -1;
    listSrvSecs.refresh();
  }
  #fill(servers: readonly SrvRecord[]) {
    this.#servers = servers;
    this.#unfold();
  }
  /** Where the account has a role, the player sees it before he takes the server. */
  #tapped(row: SrvRow) {
    const server = 'roleOf' in row ? row.roleOf : row;
    if (row === server && server.rolename) return this.#unfold(server);
    this.choose(server);
    this.drawer.close();
  }
  /** Puts the role of one server below it, in sight, or of none. */
  #unfold(open?: SrvRecord) {
    const { listSrvs } = this.ui;
    const { value } = listSrvs.scrollBar;
    listSrvs.selectedIndex = -1;
    listSrvs.array = this.#servers.flatMap((server): SrvRow[] => (server === open ? [server, { roleOf: server }] : [server]));
    this.#fit();
    listSrvs.scrollBar.value = value;
    if (open) listSrvs.reveal(1 + this.#servers.indexOf(open));
  }
  #fit() {
    const { boxSelector, imgPages, listSrvSecs, listSrvs } = this.ui;
    const need = Math.max(...[listSrvSecs, listSrvs].map(({ array, cellHeight, spaceY }) => array.length * (cellHeight + spaceY)));
    const height = Math.min(MOST, Math.max(LEAST, need));
    for (const part of [imgPages, listSrvSecs, listSrvs]) part.height = height;
    boxSelector.height = height + AROUND;
  }
}
/** From the highest page down; those on which none of the servers stands are left out. */
export function pagesOf({ data, pagenum, total, tabName }: SrvList): SrvPage[] {
  return [...new Set(data.map(({ id }) => Math.ceil(id / pagenum)))]
    .filter((page) => Number.isFinite(page) && page <= Math.ceil(total / pagenum))
    .sort(by((page) => -page))
    .map((page) => ({ page, cntPerPage: pagenum, descTxt: tabName?.[page - 1] }));
}
