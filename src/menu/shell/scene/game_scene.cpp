/*
 * Small helpers that the menu's parts share: they start a puzzle list as a match, play the menu's
 * music, judge the connection and pick names and pictures for the player. They keep no state of
 * their own and ask the settings, the network, the sign-in and the catalogues anew at each call.
 */
#include "menu/shell/scene/game_scene.h"

#include "account/cognito_auth_service.h"
#include "base/storage.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "match/orchestration/game_manager.h"
#include "menu/shell/map/map_navigation_hub.h"
#include "net/connection/connection.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"
#include "ui/widgets/scene_transition.h"

namespace menu {

// The list is chosen through stored settings, so they are written and flushed before the match
// begins. A sprint left from earlier is removed with them.
void LoadPuzzleList(std::string_view listId, std::string_view scene) {
  base::StoredSettings().SetText(MapNavigationHub::PREF_PUZZLE_LIST_ID, listId);
  base::StoredSettings().Remove(MapNavigationHub::PREF_PUZZLE_SPRINT);
  base::StoredSettings().Flush();
  match::GameManager::Instance().Begin(match::GameMode::Puzzle, {}, scene);
}

void PlayMenuMusic() { ui::SoundManager::Instance().PlayMenuMusic(); }

bool IsOnline() {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  return network.IsConnected() && !network.IsInTrouble();
}

// Not the opposite of IsOnline: a signed-in player whose line is down and not taken over gets
// false from both.
bool PlaysAlone() {
  const net::NetworkManager& network = net::NetworkManager::Instance();
  bool isLookedFor = account::CognitoAuthService::IsAuthenticated() && !network.connection.IsTakenOver();
  return !network.IsConnected() && !isLookedFor;
}

void TellOffline() {
  ui::ErrorToast::ShowMessage(ui::Loc::TOr("menu.offline.title", "Hors ligne"),
                              ui::Loc::TOr("menu.offline", "Sans serveur, tu peux toujours jouer contre le bot."));
}

std::string SignedInName(std::string otherwise) {
  const std::string& name = account::CognitoAuthService::Username();
  return name.empty() ? otherwise : name;
}

// Gives null without a king or such a skin, and the bronze portrait where the skin has no splash
// art.
Ref<Sprite> KingSplash(std::string_view skinId) {
  const content::PawnSO* king = content::Get().pawns.kingPawn;
  const content::SkinSO* skin = king ? king->GetSkin(base::Name(skinId)) : nullptr;
  if (!skin) return nullptr;
  return content::Load(skin->splashArt.Empty() ? skin->portraitBronze : skin->splashArt);
}

}  // namespace menu
