#pragma once
// A match of two players in a few lines, kept up to date turn by turn by whoever follows it.

#include "base/containers.h"
#include "core/model/turn_result.h"

namespace core {

struct MatchSummaryPawn {
  base::Name Template, PlayerId;
  int Kills = 0, Deaths = 0;
  int Lv2Order = 0, Lv3Order = 0;  // 1: the player's first champion to reach silver, gold
  FIELDS(MatchSummaryPawn, Template, PlayerId, Kills, Deaths, Lv2Order, Lv3Order)
};

struct MatchSummaryMoment {
  int Turn = 0;  // 1 for the first that was recorded
  std::string Kind;
  base::Name Actor, ActorPlayerId;  // a template, or "king"
  base::Name Target, TargetPlayerId;
  int Level = 0;
  FIELDS(MatchSummaryMoment, Turn, Kind, Actor, ActorPlayerId, Target, TargetPlayerId, Level)
};

struct MatchSummaryTally {
  static constexpr std::size_t MaxMoments = 80;

  base::Name PlayerA;                        // the one whose lead is told
  std::vector<float> Momentum;               // at the start, then after each turn
  base::OrderedMap<MatchSummaryPawn> Pawns;  // champions, by pawn id
  std::vector<MatchSummaryMoment> Moments;
  base::OrderedMap<int> Lv2Count, Lv3Count;  // how many champions of a player have reached silver, gold
  FIELDS(MatchSummaryTally, PlayerA, Momentum, Pawns, Moments, Lv2Count, Lv3Count)

  // Matches of more players leave no trace.
  static void RecordTurn(MatchSummaryTally& tally, const GameState& pre, const TurnResult& result);
  static float Round(float v);  // to two decimals, halves to the even neighbour
};

}  // namespace core
