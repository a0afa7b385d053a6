/*
 * Writes the countdowns, status chips and match states that several parts of the page share. A
 * label handed to Add shows its time at once, and Tick writes it again from the same deadline, so
 * the time left comes from the server clock and not from counting ticks. WriteMatchStatus sends a
 * lobby through Add and writes other states once.
 */
#include "features/tournaments/page/drawing.h"

#include "net/lobby/tournament_channel.h"
#include "net/network_manager.h"
#include "ui/connection/outage.h"

namespace features::tournament_page {

// A translation with broken braces still shows the time.
void Countdowns::Countdown::Write() const {
  std::string left = TournamentClient::FormatCountdown(deadline - TournamentClient::ServerNowMs());
  SetText(label, base::Replace(format, "{0}", left));
}

void Countdowns::Add(Ref<Text> label, std::int64_t deadline, std::string format) {
  _all.push_back({label, deadline, std::move(format)});
  _all.back().Write();
}

void Countdowns::WatchOpening(std::int64_t at) {
  // Keeps the earliest moment, with 0 for none: 500, then 300, then 400 leaves 300, and 0 or less
  // is ignored.
  if (at >= 1 && (_openingAt == 0 || at < _openingAt)) _openingAt = at;
}

void Countdowns::Tick() const {
  for (const Countdown& countdown : _all) countdown.Write();
}

void PaintStatus(const Summary& tournament, Ref<TournamentStatusView> status) {
  if (!status) return;
  auto paint = [&](const std::string& label, std::uint32_t chip, std::uint32_t ink) {
    Write(status->label, Upper(label), Rgb(ink));
    SetColor(status->chip, Rgb(chip));
  };
  SetActive(status->dot, tournament.status == "running");
  // The pending check stands before the one for registration, because a tournament in that status
  // can still be waiting for its opening.
  if (tournament.status == "running") paint(Loc::TOr("tournament.live", "En direct"), 0x4A1526, 0xFF8A9B);
  else if (match::RegistrationPending(tournament))
    paint(Loc::TOr("tournament.status.announced", "Annoncé"), 0x26336E, 0xCFD6FF);
  else if (tournament.status == "registration")
    paint(Loc::TOr("tournament.status.registration", "Inscriptions ouvertes"), 0x3A2C0C, 0xF4D98C);
  else if (tournament.status == "cancelled") paint(Loc::TOr("tournament.cancelled", "Annulé"), 0x2A2F4A, 0xB9C3EE);
  else paint(Loc::TOr("tournament.finished", "Terminé"), 0x2A2F4A, 0xB9C3EE);
}

void WriteMatchStatus(const Drawing& page, Ref<Text> label, const Match& match) {
  // The text of a lobby holds a {0}, which stays visible unless a countdown fills it.
  if (match.status == "lobby") page.countdowns.Add(label, match.lobbyDeadline, StatusText(match));
  else SetText(label, StatusText(match));
}

void Spectate(const std::string& gameId) {
  if (ui::CheckOnline()) net::NetworkManager::Instance().tournaments.SpectateTournamentGame(gameId);
}

}  // namespace features::tournament_page
