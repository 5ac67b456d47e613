// The sky of the five faiths: the player prays, and lights its stars, six on a page.
import type { CmdIn } from '#gen/net';
import { BeliefEXE, TblItem } from '#gen/tables';
import { BeliefZhuUI } from '#gen/ui';
import {
  AttrKind,
  Cmd,
  clock,
  costOf,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalRef,
  type IdCount,
  LT,
  lacks,
  MgrCmn,
  type Node,
  once,
  type RedType,
  row,
  rows,
  sendOnce,
  set,
} from '#kit';
import { Ask, bindFaiths, Faiths, faithAt, STARS, starsAt } from './faith.ts';
import { MgrBeliefZhuanPan } from './MgrBeliefZhuanPan.ts';
import { SimpleAttrPanel } from './SimpleAttrPanel.ts';

const INCENSE = 207068;
const DOTS: readonly RedType[] = ['RedEm_XYPH', 'RedEm_XYSH', 'RedEm_XYZF', 'RedEm_XYZY', 'RedEm_XYJY'];
const BURST = '11161';
const BLESSED = '11170';
/** The star bursts before its reward comes. */
const BURSTS = 600;
const GROWS = 200;
const DIM = 0.3;
/** A line between two stars keeps so far from the middle of each. */
const APART = 42;
/** Height of an attribute in what is told of a star. */
const LINE = 46;
const MARGIN = 12;

const held = (id: number) => GlobalData.GetBag.GetItemCnt(id);
/**
 * No row for the level after the reached one means that the faith has no star left.
 */
const isFull = (type: number) => !faithAt(type, (Faiths.getMe().all[type]?.lev ?? 0) + 1);
/** He can have the next star: by praying, or at once. */
function canLight(type: number) {
  // A full bar is TopLimit, and one incense adds ShimmerVal to it. With a limit of 100, 30 already
  // prayed and 10 for each prayer, 7 incense are enough. The quotient may be a fraction: 6.5 also
  // asks for 7, as items are counted whole.
  const { lev = 0, bless = 0 } = Faiths.getMe().all[type] ?? {};
  const tpl = faithAt(type, lev);
  if (!tpl || isFull(type)) return false;
  return held(INCENSE) >= (tpl.TopLimit - bless) / tpl.ShimmerVal || held(tpl.LightItem?.id ?? 0) > 0;
}

export class MgrBelief extends MgrCmn<BeliefZhuUI> {
  static getMe = once(() => new MgrBelief(BeliefZhuUI));
  override fun = FunctionID.FID_XinYang;
  /**
   * The tab that the next opening shows. Closing sets it back to 0, so only OpenById leads to
   * another one.
   */
  #openIdx = 0;
  /** The star of the page that is told of; none on a sky that is full. */
  #told = -1;
  /** Held down, the button prays until a star is lit, and says once why it no longer does. */
  #praying = false;
  #refused = false;
  override on = this.msgs({
    '2.149': ({ data }) => this.#sync(data),
    '2.6:2.151': (told) => this.#answered(told),
    UIE_ConInited: () => this.#dots(),
    ownedChanged: () => {
      // The dots are seen outside the window too and follow every change of what he owns; the
      // costs matter only while it is open.
      this.#dots();
      if (this.isOpen) this.#drawCosts();
    },
  });
  override tap = this.taps({
    BtnWish: () => this.#pray(),
    BtnLight: () => {
      const price = this.#tpl?.LightItem;
      // Asked before the check for the highest level, because the last page can be full and still
      // have its draw to give.
      if (this.#drawsFirst()) return;
      if (isFull(this.type)) return FlowTextUtils.messageLocal('已达最高等级');
      if (price && lacks(costOf(price))) return;
      sendOnce(Cmd.faith, { optype: Ask.Light, selidx: this.type });
    },
    btnAttr: () => SimpleAttrPanel.getMe().open(this.#tpl?.AttrLv ?? []),
  });
  override MgrInit() {
    bindFaiths();
  }
  OpenById(type: number) {
    // Set before the window turns on, since Opened reads it.
    this.#openIdx = type;
    this.TurnOn();
  }
  override InitLay() {
    const { tabBelief, BtnWish } = this.ui;
    for (const [Type, tab] of tabBelief.items.entries()) tab.label = row(BeliefEXE, { Type })?.TypeName ?? '';
    tabBelief.selectHandler = () => this.#turnPage();
    BtnWish.on('press', () => {
      // Each press is a new try: it permits prayers again and lets a refusal be told once more.
      // Without it the first refusal would silence the button for good.
      this.#praying = true;
      this.#refused = false;
    });
    // This comes again and again while the finger stays down; #pray itself decides whether another
    // prayer goes out.
    BtnWish.on('hold', () => this.#pray());
    for (const [n, star] of this.#stars.entries())
      star.tap = () => {
        this.#told = n;
        this.#tell();
      };
  }
  override Opened() {
    const { tabBelief, BtnLight } = this.ui;
    // If the window was closed during a burst, the timer found it closed and left the button
    // disabled.
    BtnLight.disabled = false;
    // A tab that already stands at this index need not report a selection, so the page is then
    // turned by hand.
    if (tabBelief.selectedIndex === this.#openIdx) this.#turnPage();
    else tabBelief.selectedIndex = this.#openIdx;
  }
  override Closed() {
    this.#openIdx = 0;
  }

  get type() {
    // With no tab selected the index is negative; the first faith stands in.
    return Math.max(0, this.ui.tabBelief.selectedIndex);
  }
  get #faith() {
    return Faiths.getMe().all[this.type] ?? { lev: 0, bless: 0, gotrand: false };
  }
  get #tpl() {
    return faithAt(this.type, this.#faith.lev);
  }
  get #stars() {
    const { box0, box1, box2, box3, box4, box5 } = this.ui;
    return [box0, box1, box2, box3, box4, box5];
  }
  /** A star of the page on the screen; a drawn one is turned. */
  get #shown() {
    // At level 6 with the draw still waiting this is row 6, the finished page. Once drawn it is
    // row 7, on the next page. At the highest level there is no next row, and the reached one
    // stays.
    const { lev, gotrand } = this.#faith;
    return (!gotrand && faithAt(this.type, lev + 1)) || this.#tpl;
  }
  /** What the wheel gives for this page. */
  get #prizes(): readonly IdCount[] {
    const page = rows(BeliefEXE, { Type: this.type, Rank: this.#shown?.Rank ?? 0 });
    // Rewards with a single entry belong to single stars; the last list on the page with more than
    // one is what the wheel offers.
    return page.findLast(({ LightRwd }) => LightRwd.length > 1)?.LightRwd ?? [];
  }

  #sync(data: CmdIn['2.149']['data']) {
    // Read before the new data replaces it, or there would be nothing to compare with. Without a
    // view there is no tab to tell the faith by.
    const before = this.view ? this.#faith : undefined;
    Faiths.getMe().all = data;
    this.#dots();
    if (!before || !this.isOpen) return;
    const { lev, gotrand } = this.#faith;
    if (lev !== before.lev || gotrand) this.#praying = false;
    // If only the blessing grew, the star that he tapped stays the one told of.
    if (lev !== before.lev || gotrand !== before.gotrand) this.#told = this.#next;
    // Level 1 bursts at star 0, level 6 at star 5 and level 7 at star 0 again. Level 0 gives -1,
    // which finds no star.
    const star = this.#stars[(lev - 1) % STARS];
    if (lev > before.lev && star) this.untilClosed.effect(star, BURST);
    this.DrawUI();
  }
  /**
   * Prayers, lit stars and draws are all answered here. A prayer that lights nothing brings its
   * blessing in nParam3; a lit star leaves that empty and may bring a reward in nParam5 and
   * nParam6. After a draw nParam3 is the id of the prize and nParam4 its count, so a filled
   * nParam4 keeps the id from being told as a blessing.
   */
  #answered({ dwRet, nParam2: lacking, nParam3: gained, nParam4: drawn, nParam5: id, nParam6: cnt }: CmdIn['2.6']) {
    if (dwRet === 2 || dwRet === 3) FlowTextUtils.messageLocal('&0&不足#200240', row(TblItem, lacking)?.name ?? '');
    if (dwRet) return;
    if (gained && !drawn) FlowTextUtils.messageLocal('祝福值+&0&', gained);
    if (!gained) FlowTextUtils.messageLocal('点亮成功');
    if (this.isOpen) this.untilClosed.effect(this.ui.ProgressBar, BLESSED);
    if (gained || !id || !cnt) return;
    this.#praying = false;
    if (this.isOpen) this.ui.BtnLight.disabled = true;
    // This runs on the common clock and not on untilClosed, so the reward is shown even if he
    // leaves during the burst.
    clock.once(BURSTS, this, () => {
      if (this.isOpen) this.ui.BtnLight.disabled = false;
      GlobalRef.LayGotEasy.OpenLay([{ id, cnt }]);
    });
  }
  #dots() {
    for (const [type, dot] of DOTS.entries()) this.dot(canLight(type), dot);
  }
  /** A full page waits for its draw. */
  #drawsFirst() {
    // True tells the caller to stop, as the wheel has been opened instead.
    const { gotrand } = this.#faith;
    if (gotrand) MgrBeliefZhuanPan.getMe().OpenByMe({ type: this.type, name: this.#tpl?.NoticeRank ?? '', prizes: this.#prizes });
    return gotrand;
  }
  #pray() {
    const full = isFull(this.type);
    if (this.#refused || this.#drawsFirst()) return;
    const { lev, bless } = this.#faith;
    if (!full && this.#praying && held(INCENSE))
      return sendOnce(Cmd.faith, { optype: Ask.Pray, selidx: this.type }, `prayer ${this.type} ${lev} ${bless}`); // each prayer builds on the last one
    // Reached with nothing left to pay, with a full faith, or when a lit star ended the praying
    // under a finger still down. Further holds do nothing until the next press.
    this.#refused = true;
    if (full) FlowTextUtils.messageLocal('已达最高等级');
    else if (!lacks({ itemID: INCENSE, cost: 1 })) FlowTextUtils.messageLocal('暂时无法祈福，请确认材料是否充足');
  }

  /** The star to be lit next; the last one while its page waits for the draw. */
  get #next() {
    const { lev, gotrand } = this.#faith;
    return gotrand ? STARS - 1 : isFull(this.type) ? -1 : lev % STARS;
  }
  #turnPage() {
    const { StarBox } = this.ui;
    // Chosen before drawing, because DrawUI ends in telling of this star.
    this.#told = this.#next;
    this.DrawUI();
    set(StarBox, { alpha: 0 });
    this.untilClosed.tween(StarBox, { alpha: 1 }, 500, { ease: 'quadOut' });
  }
  override DrawUI() {
    const { ui } = this;
    const { lev, bless, gotrand } = this.#faith;
    const tpl = this.#tpl;
    const full = isFull(this.type);
    // Level 8 shows 2 lit stars. Level 6 would show 0 by the remainder alone, but shows 6 until
    // the draw is made, as does a faith at its highest level.
    const lit = gotrand || full ? STARS : lev % STARS;
    const attrs = tpl?.AttrLv ?? [];
    ui.H1.text = this.#shown?.NoticeRank ?? '';
    set(ui.TypeImg, { text: tpl?.TypeName ?? '', skin: tpl?.TypeBg ?? '' });
    ui.labCP.text = String(AttrKind.GetFightScoreByAttrArray(attrs));
    ui.ListAttr.array = attrs.length ? attrs : AttrKind.s_BaseAttrKinds.map((type) => ({ type, value: 0 }));
    ui.RwdList.array = this.#prizes;
    ui.RwdList.gray = full;
    // A full faith whose last draw still waits keeps its buttons bright, for they lead to the
    // wheel.
    ui.BtnWish.gray = ui.BtnLight.gray = full && !gotrand;
    ui.ProText.text = full ? '' : `(${lit}/${STARS})`;
    ui.Value.text = full ? LT('已满级#102053') : `${bless}/${tpl?.TopLimit ?? 0}`;
    // The 1 keeps a missing or zero limit from dividing by zero.
    this.untilClosed.tween(ui.ProgressBar, { value: full ? 1 : bless / (tpl?.TopLimit || 1) }, GROWS);
    for (const [n, star] of [ui.star0, ui.star1, ui.star2, ui.star3, ui.star4, ui.star5].entries()) star.alpha = n < lit ? 1 : DIM;
    // Line n joins stars n and n + 1 and is bright only when both are lit: 3 lit stars give 2
    // bright lines.
    for (const [n, line] of this.#lines.entries()) line.alpha = n + 1 < lit ? 1 : DIM;
    // The stars must be placed before #tell, which puts its mark at their position.
    this.#place();
    this.#tell();
    this.#drawCosts();
    this.#drawsFirst();
  }
  get #lines() {
    const { imgJoin0, imgJoin1, imgJoin2, imgJoin3, imgJoin4 } = this.ui;
    return [imgJoin0, imgJoin1, imgJoin2, imgJoin3, imgJoin4];
  }
  /** The stars stand in the figure of their page, with a line from each to the next. */
  #place() {
    const { ui } = this;
    const stars = starsAt(this.type, this.#shown?.Rank ?? 0);
    const parts = [
      [ui.starDi0, ui.starDi1, ui.starDi2, ui.starDi3, ui.starDi4, ui.starDi5],
      [ui.star0, ui.star1, ui.star2, ui.star3, ui.star4, ui.star5],
      this.#stars,
    ];
    // Points are the middles of stars, while a node is placed by its corner, hence half its size
    // is taken off.
    const put = (node: Node | undefined, x: number, y: number) => node && set(node, { x: x - node.width / 2, y: y - node.height / 2 });
    for (const [n, [x, y]] of stars.entries()) {
      const [nextX, nextY] = stars[n + 1] ?? [x, y];
      const line = this.#lines[n];
      for (const part of parts) put(part[n], x, y);
      if (line) {
        // Stars 200 apart get a line of 116. Those nearer than 84 get none rather than a negative
        // width. The width has to be set before put, which reads it to find the corner.
        line.width = Math.max(0, Math.hypot(nextX - x, nextY - y) - 2 * APART);
        line.rotation = (Math.atan2(nextY - y, nextX - x) * 180) / Math.PI;
      }
      put(line, (x + nextX) / 2, (y + nextY) / 2);
    }
  }
  #drawCosts() {
    const { boxWish, boxLight } = this.ui;
    // At the highest level the prices of the level before are shown.
    const { WishItem, LightItem } = (isFull(this.type) ? faithAt(this.type, this.#faith.lev - 1) : this.#tpl) ?? {};
    for (const [box, cost] of [
      [boxWish, WishItem],
      [boxLight, LightItem],
    ] as const)
      box.dataSource = cost && costOf(cost);
  }
  /** What a star of this page gives. */
  #tell() {
    const { boxTip, labStarName, listGemAttr, labRwd, imgTold } = this.ui;
    const nth = this.#told;
    const { lev, gotrand } = this.#faith;
    // A finished page stays the current one while its draw waits: level 6 then gives page 0, and
    // page 1 afterwards.
    const page = Math.floor((gotrand || isFull(this.type) ? lev - 1 : lev) / STARS);
    const star = this.#stars[nth];
    // Star 1 of page 1 is level 8. With -1 told of, this could still find a row of the page
    // before, so the star is checked as well.
    const tpl = faithAt(this.type, page * STARS + nth + 1);
    boxTip.visible = imgTold.visible = star !== undefined && tpl !== undefined;
    if (!star || !tpl) return;
    imgTold.x = star.x + (star.width - imgTold.width) / 2;
    imgTold.y = star.y + (star.height - imgTold.height) / 2;
    labStarName.text = tpl.RankName;
    listGemAttr.array = tpl.NextLvAttr;
    // From here each position builds on the one before: list height, then the reward below it,
    // then the box around both.
    listGemAttr.height = LINE * tpl.NextLvAttr.length;
    labRwd.y = listGemAttr.y + listGemAttr.height;
    boxTip.height = labRwd.y + labRwd.height + MARGIN;
    listGemAttr.alpha = lev < tpl.Lv ? 0.6 : 1;
    // The last star of a page names no reward of its own, as the wheel follows it.
    labRwd.text = nth < STARS - 1 && tpl.ShowRwd ? `点亮奖励：${row(TblItem, tpl.ShowRwd.id)?.name ?? ''}*${tpl.ShowRwd.cnt}` : '';
  }
}
