/*
 * Opens a copy of the list above everything else, one toggle for each option, and writes the
 * picked index into value. Open lays a clear cover over the root canvas and the list one order
 * above it, so a press outside lands on the cover, whose button closes both. Late derives the
 * caption from value, so code that writes the field directly has nothing to refresh.
 */
#include "engine/ui/dropdown.h"

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"

namespace engine {
namespace {

constexpr int coverOrder = 29000;  // above all windows; the list lies one higher

}  // namespace

void Dropdown::Set(std::int32_t wanted) {
  if (wanted == value) return;
  value = wanted;
  // A handler of change may destroy this dropdown, so changed is raised only while the reference
  // still holds.
  Ref<Dropdown> self = *this;
  change.Call(object());
  if (self) changed.Raise(value);
}

void SetValue(Ref<Dropdown> dropdown, std::int32_t value) {
  if (dropdown) dropdown->value = value;
}

// Escape closes it one frame later, so that nothing else closes with it.
void Dropdown::Frame() {
  if (std::exchange(_isLeaving, false)) Close();
  _isLeaving = IsOpen() && Input()[Key::Escape].wentDown;
}

void Dropdown::Late() {
  Selectable::Late();
  // The sign is tested before the cast, which would turn -1 into a huge index; unknown values
  // empty the caption.
  bool isKnown = value >= 0 && static_cast<std::size_t>(value) < options.size();
  SetText(caption, isKnown ? options[static_cast<std::size_t>(value)] : "");
}

void Dropdown::Disabled() {
  // The cover hangs below the root canvas, not below this object, so it would stay behind.
  Close();
  Selectable::Disabled();
}

void Dropdown::PointerClick(PointerEvent&) {
  if (CanInteract()) IsOpen() ? Close() : Open();
}

void Dropdown::Open() {
  Canvas* canvas = CanvasOf(object());
  if (IsOpen() || !list || !canvas) return;
  // A press anywhere else closes the list and does nothing more.
  Object& cover = canvas->Root().object().AddChild("Cover");
  _cover = cover;
  cover.transform().SetAnchors({0, 0}, {1, 1});
  cover.transform().SetOffsets({}, {});
  cover.Add<Canvas>().order = coverOrder;
  cover.Add<Picture>().color.a = 0;
  WhenClicked(cover.Add<Button>(), *this, &Dropdown::Close, "cover");

  Object& opened = *Clone(list, list->Parent());
  _opened = opened;
  opened.GetOrAdd<Canvas>().order = coverOrder + 1;
  AddChoices(opened);
  opened.SetActive(true);
  Place(opened);
}

void Dropdown::AddChoices(Object& opened) {
  Toggle* first = opened.InChildren<Toggle>(Inactive::Include);
  if (!first) return;
  for (std::size_t i = 0; i < options.size(); ++i) {
    // The first toggle serves option 0 and is the pattern for the rest, so check and text are set
    // anew on each clone.
    Object& choice = i == 0 ? first->object() : *Clone(first, first->object().Parent());
    Toggle& toggle = *choice.Get<Toggle>();
    toggle.isChecked = static_cast<std::int32_t>(i) == value;
    SetText(choice.InChildren<Text>(Inactive::Include), options[i]);
    WhileAlive(
        toggle.changed,
        [this, i](bool) {
          // Nothing may touch this object after Set, whose handlers can destroy it.
          Close();
          Set(static_cast<std::int32_t>(i));
        },
        "choice " + std::to_string(i));
  }
  SetActive(first, !options.empty());
}

// As high as the choices need, no higher than authored, and above the control where there is no room below.
void Dropdown::Place(Object& opened) {
  Transform& place = opened.transform();
  RebuildLayout(opened);
  ScrollView* view = opened.InChildren<ScrollView>();
  if (!view || !view->content) return;
  const Transform& frame = view->viewport ? view->viewport->transform() : view->transform();
  // Content of 120 in a frame of 200 leaves 80, and the list shrinks by that; content of 300 gives
  // -100, so the list keeps its height and scrolls.
  float spare = frame.Size().y - view->content->transform().Size().y;
  if (spare > 0) place.SetSize(place.Size() - Vec2{0, spare});
  if (place.Corners()[0].y < 0) {
    place.SetAnchors({place.AnchorMin().x, 1}, {place.AnchorMax().x, 1});
    place.SetPivot({place.Pivot().x, 0});
    // Anchors and pivot now mirror the list to the upper edge, so the gap turns too: -4 becomes 4.
    place.SetAnchoredPosition(place.AnchoredPosition() * Vec2{1, -1});
  }
  RebuildLayout(opened);
  if (value >= 0 && static_cast<std::size_t>(value) < view->content->ChildCount())
    view->ScrollTo(view->content->Child(static_cast<std::size_t>(value)));
}

void Dropdown::Close() {
  Destroy(_opened);
  Destroy(_cover);
}

}  // namespace engine
