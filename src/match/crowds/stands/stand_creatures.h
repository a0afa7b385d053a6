#pragma once
// Makes the creatures of a stand: their figure, their bubble, the box by which they are picked, and what marks those
// that are real spectators.

#include "match/companions/mascots/emote_attachment_controller.h"
#include "net/wire/lobby_records.h"

namespace match {

// The seats of a stand are its children, each named by its sorting order and where it looks: "-40_se". Creatures are
// drawn in five directions; the other three are their mirror images.
struct DirectionMapping {
  std::string_view Direction, AnimDirection;
  bool NeedsFlip = false;
};

struct StandSlot : DirectionMapping {
  Ref<Object> Transform;
  int SortingOrder = 0;

  Vec3 Place() const { return Transform ? Transform->transform().Position() : Vec3{}; }
};

std::vector<StandSlot> BuildSlots(const Object& stand);

using net::ArenaSeatOccupant;

struct StandLook {
  Ref<engine::SkeletonAsset> skeletonDataAsset;       // all types, as TYPE_DIRECTION_idle and _emote
  Ref<engine::SkeletonAsset> emoteSkeletonDataAsset;  // none: no bubbles
  float diversityRadius = 3;
  Vec3 emoteLocalPosition{0, 2.5f, 0}, emoteLocalScale{0.3f, 0.3f, 0.3f};
  Vec2 seatColliderSize{0.4f, 0.5f}, seatColliderOffset{0, 0.2f}, seatColliderShrink{0.45f, 0.5f};
  Color seatHighlightTint{1, 0.85f, 0.45f, 1};
  Color spectatorOutlineColor{1, 0.87f, 0.42f, 1}, casterOutlineColor{1, 0.55f, 0.25f, 1};
  float spectatorOutlineWidth = 3;
  Vec3 nameLabelLocalPosition{0, 0.85f, 0};
  float nameLabelScale = 0.5f, nameLabelGapAboveHead = 0.15f;
};

// On each creature. One that is not `Occupied` gives its seat to any spectator.
struct ArenaSeatIdentifier : Component {
  int SeatIndex = -1;
  bool Occupied = false;
  std::string Pseudo;
};

struct SeatNameAboveHead : Component {
  Ref<engine::Graphic> head;
  float gap = 0.15f;
  FIELDS(SeatNameAboveHead, (head, engine::MayMiss), gap)

  void Late() override;
};

struct SpawnedRidoz {
  Ref<Object> Root;
  Ref<engine::SkeletonGraphic> Skeleton;
  std::string_view Creature, AnimDirection;
  Ref<engine::SkeletonGraphic> EmoteSkeleton;
  Ref<EmoteAttachmentController> EmoteCtrl;
  int SortingOrder = 0;
  Ref<Object> Label;            // of a spectator with a name
  engine::SequenceHandle Emote; // of a spectator
  bool HasButton = false;       // the player's own, for emotes

  std::string AnimationName(std::string_view kind) const;
};

class StandCreatures {
 public:
  explicit StandCreatures(const StandLook& look) : _look(look) {}

  SpawnedRidoz Spawn(int seatIndex, const StandSlot& slot, std::string_view creature);
  SpawnedRidoz SpawnSeated(const StandSlot& slot, std::string_view creature, const ArenaSeatOccupant& occupant);
  void FitSeatColliders();  // of those that are new, once they have a pose

 private:
  void CreateEmoteChild(SpawnedRidoz& ridoz, bool isMirrored) const;
  void FitSeatCollider(engine::SkeletonGraphic& figure) const;
  void ApplyOutline(const SpawnedRidoz& ridoz, Color color) const;
  Object* CreateNameLabel(const StandSlot& slot, const SpawnedRidoz& ridoz, const ArenaSeatOccupant& occupant) const;

  const StandLook& _look;
  std::vector<Ref<engine::SkeletonGraphic>> _pendingColliderFit;
};

}  // namespace match
