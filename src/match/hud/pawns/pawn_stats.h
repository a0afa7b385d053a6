#pragma once
// A pawn's mobility and duel score, coloured by what changes them. Their tooltips do the sum.

#include "engine/text/text.h"
#include "match/common.h"

namespace match {

inline constexpr Color StatColorDefault{1, 1, 1, 1};
inline constexpr Color StatColorBuff{0.2f, 0.8f, 0.2f, 1}, StatColorDebuff{0.9f, 0.2f, 0.2f, 1};
inline constexpr std::string_view InfiniteDuelScore = "∞";

struct Stat {
  std::string value;
  Color color;
  std::string sum;  // a line for each part; only the base where nothing changes it
};
Stat MobilityOf(const Pawn& pawn);
Stat DuelScoreOf(const Pawn& pawn);

struct PawnStats {
  Ref<engine::Text> moveScoreText, duelScoreText;
  FIELDS(PawnStats, moveScoreText, duelScoreText)

  void Show(const Pawn& pawn, bool hasRichTooltips = true) const;
};

}  // namespace match
