#pragma once
// After the onboarding, an arrow bobs over the training camp, once, until the player leaves the map.

#include "features/common.h"

namespace features {

class ArenaTrainingHint : public Component {
 public:
  static constexpr std::string_view PendingKey = "quenvale.arena_hint_pending", ArrowPrefabPath = "UI/ArenaSeatArrow",
                                    MenuScene = "MainMenu";

  static void Arm();        // for this visit to the menu, or the next one
  static void Spawn();
  static void Bootstrap();  // after the first scene

  void Started() override { Start(Point()); }
  void Destroyed() override { Destroy(_arrow); }

 private:
  Sequence Point();
  void SpawnArrow(Object& building);

  Ref<Object> _arrow;
};

}  // namespace features
