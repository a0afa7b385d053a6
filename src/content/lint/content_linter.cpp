/*
 * Reads the content into catalogues and hands back what the reader or the checks complain of. Each
 * function makes a CatalogueReader of its own, whose lists gather the lines, so nothing is shared
 * between calls.
 */
#include "content/lint/content_linter.h"

#include "content/files/catalogue_reader.h"
#include "content/lint/checks.h"

namespace content {

std::vector<std::string> FindUnreadableContent() {
  CatalogueReader reader("assets/content");
  ReadCatalogues(reader);
  return reader.unreadable;
}

std::vector<std::string> LintContent(const std::string& folder) {
  CatalogueReader reader(folder);
  auto all = ReadCatalogues(reader);
  if (!reader.unreadable.empty()) return reader.unreadable;
  // A new check runs only once it stands in this list. PlayPuzzles is left out and runs through
  // LintPuzzles.
  for (auto check : {&CheckPawns, &CheckResolutionOrder, &CheckNames, &CheckMaps, &CheckPuzzles, &CheckCourses,
                     &CheckDemonstrations})
    check(*all, reader.faults);
  return reader.faults.found;
}

std::vector<std::string> LintPuzzles() {
  CatalogueReader reader("assets/content");
  auto all = ReadCatalogues(reader);
  PlayPuzzles(*all, reader.faults);
  return reader.faults.found;
}

}  // namespace content
