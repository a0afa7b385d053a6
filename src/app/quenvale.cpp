/*
 * Describes the game to the engine in a single engine::Game record. The record points to the
 * functions and tables above it and to others declared in the header, for scenes, benches,
 * registration and the network. Nothing here drives the program: the engine calls back through the
 * record, first what has to be ready before a scene is built, later what needs a standing scene.
 * The linters wait in a table of their own. A new startup step belongs in one of the two lists,
 * depending on whether it needs the first scene.
 */
#include "app/quenvale.h"

#include "app/changed_screens.h"
#include "content/device/device_platform.h"
#include "content/lint/content_linter.h"
#include "content/services.h"
#include "engine/sound/audio_clip.h"
#include "features/achievements/toast/achievement_toast.h"
#include "features/features_setup.h"
#include "features/lessons/hall/arena_lessons_panel.h"
#include "features/quests/quest_manager.h"
#include "features/social/moderation/moderation_client.h"
#include "features/trailer_studio/trailer_studio_entry.h"
#include "features/tutorials/onboarding/arena_training_hint.h"
#include "features/tutorials/target_linter.h"
#include "match/crowds/arena/arena_spectator_seats.h"
#include "match/hud/phone/in_game_ui_scaler.h"
#include "match/orchestration/puzzles/sprint_post.h"
#include "menu/shell/debug_cheat_keys.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "server/data_linter.h"
#include "ui/connection/reconnect_banner.h"
#include "ui/escape/escape_router.h"
#include "ui/escape/modal_popup_guard.h"
#include "ui/linters.h"
#include "ui/loc/loc.h"
#include "ui/phone/mobile_hit_targets.h"
#include "ui/phone/mobile_input_bar.h"
#include "ui/settings/graphics_settings_manager.h"
#include "ui/sound/ui_sfx.h"

namespace app {
namespace {

// Fills the slots through which content gets texts and the lengths of sounds. The functions look
// things up only when called, so they can be set before the localization is initialised.
void ServeContent() {
  content::GetServices().text = [](std::string_view key, std::string_view french) { return ui::Loc::TOr(key, french); };
  content::GetServices().clipSeconds = [](content::ClipId clip) {
    engine::Ref<engine::AudioClip> found = engine::Load<engine::AudioClip>(clip.Text());
    // A clip that cannot be loaded counts as 0 seconds long, so callers get a number in either
    // case.
    return found ? found->Length() : 0;
  };
}

// Run once, before the first scene is built.
constexpr void (*beforeFirstScene[])() = {&ServeContent, &ui::LocalizationManager::AutoInit,
                                          &ui::GraphicsSettingsManager::ApplyOnLaunch};

// Run once, when it stands. None may depend on another's place in the list.
constexpr void (*afterFirstScene[])() = {
    &ui::UiSfx::Boot,
    &ui::ReconnectBanner::Boot,
    &ui::EscapeRouter::Bootstrap,
    &ui::ModalPopupGuard::Bootstrap,
    &ui::MobileHitTargets::Boot,
    &ui::MobileInputBar::Bootstrap,
    &match::InGameUiScaler::Boot,
    &match::ArenaSpectatorSeats::Bootstrap,
    &match::SprintPost::Bootstrap,
    &menu::DebugCheatKeys::Install,
    &features::TrailerStudioHotkey::Install,
    &features::CreateRewardWindows,
    &features::AchievementToast::Bootstrap,
    &features::TrackFriendRequests,
    &features::TrackNewAvatars,
    &features::TrackNewThroneItems,
    &features::DeliverPuzzles,
    &features::TrackPuzzleNotifications,
    &features::CreateVoiceDirector,
    &features::ArenaTrainingHint::Bootstrap,
    &features::ArenaLessonsPanel::Hook,
    &features::FollowTournaments,
    &features::AwaitSeasonRewards,
    &features::ModerationClient::Boot,
    &features::QuestManager::Bootstrap,
};

// Tells by its result whether the code was known. An unknown one leaves the current language as it
// was.
bool UseLanguage(std::string_view code) {
  // Has no value until TryParseCode succeeds, so it must not be read before that check.
  ui::GameLanguage language;
  if (!ui::GameLanguageExtensions::TryParseCode(code, language)) return false;
  ui::LocalizationManager::SetLanguage(language);
  return true;
}

// Several entries share a subject, so a subject names a group of linters and not a single one. The
// last entry spells out the field names to set takesMinutes; the others leave it at its default.
constexpr engine::Linting linters[] = {
    {"screens", &ui::LintFilesOfAllDevices},
    {"screens", &ui::LintTexts},
    {"screens", &ui::LintTextFits},
    {"screens", &ui::LintRigs},
    {"screens", &ui::LintIdentity},
    {"screens", &menu::LintPageTitles},
    {"screens", &features::LintTutorialTargets},
    {"content", [] { return content::LintContent(); }},
    {"content", &content::LintContentAssets},
    {"content", [] { return server::LintData(); }},
    {"content", &ui::LintSounds},
    {"content", &content::LintPuzzles},
    {"content", &content::LintBalance},
    {.subject = "tour", .findFaults = &LintScreens, .takesMinutes = true},
};

}  // namespace

const engine::Game& Quenvale() {
  // Built on the first call and never deleted, so the reference holds until the process ends,
  // whatever is torn down before. Benches() is therefore asked only once. The tables it refers to
  // are static too. Designated initialisers must follow the order in which engine::Game declares
  // its fields, so a new one cannot go just anywhere.
  static const engine::Game& game = *new engine::Game{
      .title = "Quenvale",
      .icon = "rewards/crown",
      .registerAll = &RegisterAll,
      .useLanguage = &UseLanguage,
      .language = "fr",
      .phoneSafeArea = &content::DevicePlatform::FakePhoneSafeArea,
      .beforeFirstScene = beforeFirstScene,
      .goOnline = &StartNetwork,
      .addScenes = &AddScenes,
      .afterFirstScene = afterFirstScene,
      .benches = Benches(),
      .findUnreadable = &content::FindUnreadableContent,
      .linters = linters,
      .findFaultsOnScreen = &LintScreen,
      .listPlaces = &ListPlaces,
  };
  return game;
}

}  // namespace app
