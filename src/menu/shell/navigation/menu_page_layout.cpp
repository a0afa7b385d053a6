/*
 * Turns a window into a page of the main menu by moving it beneath the menu's canvas and
 * registering it with the navigator. TryMount makes its checks before it touches the view, so a
 * refusal leaves the view as it was. It then stretches the view, and ApplyPageMode switches the
 * objects that differ between the two forms and fits the inner frame between the margins. Later
 * size changes come in through Resized, which refits the frame alone.
 */
#include "menu/shell/navigation/menu_page_layout.h"

#include "content/device/device_platform.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/phone/mobile_menu_chrome.h"
#include "ui/phone/screen_edges.h"

namespace menu {
namespace {

constexpr Vec2 middle{0.5f, 0.5f};

void Fill(engine::Transform& place, Vec2 offsetMin = {}, Vec2 offsetMax = {}) {
  place.SetAnchors({0, 0}, {1, 1});
  place.SetPivot(middle);
  place.SetOffsets(offsetMin, offsetMax);
  place.SetLocalScale(1);
}

}  // namespace

Object* MenuPageLayout::FindInScene(std::string_view name) {
  for (Object* root : engine::World::Current().Roots())
    if (Object* found = root->Scene() == engine::ActiveScene() ? root->Find(name) : nullptr) return found;
  return nullptr;
}

bool MenuPageLayout::TryMount(Part view, std::string_view pageName) {
  MenuNavigator* navigator = MenuNavigator::Instance();
  if (!view || !navigator || engine::ActiveScene() != "MainMenu") return false;
  Object* safeScreen = FindInScene("TopbarParentSafeScreen");
  Object* parent = safeScreen ? safeScreen->Parent() : Part(CanvasOf(navigator)).Get();
  if (!parent) return false;

  Object* bottomBar = parent->Find("BottomBar");
  view->SetParent(parent);
  // The view takes the index of the bar, or of the safe screen where there is no bar, so these
  // stay in front of the page.
  if (const Object* above = bottomBar ? bottomBar : safeScreen) view->SetSiblingIndex(above->SiblingIndex());
  view->transform().MakeRectangle();
  Fill(view->transform());
  if (auto* canvas = view->Get<engine::Canvas>()) {
    canvas->ownOrder = false;
    canvas->order = 0;
  }
  GroupOf(*view.Get());
  // This comes after the view was stretched, because the fit is worked out from the view's size.
  if (auto* layout = view->Get<MenuPageLayout>()) layout->ApplyPageMode();
  navigator->RegisterPage(pageName, view.Get());
  return true;
}

void MenuPageLayout::ApplyPageMode() {
  _isPage = true;
  for (Ref<Object> one : windowOnly) SetActive(one, false);
  for (Ref<Graphic> graphic : windowOnlyGraphics)
    if (graphic) graphic->SetEnabled(false);
  // Showing comes after hiding, so an object that stands in both lists ends up visible.
  for (Ref<Object> one : pageOnly) SetActive(one, true);
  FitWindow();
  for (Ref<RectOverride> place : pageOverrides) {
    if (!place) continue;
    place->transform().SetAnchors(place->anchorMin, place->anchorMax);
    place->transform().SetOffsets(place->offsetMin, place->offsetMax);
  }
}

// Phones show no bottom bar on pages, but they have notches and a home bar.
engine::Edges MenuPageLayout::Margins() const {
  engine::Edges margin{marginLeft, marginBottom, marginRight, marginTop};
  if (!content::DevicePlatform::IsMobile()) return margin;
  engine::Edges unsafe = ui::UnsafeEdges(transform().Size());
  // The sides take the larger of the authored margin and the unsafe edge, while the top adds the
  // growth of the top bar: 92 with a bar grown by 60 gives 152.
  return {std::max(margin.left, unsafe.left), unsafe.bottom, std::max(margin.right, unsafe.right),
          margin.top + MobileMenuChrome::ExtraTop};
}

void MenuPageLayout::FitWindow() {
  constexpr float smallest = 0.1f;
  if (!window) return;
  engine::Edges margin = Margins();
  Vec2 size = transform().Size(), room = size - Vec2{margin.Width(), margin.Height()};
  float scale = contentScale;
  // With a least width of 1200 and room for 900 the scale becomes 0.75. A view that has no width
  // yet is left at the authored scale.
  if (minWindowWidth > 0 && size.x > 0) scale = std::min(scale, room.x / minWindowWidth);
  // Margins wider than the view make the room negative; this floor keeps the division below valid.
  scale = std::max(scale, smallest);

  engine::Transform& frame = window->transform();
  if (base::Approximately(scale, 1)) return Fill(frame, {margin.left, margin.bottom}, {-margin.right, -margin.top});
  frame.SetAnchors(middle, middle);
  frame.SetPivot(middle);
  frame.SetLocalScale({scale, scale, 1});
  // The frame is laid out larger by as much as it is drawn smaller: 900 / 0.75 gives 1200 units,
  // which again cover 900.
  frame.SetSizeDelta(room / scale);
  // Half the difference of opposite margins moves the centre: 126 below and 92 above lift it by
  // 17.
  frame.SetAnchoredPosition(Vec2{margin.left - margin.right, margin.bottom - margin.top} / 2);
}

void MenuPageLayout::Resized() {
  if (_isPage) FitWindow();
}

}  // namespace menu
