/*
 * Owns the roots of an object tree and runs its frame in a fixed order: clock, input, callbacks,
 * timed work, layout, drawing, and last the freeing of destroyed objects and the change of scenes.
 * While RunFrame is at work its world is the current one; otherwise the latest live world is. The
 * time scale and the fixed frame rate are shared by all worlds, the clocks are not.
 */
#include "engine/objects/world.h"

#include <algorithm>
#include <cassert>

#include "engine/objects/fixed_rate.h"
#include "engine/objects/task.h"

namespace engine {
namespace {

World* running = nullptr;
std::vector<World*>& Worlds() {  // live ones, the latest last
  // Left allocated on purpose: a world that is itself static may still take itself off the list
  // when the program ends.
  static auto& worlds = *new std::vector<World*>;
  return worlds;
}
float timeScale = 1;
int fixedFrameRate = 0;

Object* FindActive(Object& object, std::string_view name) {
  // An inactive object hides everything below it from the search.
  if (!object.IsActive()) return nullptr;
  if (object.Name() == name) return &object;
  for (Object* child : object.Children())
    if (Object* found = FindActive(*child, name)) return found;
  return nullptr;
}

}  // namespace

const Clock& Time() { return World::Current().clock(); }
float TimeScale() { return timeScale; }
void SetTimeScale(float scale) { timeScale = std::clamp(scale, 0.0f, 100.0f); }
void SetFixedFrameRate(int perSecond) { fixedFrameRate = perSecond; }

World::World(Kind kind) : _isLive(kind == Kind::Live) {
  // Dormant worlds stay off the list, so Current does not fall back on them.
  if (_isLive) Worlds().push_back(this);
}

World::~World() {
  do {  // again, since a goodbye may ask for somebody who has gone already, and so make him anew
    while (!_roots.empty()) Destroy(_roots.back());
    FreeDestroyed();
  } while (!_roots.empty());
  // After the loop, so that goodbyes can still find this world through Current.
  std::erase(Worlds(), this);
  if (Worlds().empty()) timeScale = 1;
}

// Needs a live world when none is running.
World& World::Current() { return running ? *running : *Worlds().back(); }

Object& World::Create(std::string_view name, Part parent) {
  assert(!parent || &parent->world() == this);
  auto* object = new Object(*this, name);
  if (parent) {
    object->_layer = parent->_layer;
    object->_isDoomed = parent->_isDoomed;
  }
  object->Attach(parent.Get());
  // After Attach, since placing a rectangle reads the parent's size.
  if (parent && parent->transform().IsRectangle()) object->transform().MakeRectangle();
  object->Appear();
  return *object;
}

Object* World::FindObject(std::string_view path) const {
  // For "A/B/C" this is "A", which may lie at any depth, and "B/C" is then looked up from there.
  // If that fails, the search goes on with the next root.
  std::string_view name = path.substr(0, path.find('/'));
  for (Object* root : _roots) {
    Object* found = FindActive(*root, name);
    if (found && name.size() < path.size()) found = found->Find(path.substr(name.size() + 1));
    if (found) return found;
  }
  return nullptr;
}

// --- scenes ---

void World::LeaveScene() {
  auto leaving = [&] {  // looked for each time: callbacks take away and make others
    auto found = std::ranges::find_if(_roots, [](Object* root) { return !root->_scene.Empty(); });
    return found == _roots.end() ? nullptr : *found;
  };
  while (Object* root = leaving()) Destroy(root);
  // Roots that belong to no scene are still there.
  FreeDestroyed();
}

void World::Build(base::Name scene, const std::function<void()>& build) {
  _scene = scene;
  // Objects made by `build` stay inactive, as in a dormant world, until the whole scene stands.
  _isLive = false;
  build();
  _isLive = true;
  std::vector<Component*> touched;
  for (Object* root : _roots)
    if (root->_isActiveSelf && !root->_isActive) root->MarkActive(true, touched);
  // Woken after every root has been marked, so that the first to wake finds the others active too.
  Object::Wake(touched);
}

// --- frame ---

void World::Advance(double realSeconds) {
  constexpr double longest = 1.0 / 3;  // after a hitch the game goes on where it was
  ++_clock.frame;
  _clock.realDelta = realSeconds;
  _clock.realTime += realSeconds;
  // A hitch of 2 seconds moves the game by 1/3 at time scale 1, while `realTime` takes the full 2.
  double delta = std::min(realSeconds, longest) * timeScale;
  _clock.delta = static_cast<float>(delta);
  _clock.time += delta;
}

void World::RunFrame(double realSeconds) {
  World* before = std::exchange(running, this);
  // Replaces the measured time altogether: at 50 a second each frame lasts 0.02, in real time as
  // well.
  if (fixedFrameRate > 0) realSeconds = 1.0 / fixedFrameRate;
  Advance(realSeconds);
  _frame.Run(Step::Devices);
  _frame.Run(Step::Pointers);
  _callbacks.CallStarted();
  _callbacks.CallFrame();
  RunMainThreadCalls(realSeconds);
  _sequencer.RunDue();
  // Goes by game time, so at time scale 0 nothing new falls due.
  _graveyard.DestroyDue(_clock.time);
  _frame.Run(Step::Skeletons);
  // Once more, for what came up during the calls since the first time; it is started before the
  // late callbacks.
  _callbacks.CallStarted();
  _callbacks.CallLate();
  _frame.Run(Step::Layout);
  // Answering a new size may change the layout again. The limit of three keeps objects that resize
  // each other from holding up the frame.
  for (int again = 0; again < 3 && _callbacks.CallResized(); ++again) _frame.Run(Step::Layout);
  _frame.Run(Step::Meshes);
  _frame.Run(Step::Draw);
  _sequencer.RunAfterDraw();
  FreeDestroyed();
  // Last, when no callback or drawing of this frame is still under way.
  _scenes.CarryOut();
  running = before;
}

}  // namespace engine
