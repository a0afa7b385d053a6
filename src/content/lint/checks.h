#pragma once
// What the linter looks at, one function for each subject. Only the sources of this folder include this.

#include <map>

#include "content/catalogues.h"
#include "content/files/catalogue_reader.h"

namespace content {

// Collects faults with the place where the wrong value was written.
class Complaints {
 public:
  explicit Complaints(std::vector<CatalogueReader::Source>& sources);

  void Line(const std::string& file, int line, const std::string& problem) {
    found.push_back(file + ":" + std::to_string(line) + ": " + problem);
  }
  // `field` is the one at fault, if it is one.
  template <class Record>
  void operator()(const Record& record, const std::string& problem, std::string_view field = {}) {
    InRecord(&base::typeOf<Record>, &record, problem, field);
  }

  std::vector<std::string> found;

 private:
  void InRecord(const base::Type* type, const void* record, const std::string& problem, std::string_view field);

  struct Place {
    const std::string* file;
    const base::Json* json;
  };
  std::map<std::pair<const base::Type*, const void*>, Place> _places;
};

void CheckDemonstrations(const Catalogues& all, Complaints& complain);

}  // namespace content
