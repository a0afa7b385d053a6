// Turns with every kind of event: those that demonstrate the spells, and some more.

#include "base/files.h"
#include "base/log.h"
#include "core/preview/spell_preview_scenarios.h"
#include "match/playback/theatre.h"

namespace {

using namespace core;

struct Scene {
  std::string title;
  match::RecordedTurn turn;
};

const std::vector<Scene>& AllTurns() {
  static const std::vector<Scene> all = [] {
    std::vector<SpellPreviewScenarios::Fault> faults;
    static const SpellPreviewScenarios more(*base::ReadFile("tests/match/playback/turns.txt"), faults);
    for (const auto& fault : faults) FAIL(fault.line, ": ", fault.problem);
    std::vector<Scene> turns;
    for (const SpellPreviewScenarios* scenes : {&std::as_const(content::Get()).demonstrations, &more})
      for (const SpellPreviewScenario* scene : scenes->All()) {
        int number = 0;
        for (match::RecordedTurn& turn : match::TurnsOf(*scene))
          turns.push_back({scene->Title + ", turn " + std::to_string(++number), std::move(turn)});
      }
    return turns;
  }();
  return all;
}

}  // namespace

TEST_CASE("a played turn leaves the board as the rules do") {
  base::LogCapture silence;
  Theatre theatre;
  for (const Scene& scene : AllTurns()) {
    CAPTURE(scene.title);
    theatre.Show(scene.turn);
    theatre.Play();
    CHECK(theatre.RunToEnd() < 60);
    CHECK(theatre.DifferencesFrom(scene.turn.Result->NewState) == "");
  }
}

TEST_CASE("a turn may begin anywhere, be cancelled or stopped, and leaves nothing behind") {
  base::LogCapture silence;
  Theatre theatre;
  for (const Scene& scene : AllTurns()) {
    theatre.Show(scene.turn);
    theatre.Play();
    float length = theatre.RunToEnd();
    const GameState& after = scene.turn.Result->NewState;
    theatre.player->StopAllAnimations();
    theatre.board->RenderBoard(after, true);
    theatre.Run(1);
    std::size_t objects = theatre.ObjectCount();

    for (float moment = 0; moment < length; moment += length / 4) {
      for (const char* ending : {"skipped", "cancelled", "stopped"}) {
        std::string way = ending;
        CAPTURE(scene.title);
        CAPTURE(way);
        CAPTURE(moment);
        theatre.Show(scene.turn);
        theatre.Play(way == "skipped" ? moment : 0);
        if (way != "skipped") theatre.Run(moment);
        if (way == "cancelled") theatre.player->RequestCancel();
        if (way == "stopped") theatre.player->StopAllAnimations();
        if (way == "stopped") CHECK_FALSE(theatre.playing.IsRunning());
        CHECK(theatre.RunToEnd() <= length + 1);
        theatre.player->StopAllAnimations();
        theatre.board->RenderBoard(after, true);
        theatre.Run(1);
        CHECK(theatre.DifferencesFrom(after) == "");
        CHECK(theatre.ObjectCount() == objects);
        CHECK(engine::TimeScale() == 1);
      }
    }
  }
}
