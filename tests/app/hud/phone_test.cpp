/*
 * Checks how the panels of a match share the screen, mostly on a phone: none overlaps another,
 * parts make way for each other and return, and touch controls explain or select without casting.
 * Rectangles come from RootSpace, which measures parts with different parents in the space of the
 * HUD's root and so makes them comparable. Screen, scale and time are set through free or static
 * functions, and frames must pass before a new layout can be read. The last case watches memory,
 * layouts and meshes while nothing in the match changes.
 */
#include "app/hud/match_at_hand.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/screen.h"
#include "engine/heap_watch.h"
#include "engine/ui/button.h"
#include "engine/ui/panel.h"
#include "match/hud/phone/in_game_ui_scaler.h"
#include "match/hud/phone/mobile_hud_layout.h"
#include "match/hud/phone/mobile_turn_bar.h"
#include "match/orchestration/planning/turn_planning.h"
#include "ui/notice/free_room.h"
#include "ui/settings/ui_scale_settings.h"
#include "ui/sound/sound_manager.h"
#include "ui/tooltip/tooltip_manager.h"

using namespace engine;
using match::InGameUiScaler, ui::RootSpace, ui::UiScaleSettings;

namespace {

// Both axes must intersect by more than one unit, which forgives rounding and panels that touch.
// If a ends at 100, a b that starts at 99 is still clear of it, and one that starts at 98
// overlaps.
bool Overlap(const Rect& a, const Rect& b) {
  return a.x < b.Right() - 1 && b.x < a.Right() - 1 && a.y < b.Top() - 1 && b.y < a.Top() - 1;
}

// Collects the rectangles first and compares them afterwards. Parts without a rectangle at the
// moment are left out, so the list may name panels that come and go.
void CheckNothingOverlaps(MatchAtHand& match) {
  RootSpace space(match.hud->object());
  std::vector<std::pair<std::string, Rect>> shown;
  for (const char* path : {"Panel Info Tour", "Timer", "IndicateurTour", "InfoPawn", "InfoKingUIRevive/Sheet",
                           "Fin Tour", "ButtonShowOrder", "ButtonHistorique", "AudioSettingsPanel/BtnOpenSettings"})
    if (auto rect = space.RectOf(match.Part(path))) shown.emplace_back(path, *rect);
  // A column counts by the extent of its pastilles and not by its own rectangle. Both columns must
  // have some, as the result is dereferenced.
  for (bool isBlue : {true, false})
    shown.emplace_back("column", *space.ChildrenRect(match.hud->PastillePanelRect(isBlue)));
  for (const auto& one : shown) {
    CAPTURE(one.first);
    CHECK(one.second.x > space.Bounds().x - 1);
    CHECK(one.second.Right() < space.Bounds().Right() + 1);
    // An entry is told from itself by address, because both columns bear the same name and
    // comparing names would skip that pair.
    for (const auto& other : shown) CHECK_MESSAGE((&one == &other || !Overlap(one.second, other.second)), other.first);
  }
}

// Plans the default action, a move, and runs a few frames so that the turn's rows can show it.
void PlanMove(MatchAtHand& match, const core::Pawn& pawn) {
  match.game->planning().AddActionAsync({.PawnId = pawn.Id, .TargetPosition = match.FreeTileBeside(pawn)});
  match.Run(0.1);
}

}  // namespace

TEST_CASE("no two panels of a match overlap, whatever the screen and the chosen scale") {
  for (bool isPhone : {true, false}) {
    MatchAtHand match(isPhone);
    // Wide, middling and nearly square: about 2.22, 1.78 and 1.33 to 1. With three scales, three
    // selections and both kinds of device this makes 54 layouts.
    for (Vec2 size : {Vec2{2400, 1080}, Vec2{1334, 750}, Vec2{2048, 1536}})
      for (float scale : {0.8f, 1.0f, 1.3f}) {
        INFO(isPhone << " " << size.x << " " << scale);
        UiScaleSettings::SetValue(scale);
        match.UseScreen(size);
        // A champion and the king open different sheets, so each is laid out in turn, and then the
        // HUD with no sheet at all.
        for (const char* champion : {"wakz", "king"}) {
          match.input->SelectPawnById(match.Own(champion).Id);
          match.Run(0.1);
          CheckNothingOverlaps(match);
        }
        match.input->DeselectCurrentPawn();
        match.Run(0.1);
        CheckNothingOverlaps(match);
      }
  }
}

TEST_CASE("the chosen scale counts as far as the safe area stays wide enough") {
  MatchAtHand match;
  match.UseScreen({2400, 1080});
  CHECK(InGameUiScaler::EffectiveScale() == 1);
  UiScaleSettings::SetValue(1.3f);
  // The full 1.3 does not fit even on this wide screen, so the scale stops at about 1.167.
  CHECK(InGameUiScaler::EffectiveScale() == doctest::Approx(1.167).epsilon(0.001));
  // The chosen 1.3 still stands, but a safe area 1000 wide brings the effective scale down to 0.7.
  SetScreen({.size = {2400, 1080}, .safeArea = {0, 0, 1000, 1080}});
  CHECK(InGameUiScaler::EffectiveScale() == doctest::Approx(0.7));
  auto& scaler = *match.world().Find<InGameUiScaler>();
  // Switching the scaler off must give the canvas its reference size back. The turn bar of the
  // phone does not exist here at all, as this match is not on one.
  scaler.SetEnabled(false);
  CHECK(scaler.object().Get<Canvas>()->reference == Vec2{1920, 1080});
  CHECK_FALSE(match::MobileTurnBar::Instance());
}

TEST_CASE("on a phone a row selects its pawn, and shrinks out of reach while one is selected") {
  MatchAtHand match(true);
  core::Pawn &wakz = match.Own("wakz"), &shark = match.Own("shark");
  PlanMove(match, wakz);
  PlanMove(match, shark);
  Object& rows = *match.hud->TurnRowsParent();
  CHECK(rows.transform().Size() == Vec2{848, 65});
  // Rows follow the order of planning, so the second one is shark's.
  match.Click(rows.Child(1));
  CHECK(match.input->selectedPawnId == shark.Id);
  CHECK(rows.transform().Size() == Vec2{222, 207});
  CHECK_FALSE(rows.Child(0)->Get<Button>()->CanInteract());
  // The first click lets the pawn go and leaves the plan alone. It has to come first, because rows
  // take no clicks while a pawn is selected. The second then removes wakz's action and keeps
  // shark's.
  match.Click(match.hud->CancelActionRect());
  match.Click(match.hud->ActionRowCancelRect(wakz.Id));
  REQUIRE(match.Plan().size() == 1);
  CHECK(match.Plan()[0].PawnId == shark.Id);
  CHECK_FALSE(match.input->SelectedPawn());
}

TEST_CASE("on a phone a spell is explained by its small button or a long press, and neither casts it") {
  MatchAtHand match(true);
  match.Select(match.Own("wakz"));
  Object& spell = *match.hud->SpellButtonRect(0);
  match.Click(spell.Find("MobileSpellInfo_HoverZone"));
  CHECK(ui::TooltipManager::Instance()->RichVisible());
  // Hidden in between, so that the check after the long press cannot pass on the tooltip of the
  // small button.
  ui::TooltipManager::Instance()->Hide();
  // Letting go after 0.7 seconds must not count as a click, which would leave PawnSelected and
  // start the cast.
  match.Do("press " + match.PlaceOf(spell) + "; wait 0.7; release " + match.PlaceOf(spell));
  CHECK(ui::TooltipManager::Instance()->RichVisible());
  CHECK(match.input->CurrentState == match::InputState::PawnSelected);
}

TEST_CASE("on a phone the end of the turn makes way for a long column, and comes back") {
  MatchAtHand match(true);
  RootSpace space(match.hud->object());
  Object &column = *match.hud->PastillePanelRect(false), &endTurn = *match.Part("Fin Tour");
  Vec2 authored = endTurn.transform().AnchoredPosition(), place = column.transform().AnchoredPosition();
  // Moves the column down until it reaches the button for the end of the turn.
  SetPosition(column, place - Vec2{0, 300});
  match.Run(0.3);
  // The button moves left until 16 units lie between them: with the column starting at 1000 it
  // ends at 984.
  CHECK(space.RectOf(endTurn)->Right() == doctest::Approx(space.ChildrenRect(column)->x - 16));
  SetPosition(column, place);
  match.Run(0.1);
  // Compared exactly: the button returns to its authored place and does not keep a remainder of
  // the shift.
  CHECK(endTurn.transform().AnchoredPosition() == authored);
}

TEST_CASE("on a phone a puzzle's button and panel hang below the players' bar, beside the column") {
  MatchAtHand match(true);
  Object& root = match.hud->object();
  // Any parts that already bear these names are renamed, so that a search by name finds the ones
  // made below.
  for (Object* authored : {root.Find("ButtonPuzzleList"), match.world().FindObject("PuzzleUI")})
    if (authored) authored->Rename("Unused");
  auto underBar = [](Object& parent, std::string_view name) -> Object& {
    Object& part = parent.AddChild(name);
    part.Add<Panel>();
    SetSize(part, {200, 80});
    SetPosition(part, {0, 460});
    return part;
  };
  Object &chip = underBar(root, "ButtonPuzzleList"), &puzzles = underBar(root, "PuzzleUI");
  Object& panel = underBar(puzzles, "PuzzlePanel");
  // The layout is removed and installed anew once the new parts are in place, so that it starts
  // with them present.
  Remove(root.Get<match::MobileHudLayout>());
  match.Run(0.1);
  match::MobileHudLayout::Install(*match.hud);
  match.Run(0.2);
  RootSpace space(root);
  float bars = space.RectOf(match.Part("Panel Info Tour/Info Red"))->y;
  CHECK(space.RectOf(chip)->Top() == doctest::Approx(bars - 8));
  // The panel hangs 65.6 units lower than the button, which leaves room for the button above it.
  CHECK(space.RectOf(panel)->Top() == doctest::Approx(bars - 73.6));
  float column = space.ChildrenRect(match.hud->PastillePanelRect(true))->Right();
  CHECK(space.RectOf(panel)->x == doctest::Approx(column + 16));

  Object& search = root.AddChild("Search");
  search.transform().SetAnchors({0.5f, 1}, {0.5f, 1});
  SetSize(search, {300, 148});  // half of it above the screen
  // The banner reaches 74 units into the screen, half of its 148, and the button must sink to
  // clear it. Hiding the banner is enough to bring the button back, although FreeRoom still refers
  // to it.
  ui::FreeRoom::banner = search;
  match.Run(1);
  CHECK(space.RectOf(chip)->Top() < bars - 60);
  search.SetActive(false);
  match.Run(1);
  CHECK(space.RectOf(chip)->Top() == doctest::Approx(bars - 8));
}

TEST_CASE("on a phone tower defence still tells the energy") {
  MatchAtHand match(true, match::GameMode::TowerDefense);
  Object* energy = match.hud->object().FindDeep("headerEnergyZone");
  REQUIRE(IsActive(energy));
  CHECK(energy->transform().Scale().x > 0);
}

TEST_CASE("the panels of a match that stands still take no memory, lay out nothing and fill no mesh") {
  for (bool isPhone : {false, true})
    for (auto mode : {match::GameMode::Solo, match::GameMode::TowerDefense}) {
      MatchAtHand match(isPhone, mode);
      // A planned move and a shield fill the turn's rows and an effect slot, so that these are
      // watched too.
      PlanMove(match, match.Own("wakz"));
      match.Own("shark").StatusEffects.push_back({core::StatusEffectType::Shield, 1, 2});
      for (const char* champion : {"shark", "king"}) {
        INFO(isPhone << " " << base::NameOf(mode) << " " << std::string(champion));
        match.Select(match.Own(champion));
        // Stopped after Select, which has to wait for the camera. The second that follows lets the
        // panels settle before anything is counted.
        SetTimeScale(0);
        ui::SoundManager::Instance().StopEverything();  // music streams
        match.Run(1);
        Count() = {};
        HeapWatch heap;
        for (int i = 0; i < 10; ++i) match.world().RunFrame(0.05);
        // Read before the check, whose own work could otherwise be counted.
        int allocations = heap.Allocations();
        CHECK(allocations == 0);
        for (const char* part : {"Panel Info Tour", "Timer", "ResolutionPhaseBar", "TurnAnnoucement"}) {
          const engine::Transform& place = match.Part(part)->transform();
          // Brings the transform up to date first, so that a new version can come only from the
          // frame that follows.
          place.ToWorld();
          std::uint32_t before = place.Version();
          match.world().RunFrame(0.05);
          CHECK_MESSAGE(place.Version() == before, part, " moves to and fro");
        }
        // These counters cover fourteen frames: the ten above and one for each of the four parts.
        CHECK(Count().layouts == 0);
        CHECK(Count().meshes == 0);
        // Time must run again for the next champion, whose selection waits for the camera.
        SetTimeScale(1);
      }
    }
}
