#pragma once
// What follows from the records of tournaments: texts in the player's language, and who is on which side.

#include "net/wire/tournament_records.h"

namespace match {

using net::CasterActionsInfo, net::TournamentDetailInfo, net::TournamentFinishedInfo, net::TournamentLobbyInfo;
using net::TournamentLobbyPlayerInfo, net::TournamentMatchInfo, net::TournamentMatchResultInfo;
using net::TournamentSummaryInfo;

std::string DisplayName(const TournamentSummaryInfo& summary);
std::string DisplayName(const TournamentLobbyInfo& lobby);
std::string DisplayName(const TournamentMatchResultInfo& result);
std::string DisplayName(const TournamentFinishedInfo& finished);
std::string DisplayDescription(const TournamentSummaryInfo& summary);
std::optional<std::string> HighlightText(const TournamentSummaryInfo& summary);
bool RegistrationPending(const TournamentSummaryInfo& summary);  // it has not opened yet

std::string Pseudo(const TournamentDetailInfo& detail, const std::string& userId);

// Who is not the first player counts as the second.
const TournamentLobbyPlayerInfo& Me(const TournamentLobbyInfo& lobby, const std::string& userId);
const TournamentLobbyPlayerInfo& Opponent(const TournamentLobbyInfo& lobby, const std::string& userId);
int MyScore(const TournamentLobbyInfo& lobby, const std::string& userId);
int OpponentScore(const TournamentLobbyInfo& lobby, const std::string& userId);
std::string StageLabel(const TournamentLobbyInfo& lobby);

bool SeriesContinues(const TournamentMatchResultInfo& result);
int MyScore(const TournamentMatchResultInfo& result);
int OpponentScore(const TournamentMatchResultInfo& result);

TournamentLobbyInfo LobbyFromDetail(const TournamentDetailInfo& detail, const TournamentMatchInfo& match,
                                    const std::string& userId);

}  // namespace match
