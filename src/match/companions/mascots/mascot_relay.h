#pragma once
// The other players see how the player's mascot is teased, and the player sees theirs.

#include "match/companions/mascots/mascot_cast.h"

namespace match {

class MascotRelay {
 public:
  static constexpr std::string_view RidozSpecialEmotePrefix = "__ridozSpecial:",
                                    RidozHoverEmotePrefix = "__ridozHover:";
  static constexpr double HoverSendGap = 0.25;  // real seconds

  explicit MascotRelay(const MascotCast& cast) : _cast(cast) {}

  void UpdateLocalHover(bool isHovering);  // each frame
  void TryPlayLocalSpecial() const;
  bool TryHandleRidozAnimation(std::string_view id, Name senderPlayerId) const;  // false: the id is something else

 private:
  const MascotCast& _cast;
  bool _hoverSent = false;
  double _nextHoverSendAt = 0;
};

}  // namespace match
