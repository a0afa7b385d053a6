/*
 * Fits rectangles to the room that the screen, its safe area or their parent leaves them.
 * MobileWindowFit, SafeAreaHandler and UiScaledContent remember the measures of their last pass,
 * look at them again each frame and lay out anew when one differs. MobileCanvasScale acts once, on
 * creation, and RectSizeWatcher only logs.
 */
#include "ui/widgets/screen_fit.h"

#include <algorithm>
#include <boost/stacktrace/stacktrace.hpp>

#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "content/device/device_platform.h"
#include "engine/objects/object.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "ui/phone/screen_edges.h"

namespace ui {

using base::Vec2, content::DevicePlatform, engine::Edges;

engine::Sequence ScreenFitted() {
  co_await engine::NextFrame();
  co_await engine::NextFrame();
}

void MobileWindowFit::Frame() {
  if (HasMoved(ParentSize(*this), _lastParent) || HasMoved(transform().Size(), _lastSize) ||
      DevicePlatform::SafeArea() != _lastSafe)
    Fit();
}

void MobileWindowFit::Fit() {
  Vec2 parent = _lastParent = ParentSize(*this), size = _lastSize = transform().Size();
  _lastSafe = DevicePlatform::SafeArea();
  // The sizes are remembered by now, so the next try comes when one of them changes.
  if (std::min({parent.x, parent.y, size.x, size.y}) <= 1) return;  // not laid out yet
  Edges inset = Insets(parent);
  constexpr float smallest = 0.5f;
  float fitting = std::min((parent.x - inset.Width()) / size.x, (parent.y - inset.Height()) / size.y);
  // The lower limit is applied last and wins over maxScale as well. A window held at it may reach
  // beyond the free part.
  _scale = std::max(smallest, std::min(maxScale, fitting));
  transform().SetLocalScale({_scale, _scale, 1});
  transform().SetPivot({0.5f, 0.5f});
  transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  transform().SetAnchoredPosition({(inset.left - inset.right) / 2, (inset.bottom - inset.top) / 2});
}

// The larger of the unsafe edge and the minimum counts, not their sum: 90 unsafe units against a
// minimum of 130 give 146 with the margin of 16.
Edges MobileWindowFit::Insets(Vec2 parent) const {
  Edges unsafe = UnsafeEdges(parent);
  return {margin + std::max(unsafe.left, minInset.left), margin + std::max(unsafe.bottom, minInset.bottom),
          margin + std::max(unsafe.right, minInset.right), margin + std::max(unsafe.top, minInset.top)};
}

void MobileCanvasScale::Created() {
  auto* canvas = object().Get<engine::Canvas>();
  if (DevicePlatform::IsMobile() && canvas && canvas->scaling != engine::Scaling::Pixels)
    canvas->reference = mobileReferenceResolution;
}

void SafeAreaHandler::Frame() {
  if (DevicePlatform::SafeArea() != _lastSafeArea || ScreenSize() != _lastScreen) Apply();
}

void SafeAreaHandler::Apply() {
  _lastSafeArea = DevicePlatform::SafeArea();
  _lastScreen = ScreenSize();
  Edges inset = Insets();
  // Keeps the divisions below from a size of 0.
  Vec2 screen{_lastScreen.x < 2 ? 1 : _lastScreen.x, _lastScreen.y < 2 ? 1 : _lastScreen.y};
  // Pixels become fractions of the parent: an inset of 96 on a screen 1920 wide puts the left
  // anchor at 0.05.
  transform().SetAnchors({inset.left / screen.x, inset.bottom / screen.y},
                         {1 - inset.right / screen.x, 1 - inset.top / screen.y});
  transform().SetOffsets({}, {});
}

Edges SafeAreaHandler::Insets() const {
  Edges inset = UnsafePixels();
  // Mirrored before the extras are added, so different extras still make the two sides unequal.
  if (mirrorHorizontal) inset.left = inset.right = std::max(inset.left, inset.right);
  if (mirrorVertical) inset.bottom = inset.top = std::max(inset.bottom, inset.top);
  bool isPhone = DevicePlatform::IsMobile();
  inset.left += extraLeft + (isPhone ? mobileExtraLeft : 0);
  inset.right += extraRight + (isPhone ? mobileExtraRight : 0);
  inset.top += extraTop + (isPhone ? mobileExtraTop : 0);
  inset.bottom += extraBottom + (isPhone ? mobileExtraBottom : 0);
  return inset;
}

static std::string SizeText(Vec2 size) { return base::Format("({0:F2}, {1:F2})", size.x, size.y); }

void RectSizeWatcher::Log(std::string_view what) const {
  base::LogInfo(base::Format("[RectSizeWatcher:{0}] {1} {2} frame={3}", object().Name(), what,
                             SizeText(transform().Size()), world().clock().frame));
}

void RectSizeWatcher::Created() {
  _last = transform().Size();
  Log("created");
}

// Takes the present size as the new start, so Late does not report what changed while this was
// disabled.
void RectSizeWatcher::Enabled() {
  _last = transform().Size();
  Log("enabled");
}

void RectSizeWatcher::Resized() { Log("resized"); }

void RectSizeWatcher::Late() {
  Vec2 size = transform().Size();
  if (!HasMoved(size, _last)) return;
  base::LogWarning(base::Format("[RectSizeWatcher:{0}] sizeDelta CHANGED {1} -> {2} frame={3}\n{4}", object().Name(),
                                SizeText(_last), SizeText(size), world().clock().frame,
                                to_string(boost::stacktrace::stacktrace())));
  _last = size;
}

void UiScaledContent::Apply(bool force) {
  const engine::Object* parent = object().Parent();
  if (!parent || !parent->transform().IsRectangle()) return;
  base::Vec2 room = parent->transform().Size();
  float wanted = designWidth > 0 ? base::Clamp(room.x / designWidth, minScale, maxScale) : scale;
  // A scale of 0 or less is refused even when forced, as the size below is divided by it.
  if (wanted <= 0 || (!force && room == _lastParent && wanted == _lastScale)) return;
  _lastParent = room;
  _lastScale = wanted;
  transform().SetAnchors({0, 0}, {1, 1});
  transform().SetPivot({0, 1});
  transform().SetLocalScale({wanted, wanted, 1});
  transform().SetAnchoredPosition({});
  // Makes the rectangle room / wanted large, which the scale brings back to room. In a parent 1000
  // wide, a scale of 1.25 gives a size delta of -200: 800 units, shown as 1000.
  transform().SetSizeDelta(room * (1 / wanted - 1));
}

}  // namespace ui
