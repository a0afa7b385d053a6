/*
 * Shows up to three notices over any scene: the player's own lost connection, the opponent's
 * absence, and play having moved to another device. Boot spawns a single object that outlives
 * scenes, and each scene load subscribes to the network's events and brings the notices in line
 * with the current game. Events switch the notices on and off, while Frame keeps the counters
 * going. The last number shown is remembered, so a text is set again when its second changes and
 * not in every frame.
 */
#include "ui/connection/reconnect_banner.h"

#include <cmath>

#include "base/clock.h"
#include "core/model/game_state.h"
#include "engine/assets/template.h"
#include "engine/objects/world.h"
#include "net/connection/connection.h"
#include "net/connection/server_clock.h"
#include "net/liveness/reconnection.h"
#include "net/lobby/draft_channel.h"
#include "net/match/match_channel.h"
#include "net/match/spectator_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/settings/settings_panel.h"
#include "ui/sound/sound_manager.h"

namespace ui {

using net::NetworkManager;

namespace {

// Who has given up and left waits for nothing.
bool WaitsForMatch() {
  NetworkManager& network = NetworkManager::Instance();
  const core::GameState* shown = network.hooks.match.CurrentState();
  // Reconnecting isn't enough: a match state must be there, and belong to the current game. Once
  // the player has left, the ids differ and the notice stays away.
  return network.reconnection.IsAutoReconnecting() && shown && shown->GameId.Text() == network.CurrentGameId();
}

}  // namespace

// May be called again, as an existing banner makes it do nothing. If the template can't be
// spawned, the game goes on without a banner.
void ReconnectBanner::Boot() {
  if (_instance) return;
  engine::Object* root = engine::Spawn(ResourcePath);
  if (!root) return;
  root->Rename("[ReconnectBanner]");
  root->SurviveScenes();
}

void ReconnectBanner::Created() {
  // A second copy removes itself before it subscribes to anything, so the first one stays the
  // instance.
  if (_instance) return Destroy(object());
  _instance = this;
  SetActive(opponentRoot, false);
  SetActive(selfRoot, false);
  SetActive(elsewhereRoot, false);
  WhenClicked(signOutButton, *this, &SignOutAndLeave);
  WhenClicked(playHereButton, *this, &ReconnectBanner::PlayHere);
  // Network events are first subscribed to when a scene has loaded, not here.
  WhileAlive(world().scenes().loaded, [this](const auto&...) { SceneLoaded(); });
}

// Runs again with every scene load, and each subscription goes under a name of its own.
void ReconnectBanner::Subscribe() {
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(
      network.reconnection.OnAutoReconnectChanged, [this](bool) { SelfChanged(WaitsForMatch()); }, "self");
  WhileAlive(network.match.OnOpponentDisconnected, &ReconnectBanner::OpponentLeft, "left");
  WhileAlive(
      network.match.OnOpponentReconnected, [this](const auto&) { OpponentBack(); }, "back");
  WhileAlive(
      network.match.OnGameEnd, [this](const auto&) { HideOpponent(); }, "end");
  WhileAlive(
      network.draft.OnDraftForfeit, [this](const auto&) { HideOpponent(); }, "draft end");
  WhileAlive(
      network.connection.OnTakenOver, [this] { SetActive(elsewhereRoot, true); }, "elsewhere");
  WhileAlive(
      network.OnPlayerLeft, [this] { SetActive(elsewhereRoot, false); }, "signed out");
}

void ReconnectBanner::SceneLoaded() {
  Subscribe();
  // Without a current game there is no opponent to wait for, so a notice left from the last scene
  // goes.
  if (NetworkManager::Instance().CurrentGameId().empty()) HideOpponent();
  SetActive(selfRoot, WaitsForMatch());
}

// Watchers are looked after first, as that may show or hide the notice whose counter is updated
// next.
void ReconnectBanner::Frame() {
  if (NetworkManager::Instance().hooks.match.IsLiveSpectator()) FollowWatcher();
  if (IsActive(selfRoot)) ShowElapsed();
  if (IsActive(opponentRoot)) ShowRemaining();
}

// --- the player's own connection ------------------------------------------------------------------------

void ReconnectBanner::SelfChanged(bool isReconnecting) {
  // No real count is -1, so the text is written anew even if this outage starts at the same second
  // as the last one showed.
  _shownElapsed = -1;
  // The sound marks a change. An event that repeats the present state stays silent.
  if (IsActive(selfRoot) != isReconnecting)
    SoundManager::Sfx(isReconnecting ? &Sounds::connectionLost : &Sounds::connectionBack);
  SetActive(selfRoot, isReconnecting);
  if (isReconnecting) ShowElapsed();
  if (!IsActive(selfRoot)) return;
  bool isPlaying = !NetworkManager::Instance().hooks.match.IsLiveSpectator();
  for (engine::Graphic* part : selfRoot->AllInChildren<engine::Graphic>())
    part->isPointerTarget = isPlaying;  // who only watches may leave
}

// Nothing of his is at stake, so a blink of the line passes without a word.
void ReconnectBanner::FollowWatcher() {
  NetworkManager& network = NetworkManager::Instance();
  // Both must hold: being disconnected alone doesn't bring up the notice. SelfChanged is called on
  // a difference only, or it would reset the counter in every frame.
  bool isLost = !network.IsConnected() && network.IsInTrouble();
  if (isLost != IsActive(selfRoot)) SelfChanged(isLost);
}

void ReconnectBanner::ShowElapsed() {
  // Cut to whole seconds, so 4.9 shows as 4.
  int elapsed = static_cast<int>(base::Uptime() - NetworkManager::Instance().reconnection.AutoReconnectStartedAt());
  if (elapsed == std::exchange(_shownElapsed, elapsed)) return;
  // From ServerGraceSeconds on, the text warns that the match may be lost. Who only watches has
  // nothing to forfeit and keeps the first text.
  bool mayBeForfeit = elapsed >= ServerGraceSeconds && !NetworkManager::Instance().hooks.match.IsLiveSpectator();
  SetText(selfText, !mayBeForfeit
                        ? Loc::TOr("reconnect.self_lost", "Connexion perdue. Reconnexion en cours... ({0} s)", elapsed)
                        : Loc::TOr("reconnect.self_lost_long",
                                   "Toujours pas de connexion ({0} s). Ta partie a peut-être été perdue par forfait, "
                                   "reconnexion en cours...",
                                   elapsed));
}

// --- the opponent's -------------------------------------------------------------------------------------

void ReconnectBanner::OpponentLeft(const std::string& playerId, std::int64_t deadlineUtc, std::int64_t) {
  NetworkManager& network = NetworkManager::Instance();
  std::string localPlayerId = network.hooks.match.LocalPlayerId();
  if (network.spectating.IsWatching()) return;
  // The event may be about the player himself, which the other notice covers. The match's own
  // player id goes first, and the account's id stands in while that is empty.
  if (playerId == (localPlayerId.empty() ? network.UserId() : localPlayerId)) return;
  _deadlineUtc = deadlineUtc;
  _shownRemaining = -1;
  // A repeated event while the notice is up moves the deadline without a second sound.
  if (!IsActive(opponentRoot)) SoundManager::Sfx(&Sounds::opponentDisconnected);
  SetActive(opponentRoot, true);
  ShowRemaining();
}

void ReconnectBanner::ShowRemaining() {
  constexpr double hour = 3600;
  // Deadline and clock are in milliseconds. With 64,200 left, 64.2 seconds round up to 65 and read
  // 1:05. Rounding up keeps 0, and with it the text on the forfeit, for when the deadline has
  // come. The clamp holds a past deadline at 0 and a far one at an hour.
  double seconds = static_cast<double>(_deadlineUtc) / 1000 - static_cast<double>(net::ServerClock::NowUtc()) / 1000;
  int remaining = static_cast<int>(std::ceil(std::clamp(seconds, 0.0, hour)));
  if (remaining == std::exchange(_shownRemaining, remaining)) return;
  std::string clock = base::Format("{0}:{1:00}", remaining / 60, remaining % 60);
  SetText(opponentText,
          remaining > 0
              ? Loc::TOr("reconnect.opponent_left",
                         "Ton adversaire s'est déconnecté. Il a {0} pour revenir, sinon tu gagnes par forfait.", clock)
              : Loc::TOr("reconnect.opponent_left_expired",
                         "Ton adversaire n'est pas revenu : victoire par forfait imminente."));
}

void ReconnectBanner::OpponentBack() {
  // Without a notice the player wasn't told that anybody had left, so a return passes without
  // sound or message.
  if (!IsActive(opponentRoot)) return;
  HideOpponent();
  SoundManager::Sfx(&Sounds::opponentReconnected);
  ErrorToast::ShowMessage(Loc::TOr("toast.title.reconnect", "Reconnexion"),
                          Loc::TOr("reconnect.opponent_back", "Ton adversaire est revenu dans la partie."), false);
}

// Used for a return, the end of a match or draft, and a scene without a game. It is silent, so
// OpponentBack adds the sound and message itself.
void ReconnectBanner::HideOpponent() {
  SetActive(opponentRoot, false);
  _deadlineUtc = 0;
}

// --- the player's other device --------------------------------------------------------------------------

void ReconnectBanner::PlayHere() {
  // Hidden before coming back, so that a takeover reported during the call can show it again.
  SetActive(elsewhereRoot, false);
  NetworkManager::Instance().ComeBack();
}

}  // namespace ui
