/*
 * Lints the screen that stands there: first as it is, then in all languages, then with the things
 * that may come over it. The functions in `all` bring up one such thing in the running world and
 * return its object, or null where it can't come just now. LintScreen has what it covers checked,
 * then hides it. All steps share one world, so each finds what those before have left. The order
 * matters: the screen's own achievement card must be looked at before its toast is destroyed.
 */
#include <algorithm>
#include <iterator>

#include "app/quenvale.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "features/achievements/toast/achievement_toast.h"
#include "features/social/social_toast.h"
#include "features/tournaments/match_alert_views.h"
#include "features/tutorials/spotlight/tutorial_overlay.h"
#include "match/end/match_end_screen.h"
#include "match/hud/game_hud.h"
#include "match/match_scene.h"
#include "menu/draft/versus_screen_view.h"
#include "menu/lobby/matchmaking_overlay.h"
#include "menu/lobby/matchmaking_session.h"
#include "menu/shell/bars/currency_display.h"
#include "menu/shell/scene/menu_status.h"
#include "net/connection/server_clock.h"
#include "net/match/match_channel.h"
#include "net/network_manager.h"
#include "ui/connection/reconnect_banner.h"
#include "ui/linters.h"
#include "ui/loc/localization_manager.h"
#include "ui/notice/free_room.h"

namespace app {
namespace {

using engine::Inactive, engine::Object, engine::Ref, engine::World, net::NetworkManager;

void Pass(World& world, double seconds) {
  // Small steps as in play, not one long one, so that what goes by frames goes on here too: half a
  // second is about 30 of them.
  constexpr double frame = 1.0 / 60;
  for (double passed = 0; passed < seconds; passed += frame) world.RunFrame(frame);
}

bool IsInOnlineMatch() { return !NetworkManager::Instance().CurrentGameId().empty(); }

// --- what may come over a screen, as the game brings it; none where it can't ---

bool MayWaitForMatch(World& world) {
  return !engine::ActiveScene().starts_with("SceneConnection") && !IsInOnlineMatch() &&
         !menu::MenuStatus::IsDrafting() && !world.Find<menu::VersusScreenView>();
}

Object* SearchForMatch(World& world) {
  if (!MayWaitForMatch(world)) return nullptr;
  // A banner that is there already is used again. A new one is kept in FreeRoom, where a later
  // call finds it.
  if (!ui::FreeRoom::banner)
    ui::FreeRoom::banner =
        engine::Spawn<menu::MatchmakingOverlay>(menu::MatchmakingSession::OverlayResourcePath)->bannerRoot;
  SetActive(ui::FreeRoom::banner, true);
  Pass(world, 1);
  return ui::FreeRoom::banner.Get();
}

Object* BeCalledToTournament(World& world) {
  using features::TournamentMatchPopupView;
  if (!MayWaitForMatch(world)) return nullptr;
  auto* alert = engine::Spawn<TournamentMatchPopupView>(TournamentMatchPopupView::ResourcePath);
  bool isBesideResult = match::MatchEndScreen::IsOpen() || match::GameHUD::EndScreenShown();
  // `leftMs` and `countdown` must say the same: 90 000 ms are 1:30.
  alert->Show({.lobby = {}, .isLarge = false, .leftMs = 90'000, .countdown = "1:30", .isBesideResult = isBesideResult});
  Pass(world, 1);
  return alert->tabRect.Get();
}

Object* ReachAchievement(World& world) {
  features::AchievementToast::Show({{.id = "DUELS", .api = "DUELS_100", .level = 2}});
  Pass(world, 2.5);
  auto* card = world.Find<features::AchievementToastView>();
  return card ? card->panel.Get() : nullptr;
}

Object* HearOfFriend(World& world) {
  if (!features::SocialToast::TryShow({.title = "Barnabé", .message = "…", .actionLabel = "OK"})) return nullptr;
  Pass(world, 1);
  auto* toast = world.Find<features::SocialToastView>();
  return toast ? toast->object().Child(0) : nullptr;
}

Object* LoseOpponent(World& world) {
  auto* banner = world.Find<ui::ReconnectBanner>();
  if (!banner || !IsInOnlineMatch()) return nullptr;
  std::int64_t now = net::ServerClock::NowUtc();
  // Raised as if the opponent had just gone. Whether the strip then shows is up to the banner,
  // hence the look at its root after half a second.
  NetworkManager::Instance().match.OnOpponentDisconnected.Raise("somebody", now + 80'000, now);
  Pass(world, 0.5);
  return IsActive(banner->opponentRoot) ? banner->opponentRoot.Get() : nullptr;
}

Object* LoseConnection(World& world) {
  auto* bar = world.Find<menu::CurrencyDisplay>();
  if (!bar) return nullptr;
  // Set by hand, and no frame is run here: the caller must lint the notice before it lets time
  // pass.
  SetActive(bar->balances, false);
  SetActive(bar->connectionNotice, true);  // until the next frame
  return bar->connectionNotice.Get();
}

Object* HearNarrator(World& world) {
  // Brings nothing up: the bubble counts where the tutorial shows it already.
  auto* spotlight = world.Find<features::TutorialOverlay>();
  return spotlight && IsActive(spotlight->hintBubble) ? &spotlight->hintBubble->object() : nullptr;
}

struct Coming {
  std::string_view name;
  Object* (*show)(World& world);
  bool isShort = false;
};
constexpr Coming all[] = {
    {"the narrator's bubble", &HearNarrator},           {"the notice of a lost connection", &LoseConnection},
    {"the strip of a lost opponent", &LoseOpponent},    {"the banner of a search", &SearchForMatch},
    {"the call to a match", &BeCalledToTournament},     {"a friend's notice", &HearOfFriend, true},
    {"an achievement's card", &ReachAchievement, true},
};

// Shown by the screen itself: short, but in a match nothing may come between a player and the turn.
std::vector<std::string> LintOwnAchievement(World& world) {
  auto* card = world.Find<features::AchievementToastView>();
  if (!card) return {};
  bool isInTurn = match::InMatch() && !match::MatchEndScreen::IsOpen() && !match::GameHUD::EndScreenShown();
  return ui::LintCovered(world, {"an achievement's card", card->panel.Get(), !isInTurn});
}

void Add(std::vector<std::string> found, std::vector<std::string>& faults) {
  std::ranges::move(found, std::back_inserter(faults));
}

std::vector<std::string> LintStanding(World& world) {
  std::vector<std::string> faults = ui::LintBrokenWords(world);
  // Off phones the words are the one thing that is looked at in each language.
  if (!content::DevicePlatform::IsMobile()) return faults;
  Add(ui::LintPhoneScreen(world), faults);
  Add(LintHidden(world), faults);
  Add(ui::LintCrowded(world), faults);
  return faults;
}

// Ends at the first colon with a space behind it, so "menu:12: too long" gives "menu:12". A fault
// without one is its own place as a whole.
std::string_view PlaceOf(std::string_view fault) { return fault.substr(0, fault.find(": ")); }

// Texts and their places, not what moves.
void LayOutAnew(World& world) {
  // Six such frames last 0.006 seconds together: the layout gets its passes while animations
  // hardly move.
  constexpr double instant = 0.001;
  for (int frame = 0; frame < 6; ++frame) world.RunFrame(instant);
}

// Any of them may have the longest word. A place that is named already isn't named again.
void LintAllLanguages(World& world, std::vector<std::string>& faults) {
  using ui::LocalizationManager;
  const ui::GameLanguage chosen = LocalizationManager::Language();
  for (ui::GameLanguage language : LocalizationManager::AllLanguages) {
    LocalizationManager::SetLanguage(language);
    LayOutAnew(world);
    std::vector<std::string> found = LintStanding(world);
    // Held against the faults from before this language, so two at one place within the same
    // language both stay. At a place that was named earlier the new one goes, whatever it says.
    std::erase_if(found,
                  [&](const std::string& one) { return std::ranges::count(faults, PlaceOf(one), &PlaceOf) > 0; });
    Add(std::move(found), faults);
  }
  // What comes over the screen afterwards is linted in the language that it began with.
  LocalizationManager::SetLanguage(chosen);
  LayOutAnew(world);
}

}  // namespace

std::vector<std::string> LintScreen(World& world) {
  std::vector<std::string> faults;
  if (content::DevicePlatform::IsMobile()) faults = ui::LintPhoneScreen(world);
  Add(LintOwnAchievement(world), faults);
  Destroy(world.Find<features::AchievementToast>());  // with the cards that this screen has brought
  Add(LintHidden(world), faults);
  Add(ui::LintCrowded(world), faults);
  LintAllLanguages(world, faults);
  for (const Coming& coming : all) {
    Ref<Object> shown = coming.show(world);
    if (!shown) continue;
    Add(ui::LintCovered(world, {coming.name, shown.Get(), coming.isShort}), faults);
    // Out of the way before the next one comes, or the two would stand there together.
    SetActive(shown, false);
    Pass(world, 0.5);
  }
  return faults;
}

}  // namespace app
