#pragma once
// What the end screen and the report say of the match that the orchestrator holds. Texts are plain, not rich.

#include "match/common.h"

namespace core {
struct MatchReport;
struct TiebreakInfo;
}// namespace core

namespace match {

class GameManager;
class MatchSession;

std::string MatchTypeLabel(const MatchSession& match);
std::string PlayerName(const MatchSession& match, Name playerId);
Name OtherPlayer(const GameState& state, Name playerId);
std::string MatchSubtitle(const MatchSession& match);
std::string ForfeitText(const std::string& loser);  // the player himself without a name
// Both kings fell in the turn that led to this state. Without a tie-break nobody won.
std::string TieText(const GameState& end, const std::optional<core::TiebreakInfo>& tiebreak,
                    const std::function<std::string(Name playerId)>& nameOf);
std::string WhyItEnded(GameManager& game);  // empty where the board has shown it
bool IsRatedMatch(const MatchSession& match);
std::string_view LobbyAfter(const MatchSession& match);  // as `HandOffs` calls it; none: the menu is next
std::string WayBackLabel(const MatchSession& match);

// None for a match that ended before its first turn: the recorder still holds the one before it then.
const core::MatchReport* RecordedReport(const MatchSession& match);

}  // namespace match
