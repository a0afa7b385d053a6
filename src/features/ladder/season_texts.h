#pragma once
// Seasons, their tiers and their rewards in words.

#include "features/common.h"
#include "net/wire/ranking_records.h"

namespace features {

struct SeasonGift {
  enum Kind { Gold, Xp, Diamonds, Chests };
  Kind kind;
  int amount;

  std::string Short() const;  // beside an icon
  std::string Full() const;
};

struct SeasonTexts {
  static std::string Name(const std::optional<net::SeasonInfo>& season);
  static std::string RankRange(const net::SeasonTierInfo& tier);
  static std::string Timer(bool hasStarted, std::int64_t millisecondsLeft);
  static std::string Description(const net::SeasonTierInfo& tier);
  static std::string Nothing();

  // Of a tier or a reward; items are not among them.
  template <class Rewards>
  static std::vector<SeasonGift> Gifts(const Rewards& of) {
    std::vector<SeasonGift> gifts{{SeasonGift::Gold, of.gold},
                                  {SeasonGift::Xp, of.xp},
                                  {SeasonGift::Diamonds, of.diamonds},
                                  {SeasonGift::Chests, static_cast<int>(of.chests.size())}};
    std::erase_if(gifts, [](SeasonGift gift) { return gift.amount <= 0; });
    return gifts;
  }
};

// Counts down to a season's end or start, and writes only when a second has passed. Some seconds after it asks for the
// ladder anew.
class SeasonTimer {
 public:
  void Set(Ref<Text> label, const std::optional<net::SeasonInfo>& season);
  void Tick();

 private:
  Ref<Text> _label;
  static constexpr std::int64_t untilHandedOut = 3000;  // milliseconds, then twice as many each time
  std::optional<std::int64_t> _moment, _asksAt, _shownSeconds;
  std::int64_t _patience = untilHandedOut;
  bool _hasStarted = false;
};

}  // namespace features
