/*
 * Drives the bar that shows a turn's phases as they are played, and checks where its labels and
 * spell chips stand, how large they are and when the bar fades. The fixture spawns the bar on a
 * canvas of its own and announces a plan of four phases. Each test then raises phases, spells or
 * the end through the static feed, runs the world for a stretch of time and reads transforms and
 * alphas.
 */
#include "engine/ui/group.h"
#include "match/hud/resolution/resolution_phase_bar.h"
#include "match/orchestration/announcements/turn_announcement_controller.h"
#include "match/orchestration/arena.h"

using namespace match;
using Feed = ResolutionPhaseFeed;

namespace {

struct Playing : Arena {
  Playing() {
    bar = engine::Spawn<ResolutionPhaseBar>("hud/phase_bar", world.Create("Canvas").Add<engine::Canvas>());
    REQUIRE(bar);
    Feed::RaisePlan(std::array<std::string_view, 4>{"moves", "spells_pre", "duel1", "energy"});
  }
  // Null when the track has no such label. The test of the turn's end relies on that to see that
  // the labels are gone and not just faded.
  Object* Label(const std::string& phase) const { return bar->phaseTrack->Find("Phase " + phase); }
  static float X(const Object* part) { return part->transform().AnchoredPosition().x; }
  static float Scale(const Object* part) { return part->transform().LocalScale().x; }

  ResolutionPhaseBar* bar;
};

}  // namespace

TEST_CASE("the phase that is played stands large in the middle, between its neighbours") {
  Playing turn;
  turn.Run(0.05f);
  // Before a phase is played, even the first one waits to the right of the middle.
  CHECK(turn.X(turn.Label("moves")) > 0);
  Feed::RaisePhase("spells_pre", {});
  Feed::RaisePhase("revive", {});  // not of this turn
  turn.Run(1.5f);
  CHECK(turn.X(turn.Label("spells_pre")) == 0);
  CHECK(turn.Scale(turn.Label("spells_pre")) == 1);
  CHECK(turn.X(turn.Label("moves")) < 0);
  CHECK(turn.Scale(turn.Label("duel1")) == doctest::Approx(0.6));
  // Two places after the phase that is played, a label is switched off; the direct neighbours stay
  // at 0.6 of the size.
  CHECK_FALSE(turn.Label("energy")->IsActive());
}

TEST_CASE("spells that are played together are enlarged around the middle") {
  Playing turn;
  const ResolutionSpellChip spells[] = {{.Key = 4}, {.Key = 5}, {.Key = 9}, {.Key = 1'000'000}};
  Feed::RaisePhase("spells_pre", spells);
  // Keys 5 and 1'000'000 are the chips at index 1 and 3, so the middle of the group is index 2,
  // which lands at X 0 although it isn't played itself. Key 77 belongs to no chip and must change
  // nothing.
  Feed::RaiseSpells(std::array{5, 1'000'000, 77});
  turn.Run(1.5f);
  std::vector<engine::Group*> chips = turn.bar->spellTrack->AllInChildren<engine::Group>();
  REQUIRE(chips.size() == 4);
  CHECK(turn.X(&chips[2]->object()) == 0);
  CHECK(turn.Scale(&chips[2]->object()) == doctest::Approx(0.85));
  CHECK(turn.Scale(&chips[3]->object()) == doctest::Approx(1.15));
  CHECK(chips[1]->alpha == 1);
  CHECK(chips[0]->alpha == doctest::Approx(0.3));
}

TEST_CASE("the phase bar goes with the end of the turn, or when nothing is played any more") {
  Playing turn;
  // While IsResolving holds, 7 seconds without a new phase don't hide the bar. Doctest runs the
  // body once for each subcase, so each ending starts from a fresh bar.
  turn.game->IsResolving = true;
  turn.Run(7);
  CHECK(turn.bar->group->alpha == 1);
  SUBCASE("the end") { Feed::RaiseEnded(); }
  SUBCASE("silence") { turn.game->IsResolving = false; }
  SUBCASE("an empty turn") { Feed::RaisePlan({}); }
  turn.Run(0.35f);
  CHECK(turn.bar->group->alpha == 0);
  CHECK_FALSE(turn.Label("moves"));
}

TEST_CASE("the phase bar shows once the banner in its place is gone") {
  Playing turn;
  engine::Spawn<TurnAnnouncementController>("hud/banner", turn.bar->object().Parent())->ShowResolution();
  turn.Run(2.4f);
  // The banner has let go by now, but the bar still has its fade to do, hence alpha 0 here and 1
  // after another 0.7 s.
  CHECK(!TurnAnnouncementController::IsHolding());
  CHECK(turn.bar->group->alpha == 0);
  turn.Run(0.7f);
  CHECK(turn.bar->group->alpha == 1);
}
