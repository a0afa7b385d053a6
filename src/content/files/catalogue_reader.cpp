#include "content/files/catalogue_reader.h"

#include "base/files.h"
#include "content/files/visit.h"
#include "content/link.h"

namespace content {
namespace {

// "range: wants a number (line 12)" becomes "FILE:12: range: wants a number".
std::string Fault(const std::string& file, std::string problem) {
  std::size_t line = problem.rfind(" (line ");
  if (line == problem.npos) return file + ": " + problem;
  std::string number = problem.substr(line + 7, problem.size() - line - 8);
  return file + ":" + number + ": " + problem.erase(line);
}

}  // namespace

bool CatalogueReader::Read(const std::string& name, const base::Type& type, void* record) {
  std::string file = _folder + "/" + name, problem;
  auto text = base::ReadFile(file, &problem);
  auto json = text ? base::Json::Parse(*text, &problem) : std::nullopt;
  if (json)
    if (auto error = base::ReadJson(*json, type, record, {.refuseUnknown = true, .shortRecords = true})) problem = *error;
  if (problem.empty()) sources.push_back({file, std::move(*json), &type, record});
  else faults.push_back(Fault(file, problem));
  return problem.empty();
}

std::string CatalogueReader::ReadText(const std::string& name) {
  std::string problem;
  auto text = base::ReadFile(_folder + "/" + name, &problem);
  if (!text) faults.push_back(_folder + "/" + name + ": " + problem);
  return text.value_or("");
}

std::vector<std::string> CatalogueReader::FilesOf(const std::string& subfolder) const {
  std::vector<std::string> files;
  for (const std::string& name : base::ListFiles(_folder + "/" + subfolder))
    if (name.ends_with(".json")) files.push_back(subfolder + "/" + name);
  return files;
}

void CatalogueReader::Connect() {
  for (const Source& source : sources)
    Visit(*source.type, source.record, source.json, [&](const base::Type& type, void* value, const base::Json& from) {
      const base::Type* wanted = TargetOf(type);
      if (!wanted) return;
      AnyLink& link = *static_cast<AnyLink*>(value);
      auto found = _targets.find({wanted, link.id.Text()});
      if (found != _targets.end()) link.target = found->second;
      else if (link.id)
        faults.push_back(source.file + ":" + std::to_string(from.Line()) + ": there is no " + std::string(wanted->name) +
                         " \"" + link.id.String() + "\"");
    });
}

}  // namespace content
