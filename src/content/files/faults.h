#pragma once
// What is wrong in the content's files, each with its place: "assets/content/pawns/wakz.json:12: ...".

#include <deque>
#include <map>
#include <string>
#include <vector>

#include "base/json.h"

namespace content {

class Faults {
 public:
  explicit Faults(std::string folder) : _folder(std::move(folder)) {}

  // `field` is the one at fault, if it is one.
  template <base::Described Record>
  void operator()(const Record& record, const std::string& problem, std::string_view field = {}) {
    const Place& place = PlaceOf(base::typeOf<Record>, &record);
    const base::Json& written = place.json->AnyCase(field);
    In(*place.file, (written.Exists() ? written : *place.json).Line(), problem);
  }
  // `file` as it is named in the content's folder.
  void In(const std::string& file, int line, const std::string& problem) {
    found.push_back(_folder + "/" + file + ":" + std::to_string(line) + ": " + problem);
  }

  template <base::Described Record>
  bool IsWritten(const Record& record, std::string_view field) {
    return PlaceOf(base::typeOf<Record>, &record).json->AnyCase(field).Exists();
  }

  // What was read from where.
  struct Source {
    std::string file;
    base::Json json;
    const base::Type* type;
    void* record;
  };
  std::deque<Source> sources;
  std::vector<std::string> found;

 private:
  struct Place {
    const std::string* file;
    const base::Json* json;
  };
  const Place& PlaceOf(const base::Type& type, const void* record);

  std::string _folder;
  std::map<std::pair<const base::Type*, const void*>, Place> _places;  // made when first asked for
};

}  // namespace content
