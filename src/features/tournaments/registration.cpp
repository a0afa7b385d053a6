/*
 * Sends the player's wish to join or leave a tournament to the server and puts a refusal into
 * words. Requests to join or leave go out through SendRegistration: a public tournament gets there
 * at once, a private one by way of the password window, which calls it when a password is
 * submitted. The answer comes back as the OnRegistration event, which an open window hears for its
 * own tournament, while TellRefusal deals with refusals elsewhere. In the window, a running wait
 * or lock makes Submit do nothing, and Frame ends both as time passes.
 */
#include "features/tournaments/registration.h"

#include <cmath>

#include "features/parts.h"
#include "features/tournaments/page/queries.h"
#include "features/tournaments/tournament_panel.h"
#include "match/tournament/tournament_client.h"
#include "net/lobby/tournament_channel.h"
#include "net/network_manager.h"
#include "ui/connection/outage.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"

namespace features {
namespace {

using base::Upper, ui::Loc, ui::SoundManager, ui::Sounds;

using namespace tournament_page;

constexpr int longestPassword = 64;

}  // namespace

void AskForTournaments() { net::NetworkManager::Instance().tournaments.GetTournaments(); }

void AskToRegister(const Summary& tournament) {
  if (!ui::CheckOnline()) return;
  // When the window can't be spawned, Open gives false and the request goes out with the default
  // empty password.
  if (tournament.isPrivate && TournamentPasswordPopup::Open(tournament)) return;
  SendRegistration(tournament.tournamentId, true);
}

// Sends a request only if the list still holds the tournament at its registration stage with the
// player in it. The online check comes last, so it runs only for a request that could go out.
void AskToUnregister(const std::string& tournamentId) {
  const Summary* listed = Find(tournamentId);
  bool mayLeave = listed && listed->status == "registration" && listed->registered;
  if (mayLeave && ui::CheckOnline()) SendRegistration(tournamentId, false);
}

void SendRegistration(const std::string& tournamentId, bool joins, const std::string& password) {
  net::NetworkManager::Instance().tournaments.SetTournamentRegistration(tournamentId, joins, password);
}

// The last code is matched by its beginning, since it may carry a number of seconds, as in
// "tooManyAttempts:45", which LockFor reads.
bool IsPasswordError(std::string_view error) {
  return error == "wrongPassword" || error == "passwordRequired" || error.starts_with("tooManyAttempts");
}

// Codes are compared whole, except the overlap one: "overlap:Cup" gives a message that names Cup.
// A code not listed here is shown as it stands inside the generic text.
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
  // The window comes back only for a refused password on joining, while the page is open and the
  // list still has the summary that Open needs. If it can't be opened, the toast tells the error
  // instead.
  bool mayAskAgain = joins && listed && IsPasswordError(error) && TournamentPanel::IsOpenNow();
  if (mayAskAgain && TournamentPasswordPopup::Open(*listed)) return;
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.register", "Inscription impossible"), RegistrationErrorText(error));
}

bool TournamentPasswordPopup::Open(const net::TournamentSummaryInfo& tournament) {
  // An earlier window is closed without a sound first, which keeps the rule of one at most.
  Abandon();
  auto* view = engine::Spawn<TournamentPasswordPopupView>(ResourcePath);
  if (!view) {
    base::LogError("[Tournois] Fenêtre introuvable : " + std::string(ResourcePath));
    return false;
  }
  // The component sits on the view's own object, so destroying that object in Close ends both.
  // Nothing sets _open back by hand: IsOpen relies on the Ref testing false once its object is
  // gone.
  _open = view->object().Add<TournamentPasswordPopup>();
  _open->Init(*view, tournament);
  return true;
}

void TournamentPasswordPopup::Init(TournamentPasswordPopupView& view, const net::TournamentSummaryInfo& tournament) {
  _v = view;
  _tournamentId = tournament.tournamentId;
  // Shake swings around this place and returns to it, so it is read while the window is at rest.
  _windowPos = PositionOf(view.window);
  SetText(view.titleText, Upper(Loc::TOr("tournament.private.title", "Tournoi privé")));
  SetText(view.tournamentText, match::DisplayName(tournament));
  SetText(view.explainText,
          Loc::TOr("tournament.private.explain", "Entre le mot de passe donné par l'organisateur pour t'inscrire."));
  SetText(view.cancelLabel, Upper(Loc::TOr("tournament.private.cancel", "Annuler")));
  for (Ref<Button> way : {view.closeButton, view.cancelButton}) WhenClicked(way, *this, [this] { Close(false); });
  WhenClicked(view.submitButton, *this, &TournamentPasswordPopup::Submit);
  WhenClicked(view.revealButton, *this, &TournamentPasswordPopup::ToggleReveal);
  // The first drawing follows from the members' initial values: masked password, no error, button
  // ready.
  ApplyReveal();
  ClearError();
  RefreshSubmit();
  WhileAlive(match::TournamentClient::OnRegistration, &TournamentPasswordPopup::OnRegistration);
  SoundManager::Sfx(&Sounds::windowOpen);
  if (view.passwordField) WireField(*view.passwordField);
}

void TournamentPasswordPopup::WireField(engine::InputField& field) {
  field.limit = longestPassword;
  WhileAlive(field.changed, [this](const std::string&) {
    // Typing wipes the last error, but not during a lock, so the message that tells how long to
    // wait stays readable.
    if (!_waiting && !SecondsLocked()) ClearError();
  });
  WhileAlive(field.submitted, [this](const std::string&) { Submit(); });
  // Repaints on focus without losing the error colour as long as the error text is shown.
  WhileAlive(field.focused, [this] { PaintField(IsActive(_v->errorText)); });
  field.Focus();
}

void TournamentPasswordPopup::Close(bool silent) {
  if (!silent) SoundManager::Sfx(&Sounds::windowClose);
  Destroy(object());
}

// --- asking ---

void TournamentPasswordPopup::Submit() {
  // The field's submit event leads here too and doesn't pass through the disabled button, so the
  // guard is needed here as well.
  if (_waiting || SecondsLocked()) return;
  std::string password(_v->passwordField ? base::Trim(_v->passwordField->text) : "");
  // A password of nothing but blanks is refused here, in the words used for the server's own code,
  // and is not sent.
  if (password.empty()) return ShowError(RegistrationErrorText("passwordRequired"), true);
  // The wait is set up before RefreshSubmit, which reads it for the label, and before the request
  // leaves.
  _waiting = true;
  _waitStarted = engine::Time().realTime;
  ClearError();
  RefreshSubmit();
  SendRegistration(_tournamentId, true, password);
}

void TournamentPasswordPopup::OnRegistration(bool success, const std::string& error, const std::string& tournamentId,
                                             bool joins) {
  // Only the id and the direction are compared, so an answer that comes after ReplyTimeout is
  // still taken.
  if (tournamentId != _tournamentId || !joins) return;
  _waiting = false;
  if (success) return Close(true);
  // LockFor starts the lock as well as giving its message, so this has to come before
  // RefreshSubmit and the focus test, which both read the lock.
  ShowError(error.starts_with("tooManyAttempts") ? LockFor(error) : RegistrationErrorText(error),
            IsPasswordError(error));
  RefreshSubmit();
  if (_v->passwordField && !SecondsLocked()) _v->passwordField->Focus();
}

// "tooManyAttempts:45" locks for 45 s, and the bare code for 30 s. An unreadable number counts as
// 0 and is raised to the minimum of 1, as is a negative one.
std::string TournamentPasswordPopup::LockFor(std::string_view error) {
  std::size_t colon = error.find(':');
  int seconds = std::max(colon == error.npos ? 30 : base::ParseNumber<int>(error.substr(colon + 1)).value_or(0), 1);
  _lockedUntil = engine::Time().realTime + seconds;
  return Loc::TOr("tournament.error.too_many", "Trop d'essais, réessaie dans {0} s.", seconds);
}

// Rounds up, so 0.2 s left still counts as 1 and the lock ends only at 0. The small margin absorbs
// floating-point excess: 30.0000000004 gives 30 and not 31.
int TournamentPasswordPopup::SecondsLocked() const {
  constexpr double rounding = 1e-6;
  return static_cast<int>(std::ceil(std::max(_lockedUntil - engine::Time().realTime - rounding, 0.0)));
}

void TournamentPasswordPopup::Frame() {
  bool isOverdue = _waiting && engine::Time().realTime - _waitStarted > ReplyTimeout;
  if (isOverdue) {
    _waiting = false;
    ShowError(Loc::TOr("tournament.error.no_reply", "Pas de réponse du serveur, réessaie."), false);
  }
  // During a lock the button is redrawn only when the whole second changes: one that shows 3 is
  // redrawn at 2, 1 and 0, the last of which opens it again.
  if (isOverdue || SecondsLocked() != _shownSecondsLocked) RefreshSubmit();
}

// --- showing ---

void TournamentPasswordPopup::ToggleReveal() {
  _revealed = !_revealed;
  ApplyReveal();
}

void TournamentPasswordPopup::ApplyReveal() {
  if (_v->passwordField) _v->passwordField->SetMasked(!_revealed);
  SetActive(_v->revealSlash, !_revealed);
}

// An error outranks focus, and focus outranks the idle colour.
void TournamentPasswordPopup::PaintField(bool error) {
  bool isEdited = _v->passwordField && _v->passwordField->IsFocused();
  if (_v->fieldBorder)
    _v->fieldBorder->borderColor = error ? _v->fieldError : isEdited ? _v->fieldFocus : _v->fieldIdle;
}

void TournamentPasswordPopup::ClearError() {
  SetActive(_v->errorText, false);
  PaintField(false);
}

void TournamentPasswordPopup::ShowError(const std::string& text, bool shake) {
  SetText(_v->errorText, text);
  SetActive(_v->errorText, true);
  PaintField(true);
  // A shake cut short by the next one leaves no offset behind, since both swing around the stored
  // position.
  if (shake) _shaking.Restart(*this, Shake());
  SoundManager::Sfx(&Sounds::uiError);
}

Sequence TournamentPasswordPopup::Shake() {
  constexpr double seconds = 0.35;
  for (double start = engine::Time().realTime, t = 0; t < seconds; t = engine::Time().realTime - start) {
    // The swing reaches up to 14 units and fades evenly over 0.35 s: halfway, at 0.175 s, it
    // reaches at most 7.
    SetPosition(_v->window, _windowPos + Vec2{static_cast<float>(std::sin(60 * t) * 14 * (1 - t / seconds)), 0});
    co_await engine::NextFrame();
  }
  // The last frame can stop off centre, so the exact place is restored.
  SetPosition(_v->window, _windowPos);
}

void TournamentPasswordPopup::RefreshSubmit() {
  // Keeps the number being drawn, which Frame compares with the current one.
  int locked = _shownSecondsLocked = SecondsLocked();
  SetInteractable(_v->submitButton, !locked && !_waiting);
  SetAlpha(_v->submitGroup, !locked && !_waiting ? 1 : 0.6f);
  // Only a lock closes the field; while an answer is awaited it can still be edited.
  SetInteractable(_v->passwordField, !locked);
  SetText(_v->submitLabel, Upper(_waiting ? Loc::TOr("tournament.private.checking", "Vérification...")
                                 : locked ? Loc::TOr("tournament.private.wait", "Attends {0} s", locked)
                                          : Loc::TOr("tournament.register", "S'inscrire")));
}

}  // namespace features
