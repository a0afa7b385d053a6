#pragma once
// The versus band: two colours sweep in with the players on them, V and S slam together, and the players' plates stay
// a little longer. It lies over everything, and goes by itself.

#include "match/common.h"
#include "match/versus/player_info.h"

namespace match {

class IntroVersusView;

class IntroVersus : public Component {
 public:
  static constexpr std::string_view PrefabPath = "UI/IntroVersus";
  static constexpr int SortingOrder = 900;

  static bool IsAvailable();
  static bool Running() { return _running > 0; }
  static Sequence Play(PlayerInfo local, PlayerInfo opponent, float duration);  // until it is gone
  static IntroVersus* Show(const PlayerInfo& local, const PlayerInfo& opponent, float duration);
  static IntroVersus& Attach(IntroVersusView& view, PlayerInfo local, PlayerInfo opponent);

  std::optional<float> Frozen;  // a progress at which it stands still
  void Evaluate(float progress) const;

  void Frame() override;
  void Destroyed() override;

 private:
  static inline int _running = 0;
  Ref<IntroVersusView> _view;
  Ref<Object> _canvas;  // that it made for itself
  bool _isCounted = false;
  float _duration = 1, _elapsed = 0;
};

}  // namespace match
