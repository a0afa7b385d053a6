/*
 * Keeps loaded assets in one store, keyed by type and path, and finds and reads their files on
 * demand. The free functions at the end pass their calls on to the single AssetStore. A load looks
 * among the known assets, then among the broken ones, and only then for a file, which it makes,
 * stores and reads. Reading may load further assets, so a depth counter and a waiting list hold
 * Loaded back until the outermost read is over. A type has to be registered before its files can
 * be found.
 */
#include <algorithm>
#include <filesystem>
#include <map>
#include <set>
#include <typeindex>

#include "base/files.h"
#include "base/log.h"
#include "engine/assets/asset.h"

namespace engine {

namespace files = std::filesystem;

class AssetStore {
 public:
  static AssetStore& Get() {
    // Never destroyed, so statics torn down at exit can still reach it.
    static auto& store = *new AssetStore;
    return store;
  }

  void Register(std::type_index type, AssetType how) { _types.insert_or_assign(type, std::move(how)); }

  Asset* Load(std::type_index type, std::string_view path) {
    if (auto known = _assets.find(Key{type, std::string(path)}); known != _assets.end()) return known->second.get();
    if (IsBroken(type, path)) return nullptr;
    // Extensions go before roots: with {".png", ".webp"}, a .png in "build/assets" wins over a
    // .webp in "assets". The first file found decides, even if it turns out broken. A path without
    // a file isn't remembered, so the next call searches again.
    if (const AssetType* how = Find(type))
      for (const std::string& extension : how->extensions)
        if (std::string file = FindFile(std::string(path) + extension); !file.empty())
          return Read(*how, type, path, file);
    return nullptr;
  }

  bool IsBroken(std::type_index type, std::string_view path) const {
    return _broken.contains(Key{type, std::string(path)});
  }

  std::string FindFile(std::string_view name) const {
    if (!IsInside(name)) return {};
    for (const std::string& root : roots)
      if (std::string file = root + "/" + std::string(name); base::FileExists(file)) return file;
    return {};
  }

  std::vector<Ref<Asset>> LoadAll(std::type_index type, std::string_view folder) {
    std::vector<Ref<Asset>> all;
    // Paths returns a set of its own, so Load may add to _assets during the loop.
    for (const std::string& path : Paths(type, folder))
      if (Asset* asset = Load(type, path)) all.push_back(asset);
    return all;
  }

  std::set<std::string> Paths(std::type_index type, std::string_view folder) const {
    // Provided assets have no file and some files aren't loaded yet, so both are gathered. The set
    // sorts them and drops what comes twice.
    std::set<std::string> paths;
    for (const auto& [key, asset] : _assets)
      if (key.type == type && IsBelow(key.path, folder)) paths.insert(key.path);
    if (const AssetType* how = Find(type); how && IsInside(folder)) AddFiles(*how, folder, paths);
    return paths;
  }

  void LoadRecords() {
    for (const auto& [type, how] : _types)
      if (!how.folder.empty()) LoadAll(type, how.folder);
  }

  // `Read` calls itself for what a file refers to, so this is the innermost.
  std::string_view FileBeingRead() const { return _file; }

  void Provide(std::type_index type, std::string path, std::unique_ptr<Asset> asset) {
    // Copied before the key takes the string. An asset already stored under this path is replaced
    // and destroyed. Load looks into _assets before _broken, so a provided asset is found even
    // where a file has failed.
    asset->_path = path;
    Asset& kept = *(_assets[Key{type, std::move(path)}] = std::move(asset));
    Finish(kept);
  }

  // Registered types stay. Broken paths are forgotten too, so that they are tried again.
  void Clear() {
    _assets.clear();
    _broken.clear();
  }

  std::vector<std::string> roots = {"assets", "build/assets"};

 private:
  struct Key {
    std::type_index type;
    std::string path;
    auto operator<=>(const Key&) const = default;
  };

  const AssetType* Find(std::type_index type) const {
    auto found = _types.find(type);
    return found == _types.end() ? nullptr : &found->second;
  }

  static bool IsInside(std::string_view path) {
    // Only a whole step counts: "a/../b" is refused, "a..b" is not.
    return !path.starts_with('/') && path.find('\\') == path.npos && path.find('\0') == path.npos &&
           std::ranges::none_of(files::path(path), [](const files::path& step) { return step == ".."; });
  }
  static bool IsBelow(std::string_view path, std::string_view folder) {
    // "spells/fire" is below "spells"; "spellsbook/fire" and "spells" itself are not.
    return folder.empty() || (path.starts_with(folder) && path.size() > folder.size() && path[folder.size()] == '/');
  }

  void AddFiles(const AssetType& how, std::string_view folder, std::set<std::string>& paths) const {
    for (const std::string& root : roots) {
      std::error_code error;
      // A root that lacks the folder sets the error, which just ends its loop.
      for (files::recursive_directory_iterator entry(files::path(root) / folder, error), end; !error && entry != end;
           entry.increment(error)) {
        // "assets/icons/coin.png" under the root "assets" ends up as "icons/coin".
        std::string path = entry->path().lexically_relative(root).generic_string();
        for (const std::string& extension : how.extensions)
          if (std::error_code unknown; path.ends_with(extension) && entry->is_regular_file(unknown))
            paths.insert(path.substr(0, path.size() - extension.size()));
      }
    }
  }

  // The handle is known before its file is read, so assets may refer to each other in circles.
  Asset* Read(const AssetType& how, std::type_index type, std::string_view path, const std::string& file) {
    Key key{type, std::string(path)};
    std::unique_ptr<Asset> made = how.make(file);
    if (!made) return _broken.insert(key), nullptr;
    made->_path = path;
    Ref<Asset> asset = (_assets[key] = std::move(made)).get();
    ++_reading;
    // _file only views the caller's string, which outlives the read. The outer file is put back
    // afterwards, so that NoteMissing names the right one again.
    std::string_view outer = std::exchange(_file, file);
    bool isRead = !how.read || how.read(*asset, file);
    _file = outer;
    --_reading;
    if (!isRead) {
      // This destroys the asset. The Ref notices, so the return below gives none.
      _assets.erase(key);
      _broken.insert(key);
    }
    if (isRead) Finish(*asset);
    return asset.Get();
  }

  void Finish(Asset& asset) {
    // If A refers to B, B is finished first but waits until A is read as well; then Loaded runs
    // for B and after it for A. The list is swapped out before the loop because Loaded may load
    // more assets and so add to it.
    _finished.push_back(&asset);
    if (_reading) return;
    for (Ref<Asset> finished : std::exchange(_finished, {}))
      if (finished) finished->Loaded();
  }

  std::map<std::type_index, AssetType> _types;
  std::map<Key, std::unique_ptr<Asset>> _assets;
  std::set<Key> _broken;              // the log has told of them
  std::vector<Ref<Asset>> _finished;  // they wait for those that refer to them
  int _reading = 0;
  std::string_view _file;
};

void RegisterAssets(const std::type_info& type, AssetType how) { AssetStore::Get().Register(type, std::move(how)); }
void ProvideAsset(const std::type_info& type, std::string path, std::unique_ptr<Asset> asset) {
  AssetStore::Get().Provide(type, std::move(path), std::move(asset));
}
Ref<Asset> LoadAsset(const std::type_info& type, std::string_view path) { return AssetStore::Get().Load(type, path); }
bool IsBrokenAsset(const std::type_info& type, std::string_view path) { return AssetStore::Get().IsBroken(type, path); }
std::vector<Ref<Asset>> LoadAssets(const std::type_info& type, std::string_view folder) {
  return AssetStore::Get().LoadAll(type, folder);
}

std::vector<std::string> AssetPaths(const std::type_info& type, std::string_view folder) {
  auto paths = AssetStore::Get().Paths(type, folder);
  return {paths.begin(), paths.end()};
}

void LoadRecords() { AssetStore::Get().LoadRecords(); }
void NoteMissing(std::string_view type, std::string_view path, int line) {
  std::string place(AssetStore::Get().FileBeingRead());
  if (line) place += ":" + std::to_string(line);
  base::LogWarning(place.append(": there is no ").append(type).append(" \"").append(path).append("\""));
}

std::string FindAssetFile(std::string_view name) { return AssetStore::Get().FindFile(name); }

static bool isPhone = false;
bool IsPhone() { return isPhone; }
void SetPhone(bool is) { isPhone = is; }

const std::vector<std::string>& AssetRoots() { return AssetStore::Get().roots; }
void SetAssetRoots(std::vector<std::string> folders) {
  AssetStore::Get().Clear();
  AssetStore::Get().roots = std::move(folders);
}

}  // namespace engine
