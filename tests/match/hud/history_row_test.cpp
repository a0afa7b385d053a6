/*
 * Spawns the history's rows and turn header in a world without a running match and checks which
 * texts and parts a player would see. Sheet extends ToldTurn: a test tells events, ShowLine hands
 * the first resulting line to a freshly spawned row, and Texts and Visible then read the object
 * spawned last. ShowLine also empties the turn, so one Sheet serves a whole table of cases.
 */
#include "match/hud/resolution/history_row.h"

#include "match/hud/resolution/history_section.h"
#include "match/hud/told_turn.h"

using namespace core;
using namespace match;

namespace {

struct Sheet : ToldTurn {
  // Puts the named object on a canvas of its own and makes it the one that Texts and Visible read.
  // Earlier objects are not removed here; they are just no longer looked at. The view has to sit
  // on the spawned object itself, since the result of Get is dereferenced at once.
  template <class View>
  View& Spawn(const std::string& name) {
    shown = engine::Spawn("hud/history/" + name, world.Create("Canvas").Add<engine::Canvas>());
    REQUIRE(shown);
    return *shown->Get<View>();
  }
  // The events told so far must give at least one line, and lines after the first are not shown.
  // The viewer is p1 throughout.
  void ShowLine(const std::string& row, int boardHeight = 10) {
    Spawn<HistoryRow>(row).Show(Lines().at(0), {look, "p1", boardHeight, {}});
    // Without this the next case would still find the line of the previous one at the front.
    Result.Events.clear();
  }
  std::string Texts() const { return base::Join(shown->AllInChildren<engine::Text>(), " ", &engine::Text::text); }
  // Keeps the names in the order in which they were passed, so the expected strings have to list
  // the parts in that order.
  std::string Visible(std::initializer_list<const char*> names) const {
    std::vector<std::string> visible(names.begin(), names.end());
    std::erase_if(visible, [this](const std::string& name) { return !IsActive(shown->FindDeep(name)); });
    return base::Join(visible, " ");
  }

  engine::World world;
  HistoryLook look;
  // Points into the world and owns nothing; it is null until the first Spawn.
  Object* shown = nullptr;
};

}  // namespace

TEST_CASE("a spell's row shows three targets, or two and how many more") {
  // A fourth target costs a slot: the button takes the place of AffectedPawn2, so two targets stay
  // and the rest is counted, 4 - 2 = 2 and 7 - 2 = 5. A spell without targets has no stamp text
  // either.
  const std::tuple<int, std::string, std::string> cases[] = {{0, "", "Banane E5"},
                                                             {3, "AffectedPawn1 AffectedPawn2", "Banane E5 Mort"},
                                                             {4, "AffectedPawn1 OverflowButton", "Banane E5 +2 Mort"},
                                                             {7, "AffectedPawn1 OverflowButton", "Banane E5 +5 Mort"}};
  Sheet sheet;
  for (const auto& [count, parts, texts] : cases) {
    // The same pawn is hit again and again, and each hit counts as a target of its own. The column
    // 4 of the tile is shown as the letter E.
    sheet.Tell(SpellCastEvent{.CasterId = "p1_narkuss", .SpellId = "banana", .TargetPosition = {4, 5}});
    for (int i = 0; i < count; ++i)
      sheet.Tell(DamageEvent{.TargetPawnId = "p2_wakz", .SourceSpellId = "banana", .Killed = true});
    sheet.ShowLine("spell");
    CHECK(sheet.Visible({"AffectedPawn1", "AffectedPawn2", "OverflowButton"}) == parts);
    CHECK(sheet.Texts() == texts);
  }
}

TEST_CASE("in a duel's row the viewer's pawn stands on the left, whoever the event names first") {
  // The loser gets the skull and the winner the crown. Without a winner there is no crown, and
  // skulls show only if both died.
  const std::tuple<std::optional<Name>, bool, std::string> cases[] = {{"p2_wakz", false, "DeathIconBlue CrownRed"},
                                                                      {"p1_shark", false, "DeathIconRed CrownBlue"},
                                                                      {{}, true, "DeathIconBlue DeathIconRed"},
                                                                      {{}, false, ""}};
  Sheet sheet;
  for (const auto& [winner, bothDied, marks] : cases) {
    // The opponent's pawn is deliberately the first in the event, so a row that kept the event's
    // order would show Wakz on the left. The scores have to change sides with their pawns, and 99
    // is shown as ∞.
    sheet.Tell(DuelEvent{.Pawn1Id = "p2_wakz",
                         .Pawn2Id = "p1_shark",
                         .Pawn1PlayerId = "p2",
                         .Pawn2PlayerId = "p1",
                         .WinnerId = winner,
                         .BothDied = bothDied,
                         .Pawn1Score = 99,
                         .Pawn2Score = 4});
    sheet.ShowLine("duel");
    CHECK(sheet.Texts() == "Shark 4 Wakz ∞");
    CHECK(sheet.Visible({"DeathIconBlue", "DeathIconRed", "CrownBlue", "CrownRed"}) == marks);
  }
}

TEST_CASE("levels, revivals and eliminations share a row and look different") {
  Sheet sheet;
  // Tells one event, shows it and returns texts and parts as one string. It can be called
  // repeatedly because ShowLine clears the events.
  auto seen = [&sheet](auto event, int boardHeight = 10) {
    sheet.Tell(event);
    sheet.ShowLine("evolution", boardHeight);
    return sheet.Texts() + " / " + sheet.Visible({"Star2", "Star3", "LevelUpArrow"});
  };
  CHECK(seen(EvolveEvent{.PawnId = "p1_wakz", .NewLevel = 2}) == "Wakz Niveau 2 / Star2 LevelUpArrow");
  CHECK(seen(EvolveEvent{.PawnId = "p1_wakz", .NewLevel = 3}) == "Wakz Niveau 3 / Star2 Star3 LevelUpArrow");
  // With a board height of 0 the tile is written as plain numbers, "3,7", and not with a letter as
  // in the spell's row. A revival shows neither stars nor the arrow of a level-up.
  CHECK(seen(ResurrectEvent{.RevivedPawnId = "p1_wakz", .SpawnPosition = {3, 7}}, 0) == "Wakz 3,7 De retour / ");
  CHECK(seen(EliminationEvent{.PlayerId = "p2", .Placement = 3}) == "Éliminé (3e) Mort / ");
}

TEST_CASE("a turn's header lights the phases that had lines, and counts up to six skulls a side") {
  Sheet sheet;
  LinesByPhase lines;
  // One empty line is enough to light a phase, as its content plays no part. Pip 3 must be lit and
  // its neighbour 4 must stay off.
  lines[3].emplace_back();
  auto& header = sheet.Spawn<HistoryTurnHeader>("turn_header");
  // Eight losses for blue fill the skulls 0 to 5 and stop there, so SkullBlue_6 stays hidden; one
  // loss for red lights SkullRed_0 alone.
  header.Show(12, lines, {8, 1}, true, sheet.look);
  CHECK(header.pips[3]->color == ui::Rgb(0xF5C24C));
  CHECK(header.pips[4]->color == sheet.look.threadOffColor);
  auto parts = {"SkullBlue_5", "SkullBlue_6", "SkullRed_0", "SkullRed_1", "NoDeath", "Divider"};
  CHECK(sheet.Visible(parts) == "SkullBlue_5 SkullRed_0");
  // Spawning a second header moves Visible over to it. Without losses NoDeath takes the place of
  // the skulls, and the divider shows because the fourth argument is now false.
  sheet.Spawn<HistoryTurnHeader>("turn_header").Show(11, lines, {}, false, sheet.look);
  CHECK(sheet.Visible(parts) == "NoDeath Divider");
}
