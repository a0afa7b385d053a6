#pragma once
// Somebody else at the stand-in: a whole client, but without screens. It follows its matches and watches each turn at
// once; anything else is done through `network`.

#include "base/event.h"
#include "base/storage.h"
#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/multiboard_state.h"
#include "net/network_manager.h"

namespace app {

class StandIn;

class OtherPlayer : net::MatchHooks {
 public:
  OtherPlayer(StandIn& standIn, const std::string& name);
  ~OtherPlayer() override;

  const std::string& UserId() const { return _tokens.userId; }
  void Submit(std::vector<core::GameAction> plan = {});  // and be ready
  void PlayTurn();                                       // what a simple mind would do
  void Update();

  std::optional<core::GameState> state;  // of the match that is played, or was last; in tower defence the own board
  bool isPlaying = false;
  bool playsByItself = false;  // accepts, drafts and plays each turn, as soon as it may
  bool watchesTurns = true;    // tells the server that intro and turns were shown

 private:
  const core::GameState* CurrentState() const override { return isPlaying ? &*state : nullptr; }
  std::string LocalPlayerId() const override { return UserId(); }
  void ResumeOnlineGame(const net::GameResume& match) override;
  void FollowMatches();
  void FollowDrafts();
  void Adopt(const core::GameState& received);
  void Adopt(const core::MultiboardGameState& received);

  struct Tokens : net::SignIn {
    std::string userId, idToken;
    std::string UserId() const override { return userId; }
    std::string IdToken() const override { return idToken; }
    void RefreshSession(Refreshed refreshed) override { refreshed(std::nullopt); }
  } _tokens;
  net::TournamentHooks _tournaments;
  net::ScreenHooks _screens;
  base::Storage _settings{""};
  base::Shared<core::MultiboardGameState> _boards;
  int _playedTurn = -1;

 public:
  net::NetworkManager network;
};

}  // namespace app
