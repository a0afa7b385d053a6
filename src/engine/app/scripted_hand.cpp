/*
 * Plays a script of actions such as clicks, keys and waits as if somebody sat at the device. Act
 * splits the script at semicolons and runs one action after another through ActOnce, as coroutines
 * that advance with the world's frames. Places are given as numbers or as the name or text of an
 * object; PlaceOf turns them into screen positions, and events go into the same Input() queue
 * whatever the verb. The first exception ends the script and is kept as its fault.
 */
#include "engine/app/scripted_hand.h"

#include <cstdio>
#include <stdexcept>

#include "base/containers.h"
#include "base/log.h"
#include "base/maths.h"
#include "base/text.h"
#include "engine/app/device.h"
#include "engine/app/options.h"
#include "engine/assets/asset.h"
#include "engine/assets/values.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/graphic.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "engine/ui/pointers.h"

namespace engine {
namespace {

[[noreturn]] void Fail(std::string what) { throw std::runtime_error(std::move(what)); }

std::vector<std::string> WordsOf(std::string_view text) {
  std::vector<std::string> words;
  for (std::string_view word : base::Split(text, " "))
    if (!word.empty()) words.emplace_back(word);
  return words;
}

double NumberIn(const std::string& word) {
  auto number = base::ParseNumber<double>(word);
  if (!number) Fail("\"" + word + "\" is no number");
  return *number;
}

// By what stands on it, else by its path.
std::string NameOf(const Object& object) {
  const Text* label = object.InChildren<Text>();
  return label && !label->text.empty() ? label->text : object.Path();
}

std::string Clickables(World& world) {
  base::OrderedSet<> names;
  for (ClickHandler* handler : world.All<ClickHandler>())
    if (auto* component = dynamic_cast<Component*>(handler)) names.Add(NameOf(component->object()));
  return names.empty() ? "nothing can be clicked" : "what can be clicked: " + base::Join(names, ", ");
}

// Corners 0 and 2 lie opposite each other, so their mean is the middle, even of a turned
// rectangle. What isn't a rectangle is in the world and goes through the main camera; without a
// camera its position is used as it is.
Vec2 MiddleOf(Object& object) {
  if (object.transform().IsRectangle()) {
    auto corners = object.transform().Corners();
    return (corners[0] + corners[2]) / 2;
  }
  Graphic* shown = object.InChildren<Graphic>();
  Camera* camera = Camera::Main(object.world());
  Vec2 middle = shown ? shown->WorldBounds().Center() : object.transform().Position().Flat();
  return camera ? camera->WorldToScreen(middle) : middle;
}

// What the pointer would hit in its place.
Object* CoverOf(Object& object) {
  Object* found = object.world().System<Pointers>().Find(MiddleOf(object));
  Object* target = ClickTarget(&object);
  // A hit counts as reaching the object if it lands on a part of its click target or on something
  // that contains the object. For a label in a button, both the icon beside it and the button's
  // background are fine. Hitting nothing isn't a cover either.
  bool isReached = !found || found->IsInside(target ? *target : object) || object.IsInside(*found);
  return isReached ? nullptr : found;
}

// Panels that are hidden or covered may hold the same text.
Object* FindObject(World& world, std::string_view name) {
  // A name or path goes before any text. Among equal texts the first uncovered one wins, then the
  // first covered one; null means that none matched.
  if (Object* named = world.FindObject(name)) return named;
  Object* covered = nullptr;
  for (Text* text : world.All<Text>()) {
    if (!base::EqualAnyCase(text->text, name)) continue;
    if (!CoverOf(text->object())) return &text->object();
    if (!covered) covered = &text->object();
  }
  return covered;
}

}  // namespace

void ScriptedHand::Do(std::string script) {
  _fault.clear();
  _acting.Restart(*this, Act(std::move(script)));
}

// The script is taken by value because a coroutine goes on after its caller's string is gone.
Sequence ScriptedHand::Act(std::string script) {
  if (!script.empty()) co_await AfterDraw();  // before the first layout nothing is in its place
  std::vector<std::string> actions;
  for (std::string_view action : base::Split(script, ";")) actions.emplace_back(base::Trim(action));
  for (const std::string& action : actions) {
    if (action.empty()) continue;
    try {
      co_await ActOnce(WordsOf(action));
    } catch (const std::exception& fault) { _fault = base::Format("\"{0}\": {1}", action, fault.what()); }
    if (!_fault.empty()) break;
  }
}

// Needs at least one word, which Act ensures by passing over empty actions.
Sequence ScriptedHand::ActOnce(Words words) {
  std::string verb = words[0];
  auto word = [&](std::size_t index) {
    if (index >= words.size()) Fail("something is missing behind it");
    return words[index];
  };
  // Joined with single spaces, so several in a row become one, in typed text as well.
  auto rest = [&] { return base::Join(std::span(words).subspan(1), " "); };
  if (verb == "wait") {
    co_await RealSeconds(NumberIn(word(1)));
  } else if (verb == "size") {
    std::optional<Vec2> size = ParseSize(word(1));
    if (!size) Fail(word(1) + " is no size");
    SetWindowSize(*size);
    // Program applies the size at the start of its next frame; without this wait the next action
    // would still find the old one.
    co_await NextFrame();
  } else if (verb == "places") {
    co_await AfterDraw();
    std::fputs(ListPlaces().c_str(), stdout);
  } else if (verb == "language") {
    if (!UseLanguage(word(1))) Fail("the game doesn't speak it");
  } else if (verb == "key") {
    co_await Chord(word(1));
  } else if (verb == "type") {
    co_await Type(rest());
  } else if (verb == "drag") {
    // Both ends are looked up before the press. Each is a single word here, so an object whose
    // name has spaces can't be named.
    co_await Drag(PlaceOf(word(1)), PlaceOf(word(2)));
  } else if (verb == "scroll") {
    constexpr float notch = 120;
    // The number counts notches: -2 gives a wheel of -240.
    Input().Add({.kind = DeviceEvent::Scroll,
                 .position = PlaceOf(word(1)),
                 .wheel = {0, notch * static_cast<float>(NumberIn(word(2)))}});
    co_await NextFrame();
  } else if (verb == "click" || verb == "press" || verb == "release" || verb == "move") {
    // Called for its check alone: rest() would be empty without complaint.
    word(1);
    // Looked up once, so a click is released where it was pressed, even if the object has moved by
    // then.
    Vec2 place = PlaceOf(rest());  // names may have spaces
    if (verb == "move") Input().Add({.kind = DeviceEvent::Move, .pointer = Pointer(), .position = place});
    if (verb == "click" || verb == "press") co_await Press(place);
    if (verb == "click" || verb == "release") co_await Release(place);
    co_await NextFrame();
  } else {
    Fail("there is no such action; --help lists them");
  }
}

int ScriptedHand::Pointer() const { return IsPhone() ? 0 : LeftButton; }

Sequence ScriptedHand::Press(Vec2 place) {
  // A mouse has to arrive before it can press, and the frame after this lets the game notice it. A
  // finger has no such moment.
  if (!IsPhone()) Input().Add({.kind = DeviceEvent::Move, .position = place});
  co_await NextFrame();
  Input().Add({.kind = DeviceEvent::Down, .pointer = Pointer(), .position = place});
  co_await NextFrame();
}

Sequence ScriptedHand::Release(Vec2 place) {
  Input().Add({.kind = DeviceEvent::Up, .pointer = Pointer(), .position = place});
  co_await NextFrame();
}

Sequence ScriptedHand::Drag(Vec2 from, Vec2 to) {
  constexpr int steps = 12;
  co_await Press(from);
  for (int i = 1; i <= steps; ++i) {
    // The step from 0 is left out, since the press was there; step 12 lands exactly on the end.
    // Over 120 pixels that makes 10 a frame.
    Input().Add({.kind = DeviceEvent::Move,
                 .pointer = Pointer(),
                 .position = base::Lerp(from, to, static_cast<float>(i) / steps)});
    co_await NextFrame();
  }
  co_await Release(to);
}

// "D+F+G" holds them all at once.
Sequence ScriptedHand::Chord(std::string names) {
  std::vector<Key> keys;
  // Names are resolved before a key goes down, so an unknown one doesn't leave others held.
  for (std::string_view name : base::Split(names, "+")) {
    Key key = Key::None;
    bool isDigit = name.size() == 1 && base::IsDigit(static_cast<unsigned char>(name[0]));
    // Digits have longer names among the keys: "5" is looked up as "Digit5". A name that isn't
    // known is noticed by the key still being None.
    ReadValue(base::typeOf<Key>, &key, isDigit ? "Digit" + std::string(name) : std::string(name));
    if (key == Key::None) Fail("there is no key \"" + std::string(name) + "\"");
    keys.push_back(key);
  }
  for (Key key : keys) Input().Add({.kind = DeviceEvent::KeyDown, .key = key});
  co_await NextFrame();
  for (Key key : keys) Input().Add({.kind = DeviceEvent::KeyUp, .key = key});
  co_await NextFrame();
}

Sequence ScriptedHand::Type(std::string text) {
  // Goes by characters, not bytes, so a letter of several bytes arrives whole, in a frame of its
  // own.
  for (char32_t character : base::Characters(text)) {
    std::string typed;
    base::AppendCharacter(typed, character);
    Input().Add({.kind = DeviceEvent::Typed, .text = typed});
    co_await NextFrame();
  }
}

Vec2 ScriptedHand::PlaceOf(const std::string& name) const {
  auto numbers = base::Split(name, ",");
  if (numbers.size() == 2 && base::ParseNumber<float>(numbers[0]) && base::ParseNumber<float>(numbers[1]))
    return {*base::ParseNumber<float>(numbers[0]), CurrentScreen().size.y - *base::ParseNumber<float>(numbers[1])};
  Object* object = FindObject(world(), name);
  if (!object) Fail("there is no object of this name or text; " + Clickables(world()));
  // A cover is no fault: the event still goes to this place and meets whatever lies on top, and
  // the warning tells why the object may not react.
  if (Object* cover = CoverOf(*object))
    base::LogWarning(base::Format("{0} lies over {1}", cover->Path(), object->Path()));
  return MiddleOf(*object);
}

}  // namespace engine
