#pragma once
// Reads the heavy data of assets now instead of on first use: textures, skeletons with their pages, sounds.
//
//   Preloader preloader;
//   preloader.Read(Load<Template>("match/duel"));  // and all that its parts refer to

#include <set>

#include "engine/assets/asset.h"

namespace engine {

class Object;

class Preloader {
 public:
  static inline bool isOff = false;  // everything waits for its first use

  void Read(Ref<Asset> asset);            // nothing for none
  void ReadAssetsOf(const Object& root);  // all that its components and those below it refer to

 private:
  void ReadFrom(const base::Type& type, const void* value);

  std::set<std::uint64_t> _known;  // templates may refer to each other in circles
};

}  // namespace engine
