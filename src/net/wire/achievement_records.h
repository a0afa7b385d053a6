#pragma once
// Achievements, and what players show of them. An "api" names one level of an achievement.

#include <cstdint>

#include "base/json.h"
#include "net/wire/absent.h"

namespace net {

struct AchievementLevelEntry {
  std::string api;
  std::int64_t threshold = 0;
  std::string tier;             // "bronze", "argent", "or", "legende", "secret" or "enfer"
  int stars = 0;                // 1 to 5; 0 for an achievement with one level
  int group = 0;                // of five levels each
  std::int64_t unlockedAt = 0;  // Unix milliseconds; 0 until the player reaches it
  float percent = 0;            // of the players who did
  FIELDS(AchievementLevelEntry, api, threshold, tier, stars, group, unlockedAt, percent)
};

struct AchievementEntry {
  std::string id;
  std::string category;
  std::string champion;
  bool hidden = false;
  int level = 0;  // how many of the levels are reached
  std::int64_t value = 0;
  std::vector<AchievementLevelEntry> levels;

  bool IsUnlocked() const { return level > 0; }
  bool IsMaxed() const { return level >= static_cast<int>(levels.size()); }
  bool HasTiers() const { return levels.size() > 1; }
  const AchievementLevelEntry* Shown() const;  // the last one reached, or else the first
  const AchievementLevelEntry* Next() const;
  std::int64_t LastUnlockedAt() const;
  FIELDS(AchievementEntry, id, category, champion, hidden, level, value, levels)
};

struct AchievementsView {
  std::string userId;
  bool isSelf = false;
  int players = 0;
  std::vector<AchievementEntry> achievements;
  FIELDS(AchievementsView, userId, isSelf, players, achievements)
};

struct AchievementUnlock {
  std::string id;
  std::string api;
  int level = 0;  // counted from 1
  FIELDS(AchievementUnlock, id, api, level)
};

struct PlayerShowcasePin {
  std::string id;  // may be empty: the api tells it then
  std::string api;
  std::string tier;
  int stars = 0;
  int group = 0;
  float percent = 0;
  FIELDS(PlayerShowcasePin, id, api, tier, stars, group, percent)
};

struct PlayerDisplayInfo {
  std::string userId;
  std::string titleApi;
  float titlePercent = -1;
  std::vector<PlayerShowcasePin> showcase;
  bool IsEmpty() const { return titleApi.empty() && showcase.empty(); }
  FIELDS(PlayerDisplayInfo, userId, titleApi, titlePercent, showcase)
};

// --- messages -----------------------------------------------------------------------------------------

struct Achievements {
  static constexpr std::string_view type = "achievements";
  static constexpr bool writesDefaults = true;
  std::string userId;
  bool found = false;
  std::optional<AchievementsView> data;
  FIELDS(Achievements, userId, found, data)
};

struct AchievementsUnlocked {
  static constexpr std::string_view type = "achievementsUnlocked";
  std::vector<AchievementUnlock> unlocks;
  FIELDS(AchievementsUnlocked, unlocks)
};

struct AchievementDisplay {  // the player's own, after a change
  static constexpr std::string_view type = "achievementDisplay";
  Text error;
  Text titleApi;
  Texts showcase;
  FIELDS(AchievementDisplay, error, titleApi, showcase)

  bool isRefused = false;  // by any key "error", whatever it holds
  void ReadRest(const base::Json& message) { isRefused = message["error"].Exists(); }
};

struct PlayerDisplayList {
  static constexpr std::string_view type = "playerDisplays";
  std::vector<PlayerDisplayInfo> players;
  FIELDS(PlayerDisplayList, players)
};

}  // namespace net
