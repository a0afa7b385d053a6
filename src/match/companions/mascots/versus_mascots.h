#pragma once
// The opponents' mascots in tower-defence versus: each stands over its player's name and a button that shows that
// player's board.

#include "engine/text/text.h"
#include "match/companions/mascots/mascot.h"

namespace core {
struct TDPlayerState;
}

namespace match {

struct ViewBoardButton : Component {
  Name TargetPlayerId;
  FIELDS(ViewBoardButton, TargetPlayerId)
};

struct VersusMascotStand : Component {
  Ref<engine::Text> nameLabel, buttonLabel;
  Ref<ViewBoardButton> button;
  FIELDS(VersusMascotStand, nameLabel, buttonLabel, button)
};

class VersusMascots {
 public:
  void EnsureInitialized(Object& fallbackParent);  // once there are opponents; who joins later gets none
  void FadeEliminated() const;
  Mascot* Of(Name playerId) const;

 private:
  void Spawn(const core::TDPlayerState& player, Object& parent, Vec2 place, Vec3 scale, int order);
  std::vector<Ref<Mascot>> _mascots;
};

}  // namespace match
