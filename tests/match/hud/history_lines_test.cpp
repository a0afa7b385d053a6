/*
 * Tells made-up events to a ToldTurn and checks the history lines that come out, along with what
 * is derived from lines and events: team colours, phases, death counts and the stamps of rows.
 * Many checks go through LinesOf, which fills a fresh turn, and Words, which flattens a line into
 * one string so that it can be compared whole. The order of the told events matters, since victims
 * attach to casts and phases depend on what came before. Tests that need marks, seats or shadows
 * build their own ToldTurn and change its PreState or Result before they ask for anything.
 */
#include "match/hud/resolution/history_outcome.h"
#include "match/hud/resolution/history_phases.h"
#include "match/hud/told_turn.h"

using namespace core;
using namespace match;

namespace {

// All that a line says, in a few words; a portrait stands for its champion's id.
std::string Words(const HistoryDisplayEntry& line) {
  // Compares the icon with the Bronze portraits and returns the first champion that matches. An
  // icon that is set but matches none reads "other", so a wrong portrait can be told from a
  // missing one, which reads "-".
  auto face = [](content::SpriteId icon) -> std::string {
    for (const content::PawnSO& champion : content::Get().pawnAssets)
      if (icon && champion.GetPortrait(EvolutionLevel::Bronze) == icon) return champion.pawnId.String();
    return icon ? "other" : "-";
  };
  auto tile = [](Position at) { return base::Format("{0},{1}", at.X, at.Y); };
  // The side is read from the colour itself: blue if it has more blue than red in it, otherwise
  // red, which also covers equal parts.
  std::string words = base::Format("{0} {1} {2}", base::NameOf(line.Category),
                                   line.TeamColor.r < line.TeamColor.b ? "blue" : "red", line.PawnId);
  switch (line.Category) {
    case HistoryCategory::Mouvements:
      return words + base::Format(" [{0}] {1}", face(line.PawnIcon), tile(line.DestinationTile));
    case HistoryCategory::Evolutions:
      // One place in the text holds two things: a revival puts its tile there ("0,1"), a level-up
      // or an elimination its level ("3"). The spell name brings its own leading space, so a line
      // without one has no trailing blank.
      return words + base::Format(" [{0}] {1}{2}", face(line.PawnIcon),
                                  line.IsResurrect ? tile(line.DestinationTile) : std::to_string(line.NewLevel),
                                  line.SpellName.empty() ? "" : " " + line.SpellName);
    case HistoryCategory::Sorts:
      words += base::Format(" [{0}] {1} {2}", face(line.PawnIcon), line.SpellName, tile(line.TargetTile));
      // Effects keep the order in which the line holds them, and the pawns of one effect are
      // joined by "+". A test that compares the end of this text therefore checks the order of the
      // effects too.
      for (const SpellEffect& effect : line.Effects)
        words += " " + effect.EffectType + ":" + base::Join(effect.AffectedPawnIcons, "+", face);
      return words;
    case HistoryCategory::Duels:
      return words + base::Format(" [{0}] {1} {2} [{3}] {4} {5} {6}", face(line.Pawn1Icon), line.Pawn1Name, line.Score1,
                                  face(line.Pawn2Icon), line.Pawn2Name, line.Score2, line.WinnerId);
    case HistoryCategory::Passifs:
      words += base::Format(" [{0}] {1}", face(line.SourcePawnIcon), line.SpellName);
      // The mobility change and the description stand together without a space, so a kill without
      // a change of mobility reads "0Tue" and a plain loss of two reads "-2".
      for (const AuraTarget& target : line.AffectedPawns)
        words += base::Format(" [{0}] {1}{2}", face(target.Icon), target.MobilityChange, target.EffectDescription);
      return words;
    case HistoryCategory::Energie:
      return words + base::Format(" [{0}] {1} {2}", face(line.PawnIcon), line.Amount, line.Reason);
  }
  return words;
}

// Plays the events in the order given on a turn of its own, so no state leaks from one call to the
// next. Lines are parted by " | ", and events that yield no line give an empty string.
template <class... Events>
std::string LinesOf(Events... events) {
  ToldTurn turn;
  // The imp has to stand in the state before the turn, because events name it by id alone. Its
  // line shows the portrait of its owner, which is why the expected texts have [shark] beside
  // p2_imp_0.
  turn.PreState.Pawns.push_back(
      {.Id = "p2_imp_0", .Name = "Imp", .PlayerId = "p2", .IsSummon = true, .SummonOwnerPawnId = "p2_shark"});
  return base::Join(turn.Tell(events...).Lines(), " | ", Words);
}

// Shared by many tests as the cast that opens a line; the expected texts repeat its caster and its
// tile 4,5.
const SpellCastEvent banana{.CasterId = "p1_narkuss", .SpellId = "banana", .TargetPosition = {4, 5}};
// Leaves SourcePawnId unset, so such a hit is tied to its cast by the spell id and its place among
// the events. A test in which two pawns cast the same spell has to set the source itself.
DamageEvent Hit(Name target, bool kills, bool isAbsorbed = false, Name spell = "banana") {
  return {.TargetPawnId = target, .SourceSpellId = spell, .ShieldAbsorbed = isAbsorbed, .Killed = kills};
}
// Without a winner, bothDied tells a double death from a draw that both survive.
DuelEvent Duel(Name first, Name second, std::optional<Name> winner, bool bothDied = false) {
  return {.Pawn1Id = first, .Pawn2Id = second, .WinnerId = winner, .BothDied = bothDied};
}

}  // namespace

// Pairs what is told with the whole expected text. Some lines fall back when something is lacking:
// the elimination of p9 shows the player's id and no portrait, where that of p2 shows p2_king, and
// an unknown spell shows its raw id. A cancelled delayed spell has the tile -1,-1. The last pair
// holds events that get no line by themselves, such as a hit without a cast, so it expects an
// empty string.
TEST_CASE("every kind of event that a player has to know of gets its line") {
  const std::pair<std::string, std::string> cases[] = {
      {LinesOf(MoveEvent{.PawnId = "p2_wakz", .To = {1, 2}, .PlayerId = "p2"}), "Mouvements red p2_wakz [wakz] 1,2"},
      {LinesOf(SummonMoveEvent{.CasterId = "p2_shark", .SummonPawnId = "p2_imp_0", .To = {3, 3}}),
       "Mouvements red p2_imp_0 [shark] 3,3"},
      {LinesOf(EvolveEvent{.PawnId = "p1_wakz", .NewLevel = 3}), "Evolutions blue p1_wakz [wakz] 3"},
      {LinesOf(ResurrectEvent{.KingId = "p1_king", .RevivedPawnId = "p1_shark", .SpawnPosition = {0, 1}}),
       "Evolutions blue p1_shark [shark] 0,1"},
      {LinesOf(EliminationEvent{.PlayerId = "p2", .Placement = 3}), "Evolutions red p2_king [king] 1 Éliminé (3e)"},
      {LinesOf(EliminationEvent{.PlayerId = "p9", .Placement = 4}), "Evolutions red p9 [-] 1 Éliminé (4e)"},
      {LinesOf(banana), "Sorts blue p1_narkuss [narkuss] Banane 4,5"},
      {LinesOf(SpellCastEvent{.CasterId = "p2_rox_x", .SpellId = "nothing"}), "Sorts red p2_rox_x [-] nothing 0,0"},
      {LinesOf(SpellImpactEvent{.CasterId = "p1_narkuss", .SpellId = "banana"}, Hit("p2_wakz", true)),
       "Sorts blue p1_narkuss [narkuss] Banane (impact) 0,0 mort:wakz"},
      {LinesOf(SpellCastEvent{.CasterId = "p2_shark", .SpellId = "swap", .TargetPosition = {7, 7}},
               SwapEvent{.CasterId = "p2_shark", .TargetPawnId = "p2_wakz", .SpellId = "swap"}),
       "Sorts red p2_shark [shark] Échange 7,7 moved:wakz"},
      {LinesOf(DelayedSpellTickEvent{
           .CasterId = "p1_wakz", .SpellId = "banana", .NewTurnsRemaining = 2, .CasterPosition = {6, 1}}),
       "Sorts blue p1_wakz [wakz] Banane (2t) 6,1"},
      {LinesOf(DelayedSpellCancelledEvent{.CasterId = "p1_wakz", .SpellId = "banana"}),
       "Sorts blue p1_wakz [wakz] Banane (annulé) -1,-1"},
      {LinesOf(DuelEvent{.Pawn1Id = "p2_wakz",
                         .Pawn2Id = "p1_rox_0",
                         .Pawn1PlayerId = "p2",
                         .WinnerId = "p2_wakz",
                         .Pawn1Score = 5,
                         .Pawn2Score = 2}),
       "Duels red p2_wakz [wakz] Wakz 5 [-] rox 2 p2_wakz"},
      {LinesOf(AuraEffectEvent{
           .SourcePawnId = "p1_shark", .AffectedPawnId = "p2_wakz", .SpellId = "banana", .MobilityChange = -2}),
       "Passifs blue p1_shark [shark] Banane [wakz] -2"},
      {LinesOf(SummonAuraEvent{.SummonPawnId = "p2_imp_0", .AuraType = "Kill", .AffectedPawnIds = {"p1_wakz"}}),
       "Passifs red p2_imp_0 [shark] Imp\u00A0: Tue [wakz] 0Tue"},
      {LinesOf(StatusEffectAppliedEvent{.TargetPawnId = "p2_wakz",
                                        .EffectType = StatusEffectType::Stun,
                                        .SourceSpellId = "banana",
                                        .SourcePawnId = "p1_shark"}),
       "Passifs blue p1_shark [shark] Banane [wakz] 0Étourdi"},
      {LinesOf(EnergyCollectedEvent{.PlayerId = "p1", .PawnId = "p1_wakz", .Amount = 4}),
       "Energie blue p1_wakz [wakz] 4 Orbe ramassé"},
      {LinesOf(EnergyStealEvent{.SourcePawnId = "p2_wakz", .Amount = 1}), "Energie red p2_wakz [wakz] 1 Énergie volée"},
      {LinesOf(EnergyIncomeEvent{.PlayerId = "p1", .Amount = 2, .PawnId = "p1_wakz", .Source = "tile"}),
       "Energie blue p1_wakz [-] 2 Case d'énergie"},
      {LinesOf(EnergyIncomeEvent{.PlayerId = "p2", .Amount = 1, .Source = "passive"}),
       "Energie red  [-] 1 Revenu du tour"},
      {LinesOf(EnergyTileDestroyedEvent{.SourcePawnId = "p2_wakz"}), "Energie red p2_wakz [wakz] 0 Case détruite"},
      {LinesOf(Hit("p2_wakz", true), HealEvent{}, DeathEvent{.PawnId = "p2_wakz"}, RevealEvent{}, SummonEvent{}), ""},
  };
  // The texts were all built along with the array, and CHECK goes on after a failure, so one run
  // shows all the pairs that differ.
  for (const auto& [lines, expected] : cases) CHECK(lines == expected);
}

// The expected order of effects is not the order of telling: the Stun is told first, yet it stands
// behind the kill, the damage and the heal.
TEST_CASE("a spell's line gathers whom it killed, hit, shielded, moved and held, and what it leaves on the board") {
  ToldTurn turn;
  // The cast has index 0 and the detonation index 9. The second cast, at 10, closes the first
  // line, so the heal at 11 belongs to "other". The last hit names "summon_aura" as its spell and
  // must not slip into either line as a kill.
  turn.Tell(banana, ControlEffectEvent{.TargetPawnId = "p2_king", .EffectName = "Stun"}, Hit("p2_shark", false),
            Hit("p2_narkuss", false, true), Hit("p2_wakz", true), HealEvent{.TargetPawnId = "p1_shark"},
            DisplacementEvent{.TargetPawnId = "p2_shark"}, SummonEvent{}, BombMarkPlacedEvent{}, BombDetonatedEvent{},
            SpellCastEvent{.CasterId = "p1_wakz", .SpellId = "other"}, HealEvent{.TargetPawnId = "p1_king"},
            Hit("p2_king", true, false, "summon_aura"));
  HistoryDisplayEntry line = turn.Lines().at(0);
  CHECK(Words(line).ends_with("4,5 mort:wakz damage:shark heal:shark Stun:king moved:shark"));
  // Events that add no words still count as part of the line: the absorbed hit at 3, the summon at
  // 7 and the two bomb events at 8 and 9.
  CHECK(line.EventIndices == std::vector{0, 1, 2, 3, 4, 5, 6, 7, 8, 9});
  CHECK(line.TurnNumber == 3);
  CHECK(Words(turn.Lines().at(1)).ends_with("0,0 heal:king"));
  // The source is the caster of the banana, so the effect joins the spell's line. In the first
  // test a Stun from p1_shark, without a cast, makes a passive line instead.
  StatusEffectAppliedEvent root{.TargetPawnId = "p2_wakz", .SourceSpellId = "banana", .SourcePawnId = "p1_narkuss"};
  root.EffectType = StatusEffectType::Immobile;
  CHECK(LinesOf(banana, root).ends_with("4,5 Immobile:wakz"));
}

TEST_CASE("a spell that was cast together with others has one line, though it is told twice") {
  // A cast in a group is told once for the movement phase and once more after it; the flag is what
  // tells the two apart.
  auto told = [](Name caster, bool isMovement) {
    return SpellCastEvent{.CasterId = caster,
                          .SpellId = "banana",
                          .SimultaneousGroupId = "simul_0",
                          .IsSimultaneousMovementPhase = isMovement};
  };
  // The first telling opens the line and the second one opens none, but it decides whose victims
  // follow: p2_wakz falls after p1_narkuss is told again, so that kill goes to the first line, and
  // p1_shark goes to the second.
  CHECK(LinesOf(told("p1_narkuss", true), told("p2_narkuss", true), told("p1_narkuss", false), Hit("p2_wakz", true),
                told("p2_narkuss", false), Hit("p1_shark", true)) ==
        "Sorts blue p1_narkuss [narkuss] Banane 0,0 mort:wakz | Sorts red p2_narkuss [narkuss] Banane 0,0 mort:shark");
}

TEST_CASE("a death that nothing else tells gets a line with its cause") {
  // The shark loses the duel, and its imp dies with it. The duel's line already tells the shark's
  // death, so the extra line is for the imp alone, with the fallen owner as the cause and as the
  // portrait.
  DeathEvent shark{.PawnId = "p2_shark"}, imp{.PawnId = "p2_imp_0"};
  CHECK(LinesOf(Duel("p1_wakz", "p2_shark", "p1_wakz"), imp)
            .ends_with(" | Passifs red p2_shark [shark] Shark tombe [shark] 0Tue"));
  // The first death of the shark is told by the banana's "mort". After the revival it can die
  // again, and that second death needs its own line, whose source is the pawn named as KingId in
  // the ResurrectEvent.
  CHECK(LinesOf(banana, Hit("p2_shark", true), shark, ResurrectEvent{.KingId = "p2_wakz", .RevivedPawnId = "p2_shark"},
                shark)
            .ends_with(" | Passifs red p2_wakz [wakz] Wakz tombe [shark] 0Tue"));

  SpellImpactEvent blast{.CasterId = "p1_gobgg", .SpellId = "boom"};
  ToldTurn turn;
  turn.Add("p1", "gobgg");
  turn.Add("p1", "joel");
  // A DeathEvent says that a mark killed but not whose it was. The caster and the spell name in
  // the line come from the mark that the prey bore before the turn.
  for (const char* prey : {"p2_wakz", "p2_shark"})
    turn.PreState.RequirePawn(prey).StatusEffects.push_back(
        {.Type = StatusEffectType::PredatorMark, .SourceSpellId = "joel_marque", .SourcePawnId = "p1_joel"});
  // The hit on gobgg is absorbed and kills nobody by its own flag, yet the death right after it
  // turns into "mort" in the blast's line. The two mark kills share one source, so they become two
  // targets of one passive line and not two lines.
  turn.Tell(blast, Hit("p1_gobgg", false, true, "boom"), DeathEvent{.PawnId = "p1_gobgg"},
            DuelPhaseMarkerEvent{.Phase = 1}, DuelPhaseMarkerEvent{.Phase = 2},
            DeathEvent{.PawnId = "p2_wakz", .IsPredatorMarkKill = true},
            DeathEvent{.PawnId = "p2_shark", .IsPredatorMarkKill = true});
  CHECK(base::Join(turn.Lines(), " | ", Words) ==
        "Sorts blue p1_gobgg [gobgg] Surchauffe (impact) 0,0 mort:gobgg | "
        "Passifs blue p1_joel [joel] Marque [wakz] 0Tue [shark] 0Tue");
}

// Both casts have the same spell id, so the id can't tell the lines apart. SourcePawnId does: the
// hit from p1_narkuss must land in the first line and the one from p2_narkuss in the second.
TEST_CASE("when both sides cast one spell, each line tells its own victims") {
  SpellCastEvent answer = banana;
  answer.CasterId = "p2_narkuss";
  DamageEvent theirs = Hit("p2_wakz", true), ours = Hit("p1_shark", true);
  theirs.SourcePawnId = "p1_narkuss";
  ours.SourcePawnId = "p2_narkuss";
  CHECK(LinesOf(banana, theirs, answer, ours) ==
        "Sorts blue p1_narkuss [narkuss] Banane 4,5 mort:wakz | "
        "Sorts red p2_narkuss [narkuss] Banane 4,5 mort:shark");
}

TEST_CASE("only the viewer's rows are blue, whatever the seats") {
  ToldTurn turn;
  const HistoryLook look;
  // The viewer's seat comes first in each pair. Both orders are tried, then two even seats and
  // then seats without 0, so a rule that goes by the seat number or its parity would fail.
  for (auto [own, other] : {std::pair{0, 1}, {1, 0}, {0, 2}, {2, 3}}) {
    CAPTURE(other);
    turn.PreState.Players[0].SlotIndex = own;
    turn.PreState.Players[1].SlotIndex = other;
    // The colour is found in two steps: HistoryTeamColor gives the one that a line stores, and the
    // look turns that into the colour it shows.
    CHECK(look.TeamColorOf(HistoryTeamColor("p1_wakz", turn)) == look.localTeamColor);
    CHECK(look.TeamColorOf(HistoryTeamColor("p2_wakz", turn)) == look.opponentTeamColor);
  }
}

TEST_CASE("an effect is no passive when a spell of the turn, a creature's aura or its own bearer brought it") {
  auto applied = [](Name spell, Name source) {
    return StatusEffectAppliedEvent{.TargetPawnId = "p2_wakz", .SourceSpellId = spell, .SourcePawnId = source};
  };
  // The effect is told before the cast and still gets no passive line, so the whole turn has to be
  // searched for the spell and not just the events before.
  CHECK(LinesOf(applied("banana", "p1_narkuss"), banana) == LinesOf(banana));
  CHECK(LinesOf(applied("summon_aura", "p1_narkuss")).empty());
  CHECK(LinesOf(applied("banana", "p2_wakz")).empty());
}

TEST_CASE("lines fall into the phases in which their events happened") {
  // Names one phase for each line, in the order of the lines. The duel orders are worked out anew
  // on each call, so a change to the events between two calls is seen.
  auto phasesOf = [](ToldTurn& turn) {
    const TurnEvents& events = turn.Result.Events;
    return base::Join(turn.Lines(), " ",
                      [&](const auto& line) { return PhaseOf(line, events, DuelOrders::Of(events)); });
  };
  DuelEvent duel = Duel("p1_wakz", "p2_wakz", {});
  StatusEffectAppliedEvent passive{.TargetPawnId = "p2_wakz", .SourceSpellId = "x", .SourcePawnId = "p1_wakz"};
  ToldTurn whole;
  // The markers have the indices 5 and 10 and make no lines, which leaves eleven phases for
  // thirteen events. The same banana falls into spells_pre before the first marker, spells_post
  // after the first duel and auras after the second marker.
  whole.Tell(passive, MoveEvent{}, EvolveEvent{}, banana, EnergyTileDestroyedEvent{}, DuelPhaseMarkerEvent{.Phase = 1},
             duel, banana, ResurrectEvent{}, SummonMoveEvent{}, DuelPhaseMarkerEvent{.Phase = 2}, duel, banana);
  CHECK(phasesOf(whole) == "auras moves evolutions spells_pre energy duel1 spells_post revive moves duel2 auras");
  // Index 11 is the second duel. With its Order set to 10 it counts as duel1, though its place in
  // the list is unchanged, so the phase of a duel hangs on Order. The cast behind it stays in
  // auras.
  whole.Result.Events[11]->Order = 10;
  CHECK(phasesOf(whole).ends_with("moves duel1 auras"));

  ToldTurn withoutMarkers;
  // Without markers nothing parts the turn, so even a cast told after a duel counts as one from
  // before the duels.
  CHECK(phasesOf(withoutMarkers.Tell(duel, banana)) == "duel1 spells_pre");
  ToldTurn withDeaths;
  // A death falls into the phase of what came just before it: "a" goes with the first cast, "b"
  // with the duel and "c" with the later cast. A kill by a predator's mark goes to auras instead.
  withDeaths.Tell(banana, DeathEvent{.PawnId = "a"}, DuelPhaseMarkerEvent{.Phase = 1}, duel, DeathEvent{.PawnId = "b"},
                  banana, DeathEvent{.PawnId = "c"}, DeathEvent{.PawnId = "d", .IsPredatorMarkKill = true});
  CHECK(phasesOf(withDeaths) == "spells_pre spells_pre duel1 duel1 spells_post spells_post auras");
  // There are no events to look in, so an index past the end or below zero must not be read. The
  // category and the revival flag decide then.
  CHECK(PhaseOf({.Category = HistoryCategory::Sorts, .EventIndex = 7}, {}, {}) == "spells_post");
  CHECK(PhaseOf({.Category = HistoryCategory::Evolutions, .EventIndex = -1, .IsResurrect = true}, {}, {}) == "revive");
}

TEST_CASE("each fallen pawn counts once, for its side; shadows don't") {
  ToldTurn turn;
  turn.Add("p1", "tioo").IsShadow = true;
  turn.Result.NewState.Pawns = {{.Id = "p1_tioo_shadow_3_0", .PlayerId = "p1", .IsShadow = true}};  // it only just came
  // For red, p2_wakz is told by both the duel and its DeathEvent but counts once; with p2_shark
  // and p2_newcomer that makes 3. For blue, p1_shark alone counts. The kings part without a death,
  // the two shadows are left out, and a death without a pawn belongs to no side.
  turn.Tell(Duel("p1_wakz", "p2_wakz", "p1_wakz"), DeathEvent{.PawnId = "p2_wakz"},
            Duel("p1_shark", "p2_shark", {}, true), Duel("p1_king", "p2_king", {}), DeathEvent{.PawnId = "p1_tioo"},
            DeathEvent{.PawnId = "p1_tioo_shadow_3_0"}, DeathEvent{.PawnId = "p2_newcomer"}, DeathEvent{});
  Losses losses = CountDeaths(turn, "p1");
  CHECK(losses.blue == 1);
  CHECK(losses.red == 3);
}

TEST_CASE("a row's stamp tells the gravest thing that happened, and its rings whom it happened to") {
  ToldTurn inFrench;
  const HistoryLook look;
  const Color own = look.localTeamColor, other = look.opponentTeamColor, blue{0, 0, 1};
  // Makes a row of the viewer's side with one effect of each given type, all on the same pawn.
  auto spell = [&](std::initializer_list<const char*> types) {
    HistoryDisplayEntry entry{.TeamColor = blue};
    for (const char* type : types) entry.Effects.push_back({type, {"p2_x"}, {"face"}});
    return HistoryOutcome::OfSpell(entry, look);
  };
  auto passive = [&](std::vector<AuraTarget> targets) {
    return HistoryOutcome::OfPassive({.TeamColor = blue, .AffectedPawns = std::move(targets)}, look);
  };
  // The lists put a lighter effect first where they can, so the stamp has to go by weight and not
  // by order: damage beats a heal, a heal beats a move, and a stun beats a trap. A passive's gain
  // of mobility beats a loss, and the description "Tue" is stamped as a death.
  const struct {
    HistoryOutcome outcome;
    std::string text;
    Color color, ring;
  } cases[] = {
      {spell({"damage", "Death"}), "Mort", look.stampKillColor, other},
      {spell({"heal", "damage"}), "Touché", look.stampKillColor, other},
      {spell({"moved", "heal"}), "Bouclier", look.stampSupportColor, own},
      {spell({"moved"}), "Déplacé", look.stampControlColor, other},
      {spell({"Piège", "stun"}), "Étourdi", look.stampControlColor, other},
      {spell({"Shield"}), "Bouclier", look.stampSupportColor, own},
      {spell({"Piège"}), "Piège", look.stampNeutralColor, other},
      {passive({{"x", "face", -2, ""}}), "-2 mobilité", look.stampControlColor, other},
      {passive({{"x", "face", -2, ""}, {"y", "face", 1, ""}, {"z", {}, -3, ""}}), "+1 mobilité", look.stampSupportColor,
       own},
      {passive({{"x", "face", 0, "Tue"}}), "Mort", look.stampKillColor, other},
      {passive({{"x", "face", 0, "Gel"}}), "Gel", look.stampControlColor, other},
  };
  for (const auto& [outcome, text, color, ring] : cases) {
    INFO(text);
    // The checks below read through the optional, so the test has to stop here if there is no
    // stamp.
    REQUIRE(outcome.stamp);
    CHECK(outcome.stamp->text == text);
    CHECK(outcome.stamp->color == color);
    // Looks at the last target alone. The ring goes by what the effect does, not by the id: a
    // shield on p2_x has the viewer's own colour, damage on it the opponent's.
    CHECK(outcome.targets.back().ring == ring);
  }
  CHECK_FALSE(spell({}).stamp);
}
