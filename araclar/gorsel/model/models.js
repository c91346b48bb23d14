import { beast, eagle } from './beasts.js';
import { person } from './people.js';
import { TROOP, dragon } from './troops.js';
import { CREATURE } from './monsters.js';
import { ARMY, charge, colours } from './army.js';
import { grove, tree, mountain, mine, rock } from './nature.js';
import { boulders, copse, field, pond, thicket } from './country.js';
import { turf, water } from './ground.js';
import { sea } from './sea.js';
import { castle, HOUSE } from './buildings.js';
import { SITE } from './site.js';
import { courtyard, opening } from './scene.js';
import { cloud, glitter, melee, puff } from './effects.js';
import { gear, gem, chest, ingots } from './gear.js';
import { button, frame, badge, balloon, board, border, close, laurelButton, panel, plate, ribbon, ring, medal, sheet5 } from './ui.js';
import { fire } from './fire.js';
import { drop, farm, rallyStone, rampart, throne, trap } from './things.js';
import { emblem, keep } from './alliance.js';
import { isle, islet } from './island.js';
import { owl, snake } from './heads.js';
import { hall } from './hall.js';
import { ornament, outcome, standard } from './banner.js';
import { ore, sign } from './signs.js';
import { trophy } from './trophies.js';
import { backdrop } from './backdrop.js';
import { guide, showcase } from './showcase.js';
import { honour } from './honours.js';
import { place } from './places.js';
/** Every model that a job can name: (figure, args). */
export const MODELS = {
  beast,
  eagle,
  person,
  charge,
  colours,
  dragon,
  tree,
  mountain,
  mine,
  grove,
  copse,
  field,
  pond,
  boulders,
  thicket,
  turf,
  water,
  sea,
  castle,
  courtyard,
  opening,
  gear,
  gem,
  chest,
  cloud,
  melee,
  puff,
  glitter,
  fire,
  button,
  frame,
  panel,
  plate,
  ring,
  medal,
  sheet5,
  badge,
  balloon,
  board,
  border,
  laurelButton,
  ribbon,
  farm,
  throne,
  trap,
  rampart,
  ingots,
  drop,
  rallyStone,
  hall,
  owl,
  snake,
  keep,
  emblem,
  isle,
  islet,
  standard,
  outcome,
  sign,
  trophy,
  backdrop,
  ore,
  ornament,
  showcase,
  guide,
  honour,
  place,
  rock: (f, a) => rock(f, [0, 0, 0], 1, a.c, a.seed),
  close: (f, a) => close(f, [0, 0, 0], a.r || 56),
  troop: (f, a) => (TROOP[a.code] || ARMY[a.code])(f, a),
  creature: (f, a) => CREATURE[a.code](f, a),
  house: (f, a) => (HOUSE[a.code] || SITE[a.code])(f, a),
};
