#pragma once
// A small scripted scene that demonstrates a spell: who stands where, what they do in each turn, and what is said of
// it.

#include <optional>
#include <string>
#include <vector>

#include "core/model/action.h"
#include "core/model/game_state.h"

namespace core {

struct SpellPreviewUnit {
  std::string Key;  // "C" casts the spell, "E1" is an enemy, "A1" an ally, "K" a king
  base::Name PawnId;
  int Team = 0;     // the caster's is 0
  EvolutionLevel Level = EvolutionLevel::Bronze;
  core::Position Position;
  bool Dead = false;
  StatusEffects Effects;
};

struct SpellPreviewMark {
  std::string OwnerUnit = "C";
  core::Position Position;
};

struct SpellPreviewAction {
  std::string Unit;
  ActionType Type = ActionType::Move;
  base::Name SpellId;  // none: the scene's own
  Position Target = Position::None;
  std::string TargetUnit;
};

struct SpellPreviewScenario {
  base::Name PawnId;
  base::Name SpellId;
  std::string Shows;    // in one sentence, without accents
  std::string Variant;  // tells further scenes of the same spell apart
  std::string Title;
  std::vector<std::string> Captions;  // one a turn
  std::vector<Position> Holes;
  std::vector<SpellPreviewUnit> Units;
  std::vector<std::vector<SpellPreviewAction>> Turns;
  std::vector<EnergyPickup> Orbs;
  std::vector<SpellPreviewMark> Marks;
  bool ShowMoveTiles = false;
  std::vector<SpawnPoint> Spawns;  // none: those of the base map
  Position FrameCenter{7, 7};
  float FrameHalfX = 3;
  float FrameHalfY = 3;

  // What must come of each turn, and where that is written.
  struct Outcome {
    std::string changes;
    int line = 0;
  };
  std::vector<Outcome> Outcomes;

  const SpellPreviewUnit* FindUnit(std::string_view key) const;
  const SpellPreviewUnit* Caster() const { return FindUnit("C"); }
  const SpellPreviewAction* FirstCast() const;  // of the scene's own spell by the caster
};

}  // namespace core
