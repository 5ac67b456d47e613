// The controls and scripts that scenes name, and the properties that they give them.
import {
  Anim,
  Box,
  Button,
  Check,
  GridBox,
  HBox,
  Html,
  Image,
  Input,
  Label,
  List,
  Panel,
  Progress,
  RadioGroup,
  Slider,
  Tab,
  VBox,
  ViewStack,
} from './controls.ts';
import type { Placed } from './layout.ts';
import type { Node } from './node.ts';
import type { Script } from './script.ts';

const OWN: Record<string, new () => Node> = {
  Anim,
  Box,
  Button,
  Check,
  GridBox,
  HBox,
  Html,
  Image,
  Input,
  Label,
  List,
  Panel,
  Progress,
  RadioGroup,
  Slider,
  Tab,
  VBox,
  ViewStack,
};
const made = new Map(Object.entries(OWN));
const scripts = new Map<string, new () => Script>();

export const kinds = {
  /** Makes a class of controls known under the name that scenes use. */
  control: (name: string, kind: new () => Node) => void made.set(name, kind),
  script: (name: string, kind: new () => Script) => void scripts.set(name, kind),
  /** By its own class where one is known, else by its kind. */
  make({ kind, cell = kind }: Placed): Node {
    const Kind = made.get(cell) ?? made.get(kind);
    if (!Kind) throw new Error(`no control "${kind}"`);
    return new Kind();
  },
};

/** Gives a control its further properties, and hangs scripts on it. */
export function equip(node: Node, properties: NonNullable<Placed['set']>) {
  let to: object = node;
  for (const [key, value] of Object.entries(properties)) {
    const Kind = scripts.get(key);
    if (Kind) to = new Kind().attach(node);
    else Reflect.set(to, key, alike(Reflect.get(to, key), value));
  }
}
/** A written value as the type that the property has; of one that is not set yet, as it looks. */
function alike(present: unknown, value: string) {
  if (typeof present === 'boolean') return value !== 'false';
  return typeof present === 'string' || Number.isNaN(Number(value)) ? value : Number(value);
}
