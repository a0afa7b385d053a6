/*
 * Supplies complete turns for playback, either read from a JSON file or built from a spell
 * demonstration. Both ways end in Resolve, so the turns they return have a result.
 */
#include "match/playback/recorded_turn.h"

#include <stdexcept>

#include "base/files.h"
#include "base/json.h"
#include "content/catalogues.h"
#include "core/model/bounds.h"
#include "core/preview/spell_preview_scenarios.h"
#include "core/rules/turn_resolver.h"

namespace match {

// A result that is already there is kept, so calling this again changes nothing.
void RecordedTurn::Resolve() {
  if (!Result) Result = core::TurnResolver().Resolve(State, Plans);
}

RecordedTurn ReadTurn(const std::string& file) {
  RecordedTurn turn;
  std::string unreadable;
  std::optional<std::string> text = base::ReadFile(file, &unreadable);
  // The first fault wins: each later check runs only while there is none. The bounds are checked
  // before the rules work on the data.
  std::optional<std::string> fault = text ? base::ParseJson(*text, turn) : unreadable;
  if (!fault) fault = core::CheckBounds(turn.State);
  for (const core::PlayerActions& plan : turn.Plans)
    if (!fault) fault = core::CheckBounds(plan);
  if (fault) throw std::runtime_error(file + ": " + *fault);
  turn.Resolve();
  return turn;
}

std::vector<RecordedTurn> TurnsOf(const core::SpellPreviewScenario& demonstration) {
  using Scenes = core::SpellPreviewScenarios;
  auto makePawn = [](base::Name id, base::Name player, core::Position tile) -> std::optional<core::Pawn> {
    const content::PawnSO* pawn = content::Get().FindPawnAsset(id);
    content::Get().pawns.Register(pawn);  // an enemy of tower defence may be the first
    return pawn ? std::optional(pawn->ToPawnModel(player, tile)) : std::nullopt;
  };
  std::vector<RecordedTurn> turns;
  core::GameState state = Scenes::BuildState(demonstration, nullptr, makePawn);
  for (std::size_t i = 0; i < demonstration.Turns.size(); ++i) {
    auto [first, second] = Scenes::BuildTurn(demonstration, static_cast<int>(i));
    RecordedTurn& turn = turns.emplace_back(state, std::vector{first, second});
    turn.Resolve();
    // Each turn keeps its own copy of the state it began with, and the next begins where this one
    // ended.
    state = turn.Result->NewState;
  }
  return turns;
}

}  // namespace match
