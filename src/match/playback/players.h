/*
 * Builds the objects that play a turn's events and wires them together around one shared Stage.
 * Each gets the stage and the earlier members it works with, so a single instance of each serves
 * all its users. The order of declaration is therefore the order of dependence.
 */
#pragma once
// All who play the events of a turn, each one family of them.

#include "match/playback/cues/countdowns.h"
#include "match/playback/cues/emotes.h"
#include "match/playback/cues/voices.h"
#include "match/playback/duels/duel_scene.h"
#include "match/playback/duels/duel_smokes.h"
#include "match/playback/duels/duels.h"
#include "match/playback/effects/auras.h"
#include "match/playback/effects/bombs.h"
#include "match/playback/effects/energy.h"
#include "match/playback/effects/hits.h"
#include "match/playback/effects/status_effects.h"
#include "match/playback/pawns/arrivals.h"
#include "match/playback/pawns/dashes.h"
#include "match/playback/pawns/deaths.h"
#include "match/playback/pawns/displacements.h"
#include "match/playback/pawns/evolutions.h"
#include "match/playback/pawns/moves.h"
#include "match/playback/resolution_plan.h"
#include "match/playback/spells/projectiles.h"
#include "match/playback/spells/spell_batches.h"
#include "match/playback/spells/spell_casts.h"
#include "match/playback/spells/spell_impacts.h"
#include "match/playback/spells/visual_spawner.h"

namespace match::playback {

// Members are constructed from top to bottom and destroyed in reverse, so a new one must stand
// below all it refers to. Don't copy this struct: the copy's moves, for one, would still refer to
// the first one's stage and bombs.
struct Players {
  Players(Component& player, const PlaybackSettings& settings) : stage(player, settings) {}

  Stage stage;
  ResolutionPlan plan{stage};
  Voices voices{stage};
  Emotes emotes{stage};
  Countdowns countdowns{stage};
  VisualSpawner visuals{stage};
  Projectiles projectiles{stage, visuals};

  Hits hits{stage};
  StatusEffectChanges effects{stage, hits, countdowns, visuals};
  Energy energy{stage, visuals};
  // The inner braces form one argument that bundles the helpers, so their order has to match that
  // bundle's fields.
  Deaths deaths{stage, {hits, countdowns, energy, visuals, emotes, voices}};
  Auras auras{stage, {plan, visuals, hits, effects, deaths, energy, voices}};
  Bombs bombs{stage, hits, visuals, projectiles};

  // Needs bombs above it, because some moves are played as bomb teleports.
  Moves moves{stage, bombs};
  Dashes dashes{stage};
  Displacements displacements{stage, hits, visuals};
  Arrivals arrivals{stage, visuals, voices};
  Evolutions evolutions{stage, voices};

  DuelSmokes smokes{stage};
  DuelScene duelScene{stage, smokes, deaths, energy, emotes, voices};
  Duels duels{stage, smokes, duelScene, emotes};

  SpellCasts casts{stage, {visuals, projectiles, hits, effects, displacements, dashes, bombs, voices}};
  SpellImpacts impacts{stage, visuals, hits, effects, countdowns};
  // Stands last, as it draws on members from nearly all the groups above.
  SpellBatches spells{stage, {plan, casts, impacts, displacements, arrivals, countdowns, smokes}};
};

}  // namespace match::playback
