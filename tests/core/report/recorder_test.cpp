/*
 * Checks the recorder, which holds the report of the match in progress, and the step that credits
 * the deeds of summons to their owners. The recorder's state is shared by the whole program, so
 * each test clears it before and after. Begin marks the start of a game; Record adds a turn, skips
 * one it already has, or starts a new report when the turn cannot follow. ResolveOwners then maps
 * summons to pawns, and TeamRows and AttributeMoments use that map.
 */
#include <doctest/doctest.h>

#include "base/clock.h"
#include "base/log.h"
#include "core/model/spell.h"
#include "core/report/match_report_recorder.h"
#include "core/report/match_report_summons.h"
#include "core/told_turn.h"

using namespace core;
using Recorder = MatchReportRecorder;
using Summons = MatchReportSummons;

namespace {

// The one event is a cast by A, so each turn that is recorded adds exactly one to Casts. Both
// states get the game's id.
ToldTurn TurnAfter(int number, base::Name game = "g1") {
  ToldTurn turn("| K A |\n| k a |\nstate TurnNumber=" + std::to_string(number) +
                "\n->\nSpellCast CasterId=A SpellId=arrow");
  turn.before.GameId = turn.result.NewState.GameId = game;
  return turn;
}

void Record(const ToldTurn& turn) { Recorder::Record(turn.before, turn.result); }
// Gives -1 when there is no report, to tell that apart from a report without casts.
int Casts() { return Recorder::Current() ? Recorder::Current()->FindChampion("p1_a")->Spells : -1; }

}  // namespace

TEST_CASE("the match being played is reported turn by turn, each turn once") {
  Recorder::Clear();
  CHECK_FALSE(Recorder::Current());
  base::FakeClock clock(0);
  Recorder::Begin("g1");
  clock.Advance(20);
  Record(TurnAfter(0));
  CHECK(Recorder::Current()->DurationSeconds == 20);
  clock.Advance(10);
  // Beginning the same game again must not restart it, or the cast and the 20 seconds so far would
  // be lost.
  Recorder::Begin("g1");  // the state after the turn
  Record(TurnAfter(1));
  Record(TurnAfter(1));
  // Three calls, but the second turn 1 is a repeat.
  CHECK(Casts() == 2);
  CHECK(Recorder::CoversWholeGame());
  CHECK(Recorder::Current()->DurationSeconds == 30);
  Record(TurnAfter(2, {}));  // a state without a game's id belongs to the current one
  CHECK(Casts() == 3);
  // Another game's id starts a new report. Begin was not called for it and turns 0 to 2 were not
  // seen, so it does not cover the whole game.
  Record(TurnAfter(3, "g2"));
  CHECK(Casts() == 1);
  CHECK_FALSE(Recorder::CoversWholeGame());
  clock.Advance(30);
  Record(TurnAfter(4, "g2"));
  // Without Begin there is no start to measure from, so the duration stays 0 although 30 seconds
  // went by.
  CHECK(Recorder::Current()->DurationSeconds == 0);
  Record(TurnAfter(2, "g2"));  // back in time: a new one
  CHECK(Casts() == 1);
  Record(TurnAfter(2, "g3"));  // the same board, but of another game
  CHECK(Recorder::Current()->GameId == "g3");

  ToldTurn broken = TurnAfter(3, "g3");
  // An event that names no pawn makes the builder throw. The recorder catches that, logs it and
  // drops the whole report, so nothing escapes to the caller.
  broken.result.Events.push_back(std::make_shared<EvolveEvent>());
  base::LogCapture log;
  Record(broken);
  CHECK(log.Has("[MatchReport] enregistrement abandonne : "));
  CHECK_FALSE(Recorder::Current());

  MatchReport shown;
  shown.Snapshots.resize(4);
  // The turn count follows the last snapshot.
  shown.Snapshots.back().Turn = 3;
  Recorder::InjectForPreview(shown);
  CHECK(Recorder::Current()->TurnCount() == 3);
  Recorder::Clear();
}

TEST_CASE("summons and shadows work for whoever called them") {
  // Each summon shows its owner in another way: C by its field, D by a spell of the template
  // kyria, E by the Summon event, S by its id ahead of "_shadow".
  ToldTurn turn(R"(Y is p1_kyria_0
T is p1_tioo_1
C is p1_kyria_cat
D is p1_kyria_dog_2
E is p1_imp
S is p1_tioo_1_shadow_4
| K Y T C D E S |
| k a b c d . . |
C IsSummon=true SummonOwnerPawnId=Y
E IsSummon=true
S IsShadow=true
->
Summon CasterId=K SummonPawnId=E SpellId=call
Damage SourcePawnId=C TargetPawnId=a SourceSpellId=summon_aura Killed=true
Damage SourcePawnId=D TargetPawnId=b SourceSpellId=summon_aura Killed=true
Damage SourcePawnId=S TargetPawnId=c SourceSpellId=arrow Killed=true
Damage SourcePawnId=E TargetPawnId=d SourceSpellId=arrow Killed=true)");
  Recorder::Clear();
  Record(turn);
  const MatchReport& report = *Recorder::Current();
  PawnTemplate kyria{.Id = "kyria", .Spells = {{.Id = "toutou", .SummonPawnId = "kyria_dog"}}};

  Summons::Owners owners = Summons::ResolveOwners(report, {&kyria, 1});
  auto ownerOf = [&owners](base::Name pawn) { return owners.Find(pawn) ? owners.Find(pawn)->Text() : "nobody"; };
  CHECK(ownerOf("p1_kyria_cat") == "p1_kyria_0");
  CHECK(ownerOf("p1_kyria_dog_2") == "p1_kyria_0");
  CHECK(ownerOf("p1_imp") == "p1_king");
  CHECK(ownerOf("p1_tioo_1_shadow_4") == "p1_tioo_1");
  CHECK(owners.size() == 4);
  // Without templates nothing links the dog to kyria_0, so just three owners are found.
  CHECK(Summons::ResolveOwners(report, {}).size() == 3);

  auto rows = Summons::TeamRows(report, "p1", owners, {&kyria, 1});
  CHECK(base::Join(rows, ", ", [](const MatchChampionStats& row) {
          // The kills of cat and dog are added to kyria_0, the imp's to the king and the shadow's
          // to tioo_1; none of the four has a row of its own.
          return row.Template.String() + " " + std::to_string(row.Kills);
        }) == "king 1, kyria_0 2, tioo_1 1");
  auto told = [](const Summons::AttributedMoment& moment) {
    return moment.ActorTemplate.String() + "/" + moment.ViaSummon.String();
  };
  // The first entry is the summoning itself. A shadow's kill passes as its owner's, with no summon
  // named.
  CHECK(base::Join(Summons::AttributeMoments(report, owners), " ", told) ==
        "king/ kyria_0/kyria_cat kyria_0/kyria_dog_2 tioo_1/ king/imp");
  Recorder::Clear();
}

TEST_CASE("a number at the end of a template is no part of it") {
  // An underscore followed by digits alone is cut, once, and only if something is left ahead of
  // it: "_3" stays whole, and so does "a_3b".
  for (auto [whole, bare] : {std::pair{"narkuss_0", "narkuss"},
                             {"kyria_dog_12", "kyria_dog"},
                             {"kyria_dog", "kyria_dog"},
                             {"king", "king"},
                             {"_3", "_3"},
                             {"a_", "a_"},
                             {"a_3b", "a_3b"},
                             {"", ""}})
    CHECK(Summons::BaseTemplate(whole) == bare);
}
