#include "content/lint/content_linter.h"

#include "content/files/visit.h"
#include "content/lint/checks.h"

namespace content {

Complaints::Complaints(std::vector<CatalogueReader::Source>& sources) {
  for (CatalogueReader::Source& source : sources)
    Visit(*source.type, source.record, source.json, [&](const base::Type& type, void* value, const base::Json& from) {
      if (type.kind == base::Kind::Record && from.Exists()) _places[{&type, value}] = {&source.file, &from};
    });
}

void Complaints::InRecord(const base::Type* type, const void* record, const std::string& problem, std::string_view field) {
  auto place = _places.find({type, record});
  if (place == _places.end()) return Line("assets/content", 0, problem);
  const base::Json& json = *place->second.json;
  int line = json[field].Exists() ? json[field].Line() : json.Line();
  Line(*place->second.file, line, problem);
}

std::vector<std::string> LintContent() {
  CatalogueReader reader("assets/content");
  auto all = ReadCatalogues(reader);
  Complaints complain(reader.sources);
  complain.found = std::move(reader.faults);
  CheckDemonstrations(*all, complain);
  return complain.found;
}

}  // namespace content
