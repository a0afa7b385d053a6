#pragma once
// How a match of the history is put into words and colours.

#include "features/common.h"
#include "net/wire/profile_records.h"

namespace features {

// What the opponents of the listed matches wear, by their ids.
struct OpponentLooks {
  struct Worn {
    std::string avatarId, borderId, nameStyleId;
  };
  std::map<std::string, Worn> worn;

  void Take(const net::MatchHistoryPage& page);
  Worn Of(const std::string& userId) const { return worn.contains(userId) ? worn.at(userId) : Worn(); }
};

struct PastMatch {
  using Entry = net::MatchHistoryEntry;

  static Color ResultColor(const Entry& match);
  static std::string ResultLabel(const Entry& match);
  static std::string ModeLabel(const Entry& match, bool lower);
  static std::string ByForfeit(const Entry& match);  // " · par forfait"
  static std::int64_t EndOf(const Entry& match);
  static std::string When(std::int64_t endedUtc);
  static int Minutes(const Entry& match);
  static bool IsRated(const Entry& match) { return match.IsRanked() && match.EloAfter > 0; }

  static void ShowResult(Ref<Text> label, const Entry& match);
  static void ShowRatingChange(Ref<Text> label, const Entry& match);
};

}  // namespace features
