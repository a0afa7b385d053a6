#pragma once
// All achievements. Each counts one stat and is reached in levels; achievement_table.cpp lists them.

#include <cstdint>
#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace core {

// Stat keys and what has been counted.
using StatTotals = std::map<std::string, std::int64_t, std::less<>>;

struct AchievementLevel {
  std::string Api;  // the level's name everywhere: "KTK_PUZZLES_10"
  std::int64_t Threshold = 0;
  std::string_view Tier;  // "bronze", "argent", "or", "legende", "secret" or "enfer"
  int Stars = 0;          // 1 to 5, again from 1 in the next group; 0 for an achievement with one level
  int StarGroup = 0;
  bool Steam = false;  // also an achievement of that store
};

struct AchievementDef {
  std::string Id;
  std::string_view Category;
  std::string_view Champion;  // of the category "champion" only
  std::string Stat;
  bool Hidden = false;
  bool ClientReported = false;           // reached by the client's word, not by a counted stat
  std::vector<AchievementLevel> Levels;  // by rising threshold

  int LevelFor(std::int64_t value) const;  // how many are reached
};

// Safe to use from any thread.
struct AchievementCatalog {
  static const std::vector<AchievementDef>& All();
  static const AchievementDef* Find(std::string_view id);

  struct LevelPlace {
    const AchievementDef* def = nullptr;
    int index = -1;
    explicit operator bool() const { return def; }
  };
  static LevelPlace TryFindLevel(std::string_view api);
  static std::span<const AchievementDef* const> ForStat(std::string_view stat);

  // Champions that players cannot have yet don't count towards "all champions".
  using Ids = std::set<std::string, std::less<>>;
  static std::int64_t EffectiveThreshold(const AchievementDef& def, const AchievementLevel& level,
                                         const Ids& hiddenChampions);
  static std::vector<std::string_view> NewlyReached(const StatTotals& stats, const Ids& alreadyUnlocked,
                                                    const Ids& hiddenChampions = {});  // their apis

  // What of the content counts towards achievements.
  struct Game {
    using List = std::span<const std::string_view>;
    static const List Champions, ChampionSkins, KingSkins, Boats, Reraze, Emotes, KillTheKingPuzzles, TdLevels,
        KingTutorialPuzzles;
    struct Tutorial {
      std::string_view champion;
      List puzzles;
    };
    static const std::span<const Tutorial> ChampionTutorialPuzzles;
    static bool IsChampion(std::string_view id);
  };
};

}  // namespace core
