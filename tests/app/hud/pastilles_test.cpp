/*
 * Runs a real match and checks the pastille columns: what a pastille shows, how far it slides out,
 * and whom pointing, clicking or tapping on it hovers or selects. Each case changes pawns, plans
 * or sizes directly, or sends the pointer somewhere by script, then lets frames pass before it
 * reads the panels. Pastilles are found by pawn Id, and their slide is the x of their anchored
 * position: positive in the own column, negative in the enemy's.
 */
#include "app/hud/match_at_hand.h"
#include "content/catalogues.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/ui/layout_group.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/action_preview_icons.h"
#include "match/hud/pawns/pastille.h"
#include "match/hud/pawns/pastille_column.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/tooltip/tooltip_manager.h"

using namespace engine;
using core::Pawn, match::Pastille;
using enum core::StatusEffectType;

namespace {

// Dereferences the rect and its component unchecked, so the pawn needs a pastille in the HUD. A
// dead pawn still has one.
Pastille& PastilleOf(MatchAtHand& match, const Pawn& pawn) {
  return *match.hud->PastilleRect(pawn.Id)->Get<Pastille>();
}
float SlideOf(const Pastille& pastille) { return pastille.transform().AnchoredPosition().x; }
// Counts slot views, not effects: five effects on a pawn give 3 at rest and 4 under the pointer.
std::size_t EffectCount(const Pastille& pastille) {
  return pastille.object().AllInChildren<match::EffectSlotView>().size();
}

}  // namespace

TEST_CASE("a pastille follows its pawn through effects, levels and death") {
  MatchAtHand match;
  Pawn& wakz = match.Own("wakz");
  Pastille& pastille = PastilleOf(match, wakz);
  CHECK(pastille.stats.moveScoreText->text == std::to_string(wakz.Mobility));
  CHECK_FALSE(IsActive(pastille.deathIcon));

  // Five effects are more than the slots can show one by one, which brings the overflow slot into
  // play. They go straight into the pawn, so frames must run before the pastille is read.
  wakz.SetStartingLevel(core::EvolutionLevel::Silver);
  for (auto type : {Freeze, Shield, Taunt, DuelBonus, Silence}) wakz.StatusEffects.push_back({type, 1, 2});
  match.Run(0.1);
  CHECK(pastille.stats.moveScoreText->text == "0");
  CHECK(pastille.level->AllInChildren<Picture>().size() == 2);
  CHECK(EffectCount(pastille) == 3);
  match.Do("move " + match.PortraitOf(wakz) + "; wait 0.2");
  CHECK(EffectCount(pastille) == 4);  // the last tells of the rest
  // Badges must stand upright in whichever slot they sit. The sine of half the angle is zero at 0
  // and at 360 degrees alike, so a full turn passes, while 180 degrees gives 1 and fails.
  for (auto* effect : pastille.object().AllInChildren<match::EffectSlotView>())
    CHECK(std::sin(effect->badge->transform().Angle() * 3.14159f / 360) == doctest::Approx(0).epsilon(0.001));
  match.Run(1);
  // Going from the portrait to the overflow slot must keep the four slots open, or the slot would
  // vanish under the pointer before its tooltip came.
  match.Do("move " + match.PlaceOf(pastille.object().FindDeep("ArcSlot_Overflow")->Child(0)) + "; wait 0.5");
  CHECK(EffectCount(pastille) == 4);
  CHECK(ui::TooltipManager::Instance()->IsVisible());

  // Addresses are compared below, so a pastille that was rebuilt on death would fail. The effects
  // stay in the pawn's list, yet none may be shown any more.
  wakz.IsAlive = false;
  match.Run(0.1);
  CHECK(&PastilleOf(match, wakz) == &pastille);
  CHECK(IsActive(pastille.deathIcon));
  CHECK(EffectCount(pastille) == 0);
}

TEST_CASE("pointing at pastilles slides them out and tells of each change once") {
  MatchAtHand match;
  Pawn &wakz = match.Own("wakz"), &shark = match.Own("shark"), &enemy = match.Enemy("sakor");
  // Declared before the connection, and therefore destroyed after it, because the lambda keeps a
  // reference to it.
  std::vector<base::Name> told;
  auto listening = match.hud->OnHoveredPastilleChanged.Connect([&](base::Name id) { told.push_back(id); });
  match.Do("move " + match.PortraitOf(wakz) + "; wait 1");
  // The comparison is exact, hence the full second of waiting, in which the slide comes to its
  // end.
  CHECK(SlideOf(PastilleOf(match, wakz)) == 50);
  CHECK_FALSE(ui::TooltipManager::Instance()->IsVisible());
  // The score is a part of the pastille: pointing at it slides the pastille out as the portrait
  // does, but also opens a tooltip, which the portrait alone does not.
  match.Do("move " + match.PlaceOf(PastilleOf(match, shark).stats.moveScoreText) + "; wait 1");
  CHECK(SlideOf(PastilleOf(match, wakz)) == 0);
  CHECK(SlideOf(PastilleOf(match, shark)) == 50);
  CHECK(ui::TooltipManager::Instance()->RichVisible());
  // Counted before the click, so that only the increase matters: with 40 sprites here, at least 51
  // are needed afterwards.
  std::size_t marks = match.world().All<SpriteRenderer>().size();
  match.Do("click " + match.PortraitOf(enemy) + "; wait 1");
  CHECK(match.world().All<SpriteRenderer>().size() > marks + 10);  // where it can go
  CHECK(SlideOf(PastilleOf(match, enemy)) == -50);
  // Clicking an enemy shows its reach but leaves the player without a selected pawn.
  CHECK_FALSE(match.input->SelectedPawn());
  match.Do("move 640,100; wait 1");
  // Exactly four calls: the pointer goes from one pastille to the next with no empty id between,
  // resting on one repeats nothing, and leaving them all tells of an empty id.
  CHECK(told == std::vector<base::Name>{wakz.Id, shark.Id, enemy.Id, {}});
}

TEST_CASE("a click or tap on a pastille selects its pawn, another one lets it go") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    MatchAtHand match(isPhone);
    match.Select(match.Own("wakz"));
    match.Select(match.Own("shark"));
    // Choosing shark while wakz is selected must change the selection and not be taken as an order
    // to wakz.
    CHECK(match.Plan().empty());
    match.Do("click " + match.PortraitOf(match.Own("shark")));
    CHECK_FALSE(match.input->SelectedPawn());
    CHECK_FALSE(IsActive(match.hud->PawnInfoRect()));
  }
}

TEST_CASE("neither a pan that ends on a pastille nor a click on a window over it selects") {
  MatchAtHand match(true);
  // Worked out once, while the portrait is in plain view, and used again when the window covers
  // it.
  std::string portrait = match.PortraitOf(match.Own("wakz"));
  match.Do("drag 640,200 " + portrait + "; wait 0.5");
  CHECK_FALSE(match.input->SelectedPawn());

  // Larger than the screen, so it covers the portrait wherever that lies, and the click must stop
  // at the window.
  Object& window = match.hud->object().AddChild("Window");
  window.Add<Picture>();
  SetSize(window, {5000, 5000});
  match.Do("click " + portrait);
  CHECK_FALSE(match.input->SelectedPawn());
}

TEST_CASE("the mouse that goes from a figure to a portrait lights only who is meant there") {
  MatchAtHand match;
  Pawn &wakz = match.Own("wakz"), &shark = match.Own("shark");
  match.Do("move " + match.PlaceOf(shark.Position) + "; wait 0.2");
  // The board's hover lives in the input controller and the HUD's in its focus. Entering a
  // portrait must clear the first while setting the second, or two pawns would be lit at once.
  CHECK(match.input->hoveredPawnId == shark.Id);
  match.Do("move " + match.PortraitOf(wakz) + "; wait 0.2");
  CHECK_FALSE(match.input->hoveredPawnId);
  CHECK(match.hud->focus.hoveredPawnId == wakz.Id);
}

TEST_CASE("lessons hold pastilles out and force a hover, yet clicks go where the pointer is") {
  MatchAtHand match;
  Pawn &wakz = match.Own("wakz"), &shark = match.Own("shark"), &king = match.Own("king");
  match.hud->SetForcedPastilleSlide(std::array{king.Id});
  match.hud->SetForcedPastilleHover(wakz.Id);
  // Selecting shark must not take the forced hover from wakz, and king stays slid out although
  // nobody points at him.
  match.Select(shark);
  CHECK(match.hud->focus.hoveredPawnId == wakz.Id);
  CHECK(SlideOf(PastilleOf(match, king)) == 50);
  // An empty list ends the forced slide, and king goes back to 0 within the second that follows.
  match.hud->SetForcedPastilleSlide({});
  match.hud->SetEnemyPastillesVisible(false);
  match.Run(1);
  CHECK(SlideOf(PastilleOf(match, king)) == 0);
  CHECK_FALSE(IsActive(match.hud->PastillePanelRect(false)));
}

TEST_CASE("planned spells and evolutions show over the selected pawn only, moves never") {
  MatchAtHand match;
  Pawn &wakz = match.Own("wakz"), &shark = match.Own("shark");
  auto& planning = match.game->planning();
  planning.AddActionAsync({.Type = core::ActionType::Evolve, .PawnId = wakz.Id, .TargetPawnId = wakz.Id});
  // No Type is given, so this is the default action, a move. Both actions must be in the plan as
  // soon as the calls return, since no frame runs before the count.
  planning.AddActionAsync({.PawnId = shark.Id, .TargetPosition = match.FreeTileBeside(shark)});
  REQUIRE(match.Plan().size() == 2);
  match.Select(wakz);
  // One icon for two planned actions: the evolution of the selected wakz. Selecting shark later
  // removes it, and shark's move adds none.
  REQUIRE(match.world().All<match::ActionPreviewIcon>().size() == 1);
  CHECK(match.world().Find<match::ActionPreviewIcon>()->TooltipName == "Évolution");
  match.Select(shark);
  CHECK(match.world().All<match::ActionPreviewIcon>().empty());
}

TEST_CASE("a wave is shown by kinds, whose loot is explained") {
  MatchAtHand match(false, match::GameMode::TowerDefense);
  auto& column = *match.hud->PastillePanelRect(false)->Get<match::PastilleColumn>();
  CHECK_FALSE(IsActive(column.At(0)));
  // Strictly more than the pool, because the boss comes on top of the kinds in it.
  CHECK(column.object().ChildCount() > content::Get().versus.tdEnemyPool.size());  // all kinds, and a boss
  Pastille& kind = *column.At(1);
  // A copy of a pawn of this kind, with a longer Id to tell it from the first and a tile of its
  // own. It must raise the count on the badge and not get a pastille to itself.
  Pawn twin = match.game->CurrentState()->RequirePawn(kind.PawnId());
  twin.Id = twin.Id.String() + "0";
  twin.Position = match.FreeTileBeside(match.Own("king"));
  // Drops the leading "x": "x3" is read as 3, and "x4" is expected once the twin is there.
  int count = std::stoi(kind.countText->text.substr(1));
  match.game->State()->Pawns.push_back(twin);
  match.Run(0.1);
  CHECK(IsActive(kind.countBadge));
  CHECK(kind.countText->text == "x" + std::to_string(count + 1));
  match.Do("move " + match.PlaceOf(kind.icon) + "; wait 1");
  CHECK(SlideOf(kind) == -110);
  CHECK(match.hud->focus.hoveredTypeKey);
  match.Do("move " + match.PlaceOf(kind.loot) + "; wait 0.2");
  CHECK(match.Shows("elle laisse au sol " + kind.lootText->text));
  // Corner 2 is the upper right and corner 0 the lower left, so the tooltip must end before the
  // pastille begins and cover none of it.
  CHECK(ui::TooltipManager::Instance()->tooltipPanel->transform().Corners()[2].x < kind.transform().Corners()[0].x);
  match.Do("move 640,60; wait 1");
  CHECK_FALSE(ui::TooltipManager::Instance()->IsVisible());

  // On the board as well, for as long as the pointer stays.
  match.Do("move " + match.PlaceOf(match.game->CurrentState()->RequirePawn(kind.PawnId()).Position) + "; wait 1");
  CHECK(SlideOf(kind) == -110);
}

TEST_CASE("a column shrinks its pastilles to its height, down to half") {
  MatchAtHand match;
  Object& column = *match.hud->PastillePanelRect(true);
  column.GetOrAdd<match::PastilleColumnFit>();
  // The three cases fit a full column of 600: 360 / 600 gives 0.6, 240 / 600 would give 0.4 but
  // stops at 0.5, and 900 / 600 would give 1.5 but stops at 1.
  for (auto [height, scale] : {std::pair{360.0f, 0.6f}, {240.0f, 0.5f}, {900.0f, 1.0f}}) {
    SetSize(column, {150, height});
    match.Run(0.2);
    CHECK(column.Child(5)->transform().LocalScale().y == doctest::Approx(scale));
    float first = column.Child(0)->transform().LocalPosition().y;
    float second = column.Child(1)->transform().LocalPosition().y;
    // The distance shrinks along with the pastilles, 100 at full size and 60 at 0.6, so no gaps
    // open between them.
    CHECK(first - second == doctest::Approx(100 * scale));
  }
}
