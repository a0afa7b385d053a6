/*
 * Reads and writes a link as its bare id; the target stays unset until the reader connects the
 * records.
 */
#include "content/link.h"

namespace content {

bool ReadLink(const base::Json& from, const base::Type&, void* link, std::string& error) {
  if (from.IsText()) static_cast<AnyLink*>(link)->id = from.Text();
  else error = "wants an id";
  return from.IsText();
}

void WriteLink(const base::Type&, const void* link, base::JsonWriter& to) {
  to.Text(static_cast<const AnyLink*>(link)->id.Text());
}

const base::Type* TargetOf(const base::Type& type) {
  // The read function marks a link; only then is detail known to be a type.
  return type.custom && type.custom->read == &ReadLink ? static_cast<const base::Type*>(type.custom->detail) : nullptr;
}

}  // namespace content
