#include <algorithm>

#include "base/text.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selectable.h"
#include "ui/linters.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/screen_edges.h"

namespace ui {
namespace {

using base::Format, base::Rect, base::Vec2, engine::Object;

bool IsDrawnAfter(const Object& a, const Object& b) {  // in one canvas
  std::vector<const Object*> above, below;
  for (const Object* at = &a; at; at = at->Parent()) above.insert(above.begin(), at);
  for (const Object* at = &b; at; at = at->Parent()) below.insert(below.begin(), at);
  auto [first, second] = std::ranges::mismatch(above, below);
  return first != above.end() && second != below.end() && (*first)->SiblingIndex() > (*second)->SiblingIndex();
}

class CoverLinter {
 public:
  CoverLinter(engine::World& world, const Floating& floating)
      : _world(world),
        _floating(floating),
        _place(OnScreen(*floating.object)),
        _lines(1080 / std::max(ScreenSize().y, 1.0f)) {}

  std::vector<std::string> Run() {
    if (LiesBehind(*_floating.object, _place.Center(), true)) return {};
    engine::Group& group = engine::GroupOf(*_floating.object);
    bool tookPointer = std::exchange(group.blocksPointer, false);  // to find what lies below
    for (engine::Text* text : _world.All<engine::Text>())
      if (!text->IsInWorld() && text->isVisible && !text->text.empty() && text->color.a > hint) LookAt(*text);
    for (engine::Selectable* control : _world.All<engine::Selectable>())
      if (!_floating.isShort && engine::CanvasOf(*control) && control->CanInteract()) LookAt(*control);
    group.blocksPointer = tookPointer;
    return std::move(_faults);
  }

 private:
  static constexpr float hint = 0.25f;

  void LookAt(engine::Text& text) {
    constexpr float large = 40;
    float size = text.SizeInUse() * std::abs(text.transform().Scale().y) * _lines;
    bool isHeadline =
        size >= large && std::ranges::any_of(text.Layout().Glyphs(), &base::IsLetter, &engine::GlyphRecord::letter);
    if (!_floating.isShort || isHeadline)
      Judge(text.object(), text.WorldBounds(), Format("\"{0}\"", text.text.substr(0, text.text.find('\n'))));
  }

  void LookAt(engine::Selectable& control) {
    Rect place = OnScreen(control.object());
    bool coversScreen = place.width > ScreenSize().x * 0.9f;
    if (!coversScreen) Judge(control.object(), place, "a control");
  }

  void Judge(Object& object, const Rect& place, const std::string& what) {
    constexpr float unnoticed = 3;
    if (object.IsInside(*_floating.object) || !IsSeen(object, place)) return;
    Rect covered = Common(SeenPart(object, place), _place);
    if (std::min(covered.width, covered.height) * _lines <= unnoticed) return;
    if (LiesBehind(object, covered.Center()) || LiesBehind(*_floating.object, covered.Center())) return;
    _faults.push_back(FaultAt(object, Format("{0} covers {1}", _floating.name, what)));
  }

  // A window or a page lies between.
  bool LiesBehind(Object& object, Vec2 pixel, bool byControls = false) const {
    Object* found = _world.System<engine::Pointers>().Find(pixel);
    engine::Canvas *own = engine::CanvasOf(object), *other = engine::CanvasOf(found);
    if (!other || found->IsInside(object) || object.IsInside(*found)) return false;
    auto* graphic = found->Get<engine::Graphic>();
    if (own != other) return other->order > own->order;
    bool hides = (graphic && graphic->color.a > 0.5f) || (byControls && found->InParents<engine::Selectable>());
    return hides && IsDrawnAfter(*found, object);
  }

  engine::World& _world;
  const Floating& _floating;
  Rect _place;
  float _lines;
  std::vector<std::string> _faults;
};

bool BreaksWord(const engine::TextLayout& layout) {
  auto letters = layout.Glyphs();
  return std::ranges::any_of(layout.Lines(), [&](const engine::TextLine& line) {
    return line.first > 0 && line.first < line.end && base::IsLetter(letters[line.first - 1].letter) &&
           base::IsLetter(letters[line.first].letter);
  });
}

}  // namespace

std::vector<std::string> LintCovered(engine::World& world, const Floating& floating) {
  return CoverLinter(world, floating).Run();
}

std::vector<std::string> LintBrokenWords(engine::World& world) {
  std::vector<std::string> faults;
  for (engine::Text* text : world.All<engine::Text>())
    if (text->wrap && !text->IsInWorld() && IsSeen(text->object(), text->WorldBounds()) && BreaksWord(text->Layout()))
      faults.push_back(FaultAt(text->object(), Format("\"{0}\" breaks inside a word", text->text)));
  return faults;
}

}  // namespace ui
