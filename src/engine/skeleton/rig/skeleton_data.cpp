/*
 * Turns a skeleton's text into constant data that its copies share, and finds the parts by name.
 * Parse reads the JSON into a SkeletonFile and Build hands that to a SkeletonBuilder; either
 * returns nothing when no skeleton comes out. Lookups run through a list from the front, so the
 * first of several namesakes counts.
 */
#include "engine/skeleton/rig/skeleton_data.h"

#include "base/json.h"
#include "base/log.h"
#include "engine/skeleton/rig/skeleton_builder.h"
#include "engine/skeleton/rig/skeleton_file.h"

namespace engine {

namespace {

template <class List>
int IndexOf(const List& list, std::string_view name) {
  for (std::size_t i = 0; i < list.size(); ++i)
    if (list[i].name == name) return static_cast<int>(i);
  return -1;
}

// The pointer leads into the list itself and is good only until that list changes.
template <class List>
auto Find(const List& list, std::string_view name) -> decltype(&list[0]) {
  int index = IndexOf(list, name);
  return index < 0 ? nullptr : &list[index];
}

}  // namespace

AttachmentRef Skin::Find(int slot, std::string_view attachment) const {
  for (const Entry& entry : entries)
    if (entry.slot == slot && entry.attachment->name == attachment) return entry.attachment;
  return nullptr;
}

AttachmentRef Skin::FirstOf(int slot) const {
  for (const Entry& entry : entries)
    if (entry.slot == slot) return entry.attachment;
  return nullptr;
}

std::shared_ptr<const SkeletonData> SkeletonData::Parse(std::string_view json, std::string name,
                                                        const FindPicture& find) {
  SkeletonFile file;
  // An error here refuses the whole text, whereas the builder leaves out the faulty part and goes
  // on.
  if (auto error = base::ParseJson(json, file, {.refuseUnknown = true})) {
    base::LogError(name + ": " + *error);
    return nullptr;
  }
  return Build(file, std::move(name), find);
}

std::shared_ptr<const SkeletonData> SkeletonData::Build(const SkeletonFile& file, std::string name,
                                                        const FindPicture& find) {
  auto data = std::make_shared<SkeletonData>();
  // The builder puts this name into its log lines, so it has to be set first.
  data->name = std::move(name);
  SkeletonBuilder(*data, find).Build(file);
  // Bones with mistakes were left out, so a file that lists some may still end here.
  if (data->bones.empty()) {
    base::LogError(data->name + ": no bones");
    return nullptr;
  }
  return data;
}

int SkeletonData::FindBone(std::string_view bone) const { return IndexOf(bones, bone); }
int SkeletonData::FindSlot(std::string_view slot) const { return IndexOf(slots, slot); }
const Skin* SkeletonData::FindSkin(std::string_view skin) const { return Find(skins, skin); }
const Animation* SkeletonData::FindAnimation(std::string_view animation) const { return Find(animations, animation); }

}  // namespace engine
