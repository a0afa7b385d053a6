/*
 * Declares the requests for joining and leaving tournaments, and the window through which a
 * private one is joined. The free functions reach the server and word its refusals. The window is
 * a component on the same object as its view; callers use its static functions, which work on the
 * one open window and cope with there being none.
 */
#pragma once
// Entering a tournament and leaving it again, and what the player is told when that fails.

#include "engine/ui/group.h"
#include "engine/ui/input_field.h"
#include "engine/ui/panel.h"
#include "features/common.h"
#include "net/wire/tournament_records.h"
#include "ui/escape/escape_router.h"
#include "ui/style/rgb.h"

namespace features {

void AskForTournaments();
void AskToRegister(const net::TournamentSummaryInfo& tournament);  // a private one asks for its password first
void AskToUnregister(const std::string& tournamentId);
void SendRegistration(const std::string& tournamentId, bool joins, const std::string& password = {});

bool IsPasswordError(std::string_view error);
std::string RegistrationErrorText(const std::string& error);
// Shows a toast, asks for the password again, or stays silent when the window for that tournament
// is open.
void TellRefusal(const std::string& error, const std::string& tournamentId, bool joins);

// Asks for the password of a private tournament, and registers with it. There is one at most.
struct TournamentPasswordPopupView : ui::ClosableView {
  Ref<Object> window, revealSlash;
  Ref<Button> cancelButton, submitButton, revealButton;
  Ref<Text> titleText, tournamentText, explainText, errorText, cancelLabel, submitLabel;
  Ref<engine::InputField> passwordField;
  Ref<engine::Panel> fieldBorder;
  Ref<Group> submitGroup;
  // Border colours of the password field, chosen by PaintField.
  Color fieldIdle = ui::Rgb(0x37427A), fieldFocus = ui::Rgb(0xF0CF7A), fieldError = ui::Rgb(0xFF5D73);
  FIELDS_AFTER(ClosableView, TournamentPasswordPopupView, window, revealSlash, cancelButton, submitButton, revealButton,
               titleText, tournamentText, explainText, errorText, cancelLabel, submitLabel, passwordField, fieldBorder,
               submitGroup, fieldIdle, fieldFocus, fieldError)
};

class TournamentPasswordPopup : public Component {
 public:
  static constexpr std::string_view ResourcePath = "UI/TournamentPasswordPopup";
  // Seconds without an answer after which Frame gives up the wait and lets the player try again.
  static constexpr double ReplyTimeout = 8;

  static bool Open(const net::TournamentSummaryInfo& tournament);  // false: it has no template
  static bool IsOpen() { return static_cast<bool>(_open); }
  // Empty when no window is open.
  static std::string OpenTournamentId() { return _open ? _open->_tournamentId : ""; }
  // Does nothing without a window. TournamentPanel calls it on closing, so the window doesn't
  // outlast the page.
  static void Abandon() {
    if (_open) _open->Close(true);
  }

  // A silent close leaves out the sound; the object is destroyed either way.
  void Close(bool silent);
  void Submit();
  void ToggleReveal();
  void Frame() override;

 private:
  void Init(TournamentPasswordPopupView& view, const net::TournamentSummaryInfo& tournament);
  void WireField(engine::InputField& field);
  void OnRegistration(bool success, const std::string& error, const std::string& tournamentId, bool joins);
  std::string LockFor(std::string_view error);  // gives the message
  int SecondsLocked() const;
  void ApplyReveal();
  void PaintField(bool error);
  void ClearError();
  void ShowError(const std::string& text, bool shake);
  Sequence Shake();
  void RefreshSubmit();

  static inline Ref<TournamentPasswordPopup> _open;
  Ref<TournamentPasswordPopupView> _v;
  std::string _tournamentId;
  bool _waiting = false, _revealed = false;
  // Both are in seconds of engine::Time().realTime. A _lockedUntil that is already past, such as
  // the initial 0, means no lock.
  double _waitStarted = 0, _lockedUntil = 0;
  // What RefreshSubmit last drew, not the live value, which SecondsLocked works out.
  int _shownSecondsLocked = 0;
  Vec2 _windowPos;
  engine::SequenceHandle _shaking;
};

}  // namespace features
