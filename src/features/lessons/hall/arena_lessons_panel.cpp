/*
 * Opens the lesson hall, wires its banners, stage, info and chest together, and brings it back
 * when the menu loads after a lesson. TryShow checks the config and template, creates the object
 * and hands over to Build; from then on a clicked banner leads to Select, which passes one index
 * to the parts, and Watch launches that lesson. ArenaLessonRunner's static fields carry the wish
 * to reopen and the id of the lesson just seen across the scene change, and both are cleared as
 * they are read.
 */
#include "features/lessons/hall/arena_lessons_panel.h"

#include <algorithm>

#include "base/log.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "features/lessons/runner/arena_lesson_runner.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "match/orchestration/hand_offs.h"
#include "net/lobby/lobby_channel.h"
#include "net/network_manager.h"
#include "ui/loc/localization_manager.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using Catalog = ArenaLessonCatalog;

// Tries again each frame for up to 2 s of real time, as TryShow may refuse at first, then removes
// its own object whether the hall opened or not.
struct DelayedOpener : Component {
  void Started() override { Start(KeepTrying()); }

  Sequence KeepTrying() {
    constexpr double patience = 2;
    for (double waited = 0; waited < patience && !ArenaLessonsPanel::TryShow(); waited += engine::Time().realDelta)
      co_await engine::NextFrame();
    engine::Destroy(object());
  }
};

// A draft that began as the player left the lesson goes first: its clock runs. So does a lobby in which friends wait.
void ReopenAfterLesson(const std::string& scene, engine::Scenes::Mode) {
  // The scene is tested first, so loading another scene leaves the flag set for the menu. It is
  // used up even if a draft or company then keeps the hall shut.
  if (scene != ArenaLessonRunner::MenuSceneName || !std::exchange(ArenaLessonRunner::OpenHallOnNextMenu, false)) return;
  bool isAwaited = match::HandOffs::Get().PendingDraft || net::NetworkManager::Instance().lobby.HasCompany();
  if (!isAwaited) engine::World::Current().Create("~ArenaLessonsOpener").Add<DelayedOpener>();
}

// The one behind the lesson that was just seen, else the first that is still to be seen.
int FirstSelection(std::string_view justSeenId) {
  int count = static_cast<int>(Catalog::All().size());
  if (int seen = Catalog::IndexOf(justSeenId); seen >= 0) {
    // After the last lesson the index stays: with 6 lessons, 5 gives 5. A next lesson that is
    // still locked also leaves the choice on the one just seen.
    int next = std::min(seen + 1, count - 1);
    return Catalog::IsUnlocked(next) ? next : seen;
  }
  auto unseen = std::ranges::find(Catalog::All(), false, &ArenaLessonDef::Completed);
  // When none is unseen the search ends at count, and the remainder turns that into 0, the first
  // lesson.
  return static_cast<int>(unseen - Catalog::All().begin()) % count;
}

bool Refuse(const std::string& reason) {
  base::LogWarning("[ArenaLessons] " + reason);
  return false;
}

}  // namespace

void ArenaLessonsPanel::Hook() { engine::World::Current().scenes().loaded.Connect(&ReopenAfterLesson); }

bool ArenaLessonsPanel::TryShowFromMenu() {
  // TryShow also returns true for a hall that was open already, so the earlier state decides
  // whether the sound plays.
  bool wasOpen = IsOpen(), isOpen = TryShow();
  if (isOpen && !wasOpen) ui::SoundManager::Sfx(&ui::Sounds::windowOpen);
  return isOpen;
}

bool ArenaLessonsPanel::TryShow() {
  Ref<ArenaLessonsConfigSO> config = ArenaLessonsConfigSO::Load();
  if (!config) return Refuse("ArenaLessonsConfig was not found: it belongs in assets/ArenaLessonsConfig.json.");
  if (IsOpen()) return true;
  Ref<engine::Template> window = content::DevicePlatform::Pick(config->panelPrefab, config->panelPrefabMobile);
  // Checked on the prototype before anything is created: a refusal leaves no empty object behind,
  // and the view fetched below is there.
  if (!window || !window->Prototype()->Get<ArenaLessonsView>()) return Refuse("The config has no window template.");

  Object& object = engine::World::Current().Create("~ArenaLessonsPanel");
  object.Add<ArenaLessonsPanel>().Build(config, *engine::Spawn(window, object)->Get<ArenaLessonsView>());
  return true;
}

void ArenaLessonsPanel::Build(Ref<ArenaLessonsConfigSO> config, ArenaLessonsView& view) {
  _instance = *this;
  _view = view;
  std::string justSeenId = std::exchange(ArenaLessonRunner::JustCompletedLessonId, {});
  // The order matters. The banners must hang before SealOf can find a seal, and Stamp must come
  // before the chest's Build, whose first refresh would otherwise show the new lesson's lock open.
  _banners.emplace(view, config).Build(justSeenId);
  _stage.emplace(view, config).Build();
  _info.emplace(view);
  _chest.emplace(view, config).Stamp(justSeenId, _banners->SealOf(justSeenId));
  _chest->Build(*this);

  WhenClicked(view.closeButton, *this, &ArenaLessonsPanel::Close);
  WhenClicked(view.watchButton, *this, &ArenaLessonsPanel::Watch);
  WhileAlive(_banners->clicked, &ArenaLessonsPanel::Select);
  WhileAlive(_stage->chapterSpokenOf, [this](int chapter) { _info->LightChapter(chapter); });
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &ArenaLessonsPanel::WriteAnew);
  Select(FirstSelection(justSeenId));
}

void ArenaLessonsPanel::WriteAnew() {
  _banners->Write();
  _info->Show(_selected);
  _chest->RefreshCoffer();
  _stage->SayAgain();
}

// Any index is accepted and clamped, -1 becoming 0. Locked lessons can be chosen too; Watch is
// what turns them down.
void ArenaLessonsPanel::Select(int index) {
  _selected = std::clamp(index, 0, static_cast<int>(Catalog::All().size()) - 1);
  _info->Show(_selected);
  _banners->Select(_selected);
  _stage->Show(Catalog::All()[_selected].Id);
}

void ArenaLessonsPanel::Close() {
  ui::SoundManager::Sfx(&ui::Sounds::windowClose);
  engine::Destroy(object());
}

void ArenaLessonsPanel::Watch() {
  if (!Catalog::IsUnlocked(_selected)) return;
  Close();
  ArenaLessonRunner::Launch(Catalog::All()[_selected].Id);
}

// An unknown part name gives the whole window.
Object* ArenaLessonsPanel::TutorialRect(std::string_view part) const {
  return (part == "banners" ? _view->bannersZone : part == "coffer" ? _view->coffer : _view->window).Get();
}

void ArenaLessonsPanel::Frame() {
  _stage->Animate();
  _banners->Animate();
  _chest->Animate();
}

}  // namespace features
