/*
 * Builds a match on this device from one team per player and puts it into the shared session.
 * StartNewGame makes the bare state with its players, adds the placed pawns, hands the state to
 * the session and only then fills in energy, offline planning and the drawn board. RestartGame
 * takes that state and the action server away again, so a new start has to follow before turns can
 * be played.
 */
#include "match/orchestration/solo/solo_match.h"

#include "account/cognito_auth_service.h"
#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "content/maps/spawns.h"
#include "core/ai/opponent_knowledge.h"
#include "core/rules/energy_tiles.h"
#include "core/rules/turn_resolver.h"
#include "match/board/ground/map_manager.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/preloading.h"
#include "match/orchestration/turns/turn_playback.h"

namespace match {
namespace {

constexpr int StartEnergy = 50;

// Two need no invented names, of which one is a champion's: see `ShownName`.
std::string NameOfSeat(std::size_t seat, std::size_t playerCount, const std::string& localName) {
  static constexpr std::string_view names[] = {"Narkuss", "Spot", "Purple", "Orange"};
  // Only the local seat can carry the account's name. Without one, seat 0 is "Player" in a match
  // of two and "Narkuss" in a larger one.
  if (seat == 0 && !localName.empty()) return localName;
  if (playerCount <= 2) return seat == 0 ? "Player" : "Computer";
  // The index stops at the last name, so seat 5 would be "Orange" like seat 3.
  return std::string(names[std::min(seat, std::size(names) - 1)]);
}

}  // namespace

void SoloMatch::StartNewGame(std::vector<Team> teams, core::GameMode mode) {
  _match.localPlayerId = "player1";
  _match.TakeEquippedCompanions();
  GameState state = MakeState(teams.size(), mode);
  _match.mirror = {.BoardWidth = state.BoardWidth, .BoardHeight = state.BoardHeight};
  const MapManager* map = _match.mapManager.Get();
  for (std::size_t i = 0; i < teams.size(); ++i) {
    // The team's index is its spawn side, and the pawns are placed before they move into the
    // state. Without a map they keep the positions they came with.
    if (map && map->CurrentMap()) content::PositionPawnsAtSpawns(teams[i], static_cast<int>(i), *map->CurrentMap());
    for (Pawn& pawn : teams[i]) state.Pawns.push_back(std::move(pawn));
  }
  UseMapOfScene(state, _match);  // the match before may have destroyed tiles
  core::TurnResolver::EnsurePassiveSpellEffects(state);
  _match.SetCurrentState(std::move(state));
  core::SpawnEnergyPickups(*_match.State());
  _match.PlanOffline();
  // Runs once the pawns stand on their starting tiles, since those are the first positions to
  // remember.
  _knowledge.InitAILastKnownPositions(*_match.CurrentState());
  PreloadMatch(_match);
  _match.DrawBoard();
  base::LogInfo(base::Format("Game started - Mode: {0}, GameMode: {1}, Players: {2}, Map: {3}",
                             base::NameOf(_match.gameMode), base::NameOf(mode), teams.size(),
                             _match.CurrentState()->MapId));
}

GameState SoloMatch::MakeState(std::size_t playerCount, core::GameMode mode) const {
  GameState state;
  state.GameId = base::NewGuid();
  state.Phase = core::GamePhase::Preparation;
  state.Mode = mode;
  state.NoTurnLimit = true;
  state.BoardWidth = boardWidth;
  state.BoardHeight = boardHeight;
  // A loaded map overrules the default board size set just above.
  if (MapManager* map = _match.mapManager.Get(); map && map->CurrentMap()) {
    state.BoardWidth = map->Width();
    state.BoardHeight = map->Height();
    state.MapId = map->CurrentMap()->mapId;
    state.Map = map->CurrentMap()->ToMapDefinition();
  }
  // Ids count from 1, so seat 0 is the "player1" that StartNewGame makes local. In Teams2v2 seats
  // 0 and 1 give team 0, seats 2 and 3 give team 1; otherwise a seat is its own team.
  for (std::size_t i = 0; i < playerCount; ++i) {
    int seat = static_cast<int>(i);
    state.Players.push_back({.Id = "player" + std::to_string(seat + 1),
                             .Name = NameOfSeat(i, playerCount, account::CognitoAuthService::Username()),
                             .Energy = StartEnergy,
                             .TeamId = mode == core::GameMode::Teams2v2 ? seat / 2 : seat,
                             .SlotIndex = seat});
  }
  return state;
}

void SoloMatch::RestartGame() {
  _match.TurnSubmitted = false;
  _match.DropCurrentState();
  _match.actionServer.reset();
}

}  // namespace match
