#pragma once
// Entering a tournament and leaving it again, and what the player is told when that fails.

#include "net/wire/tournament_records.h"

namespace features::tournament_page {

void AskForTournaments();
void AskToRegister(const net::TournamentSummaryInfo& tournament);  // a private one asks for its password first
void AskToUnregister(const std::string& tournamentId);
void SendRegistration(const std::string& tournamentId, bool joins, const std::string& password = {});

bool IsPasswordError(std::string_view error);
std::string RegistrationErrorText(const std::string& error);
void TellRefusal(const std::string& error, const std::string& tournamentId, bool joins);

}  // namespace features::tournament_page
