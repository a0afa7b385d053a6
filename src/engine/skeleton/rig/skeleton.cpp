/*
 * Keeps one pose over shared, constant data: bones are placed from their set-up values and
 * offsets, and slots hold a colour and an attachment looked up in the chosen skin. Bones, slots
 * and offsets are indexed as in the data, so an index found there by name fits here too. A change
 * of offsets or flips shows only after PlaceBones, and corners and bounds read the places it left.
 */
#include "engine/skeleton/rig/skeleton.h"

#include <numbers>

namespace engine {

float Bone::Degrees() const { return std::atan2(place.b, place.a) * 180 / std::numbers::pi_v<float>; }

Skeleton::Skeleton(std::shared_ptr<const SkeletonData> data)
    : _data(std::move(data)), _skin(&_data->skins.front()), _offsets(_data->bones.size()) {
  // Bones and slots point into the data, which the shared pointer keeps alive. The slots need
  // theirs before SlotsToSetupPose reads it.
  for (const BoneData& bone : _data->bones) _bones.push_back({&bone, {}});
  _slots.resize(_data->slots.size());
  for (std::size_t i = 0; i < _slots.size(); ++i) _slots[i].data = &_data->slots[i];
  SlotsToSetupPose();
  PlaceBones();
}

Slot* Skeleton::FindSlot(std::string_view name) {
  int index = _data->FindSlot(name);
  return index < 0 ? nullptr : &_slots[index];
}

const Bone* Skeleton::FindBone(std::string_view name) const {
  int index = _data->FindBone(name);
  return index < 0 ? nullptr : &_bones[index];
}

bool Skeleton::SetSkin(std::string_view name) {
  const Skin* skin = _data->FindSkin(name);
  if (!skin) return false;
  if (skin == _skin) return true;
  // FindAttachment reads _skin, so the exchange comes first; the old skin then only tells which
  // slots wore something of its own. What came from elsewhere stays. An empty slot takes its
  // set-up attachment only if the new skin itself has it.
  const Skin* before = std::exchange(_skin, skin);
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    Slot& slot = _slots[i];
    int index = static_cast<int>(i);
    bool wasOfSkin = slot.attachment && before->Find(index, slot.attachment->name) == slot.attachment;
    if (wasOfSkin) slot.attachment = FindAttachment(index, slot.attachment->name);
    else if (!slot.attachment) slot.attachment = skin->Find(index, slot.data->shows);
  }
  return true;
}

AttachmentRef Skeleton::FindAttachment(int slot, std::string_view name) const {
  if (name.empty()) return nullptr;
  AttachmentRef own = _skin->Find(slot, name);
  return own ? own : _data->skins.front().Find(slot, name);
}

bool Skeleton::Show(std::string_view slotName, std::string_view attachmentName) {
  int slot = _data->FindSlot(slotName);
  if (slot < 0) return false;
  AttachmentRef attachment = FindAttachment(slot, attachmentName);
  // An empty name hides the slot and counts as success; only a name that was not found is refused.
  if (!attachment && !attachmentName.empty()) return false;
  _slots[slot].attachment = std::move(attachment);
  return true;
}

void Skeleton::SlotsToSetupPose() {
  for (std::size_t i = 0; i < _slots.size(); ++i) {
    _slots[i].color = _slots[i].data->color;
    _slots[i].attachment = FindAttachment(static_cast<int>(i), _slots[i].data->shows);
  }
}

void Skeleton::PlaceBones() {
  // Only bones without a parent take the flip; the others inherit it through the parent's place,
  // which is ready because parents come first.
  base::Affine whole{flipX ? -1.f : 1.f, 0, 0, flipY ? -1.f : 1.f, 0, 0};
  for (std::size_t i = 0; i < _bones.size(); ++i) {
    const BoneData& data = *_bones[i].data;
    const Offset& offset = _offsets[i];
    base::Affine own = base::Affine::From(data.at + offset.at, data.turn + offset.turn, data.scale * offset.scale);
    _bones[i].place = (data.parent < 0 ? whole : _bones[data.parent].place) * own;
  }
}

Skeleton::Corners Skeleton::CornersOf(const Slot& slot) const {
  const base::Rect& box = slot.attachment->box;
  base::Affine place = BoneOf(slot).place * slot.attachment->place;
  return {place.Apply({box.x, box.y}), place.Apply({box.x, box.Top()}), place.Apply({box.Right(), box.Top()}),
          place.Apply({box.Right(), box.y})};
}

base::Rect Skeleton::Bounds() const {
  bool isEmpty = true;
  base::Vec2 low, high;
  for (const Slot& slot : _slots) {
    if (!IsVisible(slot)) continue;
    for (base::Vec2 corner : CornersOf(slot)) {
      low = isEmpty ? corner : base::Vec2{std::min(low.x, corner.x), std::min(low.y, corner.y)};
      high = isEmpty ? corner : base::Vec2{std::max(high.x, corner.x), std::max(high.y, corner.y)};
      isEmpty = false;
    }
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

float Skeleton::SharedAlpha() const {
  // 0 stands for no visible slot yet, which works because IsVisible lets no alpha of 0 through.
  // Alphas .5 and .5 give .5, while .5 and .8 give 1.
  float shared = 0;
  for (const Slot& slot : _slots) {
    if (!IsVisible(slot)) continue;
    if (shared == 0) shared = slot.color.a;
    else if (shared != slot.color.a) return 1;
  }
  return shared == 0 ? 1 : shared;
}

}  // namespace engine
