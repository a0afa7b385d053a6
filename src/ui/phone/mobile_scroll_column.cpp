/*
 * Makes a column scroll by putting a wrapper with a clip and a scroll view in its place. Wrap lets
 * the wrapper copy the column's rectangle and sibling index first, and only then moves the column
 * inside, which resets that rectangle. ScrollColumnLayout speaks for the column towards the
 * surrounding layout.
 */
#include "ui/phone/mobile_scroll_column.h"

#include "engine/ui/clip.h"
#include "engine/ui/fitter.h"
#include "engine/ui/picture.h"

namespace ui {
namespace {

using engine::Object, engine::Transform;

Object& PutWrapperInPlaceOf(Object& column, const std::string& name) {
  Object& wrapper = column.Parent()->AddChild(name);
  wrapper.SetSiblingIndex(column.SiblingIndex());
  Transform &from = column.transform(), &to = wrapper.transform();
  to.SetAnchors(from.AnchorMin(), from.AnchorMax());
  to.SetPivot(from.Pivot());
  to.SetAnchoredPosition(from.AnchoredPosition());
  to.SetSizeDelta(from.SizeDelta());
  to.SetLocalScale(from.LocalScale());

  constexpr float overflow = 200;  // glows beside the rows are not cut
  wrapper.Add<engine::Picture>().color = {0, 0, 0, 0};
  wrapper.Add<engine::Clip>().padding = {.left = -overflow, .right = -overflow};
  wrapper.Add<ScrollColumnLayout>().content = column;
  return wrapper;
}

void HangInto(Object& wrapper, Object& column) {
  Transform& place = column.transform();
  // Read before the parent and anchors change. With both anchors on the top edge, the size delta
  // is the height itself, and a width of 0 means as wide as the wrapper.
  float height = place.Size().y;
  column.SetParent(&wrapper);
  place.SetLocalScale(1);
  place.SetAnchors({0, 1}, {1, 1});
  place.SetPivot({0.5f, 1});
  place.SetAnchoredPosition({});
  place.SetSizeDelta({0, height});
  if (auto* element = column.Get<engine::LayoutElement>()) element->isIgnored = false;
  column.GetOrAdd<engine::Fitter>().fit = engine::Fit::Height;
}

}  // namespace

engine::ScrollView* MobileScrollColumn::Wrap(engine::Part column) {
  Object* parent = column ? column->Parent() : nullptr;
  if (!parent || !parent->transform().IsRectangle()) return nullptr;
  std::string name = std::string(column->Name()).append(Suffix);
  // A second call changes nothing: a column "List" below "ListScroll" counts as wrapped.
  if (parent->Name() == name) return parent->Get<engine::ScrollView>();

  Object& wrapper = PutWrapperInPlaceOf(*column.Get(), name);
  HangInto(wrapper, *column.Get());
  auto& scroll = wrapper.Add<engine::ScrollView>();
  scroll.content = column.Get();
  scroll.viewport = wrapper;
  scroll.sensitivity = 30;
  return &scroll;
}

engine::Room ScrollColumnLayout::Wants(engine::Axis axis) {
  // Asks for no preferred height, only a share of what is left, so a long column cannot push the
  // layout apart.
  if (axis == engine::Vertical) return {.flexible = 1};
  engine::Room own = content ? engine::WantsOf(*content, axis) : engine::Room();
  return {.preferred = own.preferred, .flexible = own.flexible};
}

}  // namespace ui
