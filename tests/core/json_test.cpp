/*
 * Guards the JSON that the game's records are stored and sent as. Fill walks a record's type
 * description and gives its fields values, CheckRoundTrip writes, reads and writes again, and the
 * first test does so for the listed records and events. The others fix what a round trip cannot
 * see: the exact keys, the treatment of null, tags and older keys, and the refusal of values out
 * of bounds.
 */
#include <doctest/doctest.h>

#include "base/log.h"
#include "core/model/bounds.h"
#include "core/model/server_records.h"
#include "core/model/spell.h"
#include "core/model/turn_result.h"

using namespace core;

namespace {

// Puts something other than the default into every field that a record reads.
void Fill(const base::Type& type, void* value, int seed, int depth = 0) {
  using base::Kind;
  switch (type.kind) {
    // True for even seeds. As the seed rises from field to field, neighbouring flags differ and a
    // swap of two would be noticed.
    case Kind::Bool: *static_cast<bool*>(value) = seed % 2 == 0; break;
    case Kind::Int32: *static_cast<int*>(value) = seed + 1; break;
    // Beyond the range of 32 bits, so a value squeezed through an int would not come back.
    case Kind::Int64: *static_cast<std::int64_t*>(value) = 5'000'000'000 + seed; break;
    // Tenths have no exact binary form for most seeds, so the text must carry enough digits to
    // restore the same float.
    case Kind::Float: *static_cast<float*>(value) = 0.1f * static_cast<float>(seed); break;
    case Kind::Double: *static_cast<double*>(value) = 0.1 * seed; break;
    case Kind::Enum:
      *static_cast<int*>(value) = type.values()[static_cast<std::size_t>(seed) % type.values().size()].value;
      break;
    // The accent and the quotation mark try out text beyond ASCII and escaping.
    case Kind::Text: *static_cast<std::string*>(value) = "é \"" + std::to_string(seed); break;
    case Kind::Name: *static_cast<base::Name*>(value) = "id" + std::to_string(seed); break;
    case Kind::Record:
      for (const base::Field& field : type.Fields())
        if (!field.get) Fill(*field.type, field.In(value), ++seed, depth + 1);
      break;
    case Kind::List:
    case Kind::Optional:
    case Kind::Pointer:
      // Clearing first removes default entries, which would otherwise mix with the new ones.
      type.container->clear(value);
      // A tagged element needs a concrete type, which is not chosen here, so the container stays
      // empty; the events get their own round trips. The depth limit ends records that contain
      // themselves.
      if (type.element->tagged || depth > 6) break;
      if (type.element->element && type.element->element->tagged) break;  // empty entries are left out when read
      // Two entries in a list, with different seeds, make a lost or swapped entry visible; an
      // optional or pointer holds one.
      for (int i = 0; i < (type.kind == Kind::List ? 2 : 1); ++i)
        Fill(*type.element, type.container->append(value), seed + 3 * i, depth + 1);
      break;
    default: break;
  }
}

template <class Record>
void CheckRoundTrip() {
  Record record, read;
  Fill(base::typeOf<Record>, &record, 1);
  std::string text = base::WriteJson(record);
  CAPTURE(text);
  // Parsing returns an error or nothing, so nothing means success.
  CHECK(base::ParseJson(text, read) == std::nullopt);
  CHECK(base::Same(record, read));
  CHECK(base::WriteJson(read) == text);
  // Without this, a Fill that changed nothing would let the checks above pass with two default
  // records.
  CHECK_FALSE(base::Same(Record(), read));
}

// The argument serves to deduce the event types; the fold then runs one round trip for each.
template <class... Events>
void CheckEvents(EventList<Events...>) {
  (CheckRoundTrip<Events>(), ...);
}

}  // namespace

TEST_CASE("every record comes back from its JSON as it was") {
  CheckRoundTrip<GameState>();
  CheckRoundTrip<PlayerActions>();
  CheckRoundTrip<PawnTemplate>();
  CheckRoundTrip<TiebreakInfo>();
  CheckRoundTrip<PuzzleData>();
  CheckRoundTrip<PuzzleCompletionRecord>();
  CheckRoundTrip<PuzzleNotification>();
  CheckRoundTrip<QuestInfo>();
  CheckRoundTrip<ShopItemInfo>();
  CheckRoundTrip<SprintRun>();
  CheckRoundTrip<SprintLeaderboardEntry>();
  CheckRoundTrip<MatchRecord>();
  CheckRoundTrip<ReplayData>();
  CheckEvents(AllEvents{});
}

TEST_CASE("records travel under the keys and in the order that peers know") {
  // The cast appears twice in the text: under Actions, and again under Spells, which is a
  // selection from the same list. Without a target the position is written as -1,-1 beside a false
  // flag.
  GameAction action{.Type = ActionType::CastSpell, .PawnId = "p1_a", .SpellId = "hook"};
  CHECK(
      base::WriteJson(PlayerActions{"p1", {action}}) ==
      R"({"PlayerId":"p1","Actions":[{"Type":1,"PawnId":"p1_a","TargetPosition":{"X":-1,"Y":-1},"HasTargetPosition":false,"SpellId":"hook"}],)"
      R"("Movements":[],"Spells":[{"Type":1,"PawnId":"p1_a","TargetPosition":{"X":-1,"Y":-1},"HasTargetPosition":false,"SpellId":"hook"}],"KingActions":[]})");
  // Just the Id is set, so this also fixes the defaults of a pawn. Computed values such as
  // EffectiveMobility and AvailableSpells are written although they are not read back.
  CHECK(
      base::WriteJson(Pawn{.Id = "p1_a"}) ==
      R"({"Id":"p1_a","Name":"","PlayerId":"","TeamId":-1,"Class":0,"IsKing":false,"SkinId":"classic","Position":{"X":0,"Y":0},"IsAlive":true,)"
      R"("Mobility":0,"MobilityBonus":0,"IsMovementBlocked":false,"HasEscapeDash":false,"HasDoubledDuelScore":false,"HasDoubledMobility":false,)"
      R"("EffectiveMobility":0,"DuelScore":0,"Health":1,"Shield":0,"ShieldPerTurn":0,"EnergyDropOverride":-1,"IsSummon":false,"IsShadow":false,)"
      R"("IsAllyTargetable":true,"CanResurrect":false,"CanResurrectNow":false,"SummonAuraType":0,"Level":1,"RespawnCost":3,)"
      R"("EvolutionCostSilver":5,"EvolutionCostGold":10,"Spells":[],"StatusEffects":[],"AvailableSpells":[]})");
  std::string state = base::WriteJson(GameState());
  CHECK(state.ends_with(R"("WinnerTeamId":-1,"IsDraw":false,"ActivePlayerCount":0,"ActivePlayers":[]})"));
}

TEST_CASE("an absent effect is not a shield") {
  Spell spell;
  // Shield has the value 0, so an effect that is missing must stay an empty optional instead of
  // becoming 0.
  CHECK_FALSE(base::ParseJson(R"({"Id":"a","AppliedEffect":null})", spell));
  CHECK_FALSE(spell.AppliedEffect);
  CHECK_FALSE(base::ParseJson(R"({"AppliedEffect":0})", spell));
  CHECK(spell.AppliedEffect == StatusEffectType::Shield);
}

TEST_CASE("events are told apart by their tag; one without it is a move, an unknown one is dropped") {
  // Has to exist before the parsing, whose message about the unknown event it collects.
  base::LogCapture log;
  TurnResult result;
  CHECK_FALSE(base::ParseJson(R"({"Events":[{"PawnId":"p1_a"},{"EventType":"DanceEvent"},
    {"EventType":"EvolveEvent","Order":2,"NewLevel":3,"GainedPassiveEffects":null}]})",
                              result));
  // Three entries go in and two come out: the DanceEvent leaves no gap.
  REQUIRE(result.Events.size() == 2);
  CHECK(result.Events[0]->As<MoveEvent>()->PawnId == "p1_a");
  CHECK(result.Events[1]->As<EvolveEvent>()->NewLevel == 3);
  CHECK(log.Has("[TurnEventConverter] Unknown event type: DanceEvent"));
  CHECK(base::WriteJson(result).find(R"("Events":[{"Order":0,"EventType":"MoveEvent",)") != std::string::npos);
  // An effect list read as null is left out on writing, not written as null.
  CHECK(base::WriteJson(result).find("GainedPassiveEffects") == std::string::npos);
}

TEST_CASE("older peers write drafts and replays of two players by their own keys") {
  DraftState draft;
  // Asking an empty draft for the first player's picks creates no player states, as the next check
  // shows.
  CHECK(draft.Player1Picks().empty());
  CHECK(draft.PlayerStates.empty());
  // Keys that name a player fill the entry of that player, and the list grows to two even though
  // it was empty.
  CHECK_FALSE(base::ParseJson(R"({"Player2Selection":"wakz","Player1Locked":true,"AllLocked":true})", draft));
  REQUIRE(draft.PlayerStates.size() == 2);
  CHECK(draft.PlayerStates[1].Selection == base::Name("wakz"));
  CHECK(draft.PlayerStates[0].Locked);
  // The true in the JSON has no effect: the answer is worked out from the players, and the second
  // has not locked.
  CHECK_FALSE(draft.AllLocked());
  // The copy for others hides what the unlocked second player has selected, while the draft itself
  // keeps it.
  DraftState shown = draft.CloneForBroadcast();
  CHECK_FALSE(shown.PlayerStates[1].Selection);
  CHECK(draft.PlayerStates[1].Selection);

  ReplayTurn turn;
  CHECK_FALSE(base::ParseJson(R"({"Player2Actions":{"PlayerId":"p2"}})", turn));
  REQUIRE(turn.AllPlayerActions.size() == 2);
  // The second player's plan lands at index 1, and the first place stays empty rather than
  // shifting it down.
  CHECK_FALSE(turn.AllPlayerActions[0]);
  CHECK(turn.AllPlayerActions[1]->PlayerId == "p2");
}

TEST_CASE("what comes from outside is refused with its place when it is out of bounds") {
  struct Case {
    const char* json;
    const char* error;
  };
  // The message begins with the path to the first bad value, list indices included, so Spells[1]
  // means that the empty spell before it was accepted with its defaults.
  for (auto [json, error] :
       {Case{R"({"BoardWidth":2000000000})", "BoardWidth: 2000000000 is not between 1 and 32"},
        Case{R"({"Players":[{"Id":"p1"}],"Pawns":[{"Id":"a","PlayerId":"p1","Level":7}]})",
             "Pawns[0].Level: 7 is no EvolutionLevel"},
        Case{R"({"Players":[{"Id":"p1"}],"Pawns":[{"Id":"a","PlayerId":"p1","Spells":[{},{"AreaWidth":999}]}]})",
             "Pawns[0].Spells[1].AreaWidth: 999 is not between -1 and 100"},
        Case{R"({"Players":[{"Id":"p1"}],"Pawns":[{"Id":"a","PlayerId":"p1","StatusEffects":[{"Value":2147483647}]}]})",
             "Pawns[0].StatusEffects[0].Value: 2147483647 is not between -1000 and 1000"},
        Case{R"({"Players":[{"Id":"p1"},{"Id":"p1"}]})", "Players[1].Id: \"p1\" is empty or taken"}}) {
    GameState state;
    CHECK(ReadChecked(*base::Json::Parse(json), state) == error);
  }
  // A pawn may stand at -1,-1, off the board, without being refused.
  GameState fine;
  CHECK_FALSE(
      ReadChecked(*base::Json::Parse(
                      R"({"Players":[{"Id":"p1"}],"Pawns":[{"Id":"a","PlayerId":"p1","Position":{"X":-1,"Y":-1}}]})"),
                  fine));
  // A plan is read without a state, so its targets are held to a wide fixed range and not to the
  // size of a board.
  PlayerActions plan;
  CHECK(ReadChecked(*base::Json::Parse(R"({"Actions":[{"TargetPosition":{"X":1000000000}}]})"), plan) ==
        "Actions[0].TargetPosition.X: 1000000000 is not between -1000 and 1000");
}
