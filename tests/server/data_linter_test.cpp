/*
 * Runs the server's linter over its own data, expecting no fault, and then over copies of the
 * folder in which one piece of text has been exchanged. Each copy must yield exactly one fault,
 * which begins with the path of the changed file.
 */
#include "server/data_linter.h"

#include <doctest/doctest.h>

#include <filesystem>

#include "base/files.h"
#include "base/random.h"
#include "base/text.h"

TEST_CASE("all that is sold, won or given exists") { CHECK(base::Join(server::LintData(), "\n") == ""); }

TEST_CASE("a mistake in the server's files is told with its file") {
  struct Case {
    std::string_view file, what, with, told;
  };
  for (const Case& mistake : std::initializer_list<Case>{
           {"quests.json", R"("reward": "GOLD")", R"("reward": "XGOLD")", R"(unknown reward "XGOLD")"},
           {"shop.json", R"("id": "wakz")", R"("id": "wakx")", R"(unknown PAWN_UNLOCK "wakx")"},
           {"campaigns.json", R"("chests": ["rare"])", R"("chests": ["raw"])", R"(unknown chest "raw")"},
           {"ladder.json", R"("items": ["border_podium"])", R"("items": ["podium"])", R"(unknown item "podium")"},
           {"economy.json", R"("lastLevel")", R"("latestLevel")", "latestLevel"}}) {
    CAPTURE(mistake.told);
    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("quenvale-" + base::NewUuid());
    std::filesystem::copy("assets/server", folder);
    std::string file = folder / mistake.file, text = base::ReadFile(file).value();
    // If the data no longer holds this text, the case ends here; otherwise nothing would be
    // replaced.
    REQUIRE(text.find(mistake.what) != text.npos);
    base::WriteFile(file, text.replace(text.find(mistake.what), mistake.what.size(), mistake.with));
    std::vector<std::string> faults = server::LintData(folder);
    // Removed before the results are judged, since a failed REQUIRE leaves the test at once.
    std::filesystem::remove_all(folder);
    REQUIRE(faults.size() == 1);
    CHECK(faults[0].starts_with(file + ": "));
    CHECK(faults[0].find(mistake.told) != std::string::npos);
  }
}
