#pragma once
// The boats that bring the kings.

#include "content/cosmetics/scenic_item.h"
#include "content/lookup.h"

namespace content {

struct BoatSO : ScenicItem {
  base::Name boatId;
  bool invertDirection = false;  // for boats without names for their directions
  std::string localDirection;    // with which the names of animations begin
  std::string opponentDirection;
  bool hasActionOnClick = false;
  SoundEntry clickSound;
  std::vector<std::string> clickAnimationsSouth;
  std::vector<std::string> clickAnimationsNorth;
  FIELDS_AFTER(ScenicItem, BoatSO, boatId, invertDirection, localDirection, opponentDirection, hasActionOnClick,
               clickSound, clickAnimationsSouth, clickAnimationsNorth)

  std::string LocalizedName() const;

  // Names of animations, empty for those that the boat does not have.
  bool UsesDirectionNaming() const { return !localDirection.empty() && !opponentDirection.empty(); }
  std::string IdleAnimation(bool isLocal) const;
  std::string ArriveAnimation(bool isLocal) const { return Animation(isLocal, "_arrive"); }
  std::string SpecialAnimation(bool isLocal) const { return Animation(isLocal, "_special"); }
  // "south_idle" with "2" is "south_2".
  static std::string IdleVariant(std::string_view idleAnimation, std::string_view suffix);

 private:
  std::string Animation(bool isLocal, std::string_view ending) const;
};

class BoatDatabase {
 public:
  std::vector<BoatSO> allBoats;
  FIELDS(BoatDatabase, allBoats)

  const BoatSO* Default() const { return allBoats.empty() ? nullptr : &allBoats.front(); }
  const BoatSO* GetById(base::Name id) const;  // the default one if there is no such boat
  const std::vector<BoatSO>& GetAll() const { return allBoats; }
  const BoatSO* FindBySkeleton(SkeletonId skeletonData) const { return ItemWithSkeleton(allBoats, skeletonData); }

 private:
  Lookup<BoatSO> _lookup;
};

}  // namespace content
