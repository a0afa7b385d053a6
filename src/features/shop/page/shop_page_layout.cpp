/*
 * Sizes and places the parts of the shop's page from the space they really have. FitGrid and
 * PlaceInHeader work on any screen, while the rest look their targets up through OnPhone, which
 * gives null on desktops and where the page lacks the part. ApplyMobileColumn sets up the column
 * and ends by fitting the safe area, which in turn fits the column's height; those two can also be
 * called alone when the screen or layout changes.
 */
#include "features/shop/page/shop_page_layout.h"

#include "content/device/device_platform.h"

namespace features {
namespace {

using content::DevicePlatform, engine::Column, engine::LayoutElement, engine::Row;

constexpr std::string_view panelPath = "Panel", columnPath = "Panel/PanelChoiceCategory",
                           optionsPath = "Panel/PanelChoiceCategory/PanelOptions";

void SetHeight(Object& object, float height) { SetSize(object, {object.transform().Size().x, height}); }

void LetShrink(Ref<Text> text) {
  if (!text || text->autoSize) return;
  text->autoSize = true;
  text->maxSize = text->size;
  // The text may shrink to 60% of its size, with 10 as the floor: 30 goes down to 18.
  text->minSize = static_cast<float>(std::max(10, base::Round(text->size * 0.6)));
}

void Tighten(Column& column, float top, float bottom, float spacing) {
  column.padding.top = top;
  column.padding.bottom = bottom;
  column.spacing = spacing;
  column.controlWidth = column.expandWidth = true;
}

void Enlarge(Object& toggle) {
  SetHeight(toggle, ShopPageLayout::MobileOptionHeight);
  LayoutElement& room = toggle.GetOrAdd<LayoutElement>();
  // The larger value wins, so a toggle that already asks for more room keeps it.
  room.min.y = std::max(room.min.y, ShopPageLayout::MobileOptionHeight);
  room.preferred.y = std::max(room.preferred.y, ShopPageLayout::MobileOptionHeight);
  Text* label = toggle.InChildren<Text>(engine::Inactive::Include);
  if (!label) return;
  label->transform().SetAnchors({0, 0}, {1, 1});
  label->transform().SetOffsets({100, 4}, {-8, -4});
  LetShrink(label);
}

}  // namespace

template <class T>
T* ShopPageLayout::OnPhone(std::string_view path) const {
  Object* found = DevicePlatform::IsMobile() ? _page.object().Find(path) : nullptr;
  return found ? found->Get<T>() : nullptr;
}

void ShopPageLayout::FitGrid(engine::Grid& grid) {
  float width = grid.transform().Size().x - grid.padding.Width();
  float least = DevicePlatform::IsMobile() ? MobileMinCardWidth : MinCardWidth;
  // Too narrow for a single card: the grid keeps its present cells.
  if (width < least) return;
  // n cards have n - 1 gaps, so one gap is added to the width before dividing. 1000 wide on a
  // desktop gives floor(1028 / 253) = 4 columns with sides of 229. The minimum of three wins over
  // the card width: 600 wide gives three sides of 181.
  float columns = std::max(3.0f, std::floor((width + CardSpacing) / (least + CardSpacing)));
  float side = std::floor((width - (columns - 1) * CardSpacing) / columns);
  grid.columns = static_cast<int>(columns);
  grid.spacing = {CardSpacing, CardSpacing};
  grid.cell = {side, side + CardBand};
}

void ShopPageLayout::PlaceInHeader(Object& control, const Object& scrollView, float fromRight) {
  // The header is what the list leaves of its parent's height, at least 60. With 900 and 780 it is
  // 120, and the control's middle lies 60 below the top.
  float headerHeight = std::max(60.0f, scrollView.Parent()->transform().Size().y - scrollView.transform().Size().y);
  control.transform().SetAnchors({1, 1}, {1, 1});
  control.transform().SetPivot({1, 0.5f});
  SetPosition(control, {-28 - fromRight, -headerHeight / 2});
}

void ShopPageLayout::ApplyMobileColumn(std::initializer_list<Ref<Button>> olderToggles) {
  Column* column = OnPhone<Column>(columnPath);
  if (!column) return;
  Tighten(*column, std::min(column->padding.top, 20.0f), 8, std::min(column->spacing, 4.0f));
  for (Object* child : column->object().Children())
    if (child->Name().starts_with("Category")) SetHeight(*child, MobileCategoryHeight);
  if (Column* options = OnPhone<Column>(optionsPath)) {
    Tighten(*options, 8, 0, 6);
    // Two options, 8 of padding above and 6 between them: 2 * 88 + 14 = 190.
    SetHeight(options->object(), 2 * MobileOptionHeight + 14);
  }
  for (Ref<Button> toggle : olderToggles)
    if (toggle) Enlarge(toggle->object());
  FitMobileSafeArea();
}

void ShopPageLayout::FitMobileSafeArea() {
  Row* panel = OnPhone<Row>(panelPath);
  engine::Canvas* canvas = engine::CanvasOf(panel);
  if (!canvas) return;
  float screen = static_cast<float>(std::max(DevicePlatform::ScreenWidth(), 1));
  // The safe area is in pixels but padding is in canvas units. A canvas 1920 wide on 2400 pixels
  // gives 0.8, so an inset of 100 pixels becomes 80.
  float unitsPerPixel = canvas->Root().transform().Size().x / screen;
  Rect safe = DevicePlatform::SafeArea();
  panel->padding.left = static_cast<float>(base::Round(safe.x * unitsPerPixel));
  panel->padding.right = static_cast<float>(base::Round((screen - safe.Right()) * unitsPerPixel));
  FitMobileColumnHeight();
}

void ShopPageLayout::FitMobileColumnHeight() {
  Row* panel = OnPhone<Row>(panelPath);
  Column* column = OnPhone<Column>(columnPath);
  if (!panel || !column) return;
  float height = panel->transform().Size().y - panel->padding.Height();
  // Heights up to 100 are ignored, and the half unit of tolerance stops repeated calls from
  // setting the same height again.
  if (height > 100 && std::abs(column->transform().Size().y - height) > 0.5f) SetHeight(column->object(), height);
}

void ShopPageLayout::DockInColumn(ShopOwnedSwitchView& control, bool keepsCount) {
  Column* options = OnPhone<Column>(optionsPath);
  if (!options) return;
  control.object().SetParent(&options->object());
  control.transform().SetAnchors({0, 1}, {0, 1});
  control.transform().SetPivot({0.5f, 0.5f});
  SetHeight(control.object(), MobileOptionHeight);
  LetShrink(control.label);
  LetShrink(control.count);
  SetActive(control.count, keepsCount);
  if (LayoutElement* box = control.box ? control.box->object().Get<LayoutElement>() : nullptr)
    box->min = box->preferred = {40, 40};
}

}  // namespace features
