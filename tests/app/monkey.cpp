/*
 * Plays a running game at random and collects the errors that it logs. Each move first gives every
 * habit its chance, then uses the hands once, then lets the game run for a moment. Clicks go to
 * what a pointer would really meet, and the counts of visits draw them to what was used least. All
 * choices come from one seeded generator. Log lines pass through the monkey for as long as it
 * lives, so each error can be stored with the move that came before it.
 */
#include "app/monkey.h"

#include <cstdio>
#include <cstdlib>

#include "base/text.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/screen.h"
#include "engine/ui/input_field.h"
#include "engine/ui/pointers.h"
#include "ui/loc/localization_manager.h"

using namespace engine;

namespace {

bool IsTraced() {
  // Read once, at the first call. The variable only has to exist; its value doesn't matter.
  static const bool isTraced = std::getenv("MONKEY_TRACE");
  return isTraced;
}

std::string Pixel(Vec2 place) {
  // Scripts count y from the top, the engine from the bottom: at a height of 1080, a y of 100
  // becomes 980.
  return base::Format("{0},{1}", static_cast<int>(place.x), static_cast<int>(CurrentScreen().size.y - place.y));
}

Vec2 MiddleOf(Object& object) {
  if (object.transform().IsRectangle()) {
    auto corners = object.transform().Corners();
    return (corners[0] + corners[2]) / 2;
  }
  // An object of the world has no rectangle on the screen. The middle of its picture, or else its
  // position, goes through the camera.
  Graphic* shown = object.InChildren<Graphic>();
  Camera* camera = Camera::Main(object.world());
  Vec2 middle = shown ? shown->WorldBounds().Center() : object.transform().Position().Flat();
  return camera ? camera->WorldToScreen(middle) : middle;
}

bool IsOnScreen(Vec2 place) {
  // The right and upper edges are outside: at a width of 1920 the last column is 1919.
  return place.x >= 0 && place.y >= 0 && place.x < CurrentScreen().size.x && place.y < CurrentScreen().size.y;
}

}  // namespace

Monkey::Monkey(RunningGame& game, std::uint64_t seed) : random(seed), _game(game) {
  // The sink holds a pointer to this monkey, which is why it can't be copied and why the
  // destructor must put the old sink back. Of two monkeys, the later one has to go first.
  _sinkBefore = base::SetLogSink([this](base::LogLevel level, std::string_view line) { Hear(level, line); });
}

Monkey::~Monkey() { base::SetLogSink(std::move(_sinkBefore)); }

void Monkey::Sometimes(int onceInMoves, std::string name, std::function<void()> deed) {
  _habits.push_back({onceInMoves, std::move(name), std::move(deed)});
}

void Monkey::Play(int moves) {
  while (moves-- > 0) Move();
}

void Monkey::Move() {
  ++_moves;
  // Each habit rolls for itself, so several can happen in one move. A deed must not add a habit,
  // as that could move the list while it is being walked.
  for (const Habit& habit : _habits) {
    if (random.Below(habit.onceInMoves) != 0) continue;
    Announce(habit.name);
    habit.deed();
  }
  UseHands();
  // Four of ten moves are followed by no wait, so the next one lands in the middle of animations
  // and open requests.
  constexpr std::array waits{0.0, 0.0, 0.0, 0.0, 0.05, 0.1, 0.1, 0.2, 0.3, 0.6};
  _game.Run(random.Pick(waits));
}

void Monkey::Peek(const Object* into) {
  constexpr std::array sizes{"1920x1080", "1280x960", "2340x1080"};
  std::vector<Target> targets = Reachable(into);
  if (targets.empty()) return;
  // The first of the least visited ones wins. Asking for a path that is new enters it with 0.
  const Target& target =
      *std::ranges::min_element(targets, {}, [this](const Target& one) { return _visits[one.path]; });
  ++_visits[target.path];
  // Escape closes what the click may have opened, so language and size change while it is hidden.
  Do(base::Format("click {0}; wait 0.1; key Escape; wait 0.1", Pixel(target.place)), target.path);
  ChangeLanguage(random);
  Do(std::string("size ") + random.Pick(sizes));
}

void Monkey::ChangeLanguage(base::Random& random) {
  using ui::LocalizationManager;
  // Draws until the language is really another one, so there must be at least two.
  for (auto before = LocalizationManager::Language(); LocalizationManager::Language() == before;)
    LocalizationManager::SetLanguage(random.Pick(LocalizationManager::AllLanguages));
}

void Monkey::DropConnection(RunningGame& game, const std::string& player) {
  game.standIn.Command("fault " + player + " * Reset");
}

void Monkey::UseHands() {
  // With a text field selected, two of three moves type into it; the third does something else, so
  // the monkey gets away from the field again.
  if (dynamic_cast<InputField*>(Selected(_game.world())) && random.Below(3) > 0) return Type();
  // Of a hundred moves 74 click a target, 6 click anywhere, 6 press Escape, 6 drag, 4 scroll by -8
  // to 4, and the last 4 move the pointer, or on a phone hold a target down.
  int roll = random.Below(100);
  if (roll < 74) Point("click");
  else if (roll < 80) Do("click " + Pixel(Anywhere()));
  else if (roll < 86) Do("key Escape");
  else if (roll < 92) Point("drag", Pixel(Anywhere()));
  else if (roll < 96) Point("scroll", std::to_string(random.Below(13) - 8));
  else if (!IsPhone()) Point("move");
  else {
    Target held = ChooseTarget();
    Do(base::Format("press {0}; wait 0.7; release {0}", Pixel(held.place)), held.path);
  }
}

void Monkey::Point(const std::string& verb, const std::string& more) {
  Target target = ChooseTarget();
  Do(verb + " " + Pixel(target.place) + " " + more, target.path);
}

void Monkey::Type() {
  // Some words carry markup, a placeholder, quotes or letters of more than one byte, to upset code
  // that formats or measures text.
  constexpr std::array words{"Bob", "Cleo", "a", "é<b>ß", "{0}%'", "42"};
  constexpr std::array keys{"Enter", "Enter", "Backspace", "Tab"};
  std::string word = random.Pick(words);
  Do("type " + word + "; key " + random.Pick(keys));
}

void Monkey::Do(const std::string& script, const std::string& target) {
  // Announced before it is done, so that an error during the script is reported with this move and
  // not the one before.
  Announce(script + " " + target);
  _game.Do(script);
}

void Monkey::Announce(std::string move) {
  _move = base::Format("move {0} in {1}: {2}", _moves, ActiveScene(), move);
  if (IsTraced()) std::fprintf(stderr, "%s\n", _move.c_str());
}

void Monkey::Hear(base::LogLevel level, std::string_view line) {
  // The former sink still gets each line, also those that are not counted here.
  if (_sinkBefore) _sinkBefore(level, line);
  if (level == base::LogLevel::Info) return;
  bool isError = level == base::LogLevel::Error;
  if (IsTraced()) std::fprintf(stderr, "%s %s\n", isError ? "ERROR" : "WARNING", std::string(line).c_str());
  auto excuses = [line](const std::string& part) { return line.find(part) != line.npos; };
  // Warnings never count. An error is excused if it contains one of the excused parts anywhere.
  if (isError && std::ranges::none_of(_excused, excuses)) _errors += base::Format("{0}\n  after {1}\n", line, _move);
}

// What a pointer on its middle would meet.
std::vector<Monkey::Target> Monkey::Reachable(const Object* within) {
  World& world = _game.world();
  std::vector<Target> targets;
  for (Component* component : world.All<Component>()) {
    if (!dynamic_cast<ClickHandler*>(component) && !dynamic_cast<PressHandler*>(component)) continue;
    // A handler that is no Selectable passes; a control that is switched off does not.
    if (auto* control = dynamic_cast<Selectable*>(component); control && !control->CanInteract()) continue;
    Object& object = component->object();
    if (within && !object.IsInside(*within)) continue;
    Vec2 place = MiddleOf(object);
    Object* met = IsOnScreen(place) ? world.System<Pointers>().Find(place) : nullptr;
    // Something else on top, such as an open window, makes the object unreachable. The thing met
    // may also be a child, like the text on a button.
    if (met && met->IsInside(object)) targets.push_back({object.Path(), place});
  }
  return targets;
}

// It is curious: of a few it takes the one that it knows least, and so gets into the far corners.
Monkey::Target Monkey::ChooseTarget() {
  std::vector<Target> targets = Reachable();
  if (targets.empty()) return {"nothing", Anywhere()};
  // Three draws, and the same target may come up twice. On equal counts the earlier draw stays.
  Target* chosen = &random.Pick(targets);
  for (int more = 0; more < 2; ++more)
    if (Target& other = random.Pick(targets); _visits[other.path] < _visits[chosen->path]) chosen = &other;
  ++_visits[chosen->path];
  return *chosen;
}

Vec2 Monkey::Anywhere() { return {random.Real() * CurrentScreen().size.x, random.Real() * CurrentScreen().size.y}; }
