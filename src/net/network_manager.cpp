#include "net/network_manager.h"

#include "base/log.h"
#include "base/storage.h"
#include "net/account/account_channel.h"
#include "net/account/device_settings.h"
#include "net/account/player_profile.h"
#include "net/account/progress_channel.h"
#include "net/connection/correlated_requests.h"
#include "net/connection/dispatcher.h"
#include "net/connection/until_answered.h"
#include "net/economy/economy_channel.h"
#include "net/economy/ranking_channel.h"
#include "net/liveness/liveness.h"
#include "net/liveness/reconnection.h"
#include "net/liveness/recycling.h"
#include "net/liveness/standing.h"
#include "net/lobby/draft_channel.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/tournament_channel.h"
#include "net/match/current_game.h"
#include "net/match/match_channel.h"
#include "net/match/participants.h"
#include "net/match/spectator_channel.h"
#include "net/puzzles/puzzle_channel.h"
#include "net/puzzles/sprint_channel.h"
#include "net/social/friends_channel.h"
#include "net/social/moderation_channel.h"
#include "net/social/player_displays.h"
#include "net/social/profile_channel.h"
#include "net/social/telemetry.h"
#include "net/wardrobe/champion_access.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"

namespace net {

// In the order in which they need each other.
struct NetworkManager::Parts {
  // Members are built from top to bottom and destroyed in reverse, and many take references to
  // earlier ones, so a new member goes below everything it uses. The constructor fills these first
  // four by position; the rest build themselves from them. Because of the references, a Parts must
  // stay where it was built.
  NetworkSettings settings;
  base::Storage& stored;
  Hooks hooks;
  OpenTransport open;

  Dispatcher dispatcher;
  Connection connection{{settings.serverUrl, settings.deviceId}, open, hooks.signIn, hooks.screens, dispatcher};
  // Declared ahead of the sender, which takes it. Update raises it at the end of a frame.
  base::Event<> frame;
  const Sender sender{connection, hooks.signIn, stored, frame};
  CorrelatedRequests requests{connection, dispatcher};

  CurrentGame game{stored};
  CurrentLobby currentLobby;
  Participants participants;
  PlayerStats stats;
  LoadoutStore loadout{stored};
  MatchChannel match{sender, dispatcher, hooks, {game, currentLobby, participants, stats, loadout}};
  SpectatorChannel spectating{connection, dispatcher, hooks, {game, participants}};
  DraftChannel draft{connection, dispatcher, game};
  LobbyChannel lobby{sender, dispatcher, currentLobby};
  TournamentChannel tournaments{sender, dispatcher, hooks.tournaments};

  PlayerProfile profile;
  ProgressChannel progress{sender, dispatcher};
  WardrobeChannel wardrobe{sender, dispatcher, hooks.screens, loadout, currentLobby};
  ChampionAccess champions{stored, hooks.signIn};
  Ownership ownership{connection, dispatcher, wardrobe, loadout, champions};
  AccountChannel account{sender, dispatcher, hooks, {profile, progress, wardrobe}};
  EconomyChannel economy{connection, dispatcher, hooks.screens, profile, ownership};
  RankingChannel ranking{connection, dispatcher};

  FriendsChannel friends{sender, dispatcher};
  ModerationChannel moderation{connection, dispatcher};
  PlayerDisplays displays{connection, dispatcher};
  ProfileChannel profiles{sender, dispatcher, displays};
  PuzzleChannel puzzles{connection, dispatcher, hooks.screens};
  SprintChannel sprint{connection, dispatcher};
  Telemetry telemetry{connection, game, currentLobby};

  Reconnection reconnection{connection, hooks, game, match};
  Recycling recycling{connection, hooks.signIn, game, currentLobby, settings.reconnectAfterSeconds};
  Standing standing{{connection, hooks.tournaments, reconnection, game, currentLobby, profile, account, ownership,
                     match, lobby, spectating, tournaments}};
  // Comes after reconnection and recycling, since it is handed both.
  Liveness liveness{connection, hooks.signIn, game, reconnection, recycling, settings.pingIntervalSeconds};
  std::string player;  // who is signed in

  // Not a mere question: it also records who is present, so a change is reported once. From nobody
  // to A gives false, from A to B or from A to nobody gives true, and an unchanged player gives
  // false.
  bool HasPlayerLeft() {
    std::string present = hooks.signIn.UserId();
    if (present == player) return false;
    bool hasLeft = !std::exchange(player, present).empty();
    // Runs at a first sign-in too, not just when somebody has left. The exchange has already put
    // the new player into the argument.
    stored.GiveTo(player, deviceSettings);
    return hasLeft;
  }
  // Clears what was kept of the old player. Update calls it before OnPlayerLeft, so subscribers no
  // longer find his data here. A channel that starts to keep something personal needs a line here.
  void ForgetPlayer() {
    profile.Edit() = {};
    progress.Forget();
    game.Leave();
    currentLobby.Leave();
    lobby.ForgetInvite();
    wardrobe.Forget();
    ownership.Forget();
    friends.Forget();
  }
};

namespace {

// Not an owner: the constructor sets it and the destructor of the same object resets it.
NetworkManager* instance = nullptr;

// Drops what it is given, and never calls the callback that would report a message as sent.
struct Silence : Transport {
  bool IsOpen() const override { return false; }
  void Send(std::string, web::Socket::Sent) override {}
  void Close(int, std::string) override {}
};

// Like a device that never finds the server.
NetworkManager& Unreachable() {
  // Function statics are destroyed in reverse order, so these hooks, declared first, outlive the
  // network that is given them. All of it is built at the first call.
  static SignIn nobody;
  static MatchHooks match;
  static TournamentHooks tournaments;
  static ScreenHooks screens;
  // Without isTheProgramsOwn = false the constructor would register this one as the instance, and
  // the program's own network could no longer take that place.
  static NetworkManager network({.isTheProgramsOwn = false}, base::StoredSettings(),
                                {nobody, match, tournaments, screens},
                                [](auto&&...) { return std::make_unique<Silence>(); });
  return network;
}

}  // namespace

// The answer can change during a run: before the program's own network is built, and after it is
// destroyed, callers get the unreachable one.
NetworkManager& NetworkManager::Instance() { return instance ? *instance : Unreachable(); }

// _parts is declared before the references in the class, so it is complete when they are bound to
// its members.
NetworkManager::NetworkManager(NetworkSettings settings, base::Storage& storedSettings, Hooks hooks, OpenTransport open)
    : _parts(new Parts{std::move(settings), storedSettings, hooks, std::move(open)}),
      hooks(_parts->hooks),
      dispatcher(_parts->dispatcher),
      connection(_parts->connection),
      reconnection(_parts->reconnection),
      sender(_parts->sender),
      requests(_parts->requests),
      match(_parts->match),
      participants(_parts->participants),
      stats(_parts->stats),
      spectating(_parts->spectating),
      draft(_parts->draft),
      lobby(_parts->lobby),
      tournaments(_parts->tournaments),
      account(_parts->account),
      profile(_parts->profile),
      progress(_parts->progress),
      wardrobe(_parts->wardrobe),
      loadout(_parts->loadout),
      ownership(_parts->ownership),
      champions(_parts->champions),
      economy(_parts->economy),
      ranking(_parts->ranking),
      friends(_parts->friends),
      moderation(_parts->moderation),
      profiles(_parts->profiles),
      displays(_parts->displays),
      puzzles(_parts->puzzles),
      sprint(_parts->sprint),
      telemetry(_parts->telemetry) {
  // The first one wins: a second network of the program's own works, but Instance keeps returning
  // the first.
  if (!instance && _parts->settings.isTheProgramsOwn) instance = this;
}

NetworkManager::~NetworkManager() {
  // Needs the parts, which are destroyed after this body. Subscribers of OnDisconnected can still
  // reach this object through Instance.
  Disconnect();
  if (instance == this) instance = nullptr;
}

void NetworkManager::Connect(const std::string& idToken) { connection.Connect(idToken); }

void NetworkManager::Disconnect() {
  // Must be read before Stop. During a reconnection there may be no socket, yet there is still a
  // session to end.
  bool wasReconnecting = reconnection.IsRunning();
  reconnection.Stop();
  _parts->recycling.Stop();
  // With neither a socket nor a reconnection there is nothing to end, so OnDisconnected is not
  // raised.
  if (!connection.HasSocket() && !wasReconnecting) return;
  _parts->requests.CancelAll();
  connection.Close("Closing");
  // The game is left before the event, so subscribers do not see it as still running.
  _parts->game.Leave();
  connection.OnDisconnected.Raise();
}

bool NetworkManager::IsConnected() const { return connection.IsConnected(); }
const std::string& NetworkManager::UserId() const { return connection.UserId(); }
const std::string& NetworkManager::CurrentGameId() const { return _parts->game.Id(); }
void NetworkManager::ReportLanguage() { connection.ReportLanguage(); }

bool NetworkManager::IsInTrouble() const { return _parts->liveness.IsInTrouble(); }

void NetworkManager::ComeBack() {
  // Does nothing unless another sign-in has taken the connection over, so a stray call cannot
  // start a reconnection.
  if (connection.IsTakenOver()) reconnection.Start();
}

void NetworkManager::Update() {
  // Comes before Receive. The other way round, forgetting the old player would also wipe what this
  // frame's messages brought for the new one.
  if (_parts->HasPlayerLeft()) {
    _parts->ForgetPlayer();
    OnPlayerLeft.Raise();
  }
  try {
    connection.Receive();
  } catch (const std::exception& error) {  // a subscriber's; what else has come in waits for the next frame
    // Returning here also skips the upkeep and the frame event below until the next frame.
    return base::LogError(std::string("[NetworkManager] A handler failed: ") + error.what());
  }
  // These run after Receive, so they work with this frame's messages already handed out.
  _parts->liveness.Update();
  _parts->reconnection.Update();
  _parts->standing.Update();
  _parts->requests.Update();
  _parts->frame.Raise();
}

void NetworkManager::Pause() { _parts->liveness.Pause(); }
void NetworkManager::Resume() { _parts->liveness.Resume(); }
void NetworkManager::RefreshConnectionForMenu() { _parts->recycling.RefreshConnectionForMenu(); }
void NetworkManager::CheckConnectionAlive(const std::string& reason) { _parts->liveness.CheckConnectionAlive(reason); }

}  // namespace net
