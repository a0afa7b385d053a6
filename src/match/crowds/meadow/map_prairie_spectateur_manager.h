#pragma once
// A group of spectators in the meadow, people or farm animals: another one each time. Its children are their places.

#include "engine/skeleton/skeleton_graphic.h"
#include "match/crowds/meadow/meadow_looks.h"
#include "match/orchestration/crowd.h"

namespace match {

enum class PrairieSpectatorMode { Humans, Animals };
ENUM(PrairieSpectatorMode, Humans, Animals)

class MapPrairieSpectateurManager : public Crowd {
 public:
  static constexpr int stepOrder = 10;  // after the map has put away the sceneries that it doesn't show

  // For a type whose feet are not at the skeleton's origin.
  struct TypeOffset {
    std::string type;
    Vec2 offset;
    FIELDS(TypeOffset, type, offset)
  };
  Ref<engine::SkeletonAsset> skeletonDataAsset;
  PrairieSpectatorMode mode = PrairieSpectatorMode::Humans;
  std::int32_t spectatorCountMin = 8, spectatorCountMax = 12;
  float diversityRadius = 3;
  std::vector<TypeOffset> typeOffsets;
  FIELDS(MapPrairieSpectateurManager, skeletonDataAsset, mode, spectatorCountMin, spectatorCountMax, diversityRadius,
         typeOffsets)

  void PlayVictoryJump();
  void Cheer(float) override { PlayVictoryJump(); }

  void Started() override;

 private:
  struct SpawnedSpectator : MeadowLooks::Figure {
    Ref<engine::SkeletonGraphic> Skeleton;
    std::string Idle;
  };
  std::vector<MeadowSlotInfo> DrawSlots() const;
  void Spawn(const MeadowSlotInfo& slot, std::string_view type);
  Vec3 GetTypeOffset(std::string_view type) const;
  void FormChoir();

  MeadowLooks _looks;
  std::vector<SpawnedSpectator> _spawnedSpectators;
};

}  // namespace match
