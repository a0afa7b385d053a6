/*
 * Plays a meadow animal's call and its hop. Call finds the sound by type and coat, while StartHop
 * replaces a running hop with a new sequence that poses the skeleton through Place. Poses are
 * computed from BasePos and BaseScale, not from the current pose, so Rest can restore the animal
 * from the middle of a hop.
 */
#include "match/crowds/meadow/farm_animal.h"

#include "base/log.h"
#include "base/text.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using ui::Sounds;

constexpr struct {
  bool isCow;
  std::string_view coat;
  ui::SoundPicker sound;
} calls[] = {{true, "black", &Sounds::farmCowBlack},           {true, "blackwhite", &Sounds::farmCowBlackWhite},
             {true, "brown", &Sounds::farmCowBrown},           {true, "brownbrown", &Sounds::farmCowFawn},
             {true, "brownwhite", &Sounds::farmCowBrownWhite}, {false, "black", &Sounds::farmChickenBlack},
             {false, "brown", &Sounds::farmChickenBrown},      {false, "grey", &Sounds::farmChickenGrey},
             {false, "white", &Sounds::farmChickenWhite},      {false, "multi", &Sounds::farmChickenSpeckled}};

void Place(const FarmAnimal& animal, float lift, Vec2 stretch, float timeScale) {
  if (!animal.Skeleton) return;
  const Vec3& scale = animal.BaseScale;
  animal.Skeleton->transform().SetLocalPosition(animal.BasePos + Vec3{0, lift, 0});
  animal.Skeleton->transform().SetLocalScale({scale.x * stretch.x, scale.y * stretch.y, scale.z});
  animal.Skeleton->timeScale = timeScale;
}

Sequence HopSequence(FarmAnimal animal, float height, float airborneSeconds) {
  constexpr float excited = 2.5f;
  auto squash = [&animal](float by) { Place(animal, 0, {1 + by, 1 - by}, excited); };
  co_await engine::Tween(0.07f, [&](float t) { squash(0.16f * t); });
  co_await engine::Tween(airborneSeconds, [&](float t) {
    float stretch = 0.12f * (1 - t);
    // The lift is a parabola: 0 at t = 0 and 1, 0.75 of height at t = 0.25, all of it at 0.5.
    Place(animal, 4 * height * t * (1 - t), {1 - 0.7f * stretch, 1 + stretch}, excited);
  });
  co_await engine::Tween(0.1f, [&](float t) { squash(0.14f * (1 - t)); });
  Place(animal, 0, {1, 1}, 1);
}

}  // namespace

void FarmAnimal::Call() const {
  // A type other than "COW" is looked up among the chickens, and the coat has to match exactly, in
  // lower case.
  for (const auto& call : calls)
    if (call.isCow == (Type == "COW") && call.coat == Color) return ui::SoundManager::Sfx(call.sound);
  base::LogWarning(base::Format("[PrairieAnimalChoir] Pas de cri pour {0} « {1} »", Type, Color));
}

void FarmAnimal::StartHop(Component& choir, float shareOfHeight, float airborneSeconds) {
  // Resting first makes the bounds below those of the unstretched animal.
  Rest();
  if (!Skeleton) return;
  const Object* parent = Skeleton->object().Parent();
  // Bounds are in world units but the lift is local to the parent: 3 high with a share of 0.5
  // under a scale of 2 gives 0.75. The floor keeps the division from hitting zero.
  float unit = parent ? std::max(std::abs(parent->transform().Scale().y), 0.0001f) : 1;
  Hop = choir.Start(HopSequence(*this, Skeleton->WorldBounds().height * shareOfHeight / unit, airborneSeconds));
}

void FarmAnimal::Rest() {
  Hop.Stop();
  Place(*this, 0, {1, 1}, 1);
}

}  // namespace match
