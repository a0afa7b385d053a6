/*
 * Carries out the actions of the map: it opens pages and feature windows, or starts a game in the
 * game scene. Where a destination may be absent, it is tried or checked first, and the player is
 * told or a direct start takes its place. Wishes for the next screen are written to the stored
 * settings and flushed before that screen is opened.
 */
#include "menu/shell/map/map_navigation_hub.h"

#include "base/storage.h"
#include "match/orchestration/game_manager.h"
#include "menu/shell/destinations.h"
#include "menu/shell/scene/game_scene.h"
#include "menu/shell/scene/main_menu_controller.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"

namespace menu {

using base::LogInfo, base::StoredSettings, match::GameManager, match::GameMode;

// Without a navigator this does nothing and reports nothing.
void MapNavigationHub::OpenPage(std::string_view pageName) {
  if (Nav()) Nav()->OpenPage(pageName);
}

// --- the lobby ---

bool MapNavigationHub::HasLobby() const { return Nav() && Nav()->HasPage(lobbyPageName) && IsOnline(); }

void MapNavigationHub::OpenLobby(std::string_view gameMode) {
  StoredSettings().SetText(PREF_PENDING_LOBBY_MODE, gameMode);
  StoredSettings().Flush();
  OpenPage(lobbyPageName);
}

void MapNavigationHub::OpenLobbyDuelWithIntent(std::string_view intent) {
  if (!HasLobby()) return DuelWithoutLobby(intent);
  // An ordinary duel clears the intent, or a "bot" or "invite" left from an earlier click would
  // still be waiting for the lobby.
  if (intent.empty()) StoredSettings().Remove(PREF_PENDING_LOBBY_INTENT);
  else StoredSettings().SetText(PREF_PENDING_LOBBY_INTENT, intent);
  OpenLobby("Duel");
}

void MapNavigationHub::DuelWithoutLobby(std::string_view intent) {
  MainMenuController* controller = MainMenuController::Instance();
  if (!controller) return;
  // The computer can be played without a connection, so this test comes before the one for being
  // online. Other intents end in a message: offline, or online with no lobby page to show.
  if (intent == LOBBY_INTENT_BOT) controller->OnSoloClicked();
  else if (!IsOnline()) TellOffline();
  else Destinations::TellNotThere();
}

void MapNavigationHub::OpenLobbyTDMulti() {
  if (HasLobby()) OpenLobby("TDMultiplayer");
  else IsOnline() ? Destinations::TellNotThere() : TellOffline();
}

void MapNavigationHub::OpenLobbyCurrentMode() {
  // Modes other than "TDMultiplayer", an empty one included, lead to the duel lobby.
  bool isVersus = net::OrEmpty(net::NetworkManager::Instance().lobby.CurrentLobbyState()).gameMode == "TDMultiplayer";
  isVersus ? OpenLobbyTDMulti() : OpenLobbyDuel();
}

// --- on this device ---

void MapNavigationHub::LoadTDSolo() {
  // A panel of courses, if it can be opened, lets the player choose; otherwise the game starts at
  // once.
  if (Destinations::TryOpen(Destination::TDCourses)) return;
  LogInfo("[MapNavigationHub] LoadTDSolo → (pas de panneau) PlayGameMusic + LoadScene");
  GameManager::Instance().Begin(GameMode::TowerDefense, {}, gameSceneName);
}

void MapNavigationHub::LoadPuzzleTutos() {
  // The list "tutos" is the fallback for when the training window can't be opened.
  if (!Destinations::TryOpen(Destination::ChampionTraining)) LoadPuzzleWithList("tutos");
}

void MapNavigationHub::LoadPuzzleKillTheKing() {
  if (!Destinations::TryOpen(Destination::KillTheKing)) LoadPuzzleWithList("kill_the_king");
}

void MapNavigationHub::LoadPuzzleWithList(std::string_view listId) {
  if (!Destinations::IsFilled(Destination::Puzzles)) return Destinations::TellNotThere();
  LogInfo(base::Format("[MapNavigationHub] LoadPuzzleWithList({0}) → PlayGameMusic + LoadScene", listId));
  LoadPuzzleList(listId, gameSceneName);
}

void MapNavigationHub::LoadPuzzleSprint() {
  if (!Destinations::IsFilled(Destination::Puzzles)) return Destinations::TellNotThere();
  StoredSettings().SetInt(PREF_PUZZLE_SPRINT, 1);
  // A sprint and a chosen list exclude each other, so the list of an earlier puzzle is removed as
  // the sprint is marked.
  StoredSettings().Remove(PREF_PUZZLE_LIST_ID);
  StoredSettings().Flush();
  LogInfo("[MapNavigationHub] LoadPuzzleSprint → PlayGameMusic + LoadScene");
  GameManager::Instance().Begin(GameMode::Puzzle, {}, gameSceneName);
}

void MapNavigationHub::LoadPuzzleEditor() {
  if (!Destinations::IsFilled(Destination::PuzzleEditor)) return Destinations::TellNotThere();
  LogInfo("[MapNavigationHub] LoadPuzzleEditor → PlayMenuMusic + LoadScene");
  GameManager::Instance().Begin(GameMode::PuzzleEdit, {}, gameSceneName);
}

// --- windows of features ---

void MapNavigationHub::OpenSprintLeaderboard() {
  if (Destinations::TryOpen(Destination::SprintLobby)) return;
  // The warning goes to the log, the message after it to the player.
  base::LogWarning("[MapNavigationHub] OpenSprintLeaderboard: SprintLeaderboardPanel reference is missing.");
  Destinations::TellNotThere();
}

void MapNavigationHub::OpenThroneRoom() {
  if (Destinations::TryOpen(Destination::ThroneRoom)) return;
  base::LogWarning("[MapNavigationHub] OpenThroneRoom: ThroneRoomController reference is missing.");
  Destinations::TellNotThere();
}

void MapNavigationHub::OpenArenaLessons() { Destinations::Open(Destination::ArenaLessons); }

}  // namespace menu
