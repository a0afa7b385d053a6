#pragma once
// Whatever a path names: textures, sprites, fonts, sounds, skeletons, records, templates.
//
//   Ref<Sprite> coin = Load<Sprite>("icons/coin");          // none when there is no such file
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

#include "base/descriptor.h"
#include "base/ref.h"

namespace engine {

using base::Ref;

class Asset : public base::Tracked {
 public:
  virtual ~Asset() = default;
  const std::string& Path() const { return _path; }  // without extension; empty for one made at run time
  virtual void Loaded() {}                           // every reference in it leads somewhere now

 private:
  friend class AssetStore;
  std::string _path;
};

// How a type of asset comes from its files.
struct AssetType {
  std::string name;                              // in log lines: "sprite"
  std::vector<std::string> extensions;           // tried in this order: {".png", ".webp"}
  // None for a broken file, after one log line that names file and line; nothing stands in its place then.
  std::function<std::unique_ptr<Asset>(const std::string& file)> make;
  // For assets that refer to others: the second step, in which they may already refer to this one.
  std::function<bool(Asset&, const std::string& file)> read = nullptr;
  std::string folder;  // of those, so that the linter finds them
};
void RegisterAssets(const std::type_info& type, AssetType how);
template <class T>
void RegisterAssets(AssetType how) {
  RegisterAssets(typeid(T), std::move(how));
}

// Records: described types, each in the JSON files of a folder.
bool ReadRecord(const base::Type& type, void* record, const std::string& file);
template <class T>
void RegisterRecords(std::string name, std::string folder) {
  auto make = [](const std::string&) { return std::make_unique<T>(); };
  auto read = [](Asset& asset, const std::string& file) {
    return ReadRecord(base::typeOf<T>, static_cast<T*>(&asset), file);
  };
  RegisterAssets<T>({std::move(name), {".json"}, make, read, std::move(folder)});
}

// An asset without a file of its own, such as a sprite inside an atlas. The store keeps it under this path.
void ProvideAsset(const std::type_info& type, std::string path, std::unique_ptr<Asset> asset);
template <class T>
void Provide(std::string path, std::unique_ptr<T> asset) {
  ProvideAsset(typeid(T), std::move(path), std::move(asset));
}

// None also for a path that leads out of the asset root: names may come from a server.
Ref<Asset> LoadAsset(const std::type_info& type, std::string_view path);
// There is none because its file can't be understood. The log has said so, so nobody else has to complain.
bool IsBrokenAsset(const std::type_info& type, std::string_view path);
std::vector<Ref<Asset>> LoadAssets(const std::type_info& type, std::string_view folder);  // by path
std::vector<std::string> AssetPaths(const std::type_info& type, std::string_view folder);

// For the linter: reads all records. Each fault is a line in the log.
void LoadRecords();
void NoteMissing(std::string_view type, std::string_view path, int line);

template <class T>
Ref<T> Load(std::string_view path) {
  return static_cast<T*>(LoadAsset(typeid(T), path).Get());
}
template <class T>
std::vector<Ref<T>> LoadAll(std::string_view folder) {
  std::vector<Ref<T>> all;
  for (Ref<Asset> asset : LoadAssets(typeid(T), folder)) all.push_back(static_cast<T*>(asset.Get()));
  return all;
}

// On a phone the file with "_Mobile" behind its name comes first. Chosen once, before the first template is read.
void SetPhone(bool isPhone);
bool IsPhone();
template <class T>
Ref<T> LoadForDevice(std::string_view path) {
  Ref<T> phone = IsPhone() ? Load<T>(std::string(path) + "_Mobile") : nullptr;
  return phone ? phone : Load<T>(path);
}

// The file of this name ("theme.xml") below the asset roots, empty if there is none.
std::string FindAssetFile(std::string_view name);

// Where the files are, searched in this order: "assets" and what the build makes for it, "build/assets". Setting
// them forgets everything that was loaded.
void SetAssetRoots(std::vector<std::string> folders);
const std::vector<std::string>& AssetRoots();

}  // namespace engine
