/*
 * Searches the project's text for names that have no second mention, and fails for those that
 * WAITING doesn't list. Files are read whole, TypeScript loses its comments and re-exports, and
 * regular expressions pull names out of what is left. A name declared in src counts as idle when
 * its declaration is its one mention; optional properties and scene cells have tests of their own.
 * The comparison runs both ways, so an entry of WAITING that is no longer idle fails as well.
 * Nothing is parsed, so the patterns rely on the indentation and line starts of the code style.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';
import { uncommented } from '../tools/gen/hint.ts';

/** What nobody here uses, by whom it waits for. A name that finds a user, or goes, leaves this list. */
const WAITING = {
  'scenes, which may name any curve, as `quadOut`, and any property': 'quad cubic circ expo elastic bounce color2 effId',
  'tests, which look at it, or end it': 'isPlaying DelEvtListen',
  'events of the second bundle, which know commands by these names, and claim in one call': 'HDCmd getSubActRwd',
  'screens of the second bundle: numbers that servers and tables use': `
    ACMainIDType AdvertTypeDefine DefTimerEndKind GroupDefine ItemCommand NewWealthDefine GetResID GetInitModelArray isNodameType
    IsChatType_System`,
  'screens of the second bundle: texts and times': `
    AddMsgExec ChatShareUtils CutDot GetCountDownCol GetNumObj2 IsWorking ShowLeftStrBySec1 ShowLeftStrBySecWST TextLimit
    TipNeedItem cpStr createPicStr getMsg leaveChangeName messageAttrs messageItem parseJsonRet removeChangeName reslog showFixHtm tickHtml`,
  'screens of the second bundle: pictures by quality, star and kind': `
    GetBaoshiBGResName GetCardBgByStar GetIconByHead GetItemNormalIcon GetOnlyCardSceneModel GetResSmallIcon GetSelfSexIcon
    GetStarColorResByQua GetXingxingIconResName getImgNameFilterByStar getLiuBianXingRes FellowGrid`,
  'screens of the second bundle: effects and figures': `
    AnimateSkeletonModel BuffRoleState CombatBright CombatGlow DelAllStateBuf GetDirByPoints GetHuiMat SetHeiMat SetHuiMat addCPBgEff fly2
    flyIconFromApes2Ape isMoving playMotion showRefSucEff updateTime`,
  'screens of the second bundle: panels, tabs and dots': `
    IsLayTweening addInOutActHandler addWaitStoreItem delItem getTypeDesc hasSender selectByTag setTypeDesc uiLoading`,
  'screens of the second bundle: what the player and his things are': `
    AddAttrsByArray1 AddHugerAttrs CP2 Gold IsBetterEquip cloneItem getAttr getBaseAttrD getLevStr getMaxBit getSPBaseAttr getTheHeroType
    getTheHeroTypeByOnlyid gridEnough hasItemByBaseId isSet querySrvItems splitAsItem`,
  'managers of the second bundle, which extend those that have it': `
    CardExpEff ChkRDEquip ChkTime DelItemInEquipBag DelWealth EnergyEff ExpEff FightCount FightFormation
    GetOldScore GetSceneMod IsEquiped IsPayRewardAV MyContribute NowRound OpenById OpenByOID PlayFightGJS PlayerRegressionHy
    PrestEff PrivilegeData StopBgm bossIndex cardStar checkShowGoods checkSta clearEXSkill funlHeight getCounterItem getData huntInfo
    isLeaderJiban max_completed_Floor openMan outUpdateScore tipCost tipStr tween2Hide tween2Show`,
  'features of the second bundle, which tell the first': 'noticeCardRefresh noticeChat',
  'scenes of the second bundle: cells': `
    AbiC1 AbiC5 GXHJHelpLogCell GXHJSupportCell RTCBPCell RTDianJinRank RTSMShopCell RTWJRank SignInBox WechatTabCell`,
};

/**
 * Paths begin with the folder's name, which the later tests for `src/` build on, and are relative
 * to the working directory. Test files stay out: a name that only a test mentions is still idle,
 * and the words of WAITING would otherwise count as mentions themselves.
 */
const read = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((file) => /\.(ts|ui|tsv|proto|html)$/.test(file) && !/\.(test|browser)\.ts$/.test(file))
    .map((file) => ({ file: `${folder}/${file}`, text: readFileSync(`${folder}/${file}`, 'utf8') }));
/** Without comments, and without what passes a name on: neither uses it. */
const own = (code: string) => uncommented(code).replace(/^export (type )?\{[^}]*\} from .*/gm, '');
/**
 * Takes the first group that caught something, since a pattern with alternatives, as GIVEN, may
 * have the name in any of its groups. The patterns need the `g` flag, or matchAll throws.
 */
const found = (text: string, what: RegExp) => [...text.matchAll(what)].map((all) => all.slice(1).find(Boolean) ?? '');

/**
 * Words inside string literals count too, so a name looked up by its text has a user. `quadOut` is
 * one word and no mention of `quad`.
 */
const WORD = /([\w$]+)/g;
const EXPORT = /^export (?:abstract |async )?(?:const|function|class|interface|type|enum) ([\w$]+)/gm;
/** Methods and functions of a class or a record. */
const DEED = /^ {2}(?:(?:static|protected|readonly|async|get|set) )*([\w$]+)(?:<[^>]+>)?(?:\(|(?: =|:) (?:async )?\(.*=>)/gm;
/** What may be left out, and where something of that name is given. */
const OPTION = /^ {2}(?:readonly )?([\w$]+)\?[:(]/gm;
/**
 * A name is given as a key, a parameter, a shorthand, an assignment or an accessor. `box.size +=
 * 1` gives `size`, while `box.size === 1` only reads it. In `size?: number` the question mark
 * keeps the declaration from counting as its own giver.
 */
const GIVEN = /(?<![.\w$])([\w$]+)(?=:|\(|\s*[,}])|\.([\w$]+) [-+*|&?]*=[^=]|\b(?:get|set|readonly) ([\w$]+)/g;
const CELL = /^(\w+) cell\b/gm;
/** What draws a cell and what its records are does not use it. */
const DRAWN = /\bcell\('\w+'|^ {4}\w+: /gm;
/** What pages, shells and the device's storage give is not given here. */
const FROM_OUTSIDE = /^src\/(engine|frame|logic)\//;

test('whatever there is has somebody who uses it, or says for whom it waits', () => {
  const all = ['src', 'stand', 'gallery', 'art', 'tools', 'test', 'sample'].flatMap(read);
  const code = all.filter(({ file }) => file.endsWith('.ts')).map(({ file, text }) => ({ file, text: own(text) }));
  // Scenes, tables and the like count with all their words, comments included, because `own`
  // understands TypeScript alone. These words count as given too, since a scene can set a property
  // by its name.
  const others = all.filter(({ file }) => !file.endsWith('.ts')).flatMap(({ text }) => found(text, WORD));
  const given = new Set([...others, ...code.flatMap(({ text }) => found(text, GIVEN))]);
  const uses = new Map<string, number>();
  // The declaration is counted along with the uses, so a function that is called once has 2. Equal
  // names are not told apart: two classes with a method of the same name make 2, and neither is
  // reported.
  for (const word of [...others, ...code.flatMap(({ text }) => found(text, WORD))]) uses.set(word, (uses.get(word) ?? 0) + 1);

  const scenes = all.filter(({ file }) => file.endsWith('.ui'));
  // A cell is shown where a scene writes its name after `*`, or where src has the word outside the
  // places that DRAWN cuts away. Without that cut, the code that draws a cell would pass for its
  // user.
  const shown = new Set([
    ...scenes.flatMap(({ text }) => found(text, /\*(\w+)/g)),
    ...code.filter(({ file }) => file.startsWith('src/')).flatMap(({ text }) => found(text.replace(DRAWN, ''), WORD)),
  ]);
  const idleCells = scenes.flatMap(({ file, text }) => found(text, CELL).flatMap((name) => (shown.has(name) ? [] : [{ file, name }])));

  // Names are checked in src without its stand files; the other folders only serve as users.
  const unused = code
    .filter(({ file }) => /^src\/.*(?<!\.stand)\.ts$/.test(file))
    .flatMap(({ file, text }) => {
      const idle = [EXPORT, DEED].flatMap((what) => found(text, what)).filter((name) => uses.get(name) === 1);
      // An option may be read in many places and still be idle if nobody sets it, so a count of
      // mentions would not do here.
      const unset = FROM_OUTSIDE.test(file) ? [] : found(text, OPTION).filter((name) => !given.has(name));
      return [...idle, ...unset].map((name) => ({ file, name }));
    })
    .concat(idleCells);
  // The lists in backquotes begin with a line break. Without the trim, the split would yield an
  // empty name, which would be reported as no longer waiting.
  const waiting = Object.values(WAITING).flatMap((names) => names.trim().split(/\s+/));
  // Names are compared without their files, so one entry of WAITING excuses that name wherever it
  // is declared.
  expect({
    'nobody uses': unused.filter(({ name }) => !waiting.includes(name)).map(({ file, name }) => `${name} in ${file}`),
    'no longer waits': waiting.filter((waits) => !unused.some(({ name }) => name === waits)),
  }).toEqual({ 'nobody uses': [], 'no longer waits': [] });
});
