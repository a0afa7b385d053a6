#pragma once
// Three lifelong challenges for each champion, on a ladder of ten tiers.

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace core {

struct ChampionChallengeDef {
  std::string_view Champion;
  std::string_view Stat;
  std::string_view Icon;  // a spell's
  std::int64_t Base = 1;  // the first tier; the others are multiples of it

  std::string Key() const;     // in tallies and totals
  std::string LocKey() const;  // of its texts, with ".name" and ".desc" behind it
};

struct ChampionChallenges {
  static constexpr std::string_view Prefix = "ch.";
  // Counted for every champion, without tiers:
  static constexpr std::string_view Evolves = "evolves", Casts = "casts", Energy = "energy", Duels = "duels";
  static constexpr std::array<std::int64_t, 10> TierMultipliers{1, 3, 6, 10, 15, 25, 40, 60, 100, 150};
  static const std::span<const ChampionChallengeDef> All;

  static std::string Key(std::string_view champion, std::string_view stat);
  static std::vector<ChampionChallengeDef> For(std::string_view champion);

  static int TierOf(std::int64_t value, std::int64_t baseValue);                     // 0: none yet
  static std::int64_t NextThreshold(std::int64_t value, std::int64_t baseValue);     // -1 at the top
  static std::int64_t CurrentThreshold(std::int64_t value, std::int64_t baseValue);  // 0 without a tier
};

}  // namespace core
