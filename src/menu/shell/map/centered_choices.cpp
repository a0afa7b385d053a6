/*
 * Lifts a building's panel onto a popup layer, enlarges it in the middle of the screen and later
 * returns it to its place on the map. The layer is made at the first showing and kept for the next
 * ones. Taking a panel records its parent, sibling index, scale and arrow, which PutBack needs to
 * undo the move. One panel can be held at a time.
 */
#include "menu/shell/map/centered_choices.h"

#include "engine/ui/canvas.h"
#include "menu/shell/phone/mobile_menu_chrome.h"
#include "ui/escape/escape_router.h"
#include "ui/notice/on_screen.h"

namespace menu {

void CenteredChoices::Show(PanelInfoZoneController& panel, BuildingHoverGlow& building, std::optional<Rect> screen,
                           bool mayClose) {
  if (!_layer) MakeLayer(panel.object());
  if (!_layer) return;
  // Showing the held panel again must not take it again, or the layer and the enlarged scale would
  // be recorded as its home and its plain scale.
  if (_panel != &panel) Take(panel);
  panel.Prepare(building, nullptr);
  Rect bounds = screen.value_or(ui::OnScreen(*_layer));
  Enlarge(bounds);
  // Measured after filling and enlarging, since both change the size that is centred below.
  Rect content = panel.GetContentWorldBounds();
  Vec2 middle = bounds.Center();
  constexpr float topBar = 0.12f;  // of the screen's height
  // With bounds from 0 to 1000 and a content height of 300, the middle is 1000 - 120 - 150 = 730,
  // so the content's top edge lies at 880.
  if (!mayClose) middle.y = bounds.Top() - topBar * bounds.height - content.height / 2;  // a tour speaks below it
  panel.MoveBy(middle - content.Center());
  SetActive(_closeButton, mayClose);
  if (_closeButton) PlaceCloseButton(bounds);
}

void CenteredChoices::MakeLayer(Object& panel) {
  engine::Canvas* canvas = CanvasOf(panel);
  _layer = engine::Spawn("menu/choice_popup", canvas ? &canvas->Root().object() : panel.Parent());
  if (!_layer) return;
  _layer->GetOrAdd<engine::Canvas>().order = PopupSortOrder;
  Button* veil = _layer->InChildren<Button>();
  SetAlpha(veil->object().Get<Graphic>(), MobileMenuChromeSO::Load().buildingChoiceVeilAlpha);
  WhenClicked(veil, _owner, _dismiss);
  if (auto close = engine::Load<engine::Template>("UI/MobileChoiceClose")) _closeButton = Spawn(close, _layer);
  if (!_closeButton) return;
  auto& window = _layer->Add<ui::ClosableView>();
  window.closeButton = _closeButton->InChildren<Button>();
  WhenClicked(window.closeButton, _owner, _dismiss);
}

void CenteredChoices::Take(PanelInfoZoneController& panel) {
  // The fields below hold one home, so the former panel goes back before they are overwritten.
  PutBack();
  Object& object = panel.object();
  _panel = panel;
  _home = object.Parent();
  _homeIndex = object.SiblingIndex();
  _baseScale = object.transform().LocalScale();
  // An arrow that was already hidden isn't remembered, so PutBack won't switch it on.
  if (Object* arrow = object.Find("arrowSelection"); arrow && arrow->IsActiveSelf()) _arrow = arrow;
  SetActive(_arrow, false);
  _layer->SetActive(true);
  _layer->MoveLast();
  object.SetParent(_layer.Get(), Object::Keep::World);
  object.SetSiblingIndex(1);  // on the veil, under the close button
}

void CenteredChoices::Enlarge(Rect bounds) {
  constexpr float mostOfScreen = 0.94f;
  engine::Transform& place = _panel->transform();
  // Takes the present enlargement out again: 600 wide at scale 1.5 with a base of 1 gives 400.
  // Repeated calls therefore don't add up.
  Vec2 plain = _panel->GetContentWorldBounds().Size() * (_baseScale.x / place.LocalScale().x);
  float scale =
      std::min({MobileMenuChromeSO::Load().buildingChoiceScale, mostOfScreen * bounds.width / std::max(plain.x, 0.001f),
                mostOfScreen * bounds.height / std::max(plain.y, 0.001f)});
  // The fit may ask for less than 1, but a panel isn't made smaller than it was on the map, even
  // if it then passes the 94 percent.
  place.SetLocalScale({_baseScale.Flat() * std::max(scale, 1.0f), 1});
}

void CenteredChoices::PlaceCloseButton(Rect bounds) {
  engine::Transform& place = _closeButton->transform();
  place.SetPivot({1, 1});
  place.SetSize({CloseSize, CloseSize});
  Rect content = _panel->GetContentWorldBounds();
  // With the pivot at the top right, 1.2 widths leave a gap of 0.2 beside the panel. Near the
  // screen's edge the button moves inwards, over the panel if need be.
  float right = content.Right() + 1.2f * ui::OnScreen(*_closeButton).width;
  place.SetPosition({std::min(right, bounds.Right()), std::min(content.Top(), bounds.Top())});
}

void CenteredChoices::PutBack() {
  // Emptied first, so a second call finds nothing to do.
  Ref<PanelInfoZoneController> panel = std::exchange(_panel, nullptr);
  if (!panel) return;
  if (_home) {
    panel->object().SetParent(_home.Get(), Object::Keep::World);
    panel->object().SetSiblingIndex(_homeIndex);
  }
  // Comes after the change of parent, which keeps the world size and so would carry the
  // enlargement home.
  panel->transform().SetLocalScale(_baseScale);
  SetActive(_layer, false);
  SetActive(std::exchange(_arrow, nullptr), true);
}

}  // namespace menu
