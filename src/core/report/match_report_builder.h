#pragma once
// Makes a report of a match as it is played: `Start` with its first state, then `Record` each turn.

#include "core/model/turn_events.h"
#include "core/model/turn_result.h"
#include "core/report/match_report.h"

namespace core {

class MatchReportBuilder {
 public:
  MatchReport Report;

  void Start(const GameState& initial);
  // Throws std::invalid_argument for events that name no pawn where there has to be one.
  void Record(const TurnResult& result);

  static MatchTurnSnapshot Snapshot(const GameState& s);
  static std::string_view TemplateFromId(base::Name pawnId, base::Name playerId);
  static std::string_view TemplateOf(const Pawn& p) { return TemplateFromId(p.Id, p.PlayerId); }
  // Whether a template is this champion's. The number that tells apart pawns of one line-up doesn't matter.
  static bool IsTemplateOf(std::string_view pawnTemplate, std::string_view championId);
  static std::vector<DuelParticipant> Participants(const DuelEvent& duel);  // also of one that only names two pawns
};

}  // namespace core
