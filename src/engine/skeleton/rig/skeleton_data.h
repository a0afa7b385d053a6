#pragma once
// Everything about a skeleton that all its copies on the screen share.

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "base/ref.h"
#include "base/vector.h"
#include "engine/skeleton/rig/animation.h"

namespace engine {

struct SkeletonFile;
struct Sprite;

inline constexpr float skeletonPixelsPerUnit = 100;

// A picture as far as skeletons care.
struct SlotPicture {
  base::Rect box;            // around its pivot, in pixels
  base::Ref<Sprite> sprite;  // for whoever draws it
};

struct BoneData {
  std::string name;
  int parent = -1;
  base::Vec2 at;
  float turn = 0;  // radians
  base::Vec2 scale{1, 1};
};

// A picture that can hang on a slot.
struct Attachment {
  std::string name;
  std::string picture;       // its path
  base::Rect box;            // around the picture's pivot, in units
  base::Affine place;        // from there to the bone
  base::Ref<Sprite> sprite;
};
using AttachmentRef = std::shared_ptr<const Attachment>;

struct SlotData {
  std::string name;
  int bone = 0;
  std::string shows;  // the attachment of the set-up pose, empty for none
  base::Color color;
};

struct Skin {
  struct Entry {
    int slot = 0;
    AttachmentRef attachment;
  };
  std::string name;
  std::vector<Entry> entries;

  AttachmentRef Find(int slot, std::string_view attachment) const;
  AttachmentRef FirstOf(int slot) const;
};

class SkeletonData {
 public:
  using FindPicture = std::function<std::optional<SlotPicture>(std::string_view path)>;  // nothing if there is none

  // Mistakes are logged with the name; nothing is returned for a text that gives no skeleton.
  static std::shared_ptr<const SkeletonData> Parse(std::string_view json, std::string name, const FindPicture& find);
  static std::shared_ptr<const SkeletonData> Build(const SkeletonFile& file, std::string name, const FindPicture& find);

  std::string name;
  std::vector<BoneData> bones;          // parents first
  std::vector<SlotData> slots;          // from back to front
  std::vector<Skin> skins;              // the first is the default one
  std::vector<Animation> animations;    // as authored
  float mix = 0;
  float swing = 1;

  int FindBone(std::string_view bone) const;  // -1 for none, as below
  int FindSlot(std::string_view slot) const;
  const Skin* FindSkin(std::string_view skin) const;
  const Animation* FindAnimation(std::string_view animation) const;
};

}  // namespace engine
