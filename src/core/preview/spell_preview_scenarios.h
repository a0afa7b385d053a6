#pragma once
// The demonstrations of all spells, and how one is played with the rules.
//
//   === narkuss banana esquive: Le roi esquive le centre      champion, spell, variant, title
//   shows Le roi esquive le centre                            left out: all captions
//   frame 7,8 3 3                                             its centre, half its width and height
//   holes 5,6 9,7                                             from corner to corner; also: orb 7,7 3, marks 4,6 7,10,
//                                                             home 7,1 and enemy home 7,13 6,13 (kings first), move
//                                                             tiles
//   C narkuss Silver 7,5; A1 wakz dead 7,7 vs K king 7,9      also with an effect: Immobile:0:3
//   turn C casts 7,9; K moves 8,9                             or: C casts hook 7,7, C revives A1 7,7
//     Le roi s'écarte, mais il est immobilisé                 what is said of the turn
//     > K to 8,9, K +Immobile                                 what must come of it

#include <functional>
#include <map>

#include "core/preview/spell_preview_scenario.h"

namespace core {

class SpellPreviewScenarios {
 public:
  static constexpr int StartEnergy = 10;

  SpellPreviewScenarios() = default;
  struct Fault {  // a line that means nothing
    int line;
    std::string problem;
  };
  SpellPreviewScenarios(std::string_view text, std::vector<Fault>& faults);

  // In the order of the text, the main scene first. Empty for a spell without any.
  const std::vector<SpellPreviewScenario>& GetAll(base::Name championId, base::Name spellId) const;
  const SpellPreviewScenario* Get(base::Name championId, base::Name spellId) const;
  std::vector<const SpellPreviewScenario*> All() const;

  // The pawn id of each unit: player, champion and place in the team.
  static std::map<std::string, base::Name> UnitIds(const SpellPreviewScenario& scene);
  using PawnFactory = std::function<std::optional<Pawn>(base::Name championId, base::Name playerId, Position tile)>;
  static GameState BuildState(const SpellPreviewScenario& scene, const MapDefinition* baseMap,
                              const PawnFactory& makePawn);
  // The plans of both players; empty ones for a turn that the scene does not have.
  static std::pair<PlayerActions, PlayerActions> BuildTurn(const SpellPreviewScenario& scene, int turn);

 private:
  std::vector<std::vector<SpellPreviewScenario>> _scenes;  // of one spell each
};

}  // namespace core
