// Everything that the content names must exist: drawn, written or recorded.

#include <filesystem>
#include <set>

#include "base/files.h"
#include "content/files/catalogue_reader.h"
#include "content/files/visit.h"
#include "content/lint/checks.h"
#include "content/lint/content_linter.h"

namespace content {
namespace {

namespace files = std::filesystem;

// The names under which the asset store finds what stands in files.
class KnownAssets {
 public:
  KnownAssets() {
    for (const char* root : {"assets", "build/assets"}) {
      std::error_code none;
      for (const auto& entry : files::recursive_directory_iterator(root, none)) AddFile(root, entry.path());
    }
  }
  // True also for values that are no names of assets.
  bool Has(const base::Type& type, const void* value) const {
    auto names = _names.find(&type);
    return names == _names.end() || names->second.contains(static_cast<const base::Name*>(value)->String());
  }

 private:
  void AddFile(const files::path& root, const files::path& file) {
    std::string name = file.lexically_relative(root).replace_extension().generic_string();
    files::path extension = file.extension();
    if (extension == ".xml") _names[&base::typeOf<TemplateId>].insert(name);
    if (extension == ".skeleton") _names[&base::typeOf<SkeletonId>].insert(name);
    if (extension == ".ogg") _names[&base::typeOf<ClipId>].insert(name);
    if (extension != ".atlas") return;
    auto atlas = base::Json::Parse(base::ReadFile(file.string()).value_or(""));
    if (atlas)
      for (const auto& [sprite, place] : (*atlas)["sprites"].Members()) _names[&base::typeOf<SpriteId>].insert(sprite);
  }
  std::map<const base::Type*, std::set<std::string>> _names;
};

}  // namespace

std::vector<std::string> LintContentAssets() {
  CatalogueReader reader("assets/content");
  auto all = ReadCatalogues(reader);
  KnownAssets known;
  Faults& complain = reader.faults;
  complain.found.clear();
  for (const Faults::Source& source : complain.sources) {
    int line = 0;  // of the last thing that the file has; what it leaves out has the name that the build gives it
    Visit(*source.type, source.record, source.json, [&](const base::Type& type, void* value, const base::Json& from) {
      if (from.Exists()) line = from.Line();
      bool isLeftOut = !from.Exists() && &type == &base::typeOf<ClipId>;  // silent
      if (type.kind != base::Kind::Name || isLeftOut || static_cast<base::Name*>(value)->Empty() ||
          known.Has(type, value))
        return;
      complain.In(source.file, line,
                  "there is no " + std::string(type.name) + " \"" + static_cast<base::Name*>(value)->String() + "\"");
    });
  }
  return complain.found;
}

}  // namespace content
