// What a folder may include: itself and those above it in the table of docs/architecture.md. Only a `…_setup.cpp` lists
// whatever lies in its folder.

#include <doctest/doctest.h>

#include <algorithm>
#include <filesystem>
#include <map>

#include "base/files.h"
#include "base/text.h"

namespace {

using Lines = std::vector<std::string_view>;

std::string_view Between(std::string_view text, std::string_view begin, std::string_view end) {
  if (!text.starts_with(begin)) return {};
  text.remove_prefix(begin.size());
  return text.substr(0, text.find(end));
}

struct FolderOrder {
  std::string page = base::ReadFile("docs/architecture.md").value_or("");
  Lines folders;

  FolderOrder() {
    for (std::string_view line : base::Split(page, "\n"))
      if (std::string_view folder = Between(line, "| `", "`"); !folder.empty()) folders.push_back(folder);
  }
  // Of the smallest folder of the table that holds the file.
  std::size_t PlaceOf(std::string_view file) const {
    std::size_t place = folders.size();
    for (std::size_t i = 0; i < folders.size(); ++i)
      if (file.starts_with(std::string(folders[i]) + "/") &&
          (place == folders.size() || folders[i].size() > folders[place].size()))
        place = i;
    return place;
  }
};

// By source, seen from src.
std::map<std::string, std::vector<std::string>> IncludesBelow(const std::string& folder) {
  std::map<std::string, std::vector<std::string>> includes;
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src/" + folder)) {
    std::string file = entry.path().lexically_relative("src").generic_string();
    if (!file.ends_with(".h") && !file.ends_with(".cpp")) continue;
    std::vector<std::string>& ofFile = includes[file];
    std::string text = base::ReadFile("src/" + file).value_or("");
    for (std::string_view line : base::Split(text, "\n"))
      if (std::string_view included = Between(line, "#include \"", "\""); !included.empty())
        ofFile.emplace_back(included);
  }
  return includes;
}

}  // namespace

TEST_CASE("folders include only those above them in the table of the architecture") {
  const FolderOrder order;
  REQUIRE(order.folders.size() > 10);
  auto all = IncludesBelow("");
  CHECK(all.size() > 1000);
  for (const auto& [file, includes] : all) {
    std::size_t place = order.PlaceOf(file);
    CHECK_MESSAGE(place < order.folders.size(), file, " lies in no folder of the table");
    for (const std::string& included : includes) {
      std::size_t other = order.PlaceOf(included);
      bool isListed = file.ends_with("_setup.cpp") && included.starts_with(file.substr(0, file.rfind('/') + 1));
      bool isAllowed = other <= place || other == order.folders.size() || isListed;
      CHECK_MESSAGE(isAllowed, file, " includes ", included, ", which lies further down");
    }
  }
}

TEST_CASE("what features share of the player's belongings includes none of them") {
  auto shared = IncludesBelow("features/owned");
  CHECK(shared.size() > 10);
  for (const auto& [file, includes] : shared)
    for (const std::string& included : includes) {
      bool isFeature = included.starts_with("features/") && std::ranges::count(included, '/') > 1;
      CHECK_MESSAGE((!isFeature || included.starts_with("features/owned/")), file, " includes ", included);
    }
}
