/*
 * Opens the match end screen in a simulated seat, moves time forward by hand and checks what can
 * be seen and heard at chosen moments. AtEnd brings recorder, match type and profile into a known
 * state; its Show passes a request to MatchEndScreen and wraps the root object for reading.
 * Rewards travel apart from the request, through SetRewards or SetTDRewards. The last test drives
 * a smaller rewards display through the economy channel instead.
 */
#include "core/report/match_report_recorder.h"
#include "match/end/kill_the_king/match_end_ktk_view.h"
#include "match/end/match_end_screen.h"
#include "match/end/window_parts.h"
#include "net/account/player_profile.h"
#include "net/economy/economy_channel.h"
#include "ui/identity/reward_screen.h"

using namespace match;
using enum GameOverResult;

namespace {

struct AtEnd : Seat {
  AtEnd() {
    // The recorder is reached through its type, not through the seat, so a report noted by an
    // earlier test could otherwise still be offered here.
    core::MatchReportRecorder::Clear();
    GoOnline();
    State().MatchType = core::MatchType::Ranked;
    HasLevel(8, 60, 200);
  }
  void HasLevel(int level, int xp, int need) {
    net::PlayerProfile::Values& profile = server.network->profile.Edit();
    profile.Level = level;
    profile.Xp = xp;
    profile.XpForNextLevel = need;
  }
  WindowParts Show(EndRequest request) {
    REQUIRE(MatchEndScreen::Show(std::move(request)));
    return {MatchEndScreen::RootObject()};
  }
  WindowParts ShowDuel() { return Show({.outcome = Victory, .rewardsExpected = true}); }
};

// The campaign stands at 18 stars, two short of the milestone at 20: two new stars reach it, one
// does not.
KtkEnd Puzzle(int stars, int bestBefore) {
  const ui::ChestArt& chest = *ui::RewardScreenSO::Load()->ArtFor("");
  return {.starsNow = stars,
          .bestBefore = bestBefore,
          .totalBefore = 18,
          .totalMax = 90,
          .prevMilestone = 10,
          .nextMilestone = 20,
          .chestClosed = chest.Closed(),
          .chestOpened = chest.Opened(),
          .captionReaching = "reaching",
          .captionReached = "reached",
          .captionRemaining = "remaining",
          .left = {{.label = "list", .isList = true}},
          .main = {{.label = "next"}}};
}

}  // namespace

TEST_CASE("every outcome has its crest and colours, and the buttons come last") {
  const std::pair<GameOverResult, std::string> outcomes[] = {{Victory, "victory"}, {Defeat, "defeat"}, {Draw, "draw"}};
  AtEnd seat;
  for (const auto& [outcome, name] : outcomes) {
    WindowParts screen = seat.Show({.outcome = outcome, .resultText = name});
    auto& crest = *screen.At("resultSkeleton").Get<engine::SkeletonGraphic>();
    CHECK(crest.Animation() == name + "_main start");
    CHECK(screen.Reads("resultText") == name);
    Color plate = screen.At("questsRoot").Get<engine::Graphic>()->color;
    CHECK(plate == MatchEndScreen::Config()->ThemeFor(outcome).dark);
    CHECK_FALSE(screen.Shows("rewardsRoot"));
    seat.Run(1.8f);
    CHECK_FALSE(engine::GroupOf(screen.At("buttons")).blocksPointer);
    CHECK_FALSE(MatchEndScreen::IntroDone());
    seat.Run(1.4f);
    CHECK((MatchEndScreen::IntroDone() && screen.Opacity("buttons") == 1));
    CHECK(crest.Animation() == name + "_main idle");
  }
}

TEST_CASE("rewards end up on cards and bar, whenever they come") {
  AtEnd seat;
  // A negative value means that the rewards are set before the screen opens; the others are
  // seconds after the opening. The final texts must be the same for all of them.
  for (float late : {-1.0f, 0.3f, 1.0f, 2.2f, 4.0f}) {
    CAPTURE(late);
    const MatchRewards rewards{true, 120, 18, 1218, 40};
    if (late < 0) MatchEndScreen::SetRewards(rewards);
    WindowParts screen = seat.ShowDuel();
    if (late > 0) seat.Run(late);
    if (late > 0.7f) CHECK(screen.Reads("rewardsRoot") == "EXPÉRIENCE | ... | OR | ... | ELO | CLASSÉ 1V1");
    MatchEndScreen::SetRewards(rewards);
    // Rewards up to 2.2 s are checked 4.3 s after the opening, for example 2.2 + 2.1. Those at 4 s
    // get 1.2 s of their own, as 4.3 - 4 would leave only 0.3 s to show them.
    seat.Run(late > 3 ? 1.2f : 4.3f - std::max(late, 0.0f));
    CHECK(screen.Reads("rewardsRoot") == "EXPÉRIENCE | +40 | OR | +120 | ELO | +18 | 1218");
    CHECK(screen.Reads("levelRoot") == "NIVEAU SUIVANT | 60 / 200 XP | 8");
    CHECK(screen.Filled("xpFill") == doctest::Approx(0.3));
    std::string sounds = seat.Sounds();
    // Rewards that come at 1 s or later replace the "..." without the ticking count, while the XP
    // bar still fills with its sound.
    CHECK((sounds.find("endCountTick") != std::string::npos) == (late < 0.7f));
    CHECK(sounds.find("endXpFill") != std::string::npos);
    MatchEndScreen::Hide();
  }
}

TEST_CASE("a gained level fills the bar to its end first") {
  AtEnd seat;
  // The profile already holds the state after the match, so the bar's start is worked out
  // backwards: of the 110 XP, 60 lie in level 8 and 50 completed level 7. Measured against 200,
  // that is 1 - 50 / 200 = 0.75.
  MatchEndScreen::SetRewards({.has = true, .eloDelta = -12, .xp = 110});
  seat.State().MatchType = core::MatchType::Friendly;
  WindowParts screen = seat.ShowDuel();
  seat.Run(1.8f);
  CHECK(screen.Reads("levelNumberText") == "7");
  CHECK(screen.Filled("xpFill") == doctest::Approx(0.75));
  CHECK(seat.TimesHeard("endLevelUp") == 0);
  seat.Run(1.9f);
  CHECK(seat.TimesHeard("endLevelUp") == 1);
  CHECK(screen.Reads("levelNumberText") == "8");
  CHECK(screen.Filled("xpFill") == doctest::Approx(0.3));
  CHECK(screen.Reads("eloCard") == "ELO | PARTIE AMICALE");
}

TEST_CASE("the report is offered only of the match that has ended") {
  AtEnd seat;
  auto isOffered = [&] { return seat.Show({.onReport = [] {}}).Shows("reportButton"); };
  CHECK_FALSE(isOffered());
  seat.game->gameMode = GameMode::Solo;
  seat.PlayTurn();
  CHECK(isOffered());
  // The turn played above was recorded under the former GameId, so changing the id is enough to
  // withdraw the offer.
  seat.State().GameId = "given up before its first turn";
  CHECK_FALSE(isOffered());
}

TEST_CASE("a won level shows what it unlocked and earned, a lost one what was missing") {
  AtEnd seat;
  auto nothing = [] {};
  // Difficulties count from 0, so 1 is HARDCORE. Winning it with 0 as the best before unlocks the
  // next one, ENFER, whose name the tag follows.
  WindowParts screen = seat.Show({.td = {{.showDifficulties = true,
                                          .difficulty = 1,
                                          .maxBefore = 0,
                                          .chests = 3,
                                          .primaryLabel = "next",
                                          .secondaryLabel = "menu",
                                          .onPrimary = nothing,
                                          .onSecondary = nothing}}});
  CHECK(screen.Reads("difficultiesRow") == "NORMAL | HARDCORE | ENFER | débloqué | IMPOSSIBLE");
  CHECK(screen.Reads("buttons") == "menu | next");
  // Zero rewards leave the cards hidden, and a later call with gold still brings them up. The
  // chests come from the request, not from this call.
  MatchEndScreen::SetTDRewards(0, 0);
  CHECK_FALSE(screen.Shows("rewardsRoot"));
  seat.Run(1);
  MatchEndScreen::SetTDRewards(50, 0);
  seat.Run(2.2f);
  CHECK(screen.Reads("rewardsRoot") == "OR | +50 | COFFRE | ×3");

  // Shown again without Hide, so the difficulty row and the primary button of the won level have
  // to go by themselves. The bar stands at 3 / 12 = 0.25.
  seat.Show(
      {.td = {{.showObjective = true, .survived = 3, .target = 12, .secondaryLabel = "menu", .onSecondary = nothing}}});
  CHECK(screen.Reads("objectiveRoot") == "3 / 12");
  CHECK(screen.Filled("progressFill") == 0.25f);
  CHECK(screen.Reads("buttons") == "menu");
  CHECK_FALSE(screen.Shows("difficultiesRow"));
}

TEST_CASE("only new stars count for the campaign, and the one that reaches the milestone opens its chest") {
  // Only what exceeds the earlier best is added: 3 over 0 takes 18 to 21, 2 over 1 gives 19, and 2
  // after 3 adds nothing. In that third case the star won before but not now stays faintly visible
  // at 0.26. The record sound needs an earlier best above zero that is beaten, as in the second
  // case.
  const struct {
    int stars, before;
    float buttonsAt;
    std::string count, caption;
    std::array<float, 3> opacities;
    bool isRecord = false;
  } ends[] = {{3, 0, 5.44f, "21", "reached", {1, 1, 1}},
              {2, 1, 4.2f, "19", "remaining", {1, 1, 0}, true},
              {2, 3, 3.6f, "18", "remaining", {1, 1, 0.26f}},
              {0, 0, 3.6f, "18", "remaining", {0, 0, 0}}};
  AtEnd seat;
  for (const auto& end : ends) {
    CAPTURE(end.buttonsAt);
    WindowParts screen = seat.Show({.ktk = Puzzle(end.stars, end.before)});
    auto& view = *screen.root->InChildren<MatchEndKtkView>();
    CHECK(view.ButtonsAt() == doctest::Approx(end.buttonsAt));
    seat.Run(end.buttonsAt + 1);
    CHECK(screen.Reads("countText") == end.count);
    CHECK(screen.Reads("campaignRoot/captionText") == end.caption);
    CHECK(view.listBadge->Count() == (end.caption == "reached"));
    CHECK(view.listBadge->object().IsInside(screen.At("reportButton")));
    CHECK(seat.TimesHeard("puzzleNewRecord") == end.isRecord);
    for (std::size_t i = 0; i < 3; ++i) CHECK(engine::GroupOf(*view.slots[i]->star).alpha == end.opacities[i]);
  }
}

TEST_CASE("a puzzle's end leaves nothing behind on the next one") {
  AtEnd seat;
  KtkEnd puzzle = Puzzle(3, 0);
  puzzle.main->locked = true;
  puzzle.left->onClick = &MatchEndScreen::Hide;
  WindowParts screen = seat.Show({.ktk = puzzle});
  CHECK_FALSE(screen.At("lobbyButton/press").Get<engine::Button>()->isInteractable);
  seat.Run(3.7f);  // in the first slam
  screen.Press("reportButton");
  REQUIRE_FALSE(MatchEndScreen::IsOpen());

  // The root object of the first Show is read again after the second, because the window is
  // reused. What the interrupted effects moved or switched on, and the locked button, must
  // therefore be reset.
  seat.ShowDuel();
  CHECK(screen.At("content").transform().AnchoredPosition() == Vec2());
  CHECK(screen.At("lobbyButton").transform().AnchoredPosition() == Vec2());
  CHECK(screen.At("lobbyButton/press").Get<engine::Button>()->isInteractable);
  CHECK(std::ranges::none_of(screen.At("fxLayer").Children(), &Object::IsActiveSelf));
}

TEST_CASE("the plain display lists what the server pays for a match") {
  Seat seat;
  WindowParts display{engine::Spawn("match/end/rewards_display", seat.canvas)};
  CHECK_FALSE(display.Shows("rewardsPanel"));
  net::EconomyChannel& economy = seat.server.network->economy;
  economy.OnMatchRewards.Raise(30, -15, 985, {{.displayName = "Trois duels"}});
  // XP with the reason "quest" is not listed, while "match" XP is. New match rewards replace the
  // former lines, and an ELO change of 0 gets no line.
  economy.OnXpGained.Raise(7, "quest");
  CHECK(display.Reads("rewardsPanel") == "+30 Gold | ELO: -15 (985) | Quete terminee : Trois duels");
  economy.OnMatchRewards.Raise(10, 0, 985, {});
  economy.OnXpGained.Raise(40, "match");
  CHECK(display.Reads("rewardsPanel") == "+10 Gold | +40 XP");
}
