/*
 * Replays the demonstration scenes with the turn resolver and compares the changes of each turn,
 * described as text, with the line that the scene keeps for it. Before that it looks for spells of
 * collectable champions without a scene. Each turn starts from the state that the one before left,
 * so one wrong turn can put later turns of its scene out too.
 */
#include "content/lint/checks.h"
#include "core/rules/turn_resolver.h"
#include "core/scenario/changes.h"

namespace content {

// Every turn of every scene, played with the rules, must change what the line behind it says.
void CheckDemonstrations(const Catalogues& all, Faults& complain) {
  const std::string file = "demonstrations.txt";
  auto makePawn = [&all](base::Name id, base::Name player, core::Position tile) -> std::optional<core::Pawn> {
    const PawnSO* pawn = all.FindPawnAsset(id);
    return pawn ? std::optional(pawn->ToPawnModel(player, tile)) : std::nullopt;
  };
  for (const PawnSO* pawn : all.pawns.allPawns)
    for (const SpellSO& spell : pawn->spells)
      if (pawn->showInCollection && !all.demonstrations.Get(pawn->pawnId, spell.Id))
        complain(spell, "the spell " + spell.Id.String() + " has no demonstration");

  core::TurnResolver resolver;
  for (const core::SpellPreviewScenario* scene : all.demonstrations.All()) {
    auto ids = core::SpellPreviewScenarios::UnitIds(*scene);
    // Units of the scene go by their key there. Other pawns lose what stands before the first
    // underscore: "a_b_c" becomes "b_c". An id without one stays whole, since npos + 1 wraps round
    // to 0.
    auto nameOf = [&ids](const core::Pawn& pawn) {
      for (const auto& [key, id] : ids)
        if (id == pawn.Id) return key;
      return pawn.Id.String().substr(pawn.Id.Text().find('_') + 1);  // summoned
    };
    core::GameState state = core::SpellPreviewScenarios::BuildState(*scene, nullptr, makePawn);
    if (state.Pawns.size() != scene->Units.size())
      complain.In(file, scene->Outcomes.at(0).line, "a unit is no known pawn");
    for (std::size_t turn = 0; turn < scene->Turns.size(); ++turn) {
      auto [first, second] = core::SpellPreviewScenarios::BuildTurn(*scene, static_cast<int>(turn));
      core::GameState next = resolver.Resolve(state, first, second).NewState;
      std::string changes = core::DescribeChanges(state, next, nameOf);
      const auto& wanted = scene->Outcomes[turn];
      if (changes != wanted.changes) complain.In(file, wanted.line, "the turn becomes: " + changes);
      if (scene->Captions[turn].empty()) complain.In(file, wanted.line, "the turn has no caption");
      // Moved only here, since DescribeChanges needs the states before and after the turn side by
      // side.
      state = std::move(next);
    }
  }
}

}  // namespace content
