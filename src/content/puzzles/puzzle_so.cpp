/*
 * Turns an authored puzzle into the opening state of a game, and derives its medals and shown
 * texts. ToGameState copies the map and the energies, then has AddPawns build each side under ids
 * of the same form that ResolveSourceRef makes, so a status effect can name a source pawn that is
 * not built yet. Summons are linked to their owners last, when both sides are in the list.
 */
#include "content/puzzles/puzzle_so.h"

#include "base/log.h"
#include "base/text.h"
#include "content/loc_keys.h"
#include "content/services.h"
#include "core/rules/spell_executor.h"

namespace content {
namespace {

// Pawns are numbered by their place among the entries, so a missing champion leaves a number free.
void AddPawns(core::Pawns& pawns, base::Name playerId, const std::vector<PuzzlePawnEntry>& entries,
              base::Name kingSkin) {
  int index = -1;
  for (const PuzzlePawnEntry& entry : entries) {
    // Counts before the skip below: of three entries whose second has no pawn, the others end in
    // _0 and _2. References by place therefore still hold.
    ++index;
    if (!entry.pawnSO) continue;
    core::Pawn pawn =
        entry.pawnSO->ToPawnModel(playerId, entry.position, entry.pawnSO->isKing ? kingSkin : base::Name());
    pawn.Id = pawn.Id.String() + "_" + std::to_string(index);
    pawn.SetStartingLevel(entry.level);
    // A king begins alive even if its entry says startsDead.
    pawn.IsAlive = pawn.IsKing || !entry.startsDead;
    for (const PuzzleStatusEffect& effect : entry.statusEffects) {
      // A reference of the wrong form leaves the source empty; the effect itself is kept.
      pawn.StatusEffects.push_back({.Type = effect.Type,
                                    .Value = effect.Value,
                                    .RemainingTurns = effect.RemainingTurns,
                                    .SourcePawnId = PuzzleSO::ResolveSourceRef(effect.SourcePawnRef).value_or("")});
      // A shield must also stand in the pawn's own fields. Several do not add up: 3 followed by 5
      // leaves 5.
      if (effect.Type == core::StatusEffectType::Shield) pawn.Shield = pawn.ShieldPerTurn = effect.Value;
    }
    pawns.push_back(pawn);
  }
}

}  // namespace

FIELDS_OF(PuzzleSO, puzzleId, displayName, description, difficulty, mapData, previewSprite, playerPawns, enemyPawns,
          winConditions, turnLimit, goldNbTurns, silverNbTurns, bronzeNbTurns, actionsPerTurn, actionsPerTurnBot,
          playerStartEnergy, enemyStartEnergy, orbsPerEnergyTile, aiKnowsKingMovement, aiRetryLastTurnBlind,
          aiTimeLimitMs, aiMaxEvaluations, hideInfoPanel, scriptedAIActions, solution)

std::optional<core::GameState> PuzzleSO::ToGameState(base::Name playerKingSkinId) const {
  if (!mapData) {
    base::LogError("PuzzleSO '" + puzzleId.String() + "': No MapData assigned!");
    return std::nullopt;
  }
  core::GameState state;
  state.GameId = "puzzle_" + puzzleId.String();
  state.BoardWidth = mapData->width;
  state.BoardHeight = mapData->height;
  state.MapId = mapData->mapId;
  state.Map = mapData->ToMapDefinition();
  // Has to follow the assignment of Map, which would overwrite the puzzle's own value.
  state.Map.Edit().EnergyTileValue = orbsPerEnergyTile;
  state.Phase = core::GamePhase::Preparation;
  state.DisablePassiveIncome = true;
  // These two ids are repeated as plain text in the AddPawns calls and in ResolveSourceRef, so
  // they can only change together.
  state.Players = {{.Id = "player1", .Name = "Player", .Energy = playerStartEnergy, .TeamId = 0, .SlotIndex = 0},
                   {.Id = "player2", .Name = "AI", .Energy = enemyStartEnergy, .TeamId = 1, .SlotIndex = 1}};
  AddPawns(state.Pawns, "player1", playerPawns, playerKingSkinId);
  AddPawns(state.Pawns, "player2", enemyPawns, {});
  core::SpellExecutor::LinkPlacedSummonsToOwners(state.Pawns);
  return state;
}

std::optional<std::string> PuzzleSO::ResolveSourceRef(std::string_view sourceRef) {
  auto parts = base::Split(sourceRef, ":");
  if (parts.size() != 3 || (parts[0] != "player" && parts[0] != "enemy")) return std::nullopt;
  // The brackets limit the choice to the prefix; without them "player:wakz:0" would give just
  // "player1_". Whether such a pawn exists is not checked.
  return (parts[0] == "player" ? "player1_" : "player2_") + std::string(parts[1]) + "_" + std::string(parts[2]);
}

// Limits are inclusive and tried from the strictest, so they must rise from gold to bronze. With
// 3, 5 and 8, three turns earn gold, four silver, eight bronze and nine nothing.
PuzzleMedal PuzzleSO::GetMedal(int turns) const {
  if (!HasMedals()) return PuzzleMedal::None;
  if (turns <= goldNbTurns) return PuzzleMedal::Gold;
  if (turns <= silverNbTurns) return PuzzleMedal::Silver;
  return turns <= bronzeNbTurns ? PuzzleMedal::Bronze : PuzzleMedal::None;
}

std::string PuzzleSO::LocalizedName() const { return Localized(LocKeys::PuzzleName(puzzleId.Text()), displayName); }
std::string PuzzleSO::LocalizedDescription() const {
  return Localized(LocKeys::PuzzleDescription(puzzleId.Text()), description);
}
std::string PuzzleListSO::LocalizedName() const {
  return Localized(LocKeys::PuzzleListName(listId.Text()), displayName);
}

}  // namespace content
