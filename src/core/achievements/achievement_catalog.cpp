/*
 * Reads the achievement table once, at first use, and answers all lookups from that one list.
 * ReadTable turns each row into one achievement for every champion of its heading, and ReadLevels
 * splits the row's end into levels. Indexes then maps ids, level names and stats to places in the
 * list; its pointers and string views rely on the list not changing after it is built.
 * NewlyReached walks the list itself and compares a player's totals with the thresholds.
 */
#include "core/achievements/achievement_catalog.h"

#include <algorithm>

#include "base/text.h"
#include "core/achievements/achievement_table.h"

namespace core {
namespace {

using Words = std::vector<std::string_view>;

Words WordsOf(std::string_view line) {
  Words words = base::Split(line, " ");
  // Columns may be lined up with several spaces; the empty words between them are dropped. The
  // words are views into the line, which ReadTable relies on.
  std::erase(words, "");
  return words;
}

// "10 bronze*", "12 legende* all"
AchievementLevel ReadLevel(std::string_view text, const std::string& id) {
  Words words = WordsOf(text);
  // A level without a number or a tier throws here, so a mistake in the table shows at first use.
  AchievementLevel level{.Threshold = base::ParseNumber<std::int64_t>(words.at(0)).value(), .Tier = words.at(1)};
  // The star at the end of a tier marks a Steam level and is not part of its name.
  level.Steam = level.Tier.ends_with('*');
  if (level.Steam) level.Tier.remove_suffix(1);
  // For the id "KTK_PUZZLES", "10 bronze*" gives "KTK_PUZZLES_10", while any third word gives
  // "KTK_PUZZLES_ALL".
  level.Api = id + "_" + (words.size() > 2 ? "ALL" : std::string(words[0]));
  return level;
}

std::vector<AchievementLevel> ReadLevels(std::string_view text, const std::string& id) {
  std::vector<AchievementLevel> levels;
  for (std::string_view level : base::Split(text, ",")) {
    constexpr int groupSize = 5;
    int index = static_cast<int>(levels.size());
    levels.push_back(ReadLevel(level, id));
    // The seventh level has index 6, so it gets 2 stars in group 1.
    levels.back().Stars = index % groupSize + 1;
    levels.back().StarGroup = index / groupSize;
  }
  // An only level goes by the achievement's id, without a number behind it.
  if (levels.size() == 1) levels[0].Api = id, levels[0].Stars = 0;
  return levels;
}

std::vector<AchievementDef> ReadTable() {
  std::vector<AchievementDef> all;
  Words heading;
  for (std::string_view line : base::Split(achievementTable, "\n")) {
    Words words = WordsOf(line);
    if (words.empty()) continue;
    // A line that starts without a space is a heading: the category and then its champions.
    // Indented lines are rows that belong to the last heading.
    if (line[0] != ' ') {
      heading = words;
      // The empty champion makes the loop below run once for such a category.
      if (heading.size() == 1) heading.push_back("");  // nobody's in particular
      continue;
    }
    // The third word points into the line, so its distance from the start tells where the levels
    // begin; the rest of the line is kept whole for its commas.
    std::string_view levels = line.substr(static_cast<std::size_t>(words.at(2).data() - line.data()));
    for (std::string_view champion : std::span(heading).subspan(1)) {
      // "@" stands for the champion, in capitals in the id and as written in the stat.
      AchievementDef& def = all.emplace_back(AchievementDef{.Id = base::Replace(words[0], "@", base::Upper(champion)),
                                                            .Category = heading[0],
                                                            .Champion = champion,
                                                            .Stat = base::Replace(words[1], "@", champion),
                                                            .Hidden = heading[0] == "secrets",
                                                            .ClientReported = words[1] == "reported"});
      // Flags and reported achievements share no counter: each gets a stat of its own, made from
      // the id that was just filled in.
      if (def.Stat == "flag" || def.ClientReported) def.Stat = "ev." + def.Id;
      def.Levels = ReadLevels(levels, def.Id);
    }
  }
  return all;
}

struct Indexes {
  std::map<std::string_view, const AchievementDef*> byId;
  std::map<std::string_view, AchievementCatalog::LevelPlace> byApi;
  std::map<std::string_view, std::vector<const AchievementDef*>> byStat;

  Indexes() {
    for (const AchievementDef& def : AchievementCatalog::All()) {
      byId[def.Id] = &def;
      byStat[def.Stat].push_back(&def);
      for (int i = 0; i < static_cast<int>(def.Levels.size()); ++i) byApi[def.Levels[i].Api] = {&def, i};
    }
  }
  // The language builds a local static once, even when several threads ask first at the same time.
  static const Indexes& Get() {
    static const Indexes indexes;
    return indexes;
  }
};

// A missing key gives the default value: a null pointer, or a LevelPlace that tests false.
template <class Map>
auto FindIn(const Map& map, std::string_view key) {
  auto found = map.find(key);
  return found == map.end() ? typename Map::mapped_type() : found->second;
}

// How many champions a player can have or learn, where a stat counts those.
std::int64_t CountVisible(std::string_view stat, const AchievementCatalog::Ids& hidden, std::int64_t otherwise) {
  using Game = AchievementCatalog::Game;
  auto isVisible = [&hidden](std::string_view champion) { return !hidden.contains(champion); };
  if (stat == "champions_owned") return std::ranges::count_if(Game::Champions, isVisible);
  if (stat == "tuto_champ_done")
    return std::ranges::count_if(Game::ChampionTutorialPuzzles, isVisible, &Game::Tutorial::champion);
  return otherwise;
}

}  // namespace

// Reaching a threshold exactly counts: with levels at 10, 50 and 100, a value of 50 gives 2.
int AchievementDef::LevelFor(std::int64_t value) const {
  return static_cast<int>(
      std::ranges::count_if(Levels, [value](const auto& level) { return value >= level.Threshold; }));
}

const std::vector<AchievementDef>& AchievementCatalog::All() {
  static const std::vector<AchievementDef> all = ReadTable();
  return all;
}

const AchievementDef* AchievementCatalog::Find(std::string_view id) { return FindIn(Indexes::Get().byId, id); }
AchievementCatalog::LevelPlace AchievementCatalog::TryFindLevel(std::string_view api) {
  return FindIn(Indexes::Get().byApi, api);
}

// Doesn't use FindIn, which returns a copy: the span would point into a vector that is already
// gone.
std::span<const AchievementDef* const> AchievementCatalog::ForStat(std::string_view stat) {
  auto found = Indexes::Get().byStat.find(stat);
  if (found == Indexes::Get().byStat.end()) return {};
  return found->second;
}

std::int64_t AchievementCatalog::EffectiveThreshold(const AchievementDef& def, const AchievementLevel& level,
                                                    const Ids& hiddenChampions) {
  if (hiddenChampions.empty()) return level.Threshold;
  // With 12 champions of which 2 are hidden, a threshold of 12 becomes 10 and one of 5 stays. The
  // floor of 1 keeps a total of 0 from reaching anything when all are hidden.
  return std::max<std::int64_t>(1, std::min(level.Threshold, CountVisible(def.Stat, hiddenChampions, level.Threshold)));
}

std::vector<std::string_view> AchievementCatalog::NewlyReached(const StatTotals& stats, const Ids& alreadyUnlocked,
                                                               const Ids& hiddenChampions) {
  std::vector<std::string_view> reached;
  for (const AchievementDef& def : All()) {
    auto total = stats.find(def.Stat);
    // A stat that was not counted yet is skipped and not read as 0.
    if (total == stats.end()) continue;
    // One jump can reach several levels: a total of 60 brings both 10 and 50, unless they are
    // unlocked already.
    for (const AchievementLevel& level : def.Levels)
      if (total->second >= EffectiveThreshold(def, level, hiddenChampions) && !alreadyUnlocked.contains(level.Api))
        reached.push_back(level.Api);
  }
  return reached;
}

bool AchievementCatalog::Game::IsChampion(std::string_view id) {
  return std::ranges::find(Champions, id) != Champions.end();
}

}  // namespace core
