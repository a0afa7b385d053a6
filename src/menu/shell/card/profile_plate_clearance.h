#pragma once
// Some plates are drawn higher than others: this pushes the player card down until its plate is clear of the top bar.

#include <optional>

#include "menu/common.h"

namespace menu {

class ProfilePlateClearance : public Component {
 public:
  float gapBelowTopbar = 6;
  FIELDS(ProfilePlateClearance, gapBelowTopbar)

  static ProfilePlateClearance* Instance() { return _instance.Get(); }
  float Overshoot();                  // in the canvas's units; 0 when it is clear
  std::optional<Vec2> PlateBottom();  // in the world: the card's lower left corner, lowered to what hangs below it

  void Created() override { _instance = this; }
  void Late() override;

 private:
  struct Span {
    float bottom, top;
  };
  std::optional<Span> PlateSpan();  // in the canvas

  static inline Ref<ProfilePlateClearance> _instance;
  std::vector<Graphic*> _graphics;  // reused
  std::optional<Vec2> _basePos;
  float _applied = 0;
};

}  // namespace menu
