#pragma once
// A skeleton file as an asset: "figures/ClassicWakz". It is read when first shown.

#include <memory>

#include "engine/assets/asset.h"

namespace engine {

class SkeletonData;
class Texture;

class SkeletonAsset : public Asset {
 public:
  explicit SkeletonAsset(std::string file) : _file(std::move(file)) {}
  const std::shared_ptr<const SkeletonData>& Data() const;  // none for a broken file, after a log line
  std::vector<Ref<Texture>> Pages() const;                  // what its pictures lie on, in all skins

 private:
  std::string _file;
  mutable std::shared_ptr<const SkeletonData> _data;
  mutable bool _isRead = false;
};

void RegisterSkeletons();  // makes the asset store and the templates know them

}  // namespace engine
