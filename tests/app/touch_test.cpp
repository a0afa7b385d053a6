/*
 * Plays a match on a phone's screen with raw finger events and checks what a touch is taken for: a
 * tap, a long press, a drag, a pinch or the aiming of a spell. Finger queues an event and the game
 * acts on it when time runs, so the runs between events decide how long a touch lasts. Results are
 * read from the plan, the selected pawn, the camera and the figures' colours. Tests that edit the
 * match state call DrawBoard so that the board follows.
 */
#include "app/hud/match_at_hand.h"
#include "engine/graphics/camera.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/devices.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/input/action_arrow_renderer.h"
#include "match/input/spell_planning.h"
#include "ui/notice/on_screen.h"
#include "ui/tooltip/tooltip_manager.h"

using namespace match;
using engine::DeviceEvent;

namespace {

// The true given to the base class makes this the phone's version of the match.
struct AtPhone : MatchAtHand {
  AtPhone() : MatchAtHand(true) {}

  static void Finger(DeviceEvent::Kind kind, Vec2 pixel, int finger = 0) {
    engine::Input().Add({.kind = kind, .pointer = finger, .position = pixel});
  }
  engine::Camera& Camera() { return *engine::Camera::Main(world()); }

  // The reference is const. A test that changes the pawn has to fetch him through Own again.
  const Pawn& shark = Own("shark");
};

}  // namespace

TEST_CASE_FIXTURE(AtPhone, "a tap selects and the next one moves, however short they are") {
  Click(shark.Position);
  REQUIRE(input->selectedPawnId == shark.Id);
  Run(1);
  Position tile = FreeTileBeside(shark);
  // Both events are queued before any time runs, so the finger is down and up again within one
  // frame.
  for (auto kind : {DeviceEvent::Down, DeviceEvent::Up}) Finger(kind, PixelOf(tile));
  Run(0.2);
  REQUIRE(Plan().size() == 1);
  CHECK(Plan()[0].TargetPosition == tile);
}

TEST_CASE_FIXTURE(AtPhone, "a finger that slips by 1.5 mm taps all the same, also over the edge of its tile") {
  // 1.5 mm at 460 dots per inch is 1.5 / 25.4 * 460, about 27 pixels.
  float dotsPerInch = 460, slip = 1.5f / 25.4f * dotsPerInch;
  Vec2 size{2340, 1080};
  SUBCASE("on a fine screen") {}
  // The slip is set by hand here, since it was computed before the density changed. 1.5 mm would
  // be about 9 pixels at 160 dots per inch, so 14 asks for more tolerance than on the fine screen.
  SUBCASE("on a coarse one") { dotsPerInch = 160, slip = 14, size = {844, 390}; }
  engine::Screen screen = engine::CurrentScreen();
  screen.dotsPerInch = dotsPerInch;
  engine::SetScreen(screen);
  UseScreen(size);
  auto tap = [&](Position tile) {
    // The finger lands three tenths of the way to the next tile and slips on in the same
    // direction. With tiles 60 pixels apart it starts 18 pixels from PixelOf's point and ends 45
    // away, past the halfway line at 30, and the first tile must still be the one that is tapped.
    Vec2 next = PixelOf({tile.X + 1, tile.Y}) - PixelOf(tile), at = PixelOf(tile) + next * 0.3f;
    Finger(DeviceEvent::Down, at);
    Run(0.1);
    Finger(DeviceEvent::Move, at + next * (slip / next.Length()));
    Run(0.1);
    Finger(DeviceEvent::Up, at + next * (slip / next.Length()));
    Run(1);
  };
  tap(shark.Position);
  REQUIRE(input->selectedPawnId == shark.Id);
  Position tile = FreeTileBeside(shark);
  tap(tile);
  REQUIRE(Plan().size() == 1);
  CHECK(Plan()[0].TargetPosition == tile);
}

TEST_CASE_FIXTURE(AtPhone, "who hides a tile from the finger is see-through only until it lifts") {
  Select(shark);
  Position tile = FreeTileBeside(shark);
  Pawn& king = Enemy("king");
  king.Position = {tile.X + 1, tile.Y - 1};
  game->DrawBoard();
  Run(0.5);
  auto* figure = game->board->pawns().GetPawnObject(king.Id)->InChildren<engine::SkeletonGraphic>();
  // The finger goes left of the tile's point by 0.7 of the horizontal distance to its neighbour:
  // 35 pixels where that is 50. The single order after the lift shows that this still counts as
  // the tile.
  Vec2 corner = PixelOf(tile) - Vec2{0.7f * std::abs(PixelOf({tile.X + 1, tile.Y}).x - PixelOf(tile).x), 0};
  Finger(DeviceEvent::Down, corner);
  Run(0.4);
  CHECK(figure->color.a < 0.5f);
  Finger(DeviceEvent::Up, corner);
  Run(0.4);
  CHECK(Plan().size() == 1);
  CHECK(figure->color.a == 1);
}

TEST_CASE_FIXTURE(AtPhone, "who stands on energy shows it only while the finger rests on him") {
  // The energy is put under the shark himself, so his own figure is what hides it.
  game->State()->EnergyPickups = {{shark.Position, 4}};
  game->DrawBoard();
  Run(0.5);
  auto* figure = game->board->pawns().GetPawnObject(shark.Id)->InChildren<engine::SkeletonGraphic>();
  // The second round shows that the figure can fade again after it has been restored.
  for (int i = 0; i < 2; ++i) {
    Finger(DeviceEvent::Down, PixelOf(shark.Position));
    Run(0.2);
    CHECK(figure->color.a < 0.5f);
    Finger(DeviceEvent::Up, PixelOf(shark.Position));
    Run(0.2);
    CHECK(figure->color.a == 1);
  }
}

TEST_CASE_FIXTURE(AtPhone, "a long press, a pan and a pinch are no clicks") {
  Do("press " + PlaceOf(shark.Position) + "; wait 0.7; release " + PlaceOf(shark.Position));
  CHECK_FALSE(input->selectedPawnId);

  Vec2 at = PixelOf(shark.Position);
  float size = Camera().size;
  Finger(DeviceEvent::Down, at);
  // The second finger starts 40 pixels from the first and moves out to 180 in steps of 20. The
  // first one rests on the shark throughout, so a pinch taken for a tap would select him.
  for (float apart = 40; apart < 200; apart += 20) {
    Finger(apart == 40 ? DeviceEvent::Down : DeviceEvent::Move, at + Vec2{0, apart}, 1);
    Run(step);
  }
  // The fingers leave one after the other, and the one that is left alone for a moment must not
  // become a tap either.
  for (int finger : {1, 0}) {
    Finger(DeviceEvent::Up, at, finger);
    Run(0.2);
  }
  Run(1);
  CHECK(Camera().size < size);
  CHECK_FALSE(input->selectedPawnId);

  Vec2 seen = PixelOf(shark.Position);
  // The drag ends on the shark, so a release that counted as a click would select him.
  Do("drag " + PlaceOf({shark.Position.X, shark.Position.Y + 2}) + " " + PlaceOf(shark.Position) + "; wait 0.5");
  CHECK((PixelOf(shark.Position) - seen).Length() > 10);
  CHECK_FALSE(input->selectedPawnId);

  at = PixelOf(shark.Position);
  Finger(DeviceEvent::Down, at + Vec2{200, 100});  // a quick pan, over before the next frame but one
  Run(step);
  Finger(DeviceEvent::Move, at);
  Finger(DeviceEvent::Up, at);
  Run(0.5);
  CHECK_FALSE(input->selectedPawnId);
}

TEST_CASE_FIXTURE(AtPhone, "the view doesn't jump when one of three fingers leaves") {
  Vec2 at = PixelOf(shark.Position);
  // The fingers stand at 0, 300 and 600 pixels, with their middle at 300. When the first leaves,
  // the middle of the others is at 450, and a view that followed it without a new start would jump
  // by 150.
  for (int finger : {0, 1, 2}) Finger(DeviceEvent::Down, at + Vec2{300.0f * finger, 0}, finger);
  Run(1);
  Vec2 seen = PixelOf(shark.Position);
  Finger(DeviceEvent::Up, at);
  Run(0.5);
  CHECK((PixelOf(shark.Position) - seen).Length() < 2);
}

TEST_CASE_FIXTURE(AtPhone, "who ends his turn while he aims can move the view as it is played") {
  Select(shark);
  // While a spell is aimed, a finger doesn't move the camera. That hold has to end with the turn
  // although the aim was never finished.
  input->spells().SelectSpell(0);
  Run(0.2);
  input->SubmitTurn();
  RunUntil([&] { return game->IsResolving; });
  Vec2 seen = PixelOf(shark.Position);
  Do("drag " + PlaceOf({shark.Position.X, shark.Position.Y + 2}) + " " + PlaceOf(shark.Position) + "; wait 0.5");
  CHECK((PixelOf(shark.Position) - seen).Length() > 10);
}

TEST_CASE_FIXTURE(AtPhone, "the goal of the first match makes way for every sheet") {
  game->DisableAI = false;
  Run(0.5);
  // Two champions are tried in turn. The pause after deselecting gives the goal time to return
  // before the second one.
  for (const char* selected : {"shark", "king"}) {
    CHECK(Shows("Fais tomber le roi adverse"));
    Select(Own(selected));
    CHECK_FALSE(Shows("Fais tomber le roi adverse"));
    input->DeselectCurrentPawn();
    Run(0.5);
  }
}

TEST_CASE_FIXTURE(AtPhone, "the arrow of a planned move goes with its order") {
  Click(shark.Position);
  Run(1);
  Click(FreeTileBeside(shark));
  Run(0.5);
  input->DeselectCurrentPawn();
  Run(0.5);
  auto arrows = [&] { return hud->arrowRenderer->object().ChildCount(); };
  // The place of the cross is read before the press, because its row is gone once the order is
  // cancelled.
  std::string cross = PlaceOf(hud->ActionRowCancelRect(shark.Id));
  Do("press " + cross + "; wait 0.2");
  // The press alone must cancel nothing. The order and its arrow go on release.
  CHECK(arrows() > 0);
  Do("release " + cross + "; wait 0.2");
  CHECK(Plan().empty());
  CHECK(arrows() == 0);
}

TEST_CASE_FIXTURE(AtPhone, "a touch on a crowd of badges opens it, and each of them tells what it does") {
  // Three effects are enough for the badges to be gathered into one group that has to be opened.
  for (auto type : {core::StatusEffectType::Shield, core::StatusEffectType::Stun, core::StatusEffectType::DuelMalus})
    Own("shark").StatusEffects.push_back({.Type = type, .Value = 2, .RemainingTurns = 2});
  game->DrawBoard();
  Run(0.2);
  const engine::Object& badges = *game->board->pawns().GetPawnObject(shark.Id)->FindDeep("Badges");
  auto tooltip = ui::TooltipManager::Instance();
  // The badge's position is looked up at the moment of the tap, since opening the group puts other
  // objects on the screen.
  auto badge = [&](std::string_view path) {
    return Camera().WorldToScreen(badges.Find(path)->transform().Position().Flat());
  };
  auto tap = [&](Vec2 at) {
    Finger(DeviceEvent::Down, at);
    Run(0.1);
    Finger(DeviceEvent::Up, at);
    Run(0.5);
  };
  tap(badge("Etat-2+/Etat1/duel"));
  CHECK(tooltip->IsVisible());
  REQUIRE(badges.Find("Etat-3_Open")->IsActive());
  // A tap inside the open group changes the tooltip but must not count as a tap elsewhere, which
  // would close the group.
  tap(badge("Etat-3_Open/Etat3/duel"));
  CHECK(tooltip->IsVisible());
  CHECK(badges.Find("Etat-3_Open")->IsActive());
  tap({10, 10});  // the sea
  CHECK_FALSE(tooltip->IsVisible());
  CHECK_FALSE(badges.Find("Etat-3_Open")->IsActive());
}

TEST_CASE_FIXTURE(AtPhone, "a tap on a tooltip closes it, and is meant for nobody below") {
  const Pawn& monkey = Own("narkuss");
  Select(shark);
  SUBCASE("while a champion is selected") {}
  // Narkuss is a valid target for the swap, so a tap that went through the tooltip would plan a
  // cast on him. Without a spell it could select him instead.
  SUBCASE("while he aims a spell") { input->spells().SelectSpellById("swap"); }
  ui::TooltipManager& tooltips = *ui::TooltipManager::Instance();
  // Below the tooltip lies the champion on the board in one round and his disc in the HUD in the
  // other. The tooltip is shown anew in each round, because the tap before has closed it.
  for (Vec2 place : {PixelOf(monkey.Position), ui::OnScreen(*hud->PastilleRect(monkey.Id)).Center()})
    for (double held : {0.0, 0.2}) {
      CAPTURE(held);
      tooltips.ShowSpellTooltip("Banane", "Elle glisse.", {place.x, place.y - 60}, true);
      Run(0.2);
      Finger(DeviceEvent::Down, place);
      // With no time held, down and up fall into the same frame.
      if (held > 0) Run(held);
      Finger(DeviceEvent::Up, place);
      Run(0.2);
      CHECK_FALSE(tooltips.IsVisible());
      CHECK(Plan().empty());
      CHECK(input->selectedPawnId == shark.Id);
    }
}

TEST_CASE_FIXTURE(AtPhone, "a finger that aims leaves the camera alone, and casts where it is lifted") {
  Select(shark);
  input->spells().SelectSpell(0);
  Run(1);
  // Without a spell in hand, the same movement would be a drag of the view and the test would
  // check something else.
  REQUIRE(input->SelectedSpell());
  Position target = Own("narkuss").Position;  // for a swap
  Vec2 seen = PixelOf(target);
  std::string from = PlaceOf({target.X, target.Y + 2});
  SUBCASE("from somewhere on the board") {}
  // Pressing the button and sliding to the target in one movement has to end in the same cast as a
  // press on the board.
  SUBCASE("from the spell's button") { from = PlaceOf(hud->SpellButtonRect(0)); }
  Do("press " + from + "; move " + PlaceOf(target) + "; wait 0.2");
  CHECK((PixelOf(target) - seen).Length() < 2);
  CHECK(Plan().empty());
  Do("release " + PlaceOf(target) + "; wait 0.2");
  REQUIRE(Plan().size() == 1);
  CHECK(Plan()[0].Type == core::ActionType::CastSpell);
  CHECK(Plan()[0].TargetPosition == target);
  CHECK(input->CurrentState == InputState::Idle);
}
