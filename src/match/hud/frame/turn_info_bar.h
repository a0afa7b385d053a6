#pragma once
// Both players at the top of the screen: name, energy, pills and who is ready, in a variant for the number of actions
// in a turn.

#include "engine/text/text.h"
#include "engine/ui/group.h"
#include "match/hud/game_hud.h"

namespace match {

// The shield beside a player who has ended the turn.
class ReadyMark : public Component {
 public:
  Ref<engine::Group> group;
  std::string firstAnimation, loopAnimation;
  FIELDS(ReadyMark, group, firstAnimation, loopAnimation)

  void Show();  // anew, also where it is there already
  void Hide();

 private:
  Sequence FadeIn();
  engine::SequenceHandle _fading;
};

// One player's half.
struct PlayerBar : Component {
  std::int32_t maxActions = 3;
  std::vector<Ref<Object>> pills;
  Ref<engine::Text> username;
  Ref<engine::Graphic> energyZone;
  Ref<engine::Text> energyValue, opponentSpeed;
  FIELDS(PlayerBar, maxActions, pills, username, energyZone, energyValue, (opponentSpeed, engine::MayMiss))
};

class TurnInfoBar : public HudPanel {
 public:
  using Variant = PlayerBar;
  using Variants = std::vector<Ref<Variant>>;

  Variants blueVariants, redVariants;
  Ref<ReadyMark> blueReady, redReady;
  bool centerOnScreen = true;
  Ref<Object> avoidLeft;
  float avoidMargin = 24;
  std::vector<Ref<Object>> followers;  // they move with it; none: those that usually hang below it
  FIELDS(TurnInfoBar, blueVariants, redVariants, blueReady, redReady, centerOnScreen, (avoidLeft, engine::MayMiss),
         avoidMargin, (followers, engine::MayMiss))

  Ref<Variant> ActiveBlue, ActiveRed;
  bool isPlacedByLayout = false;  // on phones; then it only tells how far it makes way
  static float Lowered() { return _current ? _current->_lowered : 0; }  // while a search's banner stands above it

  // The one for this many actions, else the largest below, else the first. Only that one is active afterwards.
  static Ref<Variant> Select(const Variants& variants, int wanted);
  static std::optional<Vec3> TryGetVisualCenter();  // in the world
  void Refresh();
  void UpdatePlayerNames();

  void Enabled() override;
  void Disabled() override;
  void Frame() override { Refresh(); }
  void Late() override;

 private:
  struct Span {
    float left, right;
  };
  struct Moved {
    Ref<Object> object;
    Vec2 base;
  };
  std::optional<Span> VisualBounds() const;  // in the space of the parent
  void InitPlacement();
  float OffsetToCenter() const;

  static inline Ref<TurnInfoBar> _current;
  int _applied = -1;
  std::vector<Moved> _moved;  // itself first
  float _lowered = 0;
};

}  // namespace match
