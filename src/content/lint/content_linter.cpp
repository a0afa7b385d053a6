#include "content/lint/content_linter.h"

#include "content/files/visit.h"
#include "content/lint/checks.h"

namespace content {

Complaints::Complaints(CatalogueReader& reader) : found(std::move(reader.faults)), _folder(reader.Folder()) {
  static const base::Json nothing;
  _nowhere = {&_folder, &nothing};
  for (CatalogueReader::Source& source : reader.sources)
    Visit(*source.type, source.record, source.json, [&](const base::Type& type, void* value, const base::Json& from) {
      if (type.kind == base::Kind::Record && from.Exists()) _places[{&type, value}] = {&source.file, &from};
    });
}

const Complaints::Place& Complaints::PlaceOf(const base::Type* type, const void* record) const {
  auto place = _places.find({type, record});
  return place == _places.end() ? _nowhere : place->second;
}

void Complaints::Line(const std::string& file, int line, const std::string& problem) {
  found.push_back(file + ":" + std::to_string(line) + ": " + problem);
}

std::vector<std::string> LintContent(const std::string& folder) {
  CatalogueReader reader(folder);
  auto all = ReadCatalogues(reader);
  Complaints complain(reader);
  CheckPawns(*all, complain);
  CheckResolutionOrder(*all, complain);
  CheckNames(*all, complain);
  CheckMaps(*all, complain);
  CheckDemonstrations(*all, complain);
  return complain.found;
}

}  // namespace content
