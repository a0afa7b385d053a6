#pragma once
// Lets Dear ImGui use our devices and drawing.

#include "engine/graphics/batch.h"
#include "engine/ui/devices.h"

struct ImDrawData;
struct ImDrawList;

namespace engine {

class Desk {
 public:
  Desk();
  ~Desk();
  Desk(const Desk&) = delete;

  bool FitsScreen() const;     // else a new one has letters that do
  void Begin(double seconds);  // windows are described from here
  void End();                  // to here
  void Draw();

 private:
  bool Take(const DeviceEvent& event);  // whether it was meant for one of its windows
  void Draw(const ImDrawList& list);
  void Fill(const ImDrawList& list, float height);

  struct Switch {  // a click may be shorter than a frame
    void Turn(bool isDown) { isHeld = isDown, wentDown |= isDown; }
    bool Read() { return std::exchange(wentDown, false) || isHeld; }
    bool isHeld = false, wentDown = false;
  };
  std::array<Switch, 2> _buttons;  // left and right
  std::array<Switch, 512> _keys;
  float _letterSize;
  Texture _letters;
  Batch _batch;
  Mesh _mesh;
};

}  // namespace engine
