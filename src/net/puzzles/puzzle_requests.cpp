/*
 * Builds the puzzle requests and hands them to the connection, as a message name with its fields.
 * Nothing is returned or remembered: what comes of a request arrives later through the channel's
 * events. Where a puzzle or campaign id is required as a plain string, an empty one drops the
 * request without an error, so a caller that waits for the event would wait in vain.
 */
#include "core/model/puzzle_data.h"
#include "net/puzzles/puzzle_channel.h"

namespace net {

void PuzzleChannel::SendAbout(std::string_view action, const std::string& puzzleId) {
  if (!puzzleId.empty()) _server.SendMessage(action, {{"puzzleId", puzzleId}});
}

void PuzzleChannel::SendSubmitPuzzle(const core::PuzzleData& puzzle) {
  // The puzzle travels whole under one key. Its id isn't checked, so one without an id is sent as
  // well.
  _server.SendMessage("submitPuzzle", {{"puzzle", puzzle}});
}

void PuzzleChannel::SendGetMyPuzzles(int limit, const Text& cursor, const Text& search) {
  // An absent cursor or search is passed on as it is, and no limit is put on `limit` here.
  _server.SendMessage("getMyPuzzles", {{"limit", limit}, {"cursor", cursor}, {"search", search}});
}

void PuzzleChannel::SendGetPublicPuzzles(const Search& search) {
  _server.SendMessage("getPublicPuzzles", {{"search", search.search},
                                           {"limit", search.limit},
                                           {"cursor", search.cursor},
                                           {"statusFilter", search.statusFilter},
                                           {"maxTurns", search.maxTurns},
                                           {"pawnIds", search.pawnIds},
                                           {"sort", search.sort},
                                           {"hideSolved", search.hideSolved}});
}

void PuzzleChannel::SendPuzzleCompletion(const std::string& puzzleId, int turns,
                                         const List<core::PuzzleSolutionTurnData>& solution) {
  if (puzzleId.empty()) return;
  _server.SendMessage("submitPuzzleCompletion", {{"puzzleId", puzzleId}, {"turns", turns}, {"solution", solution}});
}

void PuzzleChannel::SendPuzzleRating(const std::string& puzzleId, int difficulty, int interest, const Text& comment) {
  if (puzzleId.empty()) return;
  // An empty comment goes through `UnlessEmpty`, so that a rating without words isn't sent with a
  // blank one.
  _server.SendMessage(
      "submitPuzzleRating",
      {{"puzzleId", puzzleId}, {"difficulty", difficulty}, {"interest", interest}, {"comment", UnlessEmpty(comment)}});
}

void PuzzleChannel::SendGetPuzzleNotifications(int limit, const Text& beforeNotifId) {
  _server.SendMessage("getPuzzleNotifications", {{"limit", limit}, {"beforeNotifId", beforeNotifId}});
}

void PuzzleChannel::SendMarkPuzzleNotificationsRead() { _server.SendMessage("markPuzzleNotificationsRead"); }

void PuzzleChannel::GetPuzzleCampaign(const Text& campaignId) {
  // Unlike in `ClaimPuzzleMilestone`, the id may be absent here, and the request is sent all the
  // same.
  _server.SendMessage("getPuzzleCampaign", {{"campaignId", campaignId}});
}

void PuzzleChannel::ClaimPuzzleMilestone(const std::string& campaignId, int stars) {
  // `stars` isn't compared with anything on this side. Whether the claim held is told by `claimed`
  // in the answer.
  if (!campaignId.empty()) _server.SendMessage("claimPuzzleMilestone", {{"campaignId", campaignId}, {"stars", stars}});
}

}  // namespace net
