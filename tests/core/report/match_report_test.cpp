/*
 * Checks what MatchReportBuilder makes of a told turn: the moments, the counts of each champion
 * and the snapshots. Report joins a board and its events into a ToldTurn, starts the builder with
 * the state before and records the result. Moments and Lines then write the report as short text,
 * so that each case compares whole strings and an extra moment or count fails as surely as a
 * missing one.
 */
#include <doctest/doctest.h>

#include "core/report/match_report_builder.h"
#include "core/told_turn.h"

using namespace core;

namespace {

// "Kill p1_a > p2_b duel (1, 0)", a line for each moment.
std::string Moments(const MatchReport& report) {
  return base::Join(report.Moments, "\n", [](const MatchMoment& moment) {
    std::string text(base::NameOf(moment.Kind));
    // Empty names are skipped, so a death without a killer reads "Death p2_a".
    for (base::Name name : {moment.ActorId, moment.TargetId, moment.Detail})
      if (name) text += " " + name.String();
    return moment.At ? text + " " + moment.At->ToString() : text;
  });
}

// "p1_a: Kills=1 Energy=3", lines without news left out.
std::string Lines(const MatchReport& report) {
  std::string text;
  const MatchChampionStats plain;
  for (const MatchChampionStats& line : report.Champions) {
    // Writes just the fields that differ from an untouched line, identity first and counts behind.
    std::string news = Notation().WriteFields(base::typeOf<MatchChampionStats>, &line, &plain);
    // Finds where the counts begin, to cut off the identity ahead of them. The leading space keeps
    // a name from matching inside a longer one, and " Duels" stands for both won and lost. A field
    // not found gives npos, the largest value, which min discards.
    std::size_t counts = news.find(" Alive=false");
    for (const char* field : {" Kills=", " Deaths=", " Duels", " Energy=", " Spells=", " Evolves=", " Revived="})
      counts = std::min(counts, news.find(field));
    if (counts != news.npos) text += (text.empty() ? "" : "\n") + line.PawnId.String() + ":" + news.substr(counts);
  }
  return text;
}

// Start has to come first, since it takes in the players and pawns that the events refer to.
// Whatever the builder throws passes through to the caller.
MatchReport Report(const std::string& told) {
  ToldTurn turn(told);
  MatchReportBuilder builder;
  builder.Start(turn.before);
  builder.Record(turn.result);
  return builder.Report;
}

// Ends behind the arrow, so events can be appended directly. Capitals belong to p1 and small
// letters to p2: A is p1_a, k is p2_king.
const std::string board = "| K A B . |\n| k a b . |\n->\n";

}  // namespace

TEST_CASE("each death is told once, with its killer where there is one") {
  // A duel or a killing blow already tells of the death, so the Death event behind it adds
  // nothing. A Death on its own names its cause: a spell, a mark or, failing both, an aura. Where
  // an event gives no position, a duel or death is told at (0, 0).
  struct {
    std::string title, events, moments, lines;
  } cases[] = {
      {"a duel", "Duel Participants=A:p1:-1:3:false:true;a:p2:-1:1:true:false Position=1,1\nDeath PawnId=a",
       "Kill p1_a p2_a duel (1, 1)", "p1_a: Kills=1 DuelsWon=1\np2_a: Deaths=1 DuelsLost=1"},
      {"both fall between two tiles", "Duel Pawn1Id=A Pawn2Id=a BothDied=true IsAdjacentDuel=true",
       "Death p1_a duel_forced (0, 0)\nDeath p2_a duel_forced (0, 0)",
       "p1_a: Deaths=1 DuelsLost=1\np2_a: Deaths=1 DuelsLost=1"},
      {"a duel without its participants", "Duel Pawn1Id=A Pawn2Id=a WinnerId=a", "Kill p2_a p1_a duel (0, 0)",
       "p1_a: Deaths=1 DuelsLost=1\np2_a: Kills=1 DuelsWon=1"},
      {"a spell",
       "Damage SourcePawnId=A TargetPawnId=a SourceSpellId=arrow Killed=true\nDeath PawnId=a DeathPosition=1,1",
       "Kill p1_a p2_a arrow", "p1_a: Kills=1\np2_a: Deaths=1"},
      {"a wound is no death", "Damage SourcePawnId=A TargetPawnId=a SourceSpellId=arrow", "", ""},
      {"an aura", "Death PawnId=a DeathPosition=1,1", "Death p2_a aura (1, 1)", "p2_a: Deaths=1"},
      {"its own spell", "Death PawnId=a EndOfTurnSpellId=boom", "Death p2_a boom (0, 0)", "p2_a: Deaths=1"},
      {"a mark that nobody laid", "Death PawnId=a IsPredatorMarkKill=true", "Death p2_a mark (0, 0)", "p2_a: Deaths=1"},
  };
  for (const auto& [title, events, moments, lines] : cases) {
    CAPTURE(title);
    MatchReport report = Report(board + events);
    CHECK(Moments(report) == moments);
    CHECK(Lines(report) == lines);
  }
}

TEST_CASE("marks kill for the marksman of the other side, whatever his number in the line-up") {
  // j is a marksman too, but of the victim's own side, so the kill must go to J, with or without a
  // number at the end of his id.
  for (std::string id : {"joel", "joel_4"})
    CHECK(Moments(Report("J is p1_" + id +
                         "\nj is p2_joel_1\n| K J . |\n| k j a |\n->\nDeath PawnId=a IsPredatorMarkKill=true")) ==
          "Kill p1_" + id + " p2_a mark (0, 0)");
}

TEST_CASE("what else pawns did") {
  // The lines behind the events are fields of the state after the turn. They change the report
  // without making moments: a is no longer alive, yet has no death counted.
  MatchReport report = Report(board + R"(EnergyCollected PawnId=A Amount=3
EnergyIncome PawnId=A Amount=2
EnergyIncome PlayerId=p1 Amount=9
SpellCast CasterId=A SpellId=hook
Displacement CasterId=A TargetPawnId=a SpellId=hook To=1,1
Evolve PawnId=B NewLevel=2
Resurrect KingId=k RevivedPawnId=b SpawnPosition=2,1
Swap CasterId=A TargetPawnId=B SpellId=swap
Summon CasterId=A SummonPawnId=p1_imp SpellId=call SpawnPosition=3,0
SummonMove CasterId=A SummonPawnId=p1_imp SpellId=call To=3,1
B Level=Silver SkinId=moon
a dies)");
  CHECK(Moments(report) == R"(Hook p1_a p2_a hook (1, 1)
Evolve p1_b
Revive p2_king p2_b (2, 1)
Swap p1_a p1_b swap
Summon p1_a p1_imp call (3, 0)
Resummon p1_a p1_imp call (3, 1))");
  // Energy is 3 collected plus 2 of income; the 9 paid to the player go to no champion. Only
  // SpellCast adds to Spells, not the hook, swap or summons that follow from spells. A revival
  // counts for the pawn that came back, not for its king.
  CHECK(Lines(report) == "p1_a: Energy=5 Spells=1\np1_b: Evolves=1\np2_a: Alive=false\np2_b: Revived=1");
  CHECK(report.Moments[1].Level == 2);
  CHECK(report.FindChampion("p1_b")->SkinId == "moon");
  CHECK(report.FindChampion("p1_b")->Level == 2);
  CHECK(report.FindChampion("p1_imp")->PlayerId == "p1");  // by its id: no state knows it
  // One snapshot from Start and one from Record, which make one turn.
  CHECK(report.Snapshots.size() == 2);
  CHECK(report.Snapshots[1].Pawns[2].Level == 2);
  CHECK(report.TurnCount() == 1);
  CHECK(report.OtherPlayer("p1") == "p2");
  // An id that is no player's gets p1.
  CHECK(report.OtherPlayer("nobody") == "p1");
}

TEST_CASE("events that name no pawn spoil the report") {
  CHECK_THROWS_AS(Report(board + "SpellCast SpellId=arrow"), std::invalid_argument);
  // Two players with one id are refused at the start, before any event.
  GameState twins{.Players = {{.Id = "p1"}, {.Id = "p1"}}};
  CHECK_THROWS_AS(MatchReportBuilder().Start(twins), std::invalid_argument);
}

TEST_CASE("a template is what an id says behind its player") {
  // The player's id and the underscore behind it are cut off, which matters for p_1, whose id has
  // an underscore of its own. If the player is empty or does not fit, the cut falls behind the
  // first underscore; an id without one stays whole.
  struct {
    base::Name pawn, player;
    std::string_view told;
  } cases[] = {{"p1_king", "p1", "king"},
               {"p1_joel_2", "p1", "joel_2"},
               {"p_1_joel_2", "p_1", "joel_2"},
               {"p1_joel_2", "p2", "joel_2"},
               {"p1_joel_2", "", "joel_2"},
               {"joel", "p1", "joel"},
               {"p1", "p1", "p1"}};
  for (const auto& [pawn, player, told] : cases) CHECK(MatchReportBuilder::TemplateFromId(pawn, player) == told);
}
