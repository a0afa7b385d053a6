/*
 * Joins a real NetworkManager to the server's lines and plays the part of the program around it.
 * The device itself answers the questions about sign-in and the running match, with the account's
 * id and token and a stored game state. That state comes from the start of a game or from its
 * resumption, and Step builds an action from it.
 */
#pragma once
// A whole client without screens, at a server in the same process.

#include "base/storage.h"
#include "clients.h"
#include "core/model/game_state.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "net/wire/match_records.h"
#include "server/host/lines.h"

class Device : net::SignIn, net::MatchHooks {
 public:
  Device(server::Lines& lines, const TestClient& account, std::string name, base::Storage stored = base::Storage(""))
      : settings(std::move(stored)),
        _account(account),
        network({.deviceId = std::move(name), .isTheProgramsOwn = false}, settings,
                {*this, *this, _tournaments, _screens}, std::bind_front(&server::Lines::Open, &lines)) {
    // Connected before the line is opened, so that no start of a game is missed.
    network.match.OnGameStart.Connect([this](auto&, auto&, const auto& first) { _state = *first; });
    network.Connect(account.idToken);
  }
  const std::string& UserIdHere() const { return _account.userId; }
  // Throws if no game has started or been resumed. A champion at (4, 2) is sent to (4, 3).
  core::GameAction Step() const {  // of the first champion in the duel
    const core::Pawn& pawn = _state.value().Pawns[0];
    return {.PawnId = pawn.Id, .TargetPosition = {pawn.Position.X, pawn.Position.Y + 1}};
  }

  base::Storage settings;

 private:
  std::string UserId() const override { return _account.userId; }
  std::string IdToken() const override { return _account.idToken; }
  void RefreshSession(Refreshed refreshed) override { refreshed(std::nullopt); }
  const core::GameState* CurrentState() const override { return _state ? &*_state : nullptr; }
  std::string LocalPlayerId() const override { return _account.userId; }
  void ResumeOnlineGame(const net::GameResume& match) override { _state = *match.state; }

  const TestClient& _account;
  net::TournamentHooks _tournaments;
  net::ScreenHooks _screens;
  std::optional<core::GameState> _state;

 public:
  // Declared last because it is built from the settings and the hooks above, and must be gone
  // before they are.
  net::NetworkManager network;
};
