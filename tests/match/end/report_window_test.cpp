/*
 * Checks how a recorded match is told afterwards: in captions, in the choice of the best champion,
 * in team rows and graph, and in the window that replays it. SmallMatch builds the report by hand
 * and AsAnn gives the viewer's side; ReportStory turns the two into captions, which Plain strips
 * of markup before they are compared. The last test hands the same pair to MatchReportPanel.
 */
#include <regex>

#include "match/end/report/match_report_board.h"
#include "match/end/report/match_report_panel.h"
#include "match/end/report/match_report_team.h"
#include "match/end/report/momentum_graph.h"
#include "match/end/window_parts.h"

using namespace match;
using enum core::MatchMomentKind;

namespace {

// On 5 by 5 tiles Ann begins above. In turn 2 her Wakz takes Bob's Shark; in turn 3 nothing happens.
core::MatchReport SmallMatch() {
  core::MatchReport report{.Map = core::MapDefinition(5, 5), .PlayerIds = {"ann", "bob"}, .DurationSeconds = 125.4f};
  // Snapshot 0 is the setup, so four snapshots make three turns. Wakz walks from (2, 4) to (2, 1);
  // Shark stands on (1, 0) up to snapshot 1 and is dead afterwards, with (-1, -1) as its place.
  for (int turn = 0; turn < 4; ++turn) {
    core::MatchTurnSnapshot& snapshot = report.Snapshots.emplace_back();
    snapshot.Turn = turn;
    snapshot.Energy["ann"] = 10 + turn;
    snapshot.Pawns = {{"ann_wakz_0", "wakz_0", "ann", 1, true, 2, 4 - turn},
                      {"bob_shark_0", "shark_0", "bob", 1, turn < 2, turn < 2 ? 1 : -1, turn < 2 ? 0 : -1}};
  }
  report.Moments = {{2, Evolve, "ann_wakz_0", "wakz_0", "ann", {}, {}, {}, {}, 3},
                    {2, Kill, "ann_wakz_0", "wakz_0", "ann", "bob_shark_0", "shark_0", "bob", "duel"}};
  report.Champions = {
      {.PawnId = "ann_wakz_0", .Template = "wakz_0", .PlayerId = "ann", .Kills = 1, .Energy = 4},
      {.PawnId = "bob_shark_0", .Template = "shark_0", .PlayerId = "bob", .Alive = false, .Deaths = 2, .Revived = 1}};
  return report;
}

ReportContext AsAnn() { return {.me = "ann", .them = "bob", .mePlayer = {"Ann"}, .themPlayer = {"Bob"}}; }
std::string Plain(const std::string& rich) {
  return WithPlainSpaces(std::regex_replace(rich, std::regex("<.*?>"), ""));
}

}  // namespace

TEST_CASE("a caption tells two moments of its turn: a fallen king, then the other deaths") {
  InFrench french;
  core::MatchReport report = SmallMatch();
  // The story is built anew at each call, so moments pushed into the report further down count at
  // once.
  auto caption = [&](int index) {
    return Plain(ReportStory(report, AsAnn(), *MatchEndScreenSO::Load()).Caption(index));
  };
  CHECK(caption(0) == "Mise en place · Ann en bas");
  CHECK(caption(2) == "TOUR 2 · Wakz élimine Shark (duel) · Wakz passe niveau 3");
  CHECK(caption(3) == "TOUR 3 · déplacements et sorts, personne ne tombe");

  // The pet's kill is credited to its noted owner, with the pet's name in place of the cause. Turn
  // 2 now holds four moments: two are told and only one more is counted as +1, since the bare
  // Evolve to level 2 is left out.
  report.NotedOwners["ann_pet"] = "ann_wakz_0";
  report.Moments.push_back({2, Kill, "ann_pet", "pet", "ann", "bob_king", "king", "bob", "duel"});
  report.Moments.push_back({.Turn = 2, .Kind = Evolve, .Level = 2});
  CHECK(caption(2) == "TOUR 2 · Wakz élimine le roi (pet) · Wakz élimine Shark (duel) · +1");

  Name shadow = "ann_tioo_0_shadow_3_0", shape = "tioo_0_shadow_3_0";
  report.Moments.push_back({3, Summon, "ann_tioo_0", "tioo_0", "ann", shadow, shape, "ann"});
  report.Moments.push_back({3, Death, {}, {}, {}, shadow, shape, "ann", "aura"});  // it goes with its caster
  CHECK(caption(3) == "TOUR 3 · déplacements et sorts, personne ne tombe");
  report.Moments.push_back({3, Kill, "bob_shark_0", "shark_0", "bob", shadow, shape, "ann", "duel"});
  CHECK(caption(3) == "TOUR 3 · Shark élimine l'ombre de Tioo (duel)");

  ReportContext tied = AsAnn();
  tied.ending = "Les deux rois sont tombés.";
  // When a king dies in this last turn, the given ending is told instead, and it also displaces
  // the kill of the shadow.
  report.Moments.push_back({.Turn = 3, .Kind = Death, .TargetTemplate = "king", .TargetPlayerId = "bob"});
  CHECK(Plain(ReportStory(report, tied, *MatchEndScreenSO::Load()).Caption(3)) ==
        "TOUR 3 · Les deux rois sont tombés.");
}

TEST_CASE("the crown goes to the first of the best champions, never to a king") {
  ReportStory::Rows rows = {{.IsKing = true, .Kills = 3}, {}, {}};
  CHECK_FALSE(ReportStory::Mvp(rows));
  rows[1].Energy = 10;
  rows[2].DuelsWon = 1;
  CHECK(ReportStory::Mvp(rows) == &rows[1]);
  rows[2].Spells = 1;
  CHECK(ReportStory::Mvp(rows) == &rows[2]);
}

TEST_CASE("a player's line leaves out what is not known") {
  InFrench french;
  CHECK(ReportStory::PlayerLine({}) == "");
  CHECK(ReportStory::PlayerLine({.level = 4, .elo = 100, .eloAfter = 100}) == "Niveau 4 · ELO 100");
  CHECK(ReportStory::PlayerLine({.elo = 100, .eloAfter = 88}) == "ELO 88 (-12)");
}

TEST_CASE("rows first move closer, then scroll") {
  using Fit = MatchReportTeam::Fit;
  MatchReportTeam team;
  CHECK(team.FitRows(752, 5) == Fit{100, 10});
  CHECK(team.FitRows(0, 8) == Fit{85, 10});
  // Nine rows of 80 with eight gaps of 4 take exactly 752. Ten of them would need 836, so the list
  // scrolls and returns to a roomier 90 and 10.
  CHECK(team.FitRows(752, 9) == Fit{80, 4});
  CHECK(team.FitRows(752, 10) == Fit{90, 10, true});
}

TEST_CASE("the graph scales to its values, stacks its marks and finds the turn under a point") {
  engine::World world;
  auto& graph = world.Create("Graph").Add<MomentumGraph>();
  graph.transform().SetSize({254, 242});  // a plot of 200 by 200
  CHECK(graph.TurnAt({}) == -1);
  for (auto [largest, scale] : {std::pair{1.0f, 2}, {-5.0f, 6}, {9.0f, 10}}) {
    graph.SetData({0, largest}, {});
    CHECK(graph.maxAbs == scale);
  }

  // Three turns over a width of 200 lie 100 apart. In turn 0 the second mark stacks 12 above the
  // first; at the peak in turn 1 the two stand side by side, at 100 + 13 and 100 - 13. The mark of
  // turn 3 is dropped, as the values end with turn 2.
  graph.SetData({0, 20, 0}, {{0, true}, {0, true}, {0, false, true}, {1, true}, {1, true}, {3, true}});
  std::vector<Vec2> places;
  for (const auto& mark : graph.PlaceMarks()) places.push_back(mark.place - Vec2{graph.XOf(0), graph.YOf(0)});
  CHECK(places == std::vector<Vec2>{{0, 16}, {0, 28}, {0, -18}, {113, 106}, {87, 106}});
  // Points outside the plot go to the nearest turn, and halves go to the even one: 50 / 100 gives
  // 0, 150 / 100 gives 2.
  for (auto [x, turn] : {std::pair{-30.0f, 0}, {50.0f, 0}, {150.0f, 2}, {400.0f, 2}})
    CHECK(graph.TurnAt({graph.XOf(0) + x, 0}) == turn);
}

TEST_CASE("the window opens on the last board, and plays the match again in real time") {
  Seat seat;
  REQUIRE(MatchReportPanel::Show(SmallMatch(), AsAnn()));
  MatchReportView& view = *MatchReportPanel::OpenView();
  WindowParts window{&view.object()};
  CHECK(window.Reads("resultSubText") == "3 tours · 2 min 05 · énergie 13 · 0");
  CHECK(window.Reads("leftTeam") == "Wakz | Niveau 1 | 1 | 0 | 4");
  CHECK(window.Reads("rightTeam") == "Shark | Niveau 1 · ressuscité | 0 | 2 | 0");
  CHECK((window.Shows("leftTeam/crown") && !window.Shows("rightTeam/crown")));

  auto placeOf = [&](Object& part) { return part.transform().AnchoredPosition(); };
  // With game time stopped, the replay can only advance if it runs on real time.
  engine::SetTimeScale(0);
  window.Press("playButton");
  Object& wakz = window.At("tokensRoot/ann_wakz_0");
  CHECK(placeOf(wakz).y < 0);  // the board is turned, not mirrored
  CHECK(view.board->TileCenter({0, 0}).x > 0);
  CHECK(window.Reads("playButton") == "PAUSE");
  // Wakz is now between its tiles of turns 1 and 2. The skull lies where Shark stood in snapshot
  // 1, because snapshot 2 no longer gives it a place on the board.
  seat.Run(2.3f);
  CHECK(placeOf(wakz).y > view.board->TileCenter({2, 3}).y);
  CHECK(placeOf(wakz).y < view.board->TileCenter({2, 2}).y);
  CHECK_FALSE(window.Shows("tokensRoot/bob_shark_0"));
  REQUIRE(window.At("skullsRoot").ChildCount() == 1);
  CHECK(placeOf(*window.At("skullsRoot").Child(0)) == view.board->TileCenter({1, 0}));
  seat.Run(2);
  CHECK((view.Turn() == 3 && window.At("skullsRoot").ChildCount() == 0));
  CHECK(window.Reads("playButton") == "LECTURE");
}
