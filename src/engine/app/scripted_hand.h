#pragma once
// Input written down: "click Settings; wait 0.5; drag 400,300 400,100; key Escape; type abc".

#include "engine/objects/component.h"
#include "engine/objects/object.h"
#include "engine/ui/devices.h"

namespace engine {

// A player who does what the script says, from the frame on in which it is told to. A place is a pixel of the picture,
// counted from its upper left corner, or the middle of an object, given by its name, its path or the text that it
// shows.
class ScriptedHand : public Component {
 public:
  void Do(std::string script);
  bool IsDone() const { return !_acting.IsRunning(); }
  const std::string& Fault() const { return _fault; }  // why it stopped early; empty if it didn't

 private:
  using Words = std::vector<std::string>;

  Sequence Act(std::string script);
  Sequence ActOnce(Words words);
  Sequence Press(Vec2 place);
  Sequence Release(Vec2 place);
  Sequence Drag(Vec2 from, Vec2 to);
  Sequence Chord(std::string keys);
  Sequence Type(std::string text);

  Vec2 PlaceOf(const std::string& name) const;
  int Pointer() const;

  SequenceHandle _acting;
  std::string _fault;
};

}  // namespace engine
