#pragma once
// One copy of a skeleton in its present pose. Lengths are local units, y points up.

#include <array>
#include <string_view>
#include <vector>

#include "engine/skeleton/rig/skeleton_data.h"

namespace engine {

struct Bone {
  const BoneData* data = nullptr;
  base::Affine place;  // to the skeleton's space, after the last pose

  base::Vec2 Position() const { return {place.tx, place.ty}; }
  float Degrees() const;
};

// Code may set colour and attachment; both hold until an animation with a track for them is applied.
struct Slot {
  const SlotData* data = nullptr;
  base::Color color;
  AttachmentRef attachment;  // none: nothing is shown

 private:
  friend class Skeleton;
  friend class AnimationState;
  bool _isColored = false, _isSwapped = false;  // by an animation
};

class Skeleton {
 public:
  explicit Skeleton(std::shared_ptr<const SkeletonData> data);

  const SkeletonData& Data() const { return *_data; }

  base::Color color;              // multiplies every slot
  bool flipX = false, flipY = false;

  std::vector<Slot>& Slots() { return _slots; }
  const std::vector<Slot>& Slots() const { return _slots; }
  Slot* FindSlot(std::string_view name);
  const Bone* FindBone(std::string_view name) const;
  const Bone& BoneOf(const Slot& slot) const { return _bones[slot.data->bone]; }

  // False for a name that no skin has. What the old skin showed is replaced by its namesake in the new one.
  bool SetSkin(std::string_view name);
  const Skin& GetSkin() const { return *_skin; }
  AttachmentRef FindAttachment(int slot, std::string_view name) const;  // of the skin, else of the default one
  bool Show(std::string_view slot, std::string_view attachment);        // false when there is no such pair
  void SlotsToSetupPose();

  // Places all bones anew, after their offsets from the set-up pose changed.
  struct Offset {
    base::Vec2 at;
    float turn = 0;
    base::Vec2 scale{1, 1};
  };
  std::vector<Offset>& Offsets() { return _offsets; }
  void PlaceBones();

  // Corners in the order lower left, upper left, upper right, lower right.
  using Corners = std::array<base::Vec2, 4>;
  Corners CornersOf(const Slot& slot) const;  // of a slot with an attachment
  base::Rect Bounds() const;                  // of everything shown; empty when nothing is
  float SharedAlpha() const;                  // of everything shown; 1 where slots differ

 private:
  std::shared_ptr<const SkeletonData> _data;
  const Skin* _skin;
  std::vector<Bone> _bones;
  std::vector<Slot> _slots;
  std::vector<Offset> _offsets;
};

inline bool IsVisible(const Slot& slot) { return slot.attachment && slot.color.a > 0; }

}  // namespace engine
