/*
 * Runs the one reward tooltip that all tiles share. Show fills the box first and places it
 * afterwards, because its size depends on the texts. _owner and _sticky decide who may close it:
 * hovering opens one that goes with the mouse, while a click opens a sticky one with the catcher
 * active, which closes it at the next click.
 */
#include "ui/tooltip/reward_tooltip.h"

#include "engine/assets/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout.h"

namespace ui {

using base::Vec2, engine::LocalToLocal, engine::Part, engine::Ref, engine::Text;

namespace {

void WriteOrHide(Ref<Text> label, const std::string& text) {
  SetText(label, text);
  SetActive(label, !text.empty());
}

}  // namespace

RewardTooltip* RewardTooltip::Instance() {
  if (_instance) return _instance.Get();
  _instance = engine::Spawn<RewardTooltip>("UI/RewardTooltip");
  if (!_instance) return nullptr;
  _instance->object().SurviveScenes();
  WhenClicked(_instance->catcher, *_instance, &RewardTooltip::HideNow);
  return _instance.Get();
}

void RewardTooltip::Show(const CosmeticInfo& info, Part anchor, const engine::Component* owner, bool sticky) {
  RewardTooltip* tooltip = Instance();
  if (!tooltip) return;
  // For the owner of an open sticky tooltip, a second click closes it, and a mere hover changes
  // nothing.
  if (owner && tooltip->_sticky && tooltip->_owner == owner) return sticky ? tooltip->HideNow() : void();
  tooltip->_owner = owner;
  tooltip->_sticky = sticky;
  SetActive(tooltip->catcher, sticky);
  SetActive(tooltip->box, true);
  tooltip->Fill(info);
  tooltip->Place(anchor);
}

void RewardTooltip::Hide(const engine::Component* owner, bool force) {
  if (!_instance || (_instance->_sticky && !force)) return;
  // A missing owner on either side counts as a match; otherwise only the one who opened it may
  // close it, so a late exit from one tile leaves the next tile's tooltip alone.
  if (!owner || !_instance->_owner || _instance->_owner == owner) _instance->HideNow();
}

void RewardTooltip::HideNow() {
  _owner = nullptr;
  _sticky = false;
  SetActive(catcher, false);
  SetActive(box, false);
}

void RewardTooltip::Fill(const CosmeticInfo& info) {
  SetSprite(icon, info.Icon);
  if (icon) icon->isVisible = static_cast<bool>(info.Icon);
  SetText(nameText, info.Name.empty() ? "?" : info.Name);
  bool hasBoth = !info.TypeLabel.empty() && !info.Owner.empty();
  WriteOrHide(metaText, info.TypeLabel + (hasBoth ? " · " : "") + info.Owner);
  WriteOrHide(descriptionText, info.Description);
}

// It hangs below the anchor, or stands on it where there is no room.
void RewardTooltip::Place(Part anchor) {
  if (!box || !anchor) return;
  engine::CanvasOf(box)->Fit();
  // The size read below must be that of the new texts, so the layout cannot wait for its usual
  // turn.
  engine::RebuildLayout(box);
  base::Rect screen = transform().Rect(), tile = anchor->transform().Rect();
  Vec2 foot = LocalToLocal(anchor, {tile.x, tile.y}, this);
  Vec2 head = LocalToLocal(anchor, {tile.x, tile.y + tile.height}, this);
  Vec2 size = box->transform().Size() * box->transform().LocalScale().x;
  float left = screen.x + Margin, top = screen.y + screen.height - Margin;
  float gap = Margin + PointerHeight / 2;
  // The corner is the top left of the box. The inner max keeps the limits in order when the box is
  // wider than the screen; it then starts at the left margin.
  Vec2 corner{std::clamp(foot.x, left, std::max(left, screen.x + screen.width - Margin - size.x)), foot.y - gap};
  bool standsAbove = corner.y - size.y < screen.y + Margin;
  // Example: the screen's bottom is -540, the tile reaches from -400 to -300, the box is 200 high
  // and the gap 14.5. Hanging, it would end at -614.5, below -532, so its top goes to -85.5 and
  // its bottom to -285.5, a gap above the tile.
  if (standsAbove) corner.y = std::min(top, head.y + gap + size.y);
  box->transform().SetLocalPosition({corner, 0});
  // Needs the box in its final place, since the anchor's centre is converted into the box's space.
  PointAt(LocalToLocal(anchor, tile.Center(), box).x, standsAbove);
}

void RewardTooltip::PointAt(float x, bool isBelow) {
  if (!pointer) return;
  constexpr float corner = 28;  // where the box is round
  base::Rect room = box->transform().Rect();
  x = std::clamp(x, room.x + corner, room.Right() - corner);
  pointer->transform().SetLocalPosition(
      {x, isBelow ? room.y - PointerHeight / 2 + 1 : room.Top() + PointerHeight / 2 - 1, 0});
  engine::SetAngle(pointer, isBelow ? 0 : 180);
}

void RewardChipHover::Attach(engine::Object& tile, std::string_view id, bool chest) {
  // A tile that is attached again keeps its one component and only gets the new item.
  auto& hover = tile.GetOrAdd<RewardChipHover>();
  hover.itemId = id;
  hover.isChest = chest;
}

CosmeticInfo RewardChipHover::Resolve(std::string_view id, bool chest) {
  return chest ? CosmeticIconResolver::ResolveChest(id) : CosmeticIconResolver::Resolve(id);
}

}  // namespace ui
