#pragma once
// Turns what the devices do into events for the interface, and for the world where no interface lies above it.

#include <memory>

#include "engine/graphics/graphic.h"
#include "engine/ui/devices.h"
#include "engine/ui/pointer_event.h"

namespace engine {

constexpr double doubleClickWithin = 0.5;  // seconds between the presses of the slowest one

class Pointers {
 public:
  explicit Pointers(World& world);  // world.System<Pointers>() works in every frame from then on

  void Run();
  bool IsOverUi() const {
    return _isOverUi;
  }  // the mouse, or a finger that is down or has just left; so is an unmeant press
  bool IsOverUi(Vec2 pixel);
  Object* Find(Vec2 pixel);                    // topmost, of the interface or else of the world
  bool IsSecondHalf() const { return _isSecondHalf; }  // the last press, of a double click on one thing

 private:
  struct Pointer {
    PointerEvent event;
    std::vector<Ref<Object>> entered;  // innermost first
    Ref<Object> pressTarget, clickTarget, dragTarget, lastPressed;
    double lastPress = -1;
    bool isOverUi = false;
    bool isUnmeant = false;  // it is pressed by the second half of a double click on something else
  };
  Pointer& Get(int number);
  void Take(const DeviceEvent& event);
  void Move(Pointer& pointer, Vec2 position);
  void Hover(Pointer& pointer);
  void Press(Pointer& pointer);
  void JoinFingers(Pointer& second);
  void JudgeSecondHalf(Pointer& pointer, const Object* clicked, double now);
  void Release(Pointer& pointer, bool isCancelled);
  void MoveDrag(Pointer& pointer);

  World& _world;
  std::vector<std::unique_ptr<Pointer>> _pointers;
  std::vector<Graphic*> _hits;
  Vec2 _lastPlace;  // of the last press that could click, of any pointer
  Ref<Object> _lastTarget;
  bool _couldClick = false;  // that target, when it was let go; a button may be disabled just then
  double _lastPress = -1;
  bool _wasOverUi = false;
  bool _isSecondHalf = false;
  bool _isOverUi = false;
};

bool IsOverUi(World& world);
bool IsOverUi(World& world, Vec2 pixel);

}  // namespace engine
