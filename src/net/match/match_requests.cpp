/*
 * Turns what the player does in a match into messages to the server. Requests about the current
 * game carry its id and are dropped when there is none, some with a logged error and others
 * silently. JoinGame and ResumeGame ask just for a connection, since they come before there is a
 * current game. A surrender goes through _surrenders instead, and Send writes its message.
 */
#include "base/log.h"
#include "core/model/action.h"
#include "core/model/game_state.h"
#include "net/match/current_game.h"
#include "net/match/match_channel.h"
#include "net/wardrobe/loadout_store.h"

namespace net {

// The id is also set while a match is watched, so true does not mean that the player has a seat.
// ForfeitGame asks IsPlayed for that reason.
bool MatchChannel::IsInGame() const { return _server.IsConnected() && !_parts.game.Id().empty(); }

// Reads the state afresh at every call. Before the first state there is no turn, so a Ready sent
// that early carries turnNumber -1.
int MatchChannel::TurnNumber() const {
  const core::GameState* state = _hooks.match.CurrentState();
  return state ? state->TurnNumber : -1;
}

void MatchChannel::JoinGame() {
  if (!_server.IsConnected()) return base::LogError("Not connected to server");
  const LoadoutStore& loadout = _parts.loadout;
  _server.SendMessage("joinGame", {{"ridozId", loadout.GetPersistedRidozId()},
                                   {"boatId", loadout.GetPersistedBoatId()},
                                   {"kingSkinId", loadout.GetPersistedKingSkinId()}});
}

std::string MatchChannel::RememberedActiveGameId() const { return _parts.game.Remembered(); }

void MatchChannel::ResumeGame() {
  if (!_server.IsConnected()) return;
  // Set after the connection check, so a call that sends nothing leaves the flag as it was, and
  // before the message goes out.
  _resumeRequested = true;
  _server.SendMessage("resumeGame", {{"gameId", _parts.game.Remembered()}});
}

void MatchChannel::SendIntroComplete() {
  if (IsInGame()) _server.SendMessage("introComplete", {{"gameId", _parts.game.Id()}});
}

void MatchChannel::SubmitActions(const core::PlayerActions& actions) {
  if (!IsInGame()) return base::LogError("Not in a game");
  _server.SendMessage("submitAction", {{"gameId", _parts.game.Id()}, {"playerActions", actions}});
}

void MatchChannel::Ready() {
  if (!IsInGame()) return base::LogError("[Ready] Not in a game");
  base::LogInfo("[Ready] Sending ready for game " + _parts.game.Id());
  _server.SendMessage("ready", {{"gameId", _parts.game.Id()}, {"turnNumber", TurnNumber()}}, [](bool isSent) {
    if (isSent) base::LogInfo("[Ready] Message sent successfully");
  });
}

void MatchChannel::Unready() {
  if (!IsInGame()) return base::LogError("[Unready] Not in a game");
  base::LogInfo("[Unready] Sending unready for game " + _parts.game.Id());
  _server.SendMessage("unready", {{"gameId", _parts.game.Id()}});
}

// The caller names the turn whose animation has ended. Unlike Ready, this does not ask
// TurnNumber(), as the current state may already be at another turn.
void MatchChannel::SendAnimationDone(int turnNumber) {
  if (IsInGame()) _server.SendMessage("animationDone", {{"gameId", _parts.game.Id()}, {"turnNumber", turnNumber}});
}

void MatchChannel::SendSyncTimer() {
  if (IsInGame()) _server.SendMessage("syncTimer", {{"gameId", _parts.game.Id()}});
}

void MatchChannel::SendResolutionSpeed(int speed) {
  if (IsInGame()) _server.SendMessage("setResolutionSpeed", {{"gameId", _parts.game.Id()}, {"speed", speed}});
}

void MatchChannel::SendEmote(const std::string& emoteId, const Text& targetPlayerId) {
  // Emotes have their own rule for which game they belong to, so an empty answer here, not
  // IsInGame, decides whether one is sent.
  std::string gameId = _parts.game.EmoteGameId();
  if (gameId.empty()) return;
  _server.SendMessage("emote",
                      {{"gameId", gameId}, {"emoteId", emoteId}, {"targetPlayerId", UnlessEmpty(targetPlayerId)}});
}

void MatchChannel::RequestBoardView(const Text& targetPlayerId) {
  if (IsInGame())
    _server.SendMessage("requestBoardView", {{"gameId", _parts.game.Id()}, {"targetPlayerId", targetPlayerId}});
}

void MatchChannel::ForfeitGame() {
  if (_parts.game.IsPlayed()) _surrenders.Send({.gameId = _parts.game.Id()});
}

// The id comes from the surrender and not from _parts.game, so the message does not depend on
// which game is current when it is sent.
void MatchChannel::Send(const Surrender& one) { _server.SendMessage("forfeitGame", {{"gameId", one.gameId}}); }

}  // namespace net
