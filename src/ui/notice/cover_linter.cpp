/*
 * Looks over a laid-out screen and returns its faults as lines of text: what a floating notice
 * covers, what the screen's edge cuts, texts that meet, and words broken between lines. The two
 * linters go through the world's texts and controls, measure them in pixels and compare the sizes,
 * scaled to a screen 1080 high, with small tolerances. LiesBehind asks the pointers what is on top
 * at a spot, so that things hidden by another window aren't reported. For some of these questions
 * pointer settings are changed for a moment, and they must be put back before the run goes on.
 */
#include <algorithm>

#include "base/text.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "engine/ui/pointers.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/selectable.h"
#include "ui/linters.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/screen_edges.h"

namespace ui {
namespace {

using base::Format, base::Rect, base::Vec2, engine::Object;

bool IsDrawnAfter(const Object& a, const Object& b) {  // in one canvas
  // Both paths run from the root down to the object. The first pair that differs are siblings, and
  // their order decides what is drawn later.
  std::vector<const Object*> above, below;
  for (const Object* at = &a; at; at = at->Parent()) above.insert(above.begin(), at);
  for (const Object* at = &b; at; at = at->Parent()) below.insert(below.begin(), at);
  auto [first, second] = std::ranges::mismatch(above, below);
  // If one object contains the other, one path ends before they differ and the answer is false.
  return first != above.end() && second != below.end() && (*first)->SiblingIndex() > (*second)->SiblingIndex();
}

// A window or a page lies over it there.
bool LiesBehind(Object& object, Vec2 pixel, bool byControls = false) {
  // The topmost thing that the pointer meets there. The object itself, what it contains and what
  // contains it don't count as hiding it.
  Object* found = object.world().System<engine::Pointers>().Find(pixel);
  engine::Canvas *own = engine::CanvasOf(object), *other = engine::CanvasOf(found);
  if (!other || found->IsInside(object) || object.IsInside(*found)) return false;
  auto* graphic = found->Get<engine::Graphic>();
  // Between canvases the order alone decides, however transparent the found thing is.
  if (own != other) return other->order > own->order;
  // In the same canvas a faint graphic hides nothing, unless byControls is set and it belongs to a
  // control.
  bool hides = (graphic && graphic->color.a > 0.5f) || (byControls && found->InParents<engine::Selectable>());
  return hides && IsDrawnAfter(*found, object);
}

// Neither a page and what lies under it, nor two notices.
bool AreOfOneWindow(const Object& a, const Object& b) {
  // Climbs from a to the nearest ancestor that also holds b. If that is a canvas, or there is
  // none, the two belong to separate windows.
  const Object* common = a.Parent();
  while (common && !b.IsInside(*common)) common = common->Parent();
  return common && !common->Get<engine::Canvas>();
}

std::string Quoted(const engine::Text& text) { return Format("\"{0}\"", text.text.substr(0, text.text.find('\n'))); }

// The first is an opacity: text at or below it counts as a mere hint and isn't checked. The second
// is a length in lines of a screen 1080 high.
constexpr float hint = 0.25f, unnoticed = 3;

bool IsRead(engine::Text& text) {
  return !text.IsInWorld() && text.isVisible && !text.text.empty() && text.color.a > hint;
}

// Makes tolerances independent of resolution: on a screen 2160 high the factor is 0.5, so 6 pixels
// count as 3 lines. The floor avoids dividing by a height of 0.
float PixelsToLines() { return 1080 / std::max(ScreenSize().y, 1.0f); }

class CoverLinter {
 public:
  // Keeps a reference to floating, which must outlive the linter, and measures its place once, so
  // nothing may move before Run is over.
  CoverLinter(engine::World& world, const Floating& floating)
      : _world(world), _floating(floating), _place(OnScreen(*floating.object)), _lines(PixelsToLines()) {}

  std::vector<std::string> Run() {
    // A notice that is itself under something at its centre can't cover anything there, so nothing
    // is reported.
    if (LiesBehind(*_floating.object, _place.Center(), true)) return {};
    engine::Group& group = engine::GroupOf(*_floating.object);
    // Otherwise the pointers would find the notice itself, and what it covers would seem to lie
    // behind a window and be passed over.
    bool tookPointer = std::exchange(group.blocksPointer, false);  // to find what lies below
    for (engine::Text* text : _world.All<engine::Text>())
      if (IsRead(*text)) LookAt(*text);
    for (engine::Selectable* control : _world.All<engine::Selectable>())
      if (!_floating.isShort && engine::CanvasOf(*control) && control->CanInteract()) LookAt(*control);
    // Has to come after both loops, as LookAt leads to LiesBehind.
    group.blocksPointer = tookPointer;
    return std::move(_faults);
  }

 private:
  void LookAt(engine::Text& text) {
    constexpr float large = 40;
    float size = text.SizeInUse() * std::abs(text.transform().Scale().y) * _lines;
    // Short notices are held only against headlines: at least 40 lines high as drawn, with a
    // letter among the glyphs, so a big bare number isn't one.
    bool isHeadline =
        size >= large && std::ranges::any_of(text.Layout().Glyphs(), &base::IsLetter, &engine::GlyphRecord::letter);
    if (!_floating.isShort || isHeadline) Judge(text.object(), text.WorldBounds(), Quoted(text));
  }

  void LookAt(engine::Selectable& control) {
    Rect place = OnScreen(control.object());
    // A control wider than nine tenths of the screen is left out, since a notice can hardly avoid
    // it.
    bool coversScreen = place.width > ScreenSize().x * 0.9f;
    if (!coversScreen) Judge(control.object(), place, "a control");
  }

  void Judge(Object& object, const Rect& place, const std::string& what) {
    if (object.IsInside(*_floating.object) || !IsSeen(object, place)) return;
    Rect covered = Common(SeenPart(object, place), _place);
    // The smaller side counts: an overlap 200 wide but only 3 high passes.
    if (std::min(covered.width, covered.height) * _lines <= unnoticed) return;
    // Asked at the middle of the overlap, for both: if either is hidden there, the two aren't seen
    // together.
    if (LiesBehind(object, covered.Center()) || LiesBehind(*_floating.object, covered.Center())) return;
    _faults.push_back(FaultAt(object, Format("{0} covers {1}", _floating.name, what)));
  }

  engine::World& _world;
  const Floating& _floating;
  Rect _place;
  float _lines;
  std::vector<std::string> _faults;
};

// Without anything floating: what the screen's edge cuts, texts that run into each other, and columns of words that
// touch the next one or their frame.
class CrowdLinter {
 public:
  explicit CrowdLinter(engine::World& world) : _world(world) {}

  std::vector<std::string> Run() {
    for (engine::Text* text : _world.All<engine::Text>())
      if (IsRead(*text) && IsSeen(text->object(), text->WorldBounds())) LookAt(*text);
    for (engine::Selectable* control : _world.All<engine::Selectable>())
      if (engine::CanvasOf(*control) && control->CanInteract())
        KeepOnScreen(control->object(), OnScreen(control->object()), "a control");
    for (engine::Picture* picture : _world.All<engine::Picture>())
      if (picture->sprite && picture->isVisible && !picture->IsInWorld() && IsOnCard(picture->object()))
        KeepOnScreen(picture->object(), OnScreen(picture->object()), "a picture");
    return std::move(_faults);
  }

 private:
  struct Words {
    engine::Text* text;
    Rect letters;
    bool isColumn;
  };

  void LookAt(engine::Text& text) {
    // Only the part that is seen is kept, so words scrolled or cut away don't meet others. More
    // than one laid-out line makes a column.
    Words words{&text, SeenPart(text.object(), text.WorldBounds()), text.Layout().Lines().size() > 1};
    KeepOnScreen(text.object(), words.letters, Quoted(text));
    if (words.isColumn) KeepInFrame(words);
    // Compares with the texts read before and only then joins them, so each pair is judged once.
    for (const Words& other : _read) KeepApart(words, other);
    _read.push_back(words);
  }

  void KeepInFrame(const Words& words) {
    // The nearest panel above the text that has a border; panels without one are passed over.
    const engine::Panel* frame = nullptr;
    for (const Object* at = words.text->object().Parent(); at && !frame; at = at->Parent())
      if (auto* panel = at->Get<engine::Panel>(); panel && panel->border > 0) frame = panel;
    if (!frame) return;
    float border = frame->border * std::abs(frame->transform().Scale().y);
    Rect room = engine::Edges{border, border, border, border}.Inside(OnScreen(frame->object()));
    // How much of the words lies outside the room within the border, both sides added. Words 210
    // wide with 204 inside give 6.
    Vec2 outside = words.letters.Size() - Common(words.letters, room).Size();
    // Words whose centre is outside the room aren't laid out within this frame, so they aren't
    // judged by it.
    if (room.Contains(words.letters.Center()) && std::max(outside.x, outside.y) * _lines > 1)
      _faults.push_back(FaultAt(words.text->object(), Quoted(*words.text) + " touches its frame"));
  }

  // Neither dust in the background nor the stars around a lit place.
  bool IsOnCard(const Object& picture) const {
    if (picture.Parent() && picture.Parent()->Name() == "Ring") return false;
    Rect place = OnScreen(picture);
    return std::max(place.width, place.height) * _lines < 100 && picture.InParents<engine::Panel>();
  }

  // Lists and maps may run on: they can be moved.
  void KeepOnScreen(Object& object, const Rect& pixels, const std::string& what) {
    Rect screen{0, 0, ScreenSize().x, ScreenSize().y}, seen = Common(pixels, screen);
    // The part beyond the edge: a control 100 wide that starts at -10 is seen for 90, so 10 are
    // cut.
    float cut = std::max(pixels.width - seen.width, pixels.height - seen.height) * _lines;
    if (cut <= unnoticed || !IsSeen(object, pixels) || object.InParents<engine::ScrollView>()) return;
    // Asked at the middle of what is still on the screen, because the middle of the whole may lie
    // outside.
    if (!LiesBehind(object, seen.Center()))
      _faults.push_back(FaultAt(object, Format("{0} runs {1:0} px out of the screen", what, cut)));
  }

  void KeepApart(const Words& a, const Words& b) {
    constexpr std::string_view leaning = "/WardrobePanel/stage/";  // its outer cards need more room than their words
    constexpr float apart = 6;
    Rect common = Common(a.letters, b.letters);
    // A negative width is read as the gap between two columns: at a height of 1080, -4 is too
    // close and -6 is enough. They must also share some height.
    bool isBeside = a.isColumn && b.isColumn && common.height > 0 && common.width * _lines > -apart;
    if (std::min(common.width, common.height) * _lines <= unnoticed && !isBeside) return;
    // Texts of separate windows may overlap, as one window simply lies over the other.
    if (!AreOfOneWindow(a.text->object(), b.text->object()) ||
        a.text->object().Path().find(leaning) != std::string::npos)
      return;
    // With both texts out of the pointers' way, only a third thing can be found over them. Without
    // this the upper text would seem to hide the lower one, and the overlap would go unreported.
    bool tookA = std::exchange(a.text->isPointerTarget, false);  // to find what lies between them
    bool tookB = std::exchange(b.text->isPointerTarget, false);
    bool isHidden = LiesBehind(a.text->object(), common.Center()) || LiesBehind(b.text->object(), common.Center());
    a.text->isPointerTarget = tookA;
    b.text->isPointerTarget = tookB;
    if (isHidden) return;
    // Columns reported for being too close have no common width, so they only touch.
    std::string_view fault = common.width > 0 ? "{0} runs into {1}" : "{0} touches {1}";
    _faults.push_back(FaultAt(a.text->object(), Format(fault, Quoted(*a.text), Quoted(*b.text))));
  }

  engine::World& _world;
  float _lines = PixelsToLines();
  std::vector<Words> _read;
  std::vector<std::string> _faults;
};

bool BreaksWord(const engine::TextLayout& layout) {
  auto letters = layout.Glyphs();
  return std::ranges::any_of(layout.Lines(), [&](const engine::TextLine& line) {
    // A line that begins with a letter right after another letter splits a word: "Settin" and "gs"
    // do, while a space or hyphen at the break doesn't. The first line has nothing before it, and
    // empty lines are skipped.
    return line.first > 0 && line.first < line.end && base::IsLetter(letters[line.first - 1].letter) &&
           base::IsLetter(letters[line.first].letter);
  });
}

}  // namespace

std::vector<std::string> LintCovered(engine::World& world, const Floating& floating) {
  return CoverLinter(world, floating).Run();
}

std::vector<std::string> LintCrowded(engine::World& world) { return CrowdLinter(world).Run(); }

std::vector<std::string> LintBrokenWords(engine::World& world) {
  std::vector<std::string> faults;
  for (engine::Text* text : world.All<engine::Text>())
    if (text->wrap && !text->IsInWorld() && IsSeen(text->object(), text->WorldBounds()) && BreaksWord(text->Layout()))
      faults.push_back(FaultAt(text->object(), Format("\"{0}\" breaks inside a word", text->text)));
  return faults;
}

}  // namespace ui
