#pragma once
// From what was written by hand to what is played. Every mistake is one log line, and its part is left out.

#include "engine/skeleton/rig/skeleton_data.h"

namespace engine {

struct AnimationFile;
struct SlotFile;
struct VariantFile;

class SkeletonBuilder {
 public:
  SkeletonBuilder(SkeletonData& data, const SkeletonData::FindPicture& find) : _data(data), _find(find) {}
  void Build(const SkeletonFile& file);

 private:
  void AddBone(std::string_view name, std::string_view text);
  void AddSlot(std::string_view name, const SlotFile& file);
  void AddAttachment(Skin& skin, int slot, std::string_view name, std::string_view text);
  void ShowFirstAttachments(const SkeletonFile& file);

  void AddAnimations(const SkeletonFile& file);
  void AddLayers(Animation& animation, const std::vector<std::string>& names);
  void Multiply(const std::vector<VariantFile>& variants);
  std::shared_ptr<const Tracks> MakeTracks(std::string_view name, const AnimationFile& file);
  void AddBoneTrack(Tracks& tracks, int bone, std::string_view channel, std::string_view text);
  void AddSlotTrack(Tracks& tracks, int slot, std::string_view channel, std::string_view text);
  void AddEvents(Tracks& tracks, std::string_view text);
  std::vector<int> SlotsNamed(std::string_view pattern) const;

  void Complain(std::string_view what);

  SkeletonData& _data;
  const SkeletonData::FindPicture& _find;
  std::string _place;  // for complaints: "animations WALK torso"
  std::vector<std::pair<std::string, std::shared_ptr<const Tracks>>> _layers;
};

}  // namespace engine
