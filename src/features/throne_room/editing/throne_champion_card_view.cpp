/*
 * Fills a picker card from a Content and turns pointer input into clicks, hovers and drags. Show
 * stores the Content, and the handlers set up in Created read that stored copy when they fire. A
 * drag is handed to the current ThroneDragController, with _dragging set from its start until it
 * ends or the card is disabled.
 */
#include "features/throne_room/editing/throne_champion_card_view.h"

#include "base/text.h"
#include "content/device/art.h"
#include "features/parts.h"
#include "features/throne_room/editing/throne_drag_controller.h"
#include "features/throne_room/stage/throne_figures.h"

namespace features {

using CardView = ThroneChampionCardView;

void CardView::Created() {
  using Carrier = ThroneDragController;
  WhenClicked(button, *this, [this] {
    if (onClick && _content.isOwned) onClick(Content(_content));  // a copy: the click refills the card
  });
  auto& source = object().GetOrAdd<WardrobeDragSource>();
  // Began uses Current() without asking again, so it relies on this test for a room to carry into.
  source.CanDrag = [this] { return _content.isOwned && Carrier::Current(); };
  source.Began = [this](engine::PointerEvent& event) {
    _dragging = true;
    Hover(false);
    Carrier::Current()->BeginFromPanel(_content.guest, event);
  };
  source.Moved = [this](engine::PointerEvent& event) {
    if (_dragging) Carrier::Current()->Drag(event);
  };
  source.Ended = [this](engine::PointerEvent& event) {
    // The flag drops before End runs, so a Disabled that End may bring about doesn't cancel the
    // same drag.
    if (std::exchange(_dragging, false)) Carrier::Current()->End(event);
  };
}

// A card that is gone never hears that the pointer has let go.
void CardView::Disabled() {
  if (std::exchange(_dragging, false) && ThroneDragController::Current()) ThroneDragController::Current()->Cancel();
}

// One that comes up below a resting pointer, where a champion was chosen just now, isn't pointed at.
void CardView::PointerEnter(engine::PointerEvent& event) {
  if (event.delta != Vec2{}) Hover(true);
}

void CardView::Hover(bool isOver) const {
  if (onHover) onHover(_content, isOver);
}

void CardView::Show(Content content) {
  _content = std::move(content);
  ShowFigure();
  SetText(nameText, _content.name);
  SetActive(selectedBackground, _content.isSelected);
  SetActive(lockBadge, !_content.isOwned);
  SetActive(equippedBadge, _content.isEquipped);
  SetActive(slotBadge, _content.shownAt >= 0);
  // Slots count from 0 and badges from 1: slot 0 reads "1". For -1 the text is "0", but the badge
  // is hidden.
  SetText(slotBadgeText, std::to_string(_content.shownAt + 1));

  ThroneLoadout::Skins skins = _content.skins.value_or(ThroneLoadout::Skins{});
  SetActive(skinCount, _content.skins.has_value());
  SetActive(skinCountFull, skins.total >= 1 && skins.owned >= skins.total);
  SetText(skinCountText, base::Format("{0}/{1}", skins.owned, skins.total));
}

void CardView::SetNewCount(int count) {
  // Depends on the slot shown last, so Show has to come first.
  SetPosition(pip, {_content.shownAt >= 0 ? -48.0f : -15.0f, -15});
  if (pip) pip->SetCount(count);
}

void CardView::ShowFigure() {
  Ref<engine::Template> model = ThroneFigures::ModelOf(_content.guest);
  auto* source = model ? model->Prototype()->InChildren<engine::SkeletonGraphic>(engine::Inactive::Include) : nullptr;
  bool hasSkeleton = rig && source && source->skeleton;
  Color tint = _content.isOwned ? Color{} : Color{0.35f, 0.37f, 0.48f, 1};
  SetActive(rig, hasSkeleton);
  SetActive(portraitFallback, !hasSkeleton);
  if (!hasSkeleton) {
    const content::PawnSO& champion = *_content.guest.Champion();
    return ShowSprite(portraitFallback,
                      content::Load(champion.GetPortrait(core::EvolutionLevel::Bronze, _content.guest.skinId)));
  }
  // Set before the early return, since ownership can change while the figure stays the same. That
  // return lets a running animation go on undisturbed.
  rig->color = tint;
  if (rig->skeleton == source->skeleton && rig->skin == source->skin) return;
  rig->skeleton = source->skeleton;
  rig->skin = source->skin;
  rig->animation = source->animation;
  rig->Restart();
  // Poses the restarted rig now, so that FitFigure measures the new figure.
  rig->Advance(0);
  FitFigure();
}

// He stands on the lower edge of his area, and may be wider than it.
void CardView::FitFigure() const {
  SetScale(rig, 1);
  if (!rigArea || !rig->FitRectangle()) return;
  Vec2 size = rig->transform().Size(), area = rigArea->transform().Size();
  if (size.x <= 0.01f || size.y <= 0.01f || area.x <= 0 || area.y <= 0) return;
  // A figure of 400 by 200 in an area of 100 by 150 could grow to 0.75 by height, but width allows
  // 1.7 * 100 / 400 = 0.425, which wins.
  float scale = std::min(area.y / size.y, 1.7f * area.x / size.x);
  rig->transform().SetAnchors({0.5f, 0}, {0.5f, 0});
  SetScale(rig, scale);
  // Makes up for the pivot: in the middle of that figure it lies 200 * 0.5 * 0.425 = 42.5 above
  // the edge, so his feet touch it.
  SetPosition(rig, size * (rig->transform().Pivot() - Vec2{0.5f, 0}) * scale);
}

}  // namespace features
