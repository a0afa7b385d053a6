#pragma once
// Reads the heavy data of assets now instead of on first use: skeletons, shaders, and textures, which come by
// themselves. Sounds are small: a hundred files at once would take longer than anybody waits for one.
//
//   Preloader preloader;
//   preloader.Read(Load<Template>("match/duel"));  // and all that its parts refer to

#include <set>
#include <vector>

#include "engine/assets/asset.h"

namespace engine {

class Object;
class Texture;

class Preloader {
 public:
  static inline bool isOff = false;  // everything waits for its first use

  void Read(Ref<Asset> asset);            // nothing for none
  void ReadAssetsOf(const Object& root);  // all that its components and those below it refer to
  void LeaveOut(const Object& part) { _leftOut.push_back(&part); }  // of that

 private:
  static void Fetch(const Texture& texture);
  void ReadFrom(const base::Type& type, const void* value);

  std::vector<const Object*> _leftOut;
  std::set<std::uint64_t> _known;  // templates may refer to each other in circles
};

}  // namespace engine
