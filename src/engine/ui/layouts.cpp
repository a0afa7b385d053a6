/*
 * Settles the sizes of objects whose layouts depend on each other. A controller that isn't settled
 * is laid out anew from the outermost object that depends on it: wishes are measured from the
 * children up, then sizes are handed from the parents down. Passes repeat until one finds nothing
 * to do or their number runs out. The frame's layout step does this for the world's controllers,
 * and code that needs sizes sooner can ask for one part or the whole world.
 */
#include "engine/ui/layouts.h"

#include "engine/graphics/counters.h"
#include "engine/objects/listing.h"
#include "engine/text/text.h"
#include "engine/ui/canvases.h"
#include "engine/ui/layout_group.h"

namespace engine {
namespace {

constexpr int mostPasses = 8;  // sizes that depend on each other in a circle end here

bool IsIgnored(const Object& object) {
  const LayoutElement* element = object.Get<LayoutElement>();
  return element && element->IsOn() && element->isIgnored;
}

// Null also when the group is switched off or the object is ignored; neither marks nor rebuilds
// climb past the object then.
LayoutGroup* GroupAround(const Object& object) {
  LayoutGroup* group = object.Parent() ? object.Parent()->Get<LayoutGroup>() : nullptr;
  return group && group->IsOn() && !IsIgnored(object) ? group : nullptr;
}

// The outermost object whose layout depends on this one's.
Object& RootOf(Object& object) {
  Object* root = &object;
  while (LayoutGroup* group = GroupAround(*root)) root = &group->object();
  return *root;
}

template <class Use>
bool ForControllers(Object& object, Use use) {  // whether there are any
  bool any = false;
  for (const auto& component : object.Components())
    if (component->IsOn())
      if (auto* controller = As<LayoutController>(component.get())) {
        use(*controller);
        any = true;
      }
  return any;
}

// Children go first, so that their wishes are fresh when the parent measures. The descent ends at
// an object without a controller that is on.
void Measure(Object& object, Axis axis) {
  if (!ForControllers(object, [](LayoutController&) {})) return;
  for (Object* child : object.Children())
    if (child->IsActive()) Measure(*child, axis);
  ForControllers(object, [axis](LayoutController& controller) { controller.Measure(axis); });
}

// Own sizes before the children's.
void Arrange(Object& object, Axis axis) {
  LayoutGroup* group = nullptr;
  bool any = ForControllers(object, [&](LayoutController& controller) {
    if (auto* found = As<LayoutGroup>(&controller)) group = found;
    else controller.Arrange(axis);
  });
  if (group) group->Arrange(axis);
  if (!any) return;
  for (Object* child : object.Children())
    if (child->IsActive()) Arrange(*child, axis);
}

void Arrange(Object& root) {
  ++Count().layouts;
  // Width is finished for the whole tree before height begins: a text's wished height is asked for
  // at the width it has just been given.
  for (Axis axis : {Horizontal, Vertical}) {
    Measure(root, axis);
    Arrange(root, axis);
  }
}

// Innermost first, until nothing changes any more.
void Settle(std::span<LayoutController* const> controllers) {
  for (int pass = 0; pass < mostPasses; ++pass) {
    bool isSettled = true;
    for (std::size_t i = controllers.size(); i-- > 0;) {
      // Asked only now, since an arrangement from a shared root may have settled this one as well.
      if (!controllers[i]->IsOn() || controllers[i]->IsSettled()) continue;
      isSettled = false;
      Arrange(RootOf(controllers[i]->object()));
    }
    if (isSettled) return;
  }
}

}  // namespace

// A negative wish means no opinion. For each of the three values the highest priority wins, and
// among equals the larger wish: 50 and 80 at priority 0 give 80, then 30 at priority 1 gives 30.
Room WantsOf(Object& object, Axis axis) {
  struct Best {
    float value = 0;
    int priority = -1'000'000;
    void Hear(float said, int from) {
      if (said < 0 || from < priority) return;
      value = from == priority ? std::max(value, said) : said;
      priority = from;
    }
  } min, preferred, flexible;
  for (const auto& component : object.Components()) {
    if (!component->IsOn()) continue;
    Room wants{-1, -1, -1};
    int priority = 0;
    if (auto* source = As<LayoutSource>(component.get())) {
      wants = source->Wants(axis);
      priority = source->LayoutPriority();
    } else if (auto* text = As<Text>(component.get())) {
      wants.preferred =
          axis == Horizontal ? text->PreferredSize().x : text->PreferredSize(object.transform().Size().x).y;
    } else {
      continue;
    }
    min.Hear(wants.min, priority);
    preferred.Hear(wants.preferred, priority);
    flexible.Hear(wants.flexible, priority);
  }
  return {min.value, std::max(min.value, preferred.value), flexible.value};
}

Room LayoutElement::Wants(Axis axis) {
  return axis == Horizontal ? Room{min.x, preferred.x, flexible.x} : Room{min.y, preferred.y, flexible.y};
}

void LayoutController::Enabled() {
  world().System<Layouts>();
  MarkLayout(object());
}

void MarkLayout(Part part) {
  if (!part) return;
  // A change can alter how this object arranges its children and how the group around it places
  // the object, so both are marked.
  if (auto* group = part->Get<LayoutGroup>()) group->Mark();
  if (LayoutGroup* group = GroupAround(*part.Get())) group->Mark();
}

void RebuildLayout(Part part) {
  if (!part) return;
  part->world().System<Canvases>().Fit();
  std::vector<LayoutController*> controllers;
  // Each ancestor goes to the front, so Settle(), which starts at the back, meets the inner ones
  // first.
  for (Object* around = part->Parent(); around; around = around->Parent())
    ForControllers(*around,
                   [&](LayoutController& controller) { controllers.insert(controllers.begin(), &controller); });
  part->CollectInChildren(controllers);
  std::erase_if(controllers, [](const LayoutController* controller) { return !controller->IsOn(); });
  Settle(controllers);
}

void RebuildLayouts(World& world) {
  world.System<Canvases>().Fit();
  world.System<Layouts>().Run();
}

Vec2 PreferredSize(Part part) {
  if (!part) return {};
  // Nothing is arranged here, so a text's height is for the width it has at the moment, not for
  // the preferred one.
  Measure(*part.Get(), Horizontal);
  Measure(*part.Get(), Vertical);
  return {WantsOf(*part.Get(), Horizontal).preferred, WantsOf(*part.Get(), Vertical).preferred};
}

Layouts::Layouts(World& world) : _world(world) {
  world.frame().At(Step::Layout, [this] { Run(); });
}

void Layouts::Run() {
  if (_isRunning) return;  // a callback inside it: what it changed is seen in the next pass
  // The assignment gives back the flag itself, so it is set and bound at once. The destructor
  // clears it even when arranging throws; left standing, it would stop later runs.
  struct Running {
    bool& flag;
    ~Running() { flag = false; }
  } running{_isRunning = true};
  auto all = _world.System<Listing<LayoutController>>().All();
  _controllers.assign(all.begin(), all.end());
  Settle(_controllers);
}

}  // namespace engine
