#pragma once
// What the connection needs of the layers above it. Whoever starts the program hands these in; what is not
// overridden does nothing, so servers' tests and tools get along with little.

#include <cstdint>
#include <functional>

#include "net/wire/absent.h"

namespace base {
class Json;
}
namespace core {
struct GameState;
struct PlayerActions;
struct TurnResult;
}  // namespace core

namespace net {

struct GameResume;
struct Participants;
struct TournamentLobbyInfo;

// The account service.
class SignIn {
 public:
  virtual ~SignIn() = default;
  virtual std::string UserId() const { return {}; }   // empty when signed out
  virtual std::string IdToken() const { return {}; }  // the same
  virtual bool IsGuestSession() const { return false; }
  virtual void SetUsername(const std::string&) {}

  // Calls back on the main thread: with why it failed, or with nothing when there are fresh tokens.
  using Refreshed = std::function<void(const Text& error)>;
  virtual void RefreshSession(Refreshed refreshed) { refreshed("No refresh token"); }
};

// The match orchestrator.
class MatchHooks {
 public:
  virtual ~MatchHooks() = default;
  virtual const core::GameState* CurrentState() const { return nullptr; }  // none outside a match
  virtual void MarkDraw() {}                                               // of the current state, if there is one
  virtual std::string LocalPlayerId() const { return {}; }
  virtual bool IsLiveSpectator() const { return false; }
  virtual void ShowParticipants(const Participants&) {}
  virtual void ResumeOnlineGame(const GameResume&) {}
  virtual void ReturnToMainMenu() {}
};

// The tournament client.
class TournamentHooks {
 public:
  virtual ~TournamentHooks() = default;
  virtual void HandleMessage(const std::string& /*type*/, const base::Json&) {}
  virtual void OnGameStart(const base::Shared<core::GameState>&, const std::optional<TournamentLobbyInfo>&) {}
  virtual void OnGameResume(const base::Shared<core::GameState>&) {}
  virtual void OnSpectateStart(const std::string& /*gameId*/, bool /*caster*/, const Text& /*tournamentId*/,
                               const Text& /*tournamentMatchId*/) {}
  virtual void OnCastBacklogTurn(const std::string& /*gameId*/, int /*turnNumber*/,
                                 const base::Shared<core::TurnResult>&, const std::vector<core::PlayerActions>&) {}

  struct Lobby {
    std::string tournamentId;
    std::string matchId;
  };
  virtual std::optional<Lobby> WaitingLobby() const { return std::nullopt; }  // of the match the player waits for
};

// Scenes, sounds and notices.
class ScreenHooks {
 public:
  virtual ~ScreenHooks() = default;
  virtual std::string LanguageCode() const { return "fr"; }
  virtual void LoadScene(const std::string& /*name*/) {}  // behind the black cover
  virtual void PlayGameMusic() {}
  virtual void PlayRewardClaim() {}
  virtual void ShowError(const std::string& /*title*/, const std::string& /*message*/) {}
};

struct Hooks {
  SignIn& signIn;
  MatchHooks& match;
  TournamentHooks& tournaments;
  ScreenHooks& screens;
};

}  // namespace net
