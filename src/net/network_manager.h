#pragma once
// The connection to the game server, by its subjects. Each subject sends its requests, raises events for what the
// server says and keeps what has to be known between messages:
//
//   network.lobby.InviteToLobby(friendId);
//   _invite = network.lobby.OnInviteReceived.Connect([this](...) { ... });
//
// Main thread only. Requests return at once; while not connected they are lost, but for those that are sent until they
// are answered.

#include <memory>
#include <string>

#include "base/event.h"
#include "net/connection/transport.h"
#include "net/hooks.h"

namespace base {
class Storage;
}

namespace net {

class AccountChannel;
class ChampionAccess;
class Connection;
class CorrelatedRequests;
class Dispatcher;
class DraftChannel;
class EconomyChannel;
class FriendsChannel;
class LoadoutStore;
class LobbyChannel;
class MatchChannel;
class ModerationChannel;
class Ownership;
class PlayerDisplays;
class PlayerProfile;
class PlayerStats;
class ProfileChannel;
class ProgressChannel;
class PuzzleChannel;
class RankingChannel;
class Reconnection;
struct Sender;
class SpectatorChannel;
class SprintChannel;
class Telemetry;
class TournamentChannel;
class WardrobeChannel;

struct NetworkSettings {
  std::string serverUrl;
  std::string deviceId;
  double pingIntervalSeconds = 240;     // without a request; then it is checked whether the server is still there
  double reconnectAfterSeconds = 6000;  // the age at which a connection is replaced in the menu
  bool isTheProgramsOwn = true;         // not that of a player who is only pretended
};

class NetworkManager {
  struct Parts;
  const std::unique_ptr<Parts> _parts;

 public:
  NetworkManager(NetworkSettings settings, base::Storage& storedSettings, Hooks hooks,
                 OpenTransport open = WebSockets());
  ~NetworkManager();

  static NetworkManager& Instance();  // the program's own; where it has none, as in tests, one that reaches nobody

  void Connect(const std::string& idToken);
  void Disconnect();  // signs out: what runs to bring a connection back ends too
  bool IsConnected() const;
  const std::string& UserId() const;
  const std::string& CurrentGameId() const;  // played or watched; empty outside a game
  void ReportLanguage();                     // after the player has chosen another one

  bool IsInTrouble() const;  // for long enough that the player should know
  void ComeBack();           // after the player has signed in elsewhere: here again, and there no more

  void Update();  // once a frame: hands out what has come in and looks after the connection
  void Pause();   // the app goes to the background, and comes back
  void Resume();
  void RefreshConnectionForMenu();                       // whenever the main menu starts
  void CheckConnectionAlive(const std::string& reason);  // in the menu

  // The player has signed out, or somebody else has signed in. All that is his hangs on this: what was heard of him
  // here is forgotten already, and whoever keeps more of it forgets that now.
  base::Event<> OnPlayerLeft;

  const Hooks hooks;
  const Dispatcher& dispatcher;
  Connection& connection;  // its events
  Reconnection& reconnection;
  const Sender& sender;          // for what must reach the server: `UntilAnswered`
  CorrelatedRequests& requests;  // those that wait for their answer

  MatchChannel& match;
  const Participants& participants;  // of the match that is played or watched
  const PlayerStats& stats;
  SpectatorChannel& spectating;
  DraftChannel& draft;
  LobbyChannel& lobby;
  TournamentChannel& tournaments;

  AccountChannel& account;
  PlayerProfile& profile;
  ProgressChannel& progress;
  WardrobeChannel& wardrobe;
  LoadoutStore& loadout;
  Ownership& ownership;
  ChampionAccess& champions;
  EconomyChannel& economy;
  RankingChannel& ranking;

  FriendsChannel& friends;
  ModerationChannel& moderation;
  ProfileChannel& profiles;  // of any player
  PlayerDisplays& displays;
  PuzzleChannel& puzzles;
  SprintChannel& sprint;
  Telemetry& telemetry;
};

}  // namespace net
