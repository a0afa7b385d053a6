#pragma once
// Whatever a path names: textures, sprites, fonts, sounds, skeletons, records, templates.
//
//   Ref<Sprite> coin = Load<Sprite>("ui/coin");          // none when there is no such file
//   for (Ref<Spell> spell : LoadAll<Spell>("spells")) ...
//
// The same path gives the same handle. The handle exists before heavy data, which its type loads on first use.
// An asset made at run time belongs to its maker: keep it in a unique_ptr and hand out Refs.

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "base/ref.h"

namespace engine {

using base::Ref;

class Asset : public base::Tracked {
 public:
  virtual ~Asset() = default;
  const std::string& Path() const { return _path; }  // below the asset root, without extension; empty if made at run time
  virtual void Loaded() {}                           // every reference in it leads somewhere now

 private:
  friend class AssetStore;
  std::string _path;
};

// How a type of asset comes from its file. `make` gives none for a broken file, after one log line that names
// file and line.
struct AssetType {
  std::string name;                     // in log lines: "sprite"
  std::vector<std::string> extensions;  // tried in this order: {".png", ".webp"}
  std::function<std::unique_ptr<Asset>(const std::string& file)> make;
};
void RegisterAssets(const std::type_info& type, AssetType how);
template <class T>
void RegisterAssets(AssetType how) {
  RegisterAssets(typeid(T), std::move(how));
}

Ref<Asset> LoadAsset(const std::type_info& type, std::string_view path);
std::vector<Ref<Asset>> LoadAssets(const std::type_info& type, std::string_view folder);

template <class T>
Ref<T> Load(std::string_view path) {
  return Ref<T>(static_cast<T*>(LoadAsset(typeid(T), path).Get()));
}
template <class T>
std::vector<Ref<T>> LoadAll(std::string_view folder) {
  std::vector<Ref<T>> all;
  for (Ref<Asset> asset : LoadAssets(typeid(T), folder)) all.push_back(static_cast<T*>(asset.Get()));
  return all;
}

}  // namespace engine
