/*
 * Teaches the JSON reader and writer to treat an ordered set of strings as a list of texts,
 * replacing what the set held before.
 */
#include "base/containers.h"

#include "base/json.h"

namespace base {
namespace {

using Texts = OrderedSet<std::string>;

bool ReadTexts(const Json& from, const Type&, void* value, std::string& error) {
  Texts& texts = *static_cast<Texts*>(value);
  texts.clear();
  for (const Json& item : from.Items()) {
    // Reading goes on after a bad item, so the set may be partly filled when this fails.
    if (!item.IsText()) error = "wants texts";
    texts.Add(item.Text());
  }
  if (!from.IsArray()) error = "wants a list";
  // Success is judged by the error text, which must therefore come in empty.
  return error.empty();
}

void WriteTexts(const Type&, const void* value, JsonWriter& to) {
  to.BeginArray();
  for (const std::string& text : *static_cast<const Texts*>(value)) to.Text(text);
  to.EndArray();
}

}  // namespace

const CustomOps Describe<Texts>::ops{.read = &ReadTexts, .write = &WriteTexts};

}  // namespace base
