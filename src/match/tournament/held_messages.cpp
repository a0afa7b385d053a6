/*
 * Queues tournament messages that could give away how a game ended, and hands them out in the
 * order they came. `TryHold` judges a message on arrival, and `TakeDue` puts the same question
 * again to the oldest one. It leaves once nothing holds it any more or once it has waited too long
 * with the display at rest.
 */
#include "match/tournament/held_messages.h"

#include "match/match_scene.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/spectating.h"

namespace match {
namespace {

bool CanRevealOutcome(std::string_view type) {
  return type == "tournamentMatchResult" || type == "tournamentMatchReady" || type == "tournamentLobbyState" ||
         type == "tournamentFinished" || type == "tournamentList";
}

GameManager* GameInView() { return InMatch() ? &GameManager::Instance() : nullptr; }

bool TellsOfPlayers(const base::Json& json, const GameState& state) {
  for (std::string_view record : {"lobby", "result", "activeLobby"})
    for (std::string_view side : {"p1", "p2"})
      if (Name id = Name::Find(json[record]["match"][side].Text()); id && state.GetPlayer(id)) return true;
  return false;
}

bool ShouldHold(std::string_view type, const base::Json& json) {
  const GameManager* game = GameInView();
  const GameState* state = game ? game->CurrentState() : nullptr;
  if (!state || !game->IsOnlineMode() || HeldMessages::isEndShown()) return false;
  // While a turn resolves or the end is pending, the message waits whichever match it is about.
  if (game->IsResolving || HeldMessages::isEndPending()) return true;
  Name tournamentId = state->TournamentId.value_or(Name());
  // A player's own tournament game holds all these types until its end is shown; a spectator's
  // holds only what concerns the game watched.
  if (!game->IsLiveSpectator()) return !tournamentId.Empty();
  if (type == "tournamentFinished") return tournamentId && tournamentId == json["tournamentId"].Text();
  return TellsOfPlayers(json, *state);
}

bool DisplayBusy() {
  GameManager* game = GameInView();
  return game && (game->IsResolving || HeldMessages::isEndPending() ||
                  (game->IsLiveSpectator() && game->spectating().SpectatorBufferedTurns() > 0));
}

}  // namespace

// Behind one that waits, the others wait too: they keep their order.
bool HeldMessages::TryHold(const std::string& type, const base::Json& json) {
  if (!CanRevealOutcome(type) || (_held.empty() && !ShouldHold(type, json))) return false;
  _held.push_back({type, json, engine::Time().realTime});
  return true;
}

std::optional<HeldMessages::HeldMessage> HeldMessages::TakeDue() {
  if (_held.empty()) return std::nullopt;
  double now = engine::Time().realTime;
  // Renewing every stamp makes the limit count quiet time only: if the display was last busy at
  // 100 s, the front message goes at 175 s at the latest.
  if (DisplayBusy())
    for (HeldMessage& message : _held) message.At = now;
  if (ShouldHold(_held.front().Type, _held.front().Json) && now - _held.front().At < MaxIdleHoldSeconds)
    return std::nullopt;
  HeldMessage due = std::move(_held.front());
  _held.pop_front();
  return due;
}

}  // namespace match
