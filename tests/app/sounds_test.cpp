/*
 * Plays through quests, chests, puzzles, sprints, lessons and a duel while noting how long each
 * sound was heard before it fell silent. The fixture keeps, by clip name, the shortest hearing, so
 * one cut-off playing is enough to show. The first test judges these notes after a tour of the
 * game; the second also asks what is playing at the moment, as a sound enters the notes only when
 * it ends.
 */
#include "app/between_modes.h"
#include "engine/sound/audio_clip.h"
#include "engine/sound/audio_source.h"
#include "features/puzzles/play/puzzle_lists.h"
#include "features/shop/chests/chest_opening_popup.h"
#include "match/hud/game_hud.h"
#include "menu/shell/destinations.h"
#include "net/account/player_profile.h"
#include "ui/pips/notification_pip.h"
#include "ui/sound/sound_manager.h"

using namespace features;
using ui::SoundManager;

namespace {

// Notes how much is heard of every sound.
struct Listener : BetweenModes {
  struct Sound {
    float length = 0, least = 0;  // seconds
    int times = 0;
    // A twentieth of a second may be missing: a clip of 1.00 s is whole if more than 0.95 s was
    // heard.
    bool IsWhole() const { return least > length - 0.05f; }
  };

  Listener() {
    _listening = world().System<engine::SoundSystem>().OnSilent.Connect([this](engine::AudioClip& clip, float heard) {
      // The first hearing makes the entry, with least set to the full length so that the minimum
      // below can only lower it. Later ones find the entry and leave its length alone.
      Sound& sound = sounds.try_emplace(std::string(clip.Name()), Sound{clip.Length(), clip.Length()}).first->second;
      sound.least = std::min(sound.least, heard);
      ++sound.times;
    });
  }
  // The handler holds this, so it must be gone before the notes are.
  ~Listener() { _listening.Disconnect(); }

  std::string List() const {
    std::string lines = "heard of each sound, at least:";
    for (const auto& [name, sound] : sounds)
      lines += base::Format("\n{0:F2} of {1:F2} s  {2}{3}", sound.least, sound.length, name,
                            sound.times > 1 ? base::Format(", {0} times", sound.times) : "");
    return lines;
  }

  bool Sounds(std::string_view name) {
    return std::ranges::any_of(world().All<engine::AudioSource>(), [&](engine::AudioSource* source) {
      return source->IsPlaying() && source->clip && source->clip->Name() == name;
    });
  }

  static std::string Music() {
    SoundManager& manager = SoundManager::Instance();
    auto entry = manager.CurrentMusic();
    // Whatever plays and is not the menu's entry counts as the match's music.
    return !entry ? "none" : entry == &manager.menuMusic ? "menu" : "match";
  }

  void ClaimQuests() {
    standIn.Command("quest Ann PLAY_GAMES 2");
    standIn.Command("quest Ann WIN_GAMES 1");
    Run(0.2);
    world().FindObject("QuestToasts")->ClearChildren();
    menu::Destinations::Open(menu::Destination::Quests);
    Do("wait 3; click claimAllButton");
  }
  void GetChest() {
    standIn.Command("grant Ann chest common");
    RunUntil(&ChestOpeningPopup::IsShowing);
  }
  void OpenChest(const std::function<void()>& look = [] {}) {
    Do("wait 0.5; click Chest");
    // The look comes before each key press, while the popup is still showing, and not after it has
    // closed.
    for (; ChestOpeningPopup::IsShowing(); Do("wait 1; key Space")) look();
  }
  void PlayPuzzles() {
    PlayPuzzleList(*content::Get().FindPuzzleList("tutos"), 0);
    WaitForBoard();
    Do("click inGameRestartButton; wait 1");
    Solve();
    RunUntil([&] { return IsActive("navNextButton"); });
    Do("click navNextButton; wait 2");
    Leave();
  }
  void PlaySprints() {
    match::PuzzleSprint& sprint = Match().sprint();
    Sprint();
    CHECK(Music() == "match");
    Do("click Réessayer le puzzle; wait 1");
    Solve();
    RunUntil([&] { return sprint.SprintScore() == 1 && IsPlanning(); });
    // Puts the end one second ahead of the time already played, rather than waiting out the whole
    // sprint. The full duration is set again before goButton starts the next one.
    sprint.duration = sprint.SprintElapsedSeconds() + 1;
    RunUntil([&] { return !sprint.IsSprintMode(); });
    sprint.duration = 300;
    CHECK(Music() == "menu");
    Do("wait 3; click goButton; wait 2");
    CHECK(Music() == "match");
    Leave();
  }
  void TestOwnPuzzle() {
    TestPlay();
    Run(1);
    Leave();
  }
  void ReadLesson() {
    Lesson();
    RunUntil([] { return ArenaLessonRunner::Instance()->IsWaiting(); });
    Leave();
  }
  void GiveUpDuel() {
    Duel();
    RunUntil([&] { return IsPlanning(); });
    network().match.ForfeitGame();
    RunUntil(&match::GameHUD::EndScreenShown);
    // The end screen comes up in silence, and the menu's music is back 4.5 s later.
    CHECK(Music() == "none");
    Run(4.5);
    CHECK(Music() == "menu");
    Leave();
  }

  std::map<std::string, Sound> sounds;

 private:
  base::Connection _listening;
};

}  // namespace

TEST_CASE_FIXTURE(Listener, "what begins is heard to its end, in all that players do") {
  ClaimQuests();
  Do("wait 3; key Escape; wait 0.5");
  GetChest();
  OpenChest();
  PlayPuzzles();
  PlaySprints();
  TestOwnPuzzle();
  ReadLesson();
  GiveUpDuel();
  Run(3);
  INFO(List());
  for (std::string name : {"sceneTransition", "puzzleRetry", "puzzleNext", "sprintGo", "sprintRetry", "sprintSuccess",
                           "editorTest", "lessonChapter", "deathKing"}) {
    CAPTURE(name);
    // This has to stop the test: sounds[name] would otherwise add an empty Sound, whose 0 > 0 -
    // 0.05 passes as whole.
    REQUIRE(sounds.contains(name));
    CHECK(sounds[name].IsWhole());
  }
  // Sounds not named above may be cut short, but not before half a second.
  for (const auto& [name, sound] : sounds) {
    CAPTURE(name);
    CHECK((sound.IsWhole() || sound.least >= 0.5f));
  }
}

TEST_CASE_FIXTURE(Listener, "gold rings when the player sees it, not when the server tells of it") {
  // A sound that is still playing is not in the notes yet, so both places are asked.
  auto hasRung = [&](const char* name) { return sounds.contains(name) || Sounds(name); };
  Run(ui::NotificationPip::QuietSeconds);
  ClaimQuests();
  RunUntil([&] { return Sounds("currencyGain"); });
  CHECK(hasRung("questRewardFly"));
  Do("wait 3; key Escape; wait 0.5");

  int gold = network().profile.Cached().Gold, waiting = 9;
  // Each call publishes a higher count, first 10 and then 11, so that there is something new to
  // ring for.
  auto addWaiting = [&] {
    ui::PipCounts::Publish(ui::PipSource::ClaimableQuests, ++waiting);
    Run(0.5);
  };
  // Forgets what the quests rang, or hasRung would find currencyGain at once.
  sounds.clear();
  GetChest();
  addWaiting();
  // The count has just risen and the chest is granted, yet both sounds must hold back as long as
  // the popup shows. They may ring after it, which the last check asks for.
  OpenChest([&] { CHECK_FALSE((hasRung("currencyGain") || hasRung("notificationPip"))); });
  CHECK(network().profile.Cached().Gold > gold);
  addWaiting();
  CHECK((hasRung("currencyGain") && hasRung("notificationPip")));
}
