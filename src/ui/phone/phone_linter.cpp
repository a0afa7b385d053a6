/*
 * Reports what would be too small, cut off or covered on a phone. LintPhoneScreen inspects the
 * objects of a running world: PhoneLinter measures texts, controls and input fields, and Complain
 * drops the listed exceptions. LintFilesOfAllDevices inspects assets instead, with LintWindows as
 * an added rule for phones, and merges the findings of both device modes.
 */
#include <algorithm>

#include "base/text.h"
#include "content/device/device_platform.h"
#include "engine/assets/authored_place.h"
#include "engine/assets/linter.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "ui/linters.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/mobile_hit_targets.h"
#include "ui/phone/mobile_zooms.h"
#include "ui/phone/on_screen_keyboard.h"
#include "ui/phone/screen_edges.h"
#include "ui/widgets/screen_fit.h"

namespace ui {
namespace {

using base::Format, base::Rect, base::Vec2, engine::Graphic, engine::Object, engine::Selectable;

// Measurements are scaled to a screen of 1080 lines before they meet these limits. On 720 lines a
// text of 14 pixels counts as 21, which is below 22 - 0.5 and therefore a fault.
constexpr float lines = 1080, smallestText = 22, smallestTouch = 84, rounding = 0.5f;

// With all below it that takes its taps.
Rect TouchArea(const Selectable& control) {
  Rect area = OnScreen(control.object());
  // A graphic counts only if this control is the one InParents finds for it, so a button nested in
  // another does not enlarge the outer one.
  for (const Graphic* graphic : control.object().AllInChildren<Graphic>())
    if (graphic->isPointerTarget && graphic->object().InParents<Selectable>() == &control)
      area = Around(area, OnScreen(graphic->object()));
  return area;
}

// What may stay as it is, by a part of its path.
struct Exception {
  std::string_view path, why;
};
constexpr Exception exceptions[] = {
    {"elements/pip.xml", "dots that say where something waits; its own screen says what"},
    {"/Diorama/", "a small film of a match, not its controls"},
    {"/Seal/text", "its word says what its green says"},
    {"/ListToggle", "its golden ground reaches to the edge of the screen, its word does not"},
    {"/PreviewDim", "all around the window, a tap on it closes that"},
    {"/CosmeticCarousel/Cards/", "neighbours of the chosen card: a tap brings them to the front"},
};

// Searches the whole message, which FaultAt builds from the source file, the complaint and the
// object's path; an exception can therefore name a piece of either path.
bool IsExcused(std::string_view fault) {
  return std::ranges::any_of(exceptions, [&](const Exception& one) { return fault.find(one.path) != fault.npos; });
}

std::string Remedy(const engine::Text& text, float size) {
  // Rounded up, so that the advice reaches the limit: 22 at a scale of 0.8 is 27.5 and becomes 28.
  // For text that sizes itself, a maxSize of 24 would lie below that minimum, so it is raised
  // along with it.
  size = std::ceil(size);
  if (!text.autoSize) return Format("phone.size=\"{0}\"", size);
  std::string smallest = Format("phone.minSize=\"{0}\"", size);
  return text.maxSize < size ? Format("{0} phone.maxSize=\"{1}\"", smallest, size) : smallest;
}

class PhoneLinter {
 public:
  explicit PhoneLinter(engine::World& world) : _world(world) {}

  std::vector<std::string> Run() {
    for (engine::Text* text : _world.All<engine::Text>())
      if (!text->IsInWorld() && text->isVisible && !text->text.empty()) LookAt(*text);
    for (Selectable* control : _world.All<Selectable>())
      if (!engine::As<engine::Scrollbar>(control) && engine::CanvasOf(*control) && control->CanInteract())
        LookAt(*control);
    for (engine::InputField* field : _world.All<engine::InputField>())
      if (engine::CanvasOf(*field) && field->CanInteract()) KeepOverKeyboard(*field);
    // Moves the list out, so an instance serves for one run.
    return std::move(_faults);
  }

 private:
  void LookAt(engine::Text& text) {
    constexpr float hint = 0.25f, outline = 16;
    Rect letters = text.WorldBounds();
    // Very faint text is passed over, as is text that cannot be seen.
    if (text.color.a < hint || !IsSeen(text.object(), letters)) return;
    std::string what = Format("\"{0}\"", text.text.substr(0, text.text.find('\n')));
    // Combines the object's own scale with the screen's, which turns font units into pixels of the
    // 1080-line screen; dividing by it gives the size to author.
    float scale = std::abs(text.transform().Scale().y) * _unit, size = text.SizeInUse() * scale;
    if (_judgesSizes && size < smallestText - rounding)
      Complain(text.object(),
               Format("{0} is {1:0.#} px high; {2} would do", what, size, Remedy(text, smallestText / scale)));
    Rect place = OnScreen(text.object());
    // The larger overhang of the two sides: letters from 90 to 330 in a place from 100 to 300
    // stick out by 30, more than the 16 allowed.
    float beyond = std::max(place.x - letters.x, letters.Right() - place.Right()) * _unit;
    if (_judgesSizes && place.width > 1 && beyond > outline)
      Complain(text.object(), Format("{0} is {1:0} px too long", what, beyond));
    KeepClear(text.object(), letters, what);
  }

  void LookAt(Selectable& control) {
    Rect drawn = OnScreen(control.object());
    if (!IsSeen(control.object(), drawn)) return;
    Vec2 touch = TouchArea(control).Size() * _unit;
    // The shorter side decides: 120 x 60 is too small.
    if (_judgesSizes && std::min(touch.x, touch.y) < smallestTouch - rounding)
      Complain(control.object(), Format("takes taps on {0:0} x {1:0} px", touch.x, touch.y));
    // Something this wide reaches below the notch by its nature, so only its touch size is judged.
    bool coversScreen = drawn.width > ScreenSize().x * 0.9f;
    if (!coversScreen) KeepClear(control.object(), drawn, "a control");
  }

  void KeepOverKeyboard(const engine::InputField& field) {
    Rect place = OnScreen(field.object());
    if (!IsSeen(field.object(), place)) return;
    auto* lift = field.object().InParents<InputFieldLift>();
    // What the usual keyboard height hides after the lift has done its part. On 1080 lines that is
    // 486; a field at 200 that may rise 250 is still covered by 36.
    float covered = OnScreenKeyboard::usualShare * ScreenSize().y - place.y - (lift ? lift->MayRise() : 0);
    if (covered * _unit > rounding)
      Complain(field.object(), Format("the keyboard covers {0:0} px; inputFieldLift.liftY would do", covered * _unit));
  }

  // The home bar is a line in the middle of its strip. Lists may run on below it: they can be scrolled up.
  void KeepClear(const Object& object, const Rect& pixels, const std::string& what) {
    constexpr float unnoticed = 3, aboveLine = 30;
    // Only the visible part counts, so what a clip cuts away raises no complaint.
    Rect seen = SeenPart(object, pixels), safe = content::DevicePlatform::SafeArea();
    float beside = std::max(safe.x - seen.x, seen.Right() - safe.Right()) * _unit, below = (safe.y - seen.y) * _unit;
    auto* scroll = object.InParents<engine::ScrollView>();
    if (beside > unnoticed) Complain(object, Format("{0} lies {1:0} px under the notch", what, beside));
    // Only vertical scrolling excuses this; a list that runs sideways cannot bring its content up.
    if (below > aboveLine && !(scroll && scroll->isVertical))
      Complain(object, Format("{0} lies {1:0} px under the home bar", what, below));
  }

  void Complain(const Object& object, const std::string& what) {
    std::string fault = FaultAt(object, what);
    if (!IsExcused(fault)) _faults.push_back(std::move(fault));
  }

  engine::World& _world;
  // The lower bound of 1 avoids a division by zero on a screen without height.
  float _unit = lines / std::max(ScreenSize().y, 1.0f);
  // Sizes are judged only on long screens: 2400 x 1080 qualifies, 1920 x 1080 does not. Notch,
  // home bar and keyboard are checked on both.
  bool _judgesSizes = ScreenSize().x >= 2 * ScreenSize().y;
  std::vector<std::string> _faults;
};

void LintWindows(const engine::Canvas& canvas, const std::function<void(std::string)>& complain) {
  constexpr Vec2 alwaysFree{0.87f, 0.93f};  // of the screen of a short phone
  for (const Object* child : canvas.object().Children()) {
    const engine::Transform& place = child->transform();
    // Equal anchors mean that the size does not follow the screen, so it can be compared with a
    // fixed limit.
    bool isFixed = place.IsRectangle() && place.AnchorMin() == place.AnchorMax();
    Vec2 size = place.IsRectangle() ? place.Size() * place.LocalScale().Flat() : Vec2{},
         free = canvas.reference * alwaysFree;
    bool fits = child->Get<MobileWindowFit>() || child->Get<MobileSafeZoom>() || child->Get<SafeAreaHandler>();
    // A reference of 1920 x 1080 leaves about 1670 x 1004. Only direct children with a graphic of
    // their own are looked at, and one that carries a fitting component is passed over.
    if (isFixed && !fits && child->Get<Graphic>() && (size.x > free.x || size.y > free.y))
      complain(Format("\"{0}\" is too large for some phones: it wants phone.mobileWindowFit", child->Name()));
  }
}

}  // namespace

std::vector<std::string> LintFilesOfAllDevices() {
  engine::AddLintRule([](engine::Component& component, const auto& complain) {
    // The mode is read when the rule runs, not when it is added, so the desktop pass below skips
    // it.
    auto* canvas = engine::IsPhone() ? engine::As<engine::Canvas>(&component) : nullptr;
    if (canvas) LintWindows(*canvas, complain);
  });
  std::vector<std::string> lines = engine::LintAssets();
  if (engine::IsPhone()) return lines;
  // The mode must change before the assets are linted again. Lines the first pass already had are
  // dropped, and the desktop mode, which is certain after the return above, is restored.
  engine::SetPhone(true);
  for (std::string& line : engine::LintAssets())
    if (std::ranges::find(lines, line) == lines.end()) lines.push_back(std::move(line));
  engine::SetPhone(false);
  return lines;
}

std::string FaultAt(const Object& object, std::string_view what) {
  // Inactive parents are included, so the source is also found for a hidden object. Without an
  // authored place the object's name stands in for file and line.
  auto* place = object.InParents<engine::AuthoredPlace>(engine::Inactive::Include);
  std::string source = place ? Format("{0}:{1}", place->file, place->line) : std::string(object.Name());
  return Format("{0}: {1} ({2})", source, what, object.Path());
}

std::vector<std::string> LintPhoneScreen(engine::World& world) {
  // Comes before the measuring, so that TouchArea sees the controls as this leaves them.
  for (Object* root : world.Roots()) MobileHitTargets::ApplyTo(*root);
  return PhoneLinter(world).Run();
}

}  // namespace ui
