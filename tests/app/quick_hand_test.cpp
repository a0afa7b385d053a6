// A hand that is quicker than the frames: what it does lands where it did it.
#include "app/hud/match_at_hand.h"
#include "engine/graphics/camera.h"
#include "engine/skeleton/skeleton_hit.h"
#include "engine/ui/devices.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/pawns/board_pawns.h"
#include "match/board/pawns/pawn_figure.h"
#include "match/input/spell_planning.h"

using namespace match;
using core::ActionType, engine::DeviceEvent;

namespace {

// Adds device events straight to the input, several of them before the next frame runs, so that
// press, move and release reach the game together. The match must then go by the place that came
// with an event, not by where the pointer is when the frame looks.
struct QuickHand : MatchAtHand {
  QuickHand(bool isPhone, double framesASecond) : MatchAtHand(isPhone) {
    // The fewer the frames, the more falls into one: at 10 a second a step lasts 0.1 s.
    step = 1 / framesASecond;
    pointer = isPhone ? 0 : engine::LeftButton;
  }

  void Add(DeviceEvent::Kind kind, Vec2 pixel) {
    engine::Input().Add({.kind = kind, .pointer = pointer, .position = pixel});
  }
  // Far enough from the tile that an action aimed by the pointer's latest place would miss it.
  Vec2 Elsewhere(Position tile) { return PixelOf(tile) + Vec2{300, 40}; }

  void ClickInPassing(Position tile) {
    Add(DeviceEvent::Move, PixelOf(tile));
    Add(DeviceEvent::Down, PixelOf(tile));
    Add(DeviceEvent::Up, PixelOf(tile));
    // A mouse goes on moving after the button is up, while a lifted finger has no place any more.
    // Pointers below 0 are taken for the mouse here.
    if (pointer < 0) Add(DeviceEvent::Move, Elsewhere(tile));
    Run(0.3);
  }
  void LetGoInPassing(Position tile) {
    // The press is held off the tile for 0.2 s; arriving on the tile and letting go then share one
    // frame, so the tile is never hovered in a frame before the release.
    Add(DeviceEvent::Down, Elsewhere(tile));
    Run(0.2);
    Add(DeviceEvent::Move, PixelOf(tile));
    Add(DeviceEvent::Up, PixelOf(tile));
    if (pointer < 0) Add(DeviceEvent::Move, Elsewhere(tile));
    Run(0.3);
  }
  void CheckPlan(const Pawn& pawn, ActionType type, Position tile) {
    REQUIRE(Plan().size() == 1);
    CHECK(Plan()[0].Type == type);
    CHECK(Plan()[0].TargetPosition == tile);
    // The action is taken back so that the next attempt starts from an empty plan; the size check
    // above relies on that.
    input->CancelPawnActions(pawn.Id);
    Run(0.3);
    REQUIRE(Plan().empty());
  }

  int pointer;
};

}  // namespace

TEST_CASE("moves, spells and revivals land where the pointer is let go, however quick it is") {
  for (bool isPhone : {false, true})
    for (double framesASecond : {10, 60}) {
      CAPTURE(isPhone);
      CAPTURE(framesASecond);
      QuickHand hand(isPhone, framesASecond);

      const Pawn& shark = hand.Own("shark");
      hand.Select(shark);
      Position tile = hand.FreeTileBeside(shark);
      hand.ClickInPassing(tile);
      hand.CheckPlan(shark, ActionType::Move, tile);

      const Pawn& monkey = hand.Own("narkuss");
      Position target{monkey.Position.X, monkey.Position.Y + 2};
      // Both ways of casting are tried as member pointers. The pawn and the spell are chosen anew
      // for each, since the check has cancelled the cast before.
      for (auto cast : {&QuickHand::ClickInPassing, &QuickHand::LetGoInPassing}) {
        hand.Select(monkey);
        hand.input->spells().SelectSpellById("banana");
        (hand.*cast)(target);
        hand.CheckPlan(monkey, ActionType::CastSpell, target);
      }

      Pawn& fallen = hand.Own("sakor");
      const Pawn& king = hand.Own("king");
      // The pawn is killed in the state itself, so the board has to be drawn again to show it, and
      // the energy is raised so that the price of a revival does not stand in the way.
      fallen.IsAlive = false;
      hand.SetEnergy(500);
      hand.game->DrawBoard();
      hand.Select(king);
      hand.input->EnterReviveTileTargeting(fallen);
      hand.ClickInPassing(hand.FreeTileBeside(king));
      // The tile is asked for a second time while the revival is planned, so the planned revival
      // must not change which tile counts as free.
      hand.CheckPlan(king, ActionType::Resurrect, hand.FreeTileBeside(king));
    }
}

TEST_CASE("a double click on a champion only selects him, and who goes on clicking sends him to the tile behind") {
  for (bool isPhone : {false, true}) {
    CAPTURE(isPhone);
    QuickHand hand(isPhone, 20);
    const Pawn& wakz = hand.Own("wakz");
    // Here the events come one to a frame. At 20 frames a second a finger's two events take 0.1 s
    // and the rest 0.2 s, so its clicks follow each other 0.3 s apart; the mouse's extra move adds
    // one step.
    auto click = [&](Vec2 pixel, double pause) {
      for (auto kind : {DeviceEvent::Move, DeviceEvent::Down, DeviceEvent::Up}) {
        if (isPhone && kind == DeviceEvent::Move) continue;
        hand.Add(kind, pixel);
        hand.Run(hand.step);
      }
      hand.Run(pause - 2 * hand.step);
    };
    const engine::Camera& camera = *engine::Camera::Main(hand.world());
    int sent = 0;
    for (float height = 0; height < 2; height += 0.2f) {
      Vec2 place = hand.game->board->grid().GridToWorld(wakz.Position).Flat() + Vec2{0, height};
      auto& figure = *PawnFigure(hand.game->board->pawns().GetPawnObject(wakz.Id)).Skeleton();
      // Heights at which the figure does not cover the point are passed over, since a click there
      // would not be on the champion.
      if (!engine::Covers(figure, place)) continue;
      CAPTURE(height);
      Vec2 pixel = camera.WorldToScreen(place);
      for (int i = 0; i < 2; ++i) click(pixel, 0.3);
      CHECK(hand.input->selectedPawnId == wakz.Id);
      CHECK(hand.Plan().empty());
      click(pixel, 0.3);
      // Not every height has to lead to a move on the third click, so moves are added up and one
      // is enough for the check at the end.
      sent += static_cast<int>(hand.Plan().size());
      hand.input->CancelPawnActions(wakz.Id);
      // The next height must start with nobody selected, nothing planned and the last series of
      // clicks a second past.
      hand.input->DeselectCurrentPawn();
      hand.Run(1);
    }
    CHECK(sent > 0);
  }
}

// Figures breathe, and the caster turns towards the finger: he may come to stand before what it touches.
TEST_CASE("a finger that rests hits what was lit when it came down") {
  QuickHand hand(true, 20);
  Pawn &monkey = hand.Own("narkuss"), &enemy = hand.Enemy("king");
  // The enemy is set right beside the caster, so that their figures may overlap on screen.
  enemy.Position = {monkey.Position.X, monkey.Position.Y + 1};
  hand.game->DrawBoard();
  int casts = 0;
  for (float x = -0.8f; x < 0.8f; x += 0.1f)
    for (float y = -0.2f; y < 2; y += 0.2f) {
      hand.Select(monkey);
      hand.input->spells().SelectSpellById("banana");
      engine::Camera& camera = *engine::Camera::Main(hand.world());
      Vec2 place = camera.WorldToScreen(hand.game->board->grid().GridToWorld(enemy.Position).Flat() + Vec2{x, y});
      hand.Add(DeviceEvent::Down, place);
      hand.Run(hand.step);
      // Read one frame after the finger came down: this is the tile the player saw lit, and the
      // cast must go there whatever moves during the 0.6 s of rest.
      Position lit = hand.input->hoveredTile.value_or(Position::None);
      hand.Run(0.6);
      // A finger shifts a little when it is lifted, and these few pixels must not change the
      // target.
      hand.Add(DeviceEvent::Up, place + Vec2{3, 2});
      hand.Run(0.2);
      if (hand.Plan().empty()) continue;
      ++casts;
      CHECK(hand.Plan()[0].TargetPosition == lit);
      hand.input->CancelPawnActions(monkey.Id);
      hand.Run(0.1);
    }
  // Touches that cast nothing are skipped above, so without this count the case could pass without
  // having compared anything.
  CHECK(casts > 20);
}
