/*
 * Describes mascots as catalogue records and keeps them in one list, which the lookups by id and
 * by skeleton search. The pointers they return lead into that vector, so adding or removing
 * entries can leave them dangling.
 */
#pragma once
// The players' mascots.

#include "content/cosmetics/scenic_item.h"
#include "content/lookup.h"

namespace content {

enum class RidozColor { Violet, Blue, Green, Red, Yellow };
ENUM(RidozColor, Violet, Blue, Green, Red, Yellow)

struct RidozAnimSound {
  std::string animation;  // empty: any other
  SoundEntry sound;
  FIELDS(RidozAnimSound, animation, sound)
};

struct RidozSO : ScenicItem {
  base::Name ridozId;
  RidozColor portalColor = RidozColor::Violet;  // through which it arrives
  SoundEntry emotesSound;
  // SoundFor looks here for names that begin with "idle_special"; "emotes" has its own field.
  std::vector<RidozAnimSound> specialSounds;
  base::Vec2 colliderOffset;
  base::Vec2 colliderSize{2, 2};
  FIELDS_AFTER(ScenicItem, RidozSO, ridozId, portalColor, emotesSound, specialSounds, colliderOffset, colliderSize)

  std::string LocalizedName() const;
  std::string PortalColorName() const;  // "violet"
  const SoundEntry* SoundFor(std::string_view animation) const;
};

class RidozDatabase {
 public:
  std::vector<RidozSO> allReraze;
  FIELDS(RidozDatabase, allReraze)

  const RidozSO* Default() const { return allReraze.empty() ? nullptr : &allReraze.front(); }
  const RidozSO* GetById(base::Name id) const;  // the default one if there is no such mascot
  const std::vector<RidozSO>& GetAll() const { return allReraze; }
  // Unlike GetById this has no default: an unset or unknown skeleton gives null.
  const RidozSO* FindBySkeleton(SkeletonId skeletonData) const { return ItemWithSkeleton(allReraze, skeletonData); }

 private:
  // Not a described field, so it is no part of the record's data.
  Lookup<RidozSO> _lookup;
};

}  // namespace content
