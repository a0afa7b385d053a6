/*
 * Fills the records that the server plays by from JSON files in one folder; a file that cannot be
 * read or parsed ends the call with an exception that names it, so no half-filled Data is
 * returned.
 */
#include "server/data.h"

#include <stdexcept>

#include "base/files.h"
#include "base/json.h"
#include "server/puzzles/puzzle_fixtures.h"

namespace server {
namespace {

template <class Record>
void Read(const std::string& file, Record& record) {
  std::string problem;
  auto text = base::ReadFile(file, &problem);
  // ParseJson returns a problem or nothing, and nothing becomes the empty string that counts as
  // success below.
  if (text) problem = base::ParseJson(*text, record, {.refuseUnknown = true}).value_or("");
  if (!problem.empty()) throw std::runtime_error(file + ": " + problem);
}

}  // namespace

Data ReadData(const std::string& folder) {
  Data data;
  Read(folder + "/rules.json", data.rules);
  Read(folder + "/economy.json", data.economy);
  Read(folder + "/shop.json", data.shop);
  Read(folder + "/tournaments.json", data.tournaments);
  Read(folder + "/ladder.json", data.ladder);
  Read(folder + "/campaigns.json", data.campaigns);
  Read(folder + "/friend_refusals.json", data.friendRefusals);
  Read(folder + "/puzzle_refusals.json", data.puzzleRefusals);
  Read(folder + "/apologies.json", data.apologies);
  // Each count is taken from the list of chests, whatever the file says: two chests give 2. The
  // campaigns must have been read before.
  for (Campaign& campaign : data.campaigns)
    for (net::PuzzleCampaignMilestoneInfo& tier : campaign.milestones)
      tier.chestCount = static_cast<int>(tier.chests.size());
  data.folder = folder;
  Read(folder + "/quests.json", data.quests);
  return data;
}

std::vector<PuzzleFixture> ReadDrawnFixtures(const std::string& file) {
  std::vector<PuzzleFixture> fixtures;
  Read(file, fixtures);
  return fixtures;
}

}  // namespace server
