/*
 * Rebuilds a recorded match as a replay session and opens it on the board or as a report. Replay
 * and Report both start with PlayAgain, and both end in a notice to the player if the session
 * cannot be built or the view does not open. For a report, Describe joins three sources: the
 * history entry, the shown player's profile and the session itself.
 */
#include "features/profile/history/past_match_viewer.h"

#include "base/log.h"
#include "match/end/ended_match.h"
#include "match/end/report/match_report_panel.h"
#include "match/orchestration/history/replay_controller.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features {
namespace {

using match::GameOverResult, match::ReplayController, match::ReplaySession, ui::Loc;

// Building the session can throw on a payload that cannot be read. The error is logged and becomes
// a null session, which both callers must check.
ReplayController::Session PlayAgain(const net::ReplayPayload& payload, const std::string& gameId) {
  try {
    return std::make_shared<const ReplaySession>(payload);
  } catch (const std::exception& error) {
    base::LogWarning("[Replay] partie " + gameId + " illisible : " + error.what());
    return nullptr;
  }
}

// Looks at the state the match started from, and gives an empty skin if the player has no king
// there.
std::string KingSkinIn(const ReplaySession& session, base::Name playerId) {
  for (const core::Pawn& pawn : session.StartState().Pawns)
    if (pawn.IsKing && pawn.PlayerId == playerId) return pawn.SkinId.String();
  return {};
}

// The name recorded with the match comes before the one in the profile, which may have changed
// since.
match::ReportPlayer OwnerOf(const net::MatchHistoryEntry& entry, const ShownPlayer& player,
                            const ReplaySession& session) {
  const net::PlayerProfileInfo& profile = net::OrEmpty(player.profile);
  const base::Name* recordedName = session.Report.PlayerNames.Find(entry.UserId);
  bool isRated = PastMatch::IsRated(entry);
  return {.name = recordedName ? recordedName->String() : profile.username,
          .avatarId = player.AvatarId(),
          .borderId = player.BorderId(),
          .nameStyleId = player.NameStyleId(),
          .level = profile.level,
          .elo = isRated ? entry.EloAfter - entry.EloChange : 0,
          .eloAfter = isRated ? entry.EloAfter : 0,
          .kingSkin = KingSkinIn(session, entry.UserId)};
}

GameOverResult OutcomeOf(const net::MatchHistoryEntry& entry) {
  return entry.IsDraw() ? GameOverResult::Draw : entry.Won() ? GameOverResult::Victory : GameOverResult::Defeat;
}

// A forfeit is told before a draw, and any other decided match gets no reason. The names depend on
// who forfeited: the opponent by name, the shown player by username, or an empty name when the
// profile is the user's own.
std::string WhyItEnded(const net::MatchHistoryEntry& entry, const ShownPlayer& player, const ReplaySession& session) {
  const std::string& username = net::OrEmpty(player.profile).username;
  if (entry.IsForfeit() && entry.ForfeiterId == entry.OpponentId) return match::ForfeitText(entry.OpponentName);
  if (entry.IsForfeit()) return match::ForfeitText(player.IsOwn() ? "" : username);
  if (!session.Final().IsDraw) return {};
  return match::TieText(session.Final(), session.Payload.Tiebreak, [&](base::Name playerId) {
    return playerId.Text() == entry.UserId ? username : entry.OpponentName;
  });
}

match::ReportContext Describe(const net::MatchHistoryEntry& entry, const ShownPlayer& player,
                              const OpponentLooks::Worn& opponent, const ReplaySession& session) {
  base::Name them = session.Report.OtherPlayer(entry.UserId).value_or(base::Name());
  return {.me = entry.UserId,
          .them = them,
          .outcome = OutcomeOf(entry),
          .resultText = PastMatch::ResultLabel(entry),
          .resultColor = PastMatch::ResultColor(entry),
          .matchType = PastMatch::ModeLabel(entry, false),
          .ending = WhyItEnded(entry, player, session),
          .lobbyLabel = Loc::TOr("rarity.close", "FERMER"),
          .mePlayer = OwnerOf(entry, player, session),
          .themPlayer = {.name = entry.OpponentName,
                         .avatarId = opponent.avatarId,
                         .borderId = opponent.borderId,
                         .nameStyleId = opponent.nameStyleId,
                         .kingSkin = KingSkinIn(session, them)}};
}

}  // namespace

void PastMatchViewer::Replay(const net::ReplayPayload& payload) const {
  auto session = PlayAgain(payload, entry.GameId);
  if (!session) return TellUnavailable();
  // The entry and the turn count are copied, because the viewer holds its entry by reference and
  // is itself a short-lived local of its caller.
  auto context = [match = entry, turns = session->TurnCount()] {
    return ReplayController::Context(PastMatch::ModeLabel(match, true), PastMatch::EndOf(match), turns);
  };
  // Takes the entry's user and the profile's user separately, along with a function that words the
  // context when it is called.
  if (!ReplayController::Begin(session, entry.UserId, player.userId, context)) TellUnavailable();
}

void PastMatchViewer::Report(const net::ReplayPayload& payload) const {
  auto session = PlayAgain(payload, entry.GameId);
  if (!session) return TellUnavailable();
  // Owns all it needs, including a share of the session, so it can run after the viewer is gone.
  auto describe = [match = entry, player = player, opponent = opponent, session] {
    return Describe(match, player, opponent, *session);
  };
  match::ReportContext context = describe();
  // The same function that made the first description goes along with it, so that the texts can be
  // looked up and built again later.
  context.anew = describe;
  if (!match::MatchReportPanel::Show(session->Report, std::move(context))) TellUnavailable();
}

void PastMatchViewer::TellUnavailable(bool isTooOld) {
  ui::ErrorToast::ShowMessage(
      Loc::TOr("toast.title.replay", "Replay indisponible"),
      isTooOld ? Loc::TOr("replay.unavailable_old",
                          "Le replay et le rapport n'existent que pour les parties jouées depuis le 30 septembre 2026.")
               : Loc::TOr("replay.unavailable", "Replay introuvable pour cette partie."));
}

}  // namespace features
