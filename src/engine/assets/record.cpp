/*
 * Fills a record of a reflected type from a JSON file, logs a parse or read error under the file's
 * name, and returns whether there was none.
 */
#include <fstream>
#include <sstream>

#include "base/json.h"
#include "base/log.h"
#include "engine/assets/asset.h"

namespace engine {

bool ReadRecord(const base::Type& type, void* record, const std::string& file) {
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  std::string error;
  auto json = base::Json::Parse(text.str(), &error);
  if (json)
    if (auto problem = base::ReadJson(*json, type, record, {.refuseUnknown = true})) error = *problem;
  if (!error.empty()) base::LogError(file + ": " + error);
  return error.empty();
}

}  // namespace engine
