#pragma once
// Names, descriptions, medals and colours of achievements. An "api" names one level of an achievement.

#include <array>

#include "features/common.h"

namespace features {

struct AchievementText {
  static constexpr std::array<std::string_view, 12> Categories{"first_steps", "lessons",    "ktk",      "td",
                                                               "sprint",      "ranked",     "mastery",  "tournaments",
                                                               "champion",    "collection", "creation", "secrets"};

  struct Level {
    std::string id;
    std::int64_t threshold = 0;
    bool operator==(const Level&) const = default;
  };
  static Level SplitApi(std::string_view api);  // by its spelling alone
  // As the catalogue knows it, where it does: "GOB_BOOM_3" and "TD_ALL" are whole ids, not levels of a series.
  static Level Identify(std::string_view api);

  static std::string CategoryName(std::string_view category);
  static std::string Name(const std::string& id, std::int64_t threshold, bool hidden, bool withNumber);
  static std::string Description(const std::string& id, std::int64_t threshold, bool hidden);
  static std::string Title(std::string_view api);
  static std::string TierName(std::string_view tier);

  static std::string Format(std::int64_t number);
  static std::string Progress(std::int64_t value, std::int64_t goal);  // "30 / 50", never beyond the goal
  static std::string Percent(float percent);                           // the number alone
  static std::string UnlockedOn(std::int64_t moment, std::string_view datePattern);

  static Ref<Sprite> Icon(std::string_view api, bool locked);
  static Color TierColor(std::string_view tier);
  static Color StarColor(int group);
};

}  // namespace features
