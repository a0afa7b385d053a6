#pragma once
// What the linter looks at, one function for each subject. Only the sources of this folder include this.

#include <map>

#include "content/catalogues.h"
#include "content/files/catalogue_reader.h"

namespace content {

// Collects faults with the place where the wrong value was written.
class Complaints {
 public:
  explicit Complaints(CatalogueReader& reader);

  // `field` is the one at fault, if it is one.
  template <base::Described Record>
  void operator()(const Record& record, const std::string& problem, std::string_view field = {}) {
    const Place& place = PlaceOf(&base::typeOf<Record>, &record);
    const base::Json& written = (*place.json)[field];
    Line(*place.file, (written.Exists() ? written : *place.json).Line(), problem);
  }
  // A file that is no JSON, by its name in the content's folder.
  void InText(const std::string& file, int line, const std::string& problem) { Line(_folder + "/" + file, line, problem); }

  template <base::Described Record>
  bool IsWritten(const Record& record, std::string_view field) const {
    return (*PlaceOf(&base::typeOf<Record>, &record).json)[field].Exists();
  }

  std::vector<std::string> found;

 private:
  struct Place {
    const std::string* file;
    const base::Json* json;
  };
  const Place& PlaceOf(const base::Type* type, const void* record) const;
  void Line(const std::string& file, int line, const std::string& problem);

  std::string _folder;
  std::map<std::pair<const base::Type*, const void*>, Place> _places;
  Place _nowhere;
};

void CheckPawns(const Catalogues& all, Complaints& complain);
void CheckResolutionOrder(const Catalogues& all, Complaints& complain);
void CheckNames(const Catalogues& all, Complaints& complain);
void CheckMaps(const Catalogues& all, Complaints& complain);
void CheckDemonstrations(const Catalogues& all, Complaints& complain);

}  // namespace content
