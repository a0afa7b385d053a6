/*
 * Runs the content linter twice over: on the real content, which must have no faults, and on
 * damaged copies, where the right fault must be told. LintWith makes such a copy in a temporary
 * folder, replaces one text, lints it and removes it again. The content is found by a relative
 * path, so the tests have to run from the folder that holds assets.
 */
#include "content/lint/content_linter.h"

#include <doctest/doctest.h>

#include <unistd.h>

#include <filesystem>

#include "base/files.h"
#include "base/text.h"

namespace {

// What is wrong with the content after one text was replaced. Faults on the line of that text begin with "HERE".
std::vector<std::string> LintWith(const std::string& file, std::string_view what, std::string_view with) {
  namespace files = std::filesystem;
  // The process id keeps test programs that run at the same time out of each other's folder.
  files::path folder = files::temp_directory_path() / ("content_test_" + std::to_string(getpid()));
  // A run that broke off may have left its copy, and old files in it would be linted too.
  files::remove_all(folder);
  files::copy("assets/content", folder, files::copy_options::recursive);
  std::string text = base::ReadFile((folder / file).string()).value();
  // The first match is the one that gets replaced, so a text that occurs more than once must be
  // made longer until its first match is the right place.
  std::size_t place = text.find(what);
  // When the content has changed and the text is gone, the test stops here instead of linting an
  // undamaged copy.
  REQUIRE(place != text.npos);
  std::string here = base::Format("{0}:{1}:", file, 1 + std::count(text.begin(), text.begin() + place, '\n'));
  base::WriteFile((folder / file).string(), text.replace(place, what.size(), with));
  auto faults = content::LintContent(folder.string());
  files::remove_all(folder);
  for (std::string& fault : faults) {
    // The faults begin with the path of the copy, which differs from run to run; the 1 is for the
    // slash after it.
    fault.erase(0, folder.string().size() + 1);
    // With the file and line replaced by a fixed word, the expected texts survive edits that move
    // lines.
    if (fault.starts_with(here)) fault.replace(0, here.size(), "HERE");
  }
  return faults;
}

}  // namespace

TEST_CASE("the content has no faults") {
  auto faults = content::LintContent();
  // Shown when a check below fails, so the log names each fault and not just that there are some.
  INFO(base::Join(faults, "\n"));
  CHECK(faults.empty());
}

TEST_CASE("every puzzle is solved by its plan, against an opponent that knows the plan") {
  auto faults = content::LintPuzzles();
  INFO(base::Join(faults, "\n"));
  CHECK(faults.empty());
}

TEST_CASE("what the content names is drawn, written and recorded") {
  auto faults = content::LintContentAssets();
  INFO(base::Join(faults, "\n"));
  CHECK(faults.empty());
}

TEST_CASE("no champion wins too seldom or too often, and duels end") {
  auto faults = content::LintBalance();
  INFO(base::Join(faults, "\n"));
  CHECK(faults.empty());
}

TEST_CASE("a mistake in the content is told with its place") {
  // A fault with HERE must be told at the changed line. The others come out at another place, as
  // with the boat renamed to "raft": what is reported is the missing "radeau".
  const struct {
    std::string file;
    // The fault may be a part of the full message.
    std::string_view what, with, fault;
  } mistakes[] = {
      {"pawns/wakz.json", "\"mobility\"", "\"speed\"", "HERE speed: is unknown"},
      {"pawns/wakz.json", "\"Tireur\"", "\"Archer\"", "HERE pawnClass: \"Archer\" is no PawnClass"},
      {"pawns/kyria.json", "\"summonPawnSO\": \"kyria_cat\"", "\"summonPawnSO\": \"kyria_cow\"",
       "HERE there is no PawnSO \"kyria_cow\""},
      {"pawns/sakor.json", "\"mobility\": 5", "\"mobility\": 2", "the turn becomes: nothing"},
      {"pawns/sakor.json", "\"requiredLevel\": \"Gold\"", "\"requiredLevel\": \"Bronze\"",
       "the levels fall along the list of spells"},
      {"pawns/jeel.json", "\"appliedEffect\": \"Freeze\",", "", "the spell kingdom has appliedEffectDuration alone"},
      {"pawns/jeel.json", "\"type\": \"Support\", \"isPassive\": true", "\"isPassive\": true",
       "the spell kingdom is passive, so its type is Support"},
      {"pawns/wakz.json", "\"delayedVisualPrefab\": \"visuals/arrow_waiting\",", "",
       "the spell arrow waits unseen: give it a delayedVisualPrefab"},
      {"pawns/jiraya.json", "\"spells\": [", "\"spells\": [{}, ", "HERE a match has buttons for 4 spells of a pawn"},
      {"pawns/shark.json", "\"isPassive\": true, ", "", "the spell doubleHarvest is cast unseen: give it visuals"},
      {"pawns/jiraya.json", "\"upgradedBySpellId\": \"hook_gold\"", "\"upgradedBySpellId\": \"hook\"",
       "has an upgrade of no higher level"},
      {"pawns/tioo.json", "classsicTioo", "classicTioo", "there is no champion's skin \"classsicTioo\""},
      {"enemies/td_archer.json", "\"name\": \"Trait\",", "", "the spell td_arrow has no name"},
      {"enemies/td_archer.json", "\"Tue l'unité sur la case visée, jusqu'à 3 cases.\"", "\"\"",
       "the spell td_arrow has no description"},
      {"resolution_order.json", "\"boom impact\",", "", "\"boom impact\" stands 0 times in the order, not 1"},
      {"resolution_order.json", "\"swap\"", "\"swop\"", "there is no spell \"swop\""},
      {"maps/Map1v1.json", "[5, 9]", "[4, 9]", "team 2 sees other tiles at (4, 0) than there are"},
      {"maps/Map1v1.json", ".~.####.~.", "...####...", "the energy at (1, 4) stands in the tiles or in the list alone"},
      {"maps/Map1v1.json", "\"prairie\"", "\"prairy\"", "HERE there is no TileTheme \"prairy\""},
      {"puzzle_lists.json", "\"tutoSakor4\", ", "", "the list tuto_sakor has other puzzles than achievements count"},
      {"puzzle_lists.json", "\"huz-4\"", "\"huz-44\"", "HERE there is no PuzzleSO \"huz-44\""},
      {"courses/desert.json", "\"winCondition\": \"KillBoss\",", "", "has a boss that decides nothing"},
      {"boats.json", "\"boatId\": \"radeau\"", "\"boatId\": \"raft\"", "there is no boat \"radeau\""},
      {"demonstrations.txt", "turn C casts 7,8", "turn C throws 7,8",
       "HERE \"C throws 7,8\" is nothing that a unit does"},
  };
  for (const auto& [file, what, with, fault] : mistakes) {
    // Each case copies and lints the whole content anew, so one mistake can't hide or cause
    // another.
    std::string faults = base::Join(LintWith(file, what, with), "\n");
    INFO("wanted: " << fault << "\ngot: " << faults);
    // One mistake may bring further faults with it, so the wanted one just has to be among them.
    CHECK(faults.find(fault) != faults.npos);
  }
}

TEST_CASE("of a champion that can't be read only the mistake is told, not what else misses the champion") {
  // Compared as a whole, unlike above: a single extra fault about the missing champion would fail
  // the test.
  CHECK(base::Join(LintWith("pawns/tioo.json", "\"mobility\"", "\"speed\""), "\n") == "HERE speed: is unknown");
}
