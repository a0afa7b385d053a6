#include "features/tournaments/registration.h"

#include "features/tournaments/page/queries.h"
#include "features/tournaments/tournament_password_popup.h"
#include "net/lobby/tournament_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features::tournament_page {

using ui::Loc;

void AskForTournaments() {
  net::NetworkManager::Instance().tournaments.GetTournaments();
}

void AskToRegister(const Summary& tournament) {
  if (tournament.isPrivate && TournamentPasswordPopup::Open(tournament)) return;
  SendRegistration(tournament.tournamentId, true);
}

void AskToUnregister(const std::string& tournamentId) {
  const Summary* listed = Find(tournamentId);
  if (listed && listed->status == "registration" && listed->registered) SendRegistration(tournamentId, false);
}

void SendRegistration(const std::string& tournamentId, bool joins, const std::string& password) {
  net::NetworkManager::Instance().tournaments.SetTournamentRegistration(tournamentId, joins, password);
}

bool IsPasswordError(std::string_view error) {
  return error == "wrongPassword" || error == "passwordRequired" || error.starts_with("tooManyAttempts");
}

std::string RegistrationErrorText(const std::string& error) {
  constexpr std::string_view overlap = "overlap:";
  if (error == "full") return Loc::TOr("tournament.error.full", "Ce tournoi est complet.");
  if (error == "registrationClosed") return Loc::TOr("tournament.error.closed", "Les inscriptions sont fermées.");
  if (error == "registrationNotOpen")
    return Loc::TOr("tournament.error.not_open", "Les inscriptions ne sont pas encore ouvertes.");
  if (error == "wrongPassword") return Loc::TOr("tournament.error.wrong_password", "Mot de passe incorrect.");
  if (error == "passwordRequired") return Loc::TOr("tournament.error.password_required", "Entre le mot de passe.");
  if (error.starts_with(overlap))
    return Loc::TOr("tournament.error.overlap",
                    "Impossible : tu es déjà inscrit à {0}, qui se déroule sur le même créneau.",
                    error.substr(overlap.size()));
  return Loc::TOr("tournament.error.generic", "Action impossible : {0}", error);
}

// An open password window tells of its own failures.
void TellRefusal(const std::string& error, const std::string& tournamentId, bool joins) {
  if (TournamentPasswordPopup::IsOpen() && TournamentPasswordPopup::OpenTournamentId() == tournamentId) return;
  const Summary* listed = Find(tournamentId);
  if (joins && listed && IsPasswordError(error) && TournamentPasswordPopup::Open(*listed)) return;
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.register", "Inscription impossible"), RegistrationErrorText(error));
}

}  // namespace features::tournament_page
