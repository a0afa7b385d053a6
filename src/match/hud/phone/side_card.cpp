/*
 * Once a frame the card is faded out while it covers a duel or the open order of the spells, then
 * moved to hang under the players' bar and clear of the plan. The moves are relative to the shift
 * of the frame before. Of several cards only the one in the shared _last makes the board's camera
 * stand aside, and it gives the room back when it is disabled.
 */
#include "match/hud/phone/side_card.h"

#include "base/maths.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/group.h"
#include "match/board/ground/camera_controller.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/game_hud.h"
#include "match/hud/resolution/spell_phase_order_panel.h"
#include "match/orchestration/game_manager.h"
#include "match/playback/duels/duel_animation_controller.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/root_space.h"

namespace match {

// A long one would reach down to the plan: it hangs higher, as far as there is room.
float SideCard::RaisedOffPlan() const {
  // The shift already applied is taken out first, or the card would swing between two places. With
  // the plan's top at 300, card.y 200, _down 50 and lowered 50, bottom is 200: the wish of 108 is
  // cut to 90, and the card ends 40 above its own place.
  constexpr float gap = 8, roomAbove = 40;
  ui::RootSpace space(*object().Parent());
  auto plan = space.RectOf(GameHUD::Live() ? GameHUD::Live()->TurnIndicatorPanel() : nullptr);
  base::Rect card = space.PlaceOf(object());
  float lowered = TurnInfoBar::Lowered(), bottom = card.y + _down - lowered;
  return plan && card.x < plan->Right() ? base::Clamp(plan->Top() + gap - bottom, 0.0f, lowered + roomAbove) : 0;
}

bool SideCard::HidesDuel() const {
  auto* camera = GameManager::Instance().IsResolving ? engine::Camera::Main(world()) : nullptr;
  return camera && std::ranges::any_of(world().All<DuelAnimationController>(), [&](DuelAnimationController* duel) {
           return duel->IsPlaying() &&
                  ui::Meet(ui::OnScreen(object()), ui::OnScreen(*duel->skeletonAnimation, *camera));
         });
}

bool SideCard::HidesSpellOrder() const {
  const auto* order = world().Find<SpellPhaseOrderPanel>();
  return order && order->IsOpen() && ui::Meet(ui::OnScreen(object()), ui::OnScreen(*order->window));
}

void SideCard::Late() {
  constexpr float gap = 0.01f, fadesPerSecond = 5;
  bool givesWay = HidesDuel() || HidesSpellOrder();
  engine::Group& group = engine::GroupOf(object());
  group.alpha =
      base::MoveTowards(group.alpha, givesWay ? 0 : 1, fadesPerSecond * static_cast<float>(engine::Time().delta));
  // Presses pass through at once, not only when the fade is over.
  group.blocksPointer = !givesWay;
  float down = TurnInfoBar::Lowered() - RaisedOffPlan();
  // Only the difference to the last shift is added, so a position that something else has set is
  // kept.
  SetPosition(object(), transform().AnchoredPosition() - Vec2{0, down - std::exchange(_down, down)});
  if (!IsActive(_last)) _last = this;  // the one that came later is gone again
  if (!_view) _view = world().Find<CameraController>();
  if (!_view || _last != this) return;
  Vec2 screen = engine::CurrentScreen().size;
  _view->StandBeside(transform().Corners()[2].x / screen.x + gap,
                     TurnInfoBar::Lowered() * object().Parent()->transform().Scale().y / screen.y);
}

void SideCard::Disabled() {
  if (_view && _last == this) _view->StandBeside(0);
}

}  // namespace match
