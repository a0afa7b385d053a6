/*
 * Runs the lobby page as a loop between player, server and view. Clicks and stored requests become
 * calls to the lobby channel; the answers arrive as events, go into _model, and RefreshAllSlots
 * draws the page from it. Without a lobby, choices are kept in _model.chosen and go along when one
 * is created. A search or bot match begun without a lobby leaves a pending flag, which
 * OnLobbyUpdated redeems when the lobby arrives. While _tournament is on it takes over the drawing
 * and the play button, and lobby updates are ignored.
 */
#include "menu/lobby/lobby_page_controller.h"

#include "account/cognito_auth_service.h"
#include "base/storage.h"
#include "base/text.h"
#include "menu/lobby/identities.h"
#include "menu/lobby/matchmaking_session.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "menu/shell/scene/game_scene.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/account/player_profile.h"
#include "net/lobby/lobby_channel.h"
#include "net/lobby/matchmaking_prefs.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "net/wardrobe/loadout_store.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace menu {
namespace {

using match::TournamentClient, net::NetworkManager, ui::Sounds, ui::UiSfx;
using Hub = MapNavigationHub;
using Rail = LobbyModeRailView;

constexpr int lastBeginnerLevel = 4;

net::LobbyChannel& Lobbies() { return NetworkManager::Instance().lobby; }  // where there is a lobby, or a connection

// Level 4 still gets the easy bot, level 5 the normal one.
int DefaultBotDifficulty() {
  bool isBeginner = NetworkManager::Instance().profile.Cached().Level <= lastBeginnerLevel;
  return isBeginner ? MatchSettings::EasyBot : MatchSettings::NormalBot;
}

// The last wish made against the bot goes before the defaults. EnterMode takes only bans and
// strength from the result, not the turn time.
MatchSettings SettingsAgainstBot() {
  MatchSettings usual{.noBans = true, .botDifficulty = DefaultBotDifficulty()};
  return MatchmakingSession::Instance().lastBotWish.value_or(usual);
}

// A request counts once: it is removed and flushed as it is read, so the next opening of the page
// doesn't carry it out again. With an empty value nothing is written.
std::string TakeStored(std::string_view key) {
  std::string value = base::StoredSettings().Text(key);
  if (value.empty()) return value;
  base::StoredSettings().Remove(key);
  base::StoredSettings().Flush();
  return value;
}

}  // namespace

// --- coming and going ---

void LobbyPageController::Created() {
  if (page->playButton) WhenClicked(page->playButton->button, *this, &LobbyPageController::OnPlayClicked);
  if (page->modeRail) WhileAlive(page->modeRail->Picked, &LobbyPageController::OnModeRailPicked);
  if (page->matchSettings) WhileAlive(page->matchSettings->Wished, &LobbyPageController::ApplySettings);
  if (page->allowBotToggle)
    WhileAlive(page->allowBotToggle->changed, [](bool allows) {
      net::MatchmakingPrefs::SetAllowBot(allows);
      MatchmakingSession::Instance().SendTick();
      UiSfx::Replace(&Sounds::lobbySettingChange);
    });
  // Slot i stands for the guest at index i; the host has no place in this count.
  for (std::size_t i = 0; i < page->inviteSlots.size(); ++i) {
    WhenClicked(page->inviteSlots[i]->invitePlayerButton, *this, [this, i] { OpenInviteFromLobby(i); });
    WhenClicked(page->inviteSlots[i]->buttonRemove, *this, [this, i] { OnRemovePlayer(i); });
  }
  BindOlderButtons();
  // Only the turn time is carried over here. Bans and the bot's strength are set by DefaultNoBans
  // when a mode is entered.
  _model.chosen.TakeTurnTime(MatchmakingSession::Instance().lastWish);
}

void LobbyPageController::BindOlderButtons() {
  auto bind = [this](Ref<GameModeButtonUI> older, std::function<void()> action) {
    if (older) WhenClicked(older->button, *this, action);
  };
  bind(page->duelButton, [this] { ChooseGameMode("Duel"); });
  bind(page->tdMultiplayerButton, [this] { ChooseGameMode("TDMultiplayer"); });
  for (std::size_t i = 0; i < page->durationButtons.size(); ++i)
    bind(page->durationButtons[i], [this, duration = LobbyMatchSettingsView::Durations[i]] {
      // Read at the click and not when the button is bound, so the bans and the bot's strength of
      // that moment go along unchanged.
      MatchSettings wish = Selected();
      wish.turnDurationSeconds = duration.seconds;
      wish.noTurnLimit = duration.noLimit;
      ApplySettings(wish);
    });
}

// While it was hidden the page heard nothing, so all that it knew of the lobby is taken anew.
void LobbyPageController::Enabled() {
  MatchmakingSession& session = MatchmakingSession::Instance();  // it has to hear of a search before the page does
  NetworkManager& network = NetworkManager::Instance();
  WhileEnabled(session.OnStateChanged, &LobbyPageController::RefreshAllSlots);
  WhileEnabled(PendingLobbyInvites::Changed, [this] {
    LeaveBotForPeople();
    RefreshAllSlots();
  });
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &LobbyPageController::RefreshAllSlots);
  WhileEnabled(account::CognitoAuthService::UsernameChanged, &LobbyPageController::RefreshAllSlots);
  Listen(network);
  // The handlers above are bound in a tournament too; OnLobbyUpdated, LoseLobby and LoseSearch
  // return by themselves while it is on.
  if (TournamentClient::LobbyModeActive()) {
    CloseInvitePanel();
    _model.lobby.reset();
    return _tournament.Enter(*page);
  }
  // The model has to be up to date before LeaveBotForPeople and TakeRequest, since both decide by
  // its guests, its search and the acceptance.
  _model.Adopt(network.lobby.CurrentLobbyState());
  _model.inAcceptance = session.InAcceptance();
  // With a lobby already here there is no arrival left to wait for. Without one, a search that was
  // asked for before the page was hidden still stands, and so does its look on the button.
  if (_model.lobby) _model.pendingAutoSearch = false;
  if (!_model.pendingAutoSearch) page->EndSearch();
  session.LobbyPageVisible = true;
  SetChecked(page->allowBotToggle, net::MatchmakingPrefs::AllowBot());
  LeaveBotForPeople();
  TakeRequest();
  RefreshAllSlots();
}

void LobbyPageController::Listen(NetworkManager& network) {
  net::LobbyChannel& lobbies = network.lobby;
  // These handlers take whatever an event passes and ignore it, so one of them fits events with
  // different arguments.
  auto refresh = [this](auto&&...) { RefreshAllSlots(); };
  auto lose = [this](auto&&...) { LoseLobby(); };
  // Makes a handler with the answer fixed when it is bound: true for a match found, false for one
  // declined or a search resumed.
  auto setAcceptance = [this](bool isAsked) {
    return [this, isAsked](auto&&...) {
      _model.inAcceptance = isAsked;
      RefreshAllSlots();
    };
  };
  WhileEnabled(lobbies.OnLobbyCreated, &LobbyPageController::OnLobbyUpdated);
  WhileEnabled(lobbies.OnLobbyUpdated, &LobbyPageController::OnLobbyUpdated);
  WhileEnabled(lobbies.OnLobbyDisbanded, lose);
  WhileEnabled(lobbies.OnLobbyLeft, lose);
  WhileEnabled(network.match.OnGameStart, lose);  // a draft that comes to nothing leads back here
  WhileEnabled(network.match.OnTDMultiGameStart, lose);
  WhileEnabled(lobbies.OnMatchFound, setAcceptance(true));
  WhileEnabled(lobbies.OnMatchDeclined, setAcceptance(false));
  WhileEnabled(lobbies.OnMatchmakingResumed, setAcceptance(false));
  WhileEnabled(network.connection.OnDisconnected, &LobbyPageController::LoseSearch);
  WhileEnabled(network.connection.OnConnected, refresh);
  WhileEnabled(lobbies.OnGameModeChangeError, [this](const std::string& code) {
    if (code == "tooManyPlayers") RefuseDuel();
  });
  // The event's own argument isn't used: the lobby is read again from the channel, and the slots
  // are drawn from that.
  WhileEnabled(network.wardrobe.OnLobbyCosmeticsUpdated, [this, &lobbies](const auto&) {
    _model.Adopt(lobbies.CurrentLobbyState());
    RefreshAllSlots();
  });
  WhileEnabled(network.wardrobe.OnNameStyleChanged, refresh);
  WhileEnabled(network.wardrobe.OnPlateChanged, refresh);
  WhileEnabled(network.loadout.OnChanged, refresh);
  WhileEnabled(network.profile.OnCurrencyReceived, [this](int gold, int diamonds) {
    SetText(page->goldText, std::to_string(gold));
    SetText(page->diamondText, std::to_string(diamonds));
  });
}

void LobbyPageController::Disabled() {
  // LobbyModeActive is read before ExitLobbyMode is called, so Leave learns whether the mode was
  // still on.
  if (_tournament.IsOn()) {
    _tournament.Leave(TournamentClient::LobbyModeActive());
    TournamentClient::ExitLobbyMode(false);
  }
  // A bot match that waits for its lobby is given up with the page. pendingAutoSearch stays, and
  // Enabled drops it if a lobby is there by then.
  _model.pendingBotStart = false;
  if (auto* session = world().Find<MatchmakingSession>()) session->LobbyPageVisible = false;
  if (MainMenuController* menu = MainMenuController::Instance()) menu->status->Say({});
}

void LobbyPageController::RefreshAllSlots() { _tournament.IsOn() ? _tournament.Show() : page->Show(_model); }

// --- tournaments ---

void LobbyPageController::OpenForTournament() {
  MenuNavigator* navigator = MenuNavigator::Instance();
  if (!navigator) return;
  if (!navigator->IsPageActive("Lobby")) navigator->OpenPageAsRoot("Lobby");
  // A page that was already open isn't enabled anew by the navigator, so it is told here. If
  // opening it has brought the mode on, the call does nothing.
  if (auto* controller = navigator->world().Find<LobbyPageController>()) controller->ApplyTournamentModeIfNeeded();
}

void LobbyPageController::ApplyTournamentModeIfNeeded() {
  if (_tournament.IsOn() || !TournamentClient::LobbyModeActive()) return;
  // Off and on again leads through Disabled and Enabled, so the mode has a single entrance. Since
  // _tournament isn't on yet, Disabled doesn't call ExitLobbyMode, and Enabled still finds the
  // mode active.
  SetEnabled(false);
  SetEnabled(true);
}

void LobbyPageController::Frame() {
  // The exchange stores the new value and gives back the old one, so the page is redrawn only in
  // the frame in which the connection comes or goes.
  if (bool isOnline = IsOnline(); std::exchange(_isOnline, isOnline) != isOnline) RefreshAllSlots();
  // Ten seconds after the last wish was sent it is dropped if still unanswered, and Selected
  // returns to the server's values. The time is tested first, so a wish that may still be answered
  // isn't emptied.
  if (engine::Time().realTime > _askedUntil && std::exchange(_model.asked, {})) RefreshAllSlots();
  if (!_tournament.IsOn()) return;
  if (TournamentClient::LobbyModeActive()) return _tournament.Frame();
  // The mode has ended while the page stayed open. OnLobbyUpdated has let updates pass in the
  // meantime, so the lobby is fetched from the channel.
  _tournament.Leave(false);
  _model.Adopt(Lobbies().CurrentLobbyState());
  RefreshAllSlots();
}

// --- the way to play ---

// What the map has asked for. A lobby that is left over from a search follows it. Who only comes back from another page
// finds what he had chosen.
void LobbyPageController::TakeRequest() {
  // Both values are taken before the test below, so a request that can't be followed now doesn't
  // come back later.
  std::string gameMode = TakeStored(Hub::PREF_PENDING_LOBBY_MODE), intent = TakeStored(Hub::PREF_PENDING_LOBBY_INTENT);
  if (gameMode.empty() || !_model.IsFree()) return CloseInvitePanel();
  ChooseGameMode(gameMode);
  bool isForBot = intent == Hub::LOBBY_INTENT_BOT, hasInvited = !PendingLobbyInvites::Entries().empty();
  // A bot request with an invitation still open enters as Ranked and gets friendMode on the next
  // line. That way bans are on as among people, but the invite panel doesn't open again as it
  // would with Rail::Friend.
  EnterMode(intent == Hub::LOBBY_INTENT_INVITE ? Rail::Friend : isForBot && !hasInvited ? Rail::Bot : Rail::Ranked);
  if (isForBot) _model.friendMode = hasInvited;  // who is refused then doesn't search for a stranger
}

void LobbyPageController::OnModeRailPicked(int mode) {
  if (_tournament.IsOn() || LobbyPageView::RailLocked(_model) || mode == LobbyPageView::CurrentRailMode(_model)) return;
  EnterMode(mode);
  RefreshAllSlots();
}

void LobbyPageController::EnterMode(int mode) {
  _model.friendMode = mode == Rail::Friend;
  _model.practiceBotMode = mode == Rail::Bot;
  MatchSettings bot = SettingsAgainstBot();
  // Among people bans are on by default and the bot's strength is left alone. Against the bot both
  // come from the last wish, or from no bans and the strength for the player's level.
  mode == Rail::Bot ? DefaultNoBans(bot.noBans, bot.botDifficulty) : DefaultNoBans(false);
  mode == Rail::Friend ? OpenInviteFromLobby(0) : CloseInvitePanel();
}

// Whoever searches, is invited or comes along takes the bot's place. Who had a guest isn't led to strangers when he has
// gone.
void LobbyPageController::LeaveBotForPeople() {
  if (_model.HasGuest() && !_model.IsSearching() && !_model.inAcceptance) _model.friendMode = true;
  bool isForPeople = _model.IsSearching() || _model.HasGuest() || !PendingLobbyInvites::Entries().empty();
  // The exchange is reached only if there are people, so otherwise the bot's mode stays. What
  // follows runs only at the switch itself; run at each update it would undo the bans that the
  // host has chosen since.
  if (!isForPeople || !std::exchange(_model.practiceBotMode, false)) return;
  _model.pendingBotStart = false;
  _model.friendMode = !_model.IsSearching();
  DefaultNoBans(false);
}

void LobbyPageController::DefaultNoBans(bool noBans, std::optional<int> botDifficulty) {
  MatchSettings wish = Selected();
  // Written to chosen even when there is a lobby, because Adopt doesn't copy bans or strength and
  // the next lobby is made from chosen. The server is asked only if the player may change the
  // lobby and something differs.
  _model.chosen.noBans = wish.noBans = noBans;
  if (botDifficulty) _model.chosen.botDifficulty = wish.botDifficulty = *botDifficulty;
  if (_model.MayChange() && !wish.PlaysLike(Selected())) SendSettings(wish);
}

void LobbyPageController::SendSettings(const MatchSettings& wish) {
  // Nothing is sent offline and asked stays as it was, so the page doesn't show a wish that nobody
  // will answer.
  if (!NetworkManager::Instance().IsConnected()) return;
  Lobbies().ChangeTurnDuration(wish.turnDurationSeconds, wish.noTurnLimit, wish.noBans, wish.botDifficulty);
  // From here Selected gives the wish in place of the server's older values, until Adopt finds it
  // granted or Frame finds the time up.
  _model.asked = wish;
  _askedUntil = engine::Time().realTime + AnswerSeconds;
}

void LobbyPageController::ApplySettings(const MatchSettings& wish) {
  if (_model.lobby && !_model.MayChange()) return;
  if (_model.lobby && !NetworkManager::Instance().IsConnected()) return TellOffline();
  // Remembered even if it changes nothing. The wish against the bot is kept apart, so its bans and
  // strength come back with that mode and don't spill into matches among people.
  MatchmakingSession::Instance().lastWish = wish;
  if (_model.practiceBotMode) MatchmakingSession::Instance().lastBotWish = wish;
  // Has to be compared before chosen is overwritten below, or nothing would ever seem new. Picking
  // the same option again makes no sound and sends nothing.
  bool isNew = !wish.PlaysLike(Selected());
  if (isNew) UiSfx::Replace(&Sounds::lobbySettingChange);
  if (!_model.lobby) _model.chosen = wish;
  else if (isNew) SendSettings(wish);
  RefreshAllSlots();
}

void LobbyPageController::ChooseGameMode(const std::string& gameMode) {
  if (gameMode == Selected().gameMode || _model.IsSearching()) return;
  // Three or four players don't fit a duel, so the server isn't asked. If it refuses for the same
  // reason, its code tooManyPlayers leads to the same message.
  if (gameMode == "Duel" && _model.PlayerCount() > 2) return RefuseDuel();
  // The model isn't touched here: the new mode shows when the server's update has been adopted.
  if (_model.lobby) return Lobbies().ChangeGameMode(gameMode);
  _model.chosen.gameMode = gameMode;
  RefreshAllSlots();
}

void LobbyPageController::RefuseDuel() {
  if (page->duelButton)
    SetText(page->duelButton->textError,
            ui::Loc::T("code.lobbypagecontroller.vous_ne_pouvez_pas_etre_plus_de_2_dans_le"));
}

// --- who is there ---

void LobbyPageController::OpenInviteFromLobby(std::size_t slotIndex) {
  // A slot out of range or without a button leaves the anchor empty, and the panel is asked for
  // all the same.
  Part button = slotIndex < page->inviteSlots.size() ? Part(page->inviteSlots[slotIndex]->invitePlayerButton) : nullptr;
  std::optional<Vec2> anchor;
  if (button) anchor = Vec2{button->transform().Position().x, button->transform().Position().y};
  if (MainMenuController* menu = MainMenuController::Instance()) menu->OpenInviteForLobby(anchor);
}

void LobbyPageController::CloseInvitePanel() {
  if (MainMenuController* menu = MainMenuController::Instance()) menu->CloseInvitePanel();
}

void LobbyPageController::OnRemovePlayer(std::size_t inviteSlotIndex) {
  if (!IsOnline()) return TellOffline();
  // A copy without the host, in the order of the slots. userId below refers into this copy, so a
  // change of the lobby during the calls doesn't touch it.
  std::vector<net::LobbyPlayerInfo> guests = _model.Guests();
  if (inviteSlotIndex >= guests.size()) return;
  const std::string& userId = guests[inviteSlotIndex].userId;
  // The host may remove any guest; a guest can only take himself out, and a click on another one
  // does nothing.
  if (_model.IsHost()) return Lobbies().KickFromLobby(userId);
  if (userId == OwnUserId()) Lobbies().LeaveLobby();
}

void LobbyPageController::OnLobbyUpdated(const net::LobbyState& lobby) {
  if (_tournament.IsOn()) return;
  // Compared before Adopt replaces the old state. The ids must match, so entering a lobby is
  // silent, and only the numbers count: from 1 to 2 players sounds as a join, from 2 to 1 as a
  // leave.
  if (_model.lobby && _model.lobby->lobbyId == lobby.lobbyId && lobby.players.size() != _model.lobby->players.size()) {
    bool hasGrown = lobby.players.size() > _model.lobby->players.size();
    ui::SoundManager::Sfx(hasGrown ? &Sounds::lobbyPlayerJoin : &Sounds::lobbyPlayerLeave);
  }
  // This too needs the old state: the look of the search ends only if the model was searching and
  // the server no longer is.
  if (_model.IsSearching() && !lobby.isSearching) page->EndSearch();
  _model.Adopt(lobby);
  if (!_model.HasRoom()) CloseInvitePanel();
  LeaveBotForPeople();
  // Comes after LeaveBotForPeople, which clears the flag if people have come. The exchange lets a
  // lobby start only one match for one click, and during a search the flag is left standing.
  if (!lobby.isSearching && std::exchange(_model.pendingBotStart, false)) Lobbies().StartBotMatch();
  if (!lobby.isSearching && std::exchange(_model.pendingAutoSearch, false)) Lobbies().LobbySearch();
  RefreshAllSlots();
}

void LobbyPageController::LoseLobby() {
  if (_tournament.IsOn()) return;
  // chosen stays, and Adopt has kept it up to date, so the page goes on with the game mode and
  // turn time of the lobby that is gone.
  _model.lobby.reset();
  _model.asked.reset();
  _model.inAcceptance = false;
  page->EndSearch();
  RefreshAllSlots();
}

// It ends with the connection, also one that was only asked for.
void LobbyPageController::LoseSearch() {
  if (_tournament.IsOn()) return;
  _model.pendingAutoSearch = _model.pendingBotStart = _model.inAcceptance = false;
  // Lifts the click lock, so the bot can be asked for again right after reconnecting.
  _botStartRequestedAt = never;
  _model.asked.reset();
  // The lobby itself is kept and only its search is marked as over, until the server's next state
  // replaces it.
  if (_model.lobby) _model.lobby->isSearching = false;
  page->EndSearch();
  RefreshAllSlots();
}

// --- PLAY ---

void LobbyPageController::OnPlayClicked() {
  // Indexed by the button's state, so the order must follow PlayButtonController::State.
  constexpr std::string_view looks[] = {"Inactive", "Active", "Hovered", "Selected"};
  base::LogInfo(base::Format(
      "[LobbyPage] OnPlayClicked — lobbyState={0}, isSearching={1}, visualState={2}, pendingAutoSearch={3}, "
      "inAcceptance={4}",
      net::OrEmpty(_model.lobby).lobbyId, _model.IsSearching(),
      page->playButton ? looks[static_cast<int>(page->playButton->CurrentState())] : "", _model.pendingAutoSearch,
      _model.inAcceptance));
  if (!IsOnline()) return TellOffline();
  if (_tournament.IsOn()) return _tournament.ToggleReady();
  bool isForFriend = LobbyPageView::CurrentRailMode(_model) == Rail::Friend;
  // Friend mode with nobody there leads to the invitation, not to a search for a stranger.
  if (isForFriend && !_model.HasGuest() && !_model.IsSearching()) return OpenInviteFromLobby(0);
  if (_model.practiceBotMode) return StartBotMatch();
  // A click while a found match waits for its answer declines it. This is tested before the
  // search, since the button may still look like searching and the click would then cancel
  // instead.
  if (std::exchange(_model.inAcceptance, false)) {
    MatchmakingSession::Instance().DeclineFromLobby();
    return page->EndSearch();
  }
  // The server may say so, the button may already look so, or the lobby may still be on its way.
  // Each makes the click a cancel, so a quick second click doesn't start another search.
  if (_model.IsSearching() || page->LooksSearching() || _model.pendingAutoSearch) return StopSearch();
  if (_model.IsGuest()) return;
  // A duel with 1 of 2 players searches; with 2 of 2 it starts once the guest is present. Without
  // a lobby the count is 0 and there is room, so the line below always has a lobby.
  if (_model.HasRoom()) return StartSearch();
  if (_model.AllInvitedPresent()) Lobbies().StartLobbyGame(_model.lobby->gameMode);
}

void LobbyPageController::StartBotMatch() {
  double now = engine::Time().realTime;
  // Clicks within 8 seconds of the last one that counted are dropped, and they don't prolong the
  // lock. At time 0 the first click passes, as 0 - (-100) is 100.
  if (now - _botStartRequestedAt < BotStartClickLockSeconds) return;
  _botStartRequestedAt = now;
  if (_model.lobby) return Lobbies().StartBotMatch();
  // The match can't start before its lobby exists; OnLobbyUpdated starts it on arrival. The lobby
  // is made for a duel whatever mode is chosen.
  _model.pendingBotStart = true;
  const MatchSettings& chosen = _model.chosen;
  Lobbies().CreateLobby("Duel", chosen.turnDurationSeconds, chosen.noTurnLimit, chosen.noBans, chosen.botDifficulty);
}

void LobbyPageController::StartSearch() {
  const MatchSettings& chosen = _model.chosen;
  // Set only if the lobby has yet to be created; otherwise the search is asked for directly and
  // the next update must not ask again.
  _model.pendingAutoSearch = !_model.lobby;
  if (_model.lobby) Lobbies().LobbySearch();
  else Lobbies().CreateLobby(chosen.gameMode, chosen.turnDurationSeconds, chosen.noTurnLimit);
  UiSfx::Replace(&Sounds::searchStart);
  // Shown before the server has answered, which is also what lets LooksSearching turn the next
  // click into a cancel.
  page->ShowSearch();
}

void LobbyPageController::StopSearch() {
  // Without this a lobby that arrives after the cancel would start the search anyway.
  _model.pendingAutoSearch = false;
  MatchmakingSession::Instance().CancelSearch();
  UiSfx::Replace(&Sounds::searchCancel);
  page->EndSearch();
}

}  // namespace menu
