/*
 * Finds the file and JSON node that a record came from, through an index built from all sources on
 * first use; sources added later are not in it.
 */
#include "content/files/faults.h"

#include "content/files/visit.h"

namespace content {

const Faults::Place& Faults::PlaceOf(const base::Type& type, const void* record) {
  if (_places.empty())
    for (const Source& source : sources)
      Visit(*source.type, source.record, source.json, [&](const base::Type& part, void* value, const base::Json& from) {
        if (part.kind == base::Kind::Record && from.Exists()) _places[{&part, value}] = {&source.file, &from};
      });
  static const std::string noFile;
  static const base::Json nothing;
  static const Place nowhere{&noFile, &nothing};
  // The type is needed beside the address, since a record and its first member can share one.
  auto place = _places.find({&type, record});
  return place == _places.end() ? nowhere : place->second;
}

}  // namespace content
