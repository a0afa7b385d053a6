#pragma once
// What an object can do. A component lists its described fields with FIELDS (templates fill them, clones copy
// them) and overrides the callbacks it needs; they have to be public.
//
//   struct Spinner : Component {
//     float speed = 90;
//     FIELDS(Spinner, speed)
//     void Frame() override { transform().SetLocalAngle(transform().LocalRotation().z + speed * Time().delta); }
//   };

#include <functional>

#include "base/descriptor.h"
#include "base/event.h"
#include "engine/objects/reference.h"
#include "engine/objects/sequence.h"

namespace engine {

using base::Ref;
class Object;
class Transform;
class World;
struct ComponentType;
struct Operation;

class Component : public base::Tracked {
 public:
  Component() = default;
  Component(const Component&) = delete;
  virtual ~Component();
  static std::span<const base::Field> DescribedFields() { return {}; }
  static std::span<const Operation> DescribedOperations() { return {}; }

  // What a type says of itself by hiding these with its own:
  static constexpr int stepOrder = 0;                // sorts started, frame, late and due sequences among the types
  static constexpr bool needsRectangle = false;      // its object becomes a rectangle
  static constexpr std::string_view attribute =
      "";  // in templates, writing this (or one of several, with spaces) adds it
  static constexpr std::span<const std::string_view> lookedUp;  // objects below it that its code finds by name

  virtual void Created() {}    // once, at the first activation; the fields are bound
  virtual void Enabled() {}    // each time it becomes active and enabled
  virtual void Started() {}    // once, before its first frame or late step
  virtual void Frame() {}      // each frame; types that don't override it cost nothing
  virtual void Late() {}       // each frame, after everything moved
  virtual void Disabled() {}   // at every end of "active and enabled", also before destruction
  virtual void Destroyed() {}  // before it is freed, at the end of the frame; only if it was created
  virtual void Resized() {}    // its rectangle got a size, after layout
  virtual void FieldsChanged() {}    // a style or the inspector wrote its described fields
  // A child came, went, changed place, was switched or got another size, also from the component itself. It may be in
  // the middle of something: only note that there is work to do.
  virtual void ChildrenChanged() {}

  Object& object() const { return *_object; }
  Transform& transform() const;
  World& world() const;
  const ComponentType& type() const { return *_type; }

  bool IsEnabled() const { return _isEnabled; }  // its own switch
  bool IsOn() const { return _isOn; }  // enabled, on an object that is active in the hierarchy
  void SetEnabled(bool enabled);

  // Runs the sequence up to its first wait. It ends with the object's deactivation; a component that is only
  // disabled keeps it. On an inactive object nothing starts.
  SequenceHandle Start(Sequence sequence);
  void StopSequences();

  // Subscriptions that end by themselves. `handler` is a callable or a member function of the component.
  // A key replaces the component's earlier subscription with the same key.
  template <class Event, class Handler>
  void WhileEnabled(Event& event, Handler handler, std::string_view key = {}) {  // ends with Disabled
    Keep(event.Connect(Bind(handler)), true, key);
  }
  template <class Event, class Handler>
  void WhileAlive(Event& event, Handler handler, std::string_view key = {}) {  // ends with destruction
    Keep(event.Connect(Bind(handler)), false, key);
  }
  void Disconnect(std::string_view key);

 private:
  friend class Callbacks;
  friend class Cloner;
  friend class Graveyard;
  friend class Object;
  friend class Registry;
  friend class SequenceHandle;
  friend class SequenceRun;
  struct Link {
    base::Connection connection;
    std::size_t key;
    bool whileEnabled;
  };

  template <class Handler>
  static auto Bind(Handler handler) {
    return handler;
  }
  template <class Self, class... Args>
  auto Bind(void (Self::*handler)(Args...)) {
    return [self = static_cast<Self*>(this), handler](Args... args) { (self->*handler)(std::forward<Args>(args)...); };
  }
  void Keep(base::Connection connection, bool whileEnabled, std::string_view key);
  void EndLinks(bool onlyWhileEnabled);

  void Wake();  // calls Created if it has to
  void Refresh();  // the same for Enabled and Disabled
  void Doom();
  void Free();
  void Call(void (Component::*callback)(), std::string_view name);  // exceptions end in the log
  void StopSequencesBefore(std::uint64_t start);

  Object* _object = nullptr;
  const ComponentType* _type = nullptr;
  std::vector<Link> _links;
  SequenceRun* _sequences = nullptr;  // the first of a list through the runs
  static constexpr std::uint32_t unlisted = ~0u;
  std::uint32_t _registryIndex = unlisted;
  bool _isEnabled = true, _isOn = false, _isCreated = false, _isStarted = false, _isDoomed = false;
  bool _isListed = false, _isStarting = false;  // in the lists of `Callbacks`
};

}  // namespace engine
