/*
 * Checks how planned actions become rows in the HUD, and how energy is shown and explained. Some
 * tests call the row, spark and breakdown functions directly with small made-up data; the others
 * sit at a whole HUD through Seat, plan by clicks or by calls, and read texts, tooltips and
 * sounds. Time moves when a test runs it, so animated numbers are read after a run. Tooltips and
 * the language are shared between tests, so helpers spawn the one on demand and put the other
 * back.
 */
#include "engine/assets/template.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/coordinate_overlay.h"
#include "match/hud/plan/energy_display.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/hud/seat.h"
#include "match/hud/widgets/spell_row_tooltip_trigger.h"
#include "ui/tooltip/tooltip_manager.h"

using namespace match;
using core::ActionType, core::GameAction;

namespace {

// Builds an event from the JSON that a server would send, which sets just the fields a test cares
// about. ParseJson gives something false on success, hence REQUIRE_FALSE. The result is typed as
// the base event so that different kinds fit in one list.
template <class Event>
std::shared_ptr<core::TurnEvent> Made(const char* json) {
  auto event = std::make_shared<Event>();
  REQUIRE_FALSE(base::ParseJson(json, *event));
  return event;
}

std::string TooltipOver(Seat& seat, std::string_view path) {
  if (!ui::TooltipManager::Instance()) engine::Spawn("UI/Tooltips", seat.canvas);
  // Goes to a neutral spot first, so that the pointer really enters the place even if it was over
  // it already. A tooltip from an earlier call is left behind in the same way.
  seat.Point({900, 500});
  const engine::Transform& place = seat.At(path).transform();
  seat.Point(place.ToWorld(Vec3(place.Rect().Center())).Flat());
  // Texts are joined with a bar, title first; an empty result means that no text shows.
  return base::Join(ui::TooltipManager::Instance()->object().AllInChildren<engine::Text>(), "|",
                    [](auto* text) { return text->text; });
}

}  // namespace

TEST_CASE("a plan makes one row for each pawn: an evolution before a revival before a spell") {
  // The actions are out of order on purpose: the spells of both pawns come before what outranks
  // them, and the move comes last. An evolution belongs to the row of its target, so plan[3],
  // ordered by the king, lands in the row of "a". A revival stays with the king who casts it.
  const GameAction plan[] = {{.Type = ActionType::SendEnemy, .PawnId = "sender"},
                             {.Type = ActionType::CastSpell, .PawnId = "a"},
                             {.Type = ActionType::CastSpell, .PawnId = "king"},
                             {.Type = ActionType::Evolve, .PawnId = "king", .TargetPawnId = "a"},
                             {.Type = ActionType::Resurrect, .PawnId = "king", .TargetPawnId = "b"},
                             {.Type = ActionType::Move, .PawnId = "a"}};
  PlannedRows rows = RowsOf(plan);
  REQUIRE(rows.size() == 2);
  // Rows point into the plan and don't copy it, so the plan must outlive them. Here plan[3] wins
  // over the spell plan[1], and for the king plan[4] wins over plan[2].
  CHECK((rows[0].pawnId == "a" && rows[0].move == &plan[5] && rows[0].second == &plan[3]));
  CHECK((rows[1].pawnId == "king" && !rows[1].move && rows[1].second == &plan[4]));
  // The count isn't the number of rows: SendEnemy makes no row, yet three pawns act against two
  // rows.
  CHECK(CountActingPawns(plan) == 3);
}

TEST_CASE("a row shows what was planned by clicks, names tiles as the board does, and takes it back") {
  Seat seat;
  const Pawn& narkuss = seat.Pawn("narkuss");
  Position there{narkuss.Position.X, narkuss.Position.Y + 1}, target{there.X, there.Y + 4};  // over the pond
  seat.Step("shark");
  seat.Select(narkuss.Id);
  // Shark's step has taken row 0, so the selected pawn is offered row 1 before anything is planned
  // for it.
  CHECK(seat.Shows("Row 1/EditFrame"));  // the one that it is going to get
  seat.Enter({ActionType::Move, narkuss.Id, there});
  seat.Enter({ActionType::CastSpell, narkuss.Id, target, "banana"});
  seat.ClickButton("ButtonShowTileNumber");
  // Reads the name of a tile from the board's own overlay, which the button above has to switch on
  // first. Rows are compared with it, so that both can't drift apart.
  auto onBoard = [&](Position tile) {
    Object* label = seat.game->board->object().Find(base::Format("CoordOverlay_{0}_{1}", tile.X, tile.Y));
    return label->InChildren<engine::Text>()->text;
  };
  // The letter counts X from A and the number is 10 minus Y: {0, 0} is A10, {9, 9} is J1.
  CHECK(onBoard({0, 0}) == "A10");
  CHECK(seat.Reads("Row 1/moveTile") == onBoard(there));
  CHECK(seat.Reads("Row 1/powerTile") == onBoard(target));
  CHECK(seat.Shows("Row 0/noSpell"));
  CHECK_FALSE(seat.Shows("Row 2/cancelButton"));
  CHECK(TooltipOver(seat, "Row 1/PowerIcon").starts_with("Banane"));
  // Depends on the tooltip check before it, which has left the pointer on this row.
  CHECK(seat.hud->focus.highlightedPawnId == narkuss.Id);

  // Throws away what was heard during the planning, so that the count below is of the cancel
  // alone.
  seat.Sounds();
  seat.ClickOn(seat.hud->ActionRowCancelRect(seat.Pawn("shark").Id));
  CHECK(seat.TimesHeard("hudActionCancel") == 1);
  // Shark's single action is gone; the move and the spell of the other pawn remain, and its row
  // moves up from 1 to 0.
  CHECK(seat.game->PendingActions().size() == 2);
  CHECK(seat.hud->TurnRowPawnId(0) == narkuss.Id);
  CHECK_FALSE(seat.hud->TurnRowPawnId(1));
}

TEST_CASE("a king's revival has its own frame and icon, and says who comes back") {
  Seat seat;
  Name shark = seat.Pawn("shark").Id;
  seat.game->actionServer->RestorePendingActions(
      {"player1", {{ActionType::Resurrect, "player1_king", {9, 9}, {}, shark}}});
  seat.Run(0.1f);
  CHECK((seat.Shows("Row 0/BorderRoi") && seat.Shows("Row 0/iconRevive") && !seat.Shows("Row 0/iconSpell")));
  // The king's target tile {9, 9}: tenth letter, and 10 - 9 = 1.
  CHECK(seat.Reads("Row 0/powerTile") == "J1");
  CHECK(TooltipOver(seat, "Row 0/PowerIcon").starts_with("Résurrection|Ramène Shark"));
}

TEST_CASE("on a phone a tap opens a spell's tooltip and the next one closes it; its row is told of each once") {
  Seat seat;
  engine::Spawn("UI/Tooltips", seat.canvas);
  ui::TooltipManager& tooltips = *ui::TooltipManager::Instance();
  auto& row = seat.hud->object().AddChild("Spell").Add<SpellRowTooltipTrigger>();
  std::string told;
  row.onHoverEnter = [&] { told += "enter "; };
  row.onHoverExit = [&] { told += "exit "; };
  engine::PointerEvent tap;
  engine::SetPhone(true);
  // "unknown" is in no catalogue, so its tooltip opens plain, with title and text, where "banana"
  // gets the rich one. Both must open and close alike.
  for (std::string spellId : {"banana", "unknown"}) {
    row.SetupSpell("Title", "Text", spellId, nullptr);
    row.PointerClick(tap);
    CHECK(tooltips.IsVisible());
    CHECK(tooltips.RichVisible() == (spellId == "banana"));
    row.PointerClick(tap);
    CHECK_FALSE(tooltips.IsVisible());
  }
  row.PointerClick(tap);
  // The second Hide finds nothing open and must not tell the row again: the last round adds one
  // "exit", not two.
  for (int i = 0; i < 2; ++i) tooltips.Hide();  // as for a tap elsewhere
  // The phone setting is global and would otherwise reach the tests that follow.
  engine::SetPhone(false);
  CHECK(told == "enter exit enter exit enter exit ");
}

TEST_CASE("sparks run clockwise round a row") {
  const base::Rect rect{0, 0, 100, 40};
  // For a radius of 10: a quarter circle is 10 * pi / 2 = 15.708 long, and its midpoint lies 10 *
  // cos 45° = 7.071 from the centre on both axes.
  const float corner = 15.70796f, diagonal = 7.07107f;
  // Distance 0 is the left end of the top edge, with Y pointing up. The straight parts are 80 and
  // 20 long, so 80 + corner + 5 is 5 below the top right corner's end, at {100, 25}. After 100 + 2
  // * corner the bottom edge begins at {90, 0}, and 30 more lead left to {60, 0}. A negative
  // distance runs backwards: over the top left corner to {0, 30}, then 5 down.
  const std::pair<float, Vec2> places[] = {{0, {10, 40}},
                                           {80 + corner / 2, {90 + diagonal, 30 + diagonal}},
                                           {80 + corner + 5, {100, 25}},
                                           {100 + 2 * corner + 30, {60, 0}},
                                           {-corner - 5, {0, 25}}};
  for (const auto& [distance, place] : places) {
    CAPTURE(distance);
    CHECK((PointOnRoundedRect(rect, 10, distance) - place).Length() < 0.01f);
  }
}

TEST_CASE("the energy is what the plan leaves, and explains itself") {
  Seat seat;
  Name shark = seat.Pawn("shark").Id;
  // With nothing planned and no turn behind it there is nothing to explain, so no tooltip opens.
  CHECK(TooltipOver(seat, "Blue 3/energyZone") == "");
  seat.Plan({.Type = ActionType::Evolve, .PawnId = shark, .TargetPawnId = shark});
  seat.Run(0.2f);
  CHECK(seat.TimesHeard("energySpend") == 1);
  // 50 at the start less 5 for the evolution. The plan is already subtracted though the turn
  // hasn't been played.
  CHECK(seat.Reads("Blue 3/energyValue") == "45");
  CHECK(seat.Reads("headerEnergyText") == "45");
  CHECK(WithPlainSpaces(TooltipOver(seat, "headerEnergyZone")) ==
        "Énergie|Évolution ce tour : <color=#f87171>-5</color>");
  seat.PlayTurn();
  // After the turn the breakdown is of what was played: it began with 50, and the 5 has gone from
  // pending to spent.
  CHECK(seat.hud->energyDisplay->GetEnergyBreakdownForTooltip().StartEnergy == 50);
  CHECK(seat.hud->energyDisplay->GetEnergyBreakdownForTooltip().EvolveCost == 5);
  // The turn number jumps without the turns between being played, so the kept breakdown no longer
  // fits the previous turn and has to be dropped.
  seat.game->State()->TurnNumber += 3;  // as a replay that leaps
  seat.game->OnTurnResolved.Raise();
  CHECK(TooltipOver(seat, "headerEnergyZone") == "");
  seat.PlayTurn();
  CHECK(TooltipOver(seat, "headerEnergyZone") != "");
  seat.game->BreakOffTurn();  // as a puzzle that begins anew
  seat.game->OnTurnResolved.Raise();
  CHECK(TooltipOver(seat, "headerEnergyZone") == "");
}

TEST_CASE("both numbers stand still while orbs fly, and never for good") {
  Seat seat;
  EnergyDisplay& energy = *seat.hud->energyDisplay;
  auto numbers = [&] { return seat.Reads("Blue 3/energyValue") + " " + seat.Reads("Red 3/energyValue"); };
  // A registered orb text keeps the numbers from following the state. They stay at 50 although the
  // next line sets each player's energy to 7, and move by landed orbs alone.
  energy.RegisterPendingEnergyOrbText(seat.world.Create("+2"));
  for (core::Player& player : seat.State().Players) player.Energy = 7;
  for (const char* after : {"52 50", "54 50"}) {
    energy.AnimateEnergyGain(2);
    seat.Run(0.5f);
    CHECK(numbers() == after);
  }
  // The second gain starts while the first still counts. Both must be added: 54 + 4 + 3 = 61.
  for (int orb : {4, 3}) energy.AnimateEnergyGain(orb);  // two that land at once
  seat.Run(0.5f);
  CHECK(numbers() == "61 50");
  energy.ClearPendingEnergyOrbTexts();
  energy.AnimateEnergyGain(2);
  // Switching the HUD off breaks the running count in the middle. Once it is back, the numbers
  // must show the state's 7 and not stay somewhere on the way to 63.
  for (bool isOn : {false, true}) seat.hud->object().SetActive(isOn);
  seat.Run(0.05f);
  CHECK(numbers() == "7 7");
}

TEST_CASE("a turn's events are booked to the player, and spells take what is left unexplained") {
  InFrench french;
  // Ids decide whose event it is. "p10_a" must not be taken for a pawn of "p1", so its evolution
  // costs p1 nothing, and its theft counts as a loss of 1, the TargetLoss, and not of 9. The
  // duel's winner "x" has no telling id and is found through the participants.
  const core::TurnEvents events = {
      Made<core::EnergyIncomeEvent>(R"({"PlayerId":"p1","Amount":3,"Source":"tile"})"),
      Made<core::EnergyIncomeEvent>(R"({"PlayerId":"p1","Amount":1,"Source":"passive"})"),
      Made<core::EnergyCollectedEvent>(R"({"PlayerId":"p1","Amount":2,"IsFromDeath":true})"),
      Made<core::DuelEvent>(R"({"WinnerId":"x","Participants":[{"PawnId":"x","PlayerId":"p1"}],"EnergyDropAmount":4})"),
      Made<core::EnergyStealEvent>(R"({"SourcePawnId":"p1_a","Amount":2,"TargetLoss":1})"),
      Made<core::EnergyStealEvent>(R"({"SourcePawnId":"p10_a","TargetPawnId":"p1_a","Amount":9,"TargetLoss":1})"),
      Made<core::EvolveEvent>(R"({"PawnId":"p10_a","EnergyCost":5})"),
      Made<core::ResurrectEvent>(R"({"KingId":"p1_king","EnergyCost":3})"),
      Made<core::DeathEvent>(R"({"PawnId":"player2_walker"})")};
  // The 6 from the dead are 2 collected and 4 dropped in the duel. Known entries give 5 + 3 + 6 +
  // 1 + 2 - 1 - 3 = 13, but the turn ended with 9, so the missing 4 are booked as spells.
  CHECK(WithPlainSpaces(EnergyBreakdown::Compute("p1", 5, 9, events).ToTooltipText()) ==
        "Début du tour précédent : 5\n"
        "Orbes des cases d'énergie : <color=#4ade80>+3</color>\n"
        "Orbes récupérés des morts : <color=#4ade80>+6</color>\n"
        "Revenu passif : <color=#4ade80>+1</color>\n"
        "Orbes volés : <color=#4ade80>+2</color>\n"
        "Orbes volés : <color=#f87171>-1</color>\n"
        "Coût des sorts : <color=#f87171>-4</color>\n"
        "Coût des résurrections : <color=#f87171>-3</color>");
  // Ending with 20, more than the 13 explained, would make the cost of spells negative; it stops
  // at 0.
  CHECK(EnergyBreakdown::Compute("p1", 5, 20, events).SpellCost == 0);
  ui::LocalizationManager::SetLanguage(ui::GameLanguage::English);
  // Amounts of zero get no line, so a single field gives a single line.
  CHECK(EnergyBreakdown{.PendingEvolveCost = 5}.ToTooltipText() == "Evolution this turn: <color=#f87171>-5</color>");

  EnergyBreakdown::Versus versus{"ann",
                                 {Made<core::TDIncomeEvent>(R"({"PlayerId":"ann","IncomeGained":5})"),
                                  Made<core::EnemySentEvent>(R"({"SenderPlayerId":"bob","Cost":7})")},
                                 2};
  // Bob's sending isn't charged to ann, and the 2 for kills join the 6 from the dead: 8.
  EnergyBreakdown sum = EnergyBreakdown::Compute("p1", 5, 9, events, versus);
  CHECK((sum.TDIncome == 5 && sum.TDSendCost == 0 && sum.RecoveredFromKills == 8));
}
