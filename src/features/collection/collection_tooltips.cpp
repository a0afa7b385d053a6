/*
 * Builds rich tooltips from the configured view and fits them to their surroundings. Inline ones
 * take the width of their host and shrink until they are low enough; popups start hidden and are
 * placed under a chip when it is hovered. Both kinds come from Instantiate, which gives none
 * without a parent or a configuration, so callers check for null.
 */
#include "features/collection/collection_tooltips.h"

#include "features/collection/places.h"
#include "ui/tooltip/rich_tooltip_config.h"
#include "ui/tooltip/tooltip_manager.h"

namespace features {

using ui::RichTooltipConfigSO;

namespace {

ui::RichTooltipView* Instantiate(Part parent, std::string_view name, Vec2 anchor) {
  if (!parent || !RichTooltipConfigSO::IsAvailable()) return nullptr;
  Object& made = engine::SpawnNeeded(RichTooltipConfigSO::Instance()->view, parent);
  made.Rename(name);
  made.transform().SetAnchors(anchor, anchor);
  made.transform().SetPivot({0.5f, 1});
  SetPosition(made, {});
  SetScale(made, CollectionTooltips::Scale());
  auto* view = made.Get<ui::RichTooltipView>();
  SetActive(view->pointer, false);
  return view;
}

}  // namespace

float CollectionTooltips::Scale() {
  // The floor of 0.1 keeps the scale above zero, as InlineTooltip::Resized divides by it.
  return RichTooltipConfigSO::Instance() ? std::max(RichTooltipConfigSO::Instance()->scale, 0.1f) : 1.5f;
}

ui::RichTooltipView* CollectionTooltips::CreateInline(Part host, std::string_view name) {
  View* view = Instantiate(host, name, {0.5f, 1});
  SetPointerTargets(view, false);
  return view;
}

ui::RichTooltipView* CollectionTooltips::CreatePopup(Part root, std::string_view name) {
  View* view = Instantiate(root, name, {0.5f, 0.5f});
  SetActive(view, false);
  return view;
}

void CollectionTooltips::ShowBelow(Ref<View> view, Part anchor, const ui::RichTooltipContent& content) {
  constexpr float gap = 10, rim = 8;
  if (!view || !anchor) return;
  view->object().MoveLast();
  view->Fill(content);
  // The two may lie on canvases of different density: at 2 pixels per unit for the anchor and 1
  // for the view, a scale of 1.5 becomes 3.
  SetScale(view, Scale() * CanvasOf(anchor)->Root().PixelsPerUnit() / CanvasOf(view)->Root().PixelsPerUnit());
  // The new content must be laid out before its width is measured below.
  engine::RebuildLayout(view);
  const Object& parent = *view->object().Parent();
  Rect room = parent.transform().Rect(), chip = RectIn(*anchor.Get(), parent);
  // With the room ending at 1000, a chip at 800 and a tooltip 300 wide, 1100 exceeds 992, so the
  // tooltip aligns with the chip's right edge and grows to the left.
  bool flips = chip.x + view->transform().Size().x * view->transform().LocalScale().x > room.Right() - rim;
  view->transform().SetPivot({flips ? 1.0f : 0.0f, 1});
  // Popups are anchored to the middle of their parent, hence the centre is subtracted.
  SetPosition(view, Vec2{flips ? chip.Right() : chip.x, chip.y - gap} - room.Center());
}

void InlineTooltip::Show(const ui::RichTooltipContent& content) {
  if (!_view) _view = CollectionTooltips::CreateInline(object(), "SpellTooltip");
  if (!_view) return;
  _view->Fill(content);
  SetActive(_view->header, hasHeader);
  Resized();
}

void InlineTooltip::Resized() {
  if (!_view) return;
  // Tries smaller scales until the height fits; the last one stays even if it does not.
  for (float shrunk : {1.0f, 0.93f, 0.86f, 0.79f, 0.72f}) {
    float scale = CollectionTooltips::Scale() * zoom * shrunk;
    SetScale(_view, scale);
    // Dividing by the scale keeps the visible width equal to the host's: 300 at scale 1.5 is 200
    // units. A smaller scale thus gives the text longer lines.
    SetSize(_view, {transform().Size().x / scale, _view->transform().Size().y});
    engine::RebuildLayout(_view);
    if (_view->transform().Size().y * scale <= maxHeight) return;
  }
}

engine::Room InlineTooltip::Wants(engine::Axis axis) {
  float height =
      _view && axis == engine::Vertical ? _view->transform().Size().y * _view->transform().LocalScale().y : 0;
  return {height, height, 0};
}

bool CollectionStatHover::Show(ui::TooltipManager& tooltips) {
  std::optional<ui::RichTooltipContent> content = Content ? Content() : std::nullopt;
  // Without content the popup is not even created.
  Ref<ui::RichTooltipView> view = content && Popup ? Popup() : nullptr;
  if (!view || !tooltips.ShowPanel(view)) return false;
  CollectionTooltips::ShowBelow(view, object(), *content);
  return true;
}

}  // namespace features
