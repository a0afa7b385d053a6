/*
 * Works out how many seats of a stand are taken, without keeping any state. Progression and
 * prestige give a target share, Rand01 shifts it within a band by the game's id, and SeatsToFill
 * turns it into whole seats. The same lobby and id therefore give the same crowd.
 */
#include "match/crowds/arena/arena_crowd.h"

#include <algorithm>
#include <cmath>

#include "base/maths.h"
#include "base/text.h"

namespace match {
namespace {

// Shares of the seats, by prestige: in the first round, and at the final.
constexpr float Floors[] = {0.08f, 0.15f, 0.25f, 0.35f, 0.45f}, Ceilings[] = {0.30f, 0.50f, 0.68f, 0.80f, 0.85f};
constexpr float Band = 0.06f, HardMin = 0.05f, HardMax = 0.85f;
constexpr double MaxSeatShare = 0.9;

float ShareOf(int part, int whole) {
  return std::clamp(static_cast<float>(part) / static_cast<float>(whole), 0.0f, 1.0f);
}

}  // namespace

float ArenaCrowd::Progression(Lobby lobby) {
  if (!lobby) return 0;
  const std::string& stage = lobby->match.stage;
  int round = lobby->match.round;
  if (stage == "final" || stage == "final2") return 1;
  if (stage == "upper") return lobby->upperRounds < 1 ? 1 : ShareOf(round, lobby->upperRounds);
  if (stage == "lower") return lobby->lowerRounds < 1 ? 0.5f : ShareOf(round, lobby->lowerRounds) * 0.9f;
  // Counted from the first round as 0: round 3 of 5 gives 2/4, or 0.5. A single round counts as
  // the last, which also avoids a division by zero.
  if (stage == "swiss") return lobby->swissRounds < 2 ? 1 : ShareOf(round - 1, lobby->swissRounds - 1);
  if (stage == "group") return ShareOf(round, 3) * 0.3f;
  return 0;
}

float ArenaCrowd::FillRatio(Lobby lobby, std::string_view gameId) {
  int index = lobby ? std::clamp(lobby->prestige, 1, 5) - 1 : 1;
  // The power holds the early rounds back: halfway, 0.5 becomes about 0.41, so prestige 3 aims at
  // about 0.42 of the seats.
  float target = base::Lerp(Floors[index], Ceilings[index], std::pow(Progression(lobby), 1.3f));
  // The limits can narrow the band: a target of 0.85 gives 0.79 to 0.85.
  float low = std::clamp(target - Band, HardMin, HardMax), high = std::clamp(target + Band, HardMin, HardMax);
  return base::Lerp(low, high, Rand01(gameId));
}

int ArenaCrowd::SeatsToFill(Lobby lobby, std::string_view gameId, int seatCount) {
  if (seatCount < 1) return 0;
  int wanted = base::Round(FillRatio(lobby, gameId) * static_cast<float>(seatCount));
  // The cap bites in small stands: 3 seats at 0.85 round to 3, but only 2 are filled.
  return std::min(wanted, static_cast<int>(seatCount * MaxSeatShare));
}

// FNV-1a, over whole UTF-16 units as on the other clients.
std::int32_t ArenaCrowd::Seed(std::string_view gameId) {
  std::uint32_t hash = 2166136261u;
  for (char16_t unit : base::Utf16(gameId)) hash = (hash ^ unit) * 16777619u;
  return static_cast<std::int32_t>(hash);
}

float ArenaCrowd::Rand01(std::string_view gameId) {
  return static_cast<float>(static_cast<std::uint32_t>(Seed(gameId)) * 2654435761u % 10000) / 10000;
}

}  // namespace match
