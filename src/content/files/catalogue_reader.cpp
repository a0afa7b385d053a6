/*
 * Reads JSON files into described records, notes a fault for what fails, and then resolves links.
 * Each successful Read leaves the parsed text and the record's address in faults.sources, which
 * Connect walks to fill in link targets. So all reading and every AddTarget must come before
 * Connect, and records must not move in between.
 */
#include "content/files/catalogue_reader.h"

#include "base/files.h"
#include "base/text.h"
#include "content/files/visit.h"
#include "content/link.h"

namespace content {
namespace {

// "range: wants a number (line 12)" is the JSON reader's way to name a line.
std::pair<int, std::string> TakeLine(std::string problem) {
  // Searches from the end, as the line number comes last. The example gives {12, "range: wants a
  // number"}: 7 skips " (line ", and 8 also drops the closing bracket. Without a line the number
  // is 0.
  std::size_t line = problem.rfind(" (line ");
  if (line == problem.npos) return {0, problem};
  int number = base::ParseNumber<int>(problem.substr(line + 7, problem.size() - line - 8)).value_or(0);
  return {number, problem.erase(line)};
}

}  // namespace

std::string CatalogueReader::ReadText(const std::string& file) {
  std::string problem;
  auto text = base::ReadFile(_folder + "/" + file, &problem);
  if (!text) {
    faults.In(file, 0, problem);
    unreadable.push_back(faults.found.back());
  }
  return text.value_or("");
}

bool CatalogueReader::Read(const std::string& file, const base::Type& type, void* record) {
  std::string problem, text = ReadText(file);
  if (text.empty()) return false;
  auto json = base::Json::Parse(text, &problem);
  if (json)
    if (auto error = base::ReadJson(*json, type, record, {.refuseUnknown = true, .shortRecords = true}))
      problem = *error;
  // Parser and record reader both report through this string, so an empty one means that both
  // succeeded.
  if (problem.empty()) {
    faults.sources.push_back({file, std::move(*json), &type, record});
    return true;
  }
  auto [line, what] = TakeLine(problem);
  faults.In(file, line, what);
  unreadable.push_back(faults.found.back());
  return false;
}

std::vector<std::string> CatalogueReader::FilesOf(const std::string& subfolder) const {
  std::vector<std::string> files;
  for (const std::string& name : base::ListFiles(_folder + "/" + subfolder))
    if (name.ends_with(".json")) files.push_back(subfolder + "/" + name);
  return files;
}

void CatalogueReader::Connect() {
  for (const Faults::Source& source : faults.sources)
    Visit(*source.type, source.record, source.json, [&](const base::Type& type, void* value, const base::Json& from) {
      const base::Type* wanted = TargetOf(type);
      if (!wanted) return;
      AnyLink& link = *static_cast<AnyLink*>(value);
      // The type is part of the key, so records of different types may share an id. An unset link
      // that finds nothing is no fault.
      auto found = _targets.find({wanted, link.id.Text()});
      if (found != _targets.end()) link.target = found->second;
      else if (link.id)
        faults.In(source.file, from.Line(),
                  "there is no " + std::string(wanted->name) + " \"" + link.id.String() + "\"");
    });
}

}  // namespace content
