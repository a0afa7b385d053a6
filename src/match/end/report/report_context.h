#pragma once
// Whose report it is: what the window shows beside the match itself.

#include "match/end/end_request.h"

namespace core {
struct MatchReport;
}

namespace match {

class MatchSession;

struct ReportPlayer {
  std::string name;
  std::string avatarId, borderId, nameStyleId;
  int level = 0, elo = 0, eloAfter = 0;  // 0: not known
  std::string kingSkin;
};

struct ReportContext {
  Name me, them;  // the first stands at the left, and at the bottom of the board
  GameOverResult outcome = GameOverResult::Draw;  // for the first
  std::string resultText;                         // rich text
  Color resultColor;
  std::optional<Color> tagColor;  // of the first one's outcome, where it isn't that of the text
  std::string matchType;
  std::string ending;             // why it ended, where no turn shows it
  std::function<void()> onLobby;  // after the window has closed by its main button
  std::string lobbyLabel;         // of that button; empty for the usual one
  ReportPlayer mePlayer, themPlayer;
  std::function<ReportContext()> anew;  // the same, in the language that the player has just chosen
};

// Fills in the sides and the kind of the match that has just been played or watched.
void DescribePlayers(ReportContext& context, const MatchSession& match, const core::MatchReport& report, int eloAfter);

}  // namespace match
