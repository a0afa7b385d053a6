/*
 * Runs the report dialog from its opening to the server's answer. Open replaces a window that
 * already stands, Init wires the widgets and the result event, and Submit sends the picked reason
 * and begins a wait for the reply. That wait ends in OnReportResult, or in the timeout that Frame
 * polls. ShowError redraws the error line and the submit button from the wait and the reason, so
 * it has to run after either of them changes.
 */
#include "features/social/moderation/report_window.h"

#include "net/network_manager.h"
#include "net/social/moderation_channel.h"
#include "ui/connection/outage.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"

namespace features {

using net::NetworkManager, ui::Loc, ui::SoundManager, ui::Sounds;

namespace {

constexpr int longestPreview = 220, longestNote = 200;

// Only "not_found" has a text of its own, since trying again is no use there; any other code gets
// the text that asks for another try.
std::string FailureText(std::string_view error) {
  if (error == "not_found") return Loc::TOr("moderation.report.not_found", "Cet élément n'existe plus.");
  return Loc::TOr("moderation.report.failed", "Le signalement n'est pas parti, réessaie.");
}

}  // namespace

// A target that can't be reported leaves a window that is already open as it was. Otherwise the
// old one goes first, along with a note not yet sent.
void ReportWindow::Open(const ReportTarget& target) {
  if (!target.IsReportable()) return;
  Destroy(_open);
  _open = SpawnDialog<ReportWindow>();
  if (_open) _open->Init(target);
}

void ReportWindow::Init(const ReportTarget& target) {
  _view = object().GetOrAdd<ReportWindowView>();
  _target = target;
  // An error on display is cleared rather than translated, because the window keeps no code to
  // translate it from. ShowError is still needed here, as it also writes the label of the submit
  // button.
  ui::KeepTranslated(*this, [this] {
    WriteSubject();
    ShowError("");
  });
  // The smaller of the two sizes bounds the loop, so a view with more or fewer buttons than there
  // are reasons never gives an index outside Reasons. The index is captured by value because the
  // loop is over when a click comes.
  for (std::size_t i = 0; i < std::min(_view->reasonButtons.size(), Reasons.size()); ++i)
    WhenClicked(_view->reasonButtons[i], *this, [this, i] { PickReason(i); });
  if (_view->noteField) _view->noteField->limit = longestNote;
  for (Ref<Button> button : {_view->closeButton, _view->cancelButton}) WhenClicked(button, *this, &ReportWindow::Close);
  WhenClicked(_view->submitButton, *this, &ReportWindow::Submit);
  WhileAlive(NetworkManager::Instance().moderation.OnReportResult, &ReportWindow::OnReportResult);
  PickReason(std::nullopt);
  SoundManager::Sfx(&Sounds::windowOpen);
}

void ReportWindow::WriteSubject() {
  SetText(_view->subjectText, SubjectText());
  // For a player the preview is the name, which the subject line already gives. A preview of
  // nothing but blanks is hidden too.
  bool hasPreview = _target.Kind != "player" && !base::Trim(_target.Preview).empty();
  SetOrHide(_view->previewText,
            hasPreview ? Loc::TOr("text.quoted", "« {0} »", Shorten(_target.Preview, longestPreview)) : "");
}

// The order of the arguments differs: {0} is the puzzle for a puzzle, but the author for a
// comment. A kind that is none of the three tested reads as a comment.
std::string ReportWindow::SubjectText() const {
  const std::string &kind = _target.Kind, &name = _target.TargetName, &puzzle = _target.PuzzleName;
  if (kind == "chat") return Loc::TOr("moderation.report.subject.chat", "Message de {0}", name);
  if (kind == "player") return Loc::TOr("moderation.report.subject.player", "Le joueur {0}", name);
  if (kind == "puzzle") return Loc::TOr("moderation.report.subject.puzzle", "Le puzzle « {0} » de {1}", puzzle, name);
  return Loc::TOr("moderation.report.subject.comment", "Commentaire de {0} sur « {1} »", name, puzzle);
}

// Lengths are in UTF-16 units, and one is kept for the ellipsis: with a max of 220, a text of 220
// stays whole, while one of 300 is cut to at most 219 and "…". The max must be 1 or more, as max -
// 1 is unsigned and would wrap at 0.
std::string ReportWindow::Shorten(std::string_view text, std::size_t max) {
  return base::Utf16Length(text) <= max ? std::string(text) : std::string(base::CutToUtf16(text, max - 1)) + "…";
}

void ReportWindow::PickReason(std::optional<std::size_t> index) {
  _reason = index;
  // The index moves on with each comparison. An empty _reason equals no index, so every border is
  // then idle; with _reason at 1 only the second border lights up.
  for (std::size_t i = 0; Ref<engine::Panel> border : _view->reasonBorders) {
    bool isChosen = _reason == i++;
    SetBorder(border, isChosen ? _view->reasonOn : _view->reasonIdle);
  }
  ShowError("");
}

// Whatever changes the error line changes the button below it.
void ReportWindow::ShowError(const std::string& text) {
  SetOrHide(_view->errorText, text);
  // Only a pending reply disables the button. A missing reason merely dims it, so that a click
  // still reaches Submit and the player is told to pick one.
  bool isWaiting = _reply.IsWaiting();
  SetInteractable(_view->submitButton, !isWaiting);
  SetAlpha(_view->submitGroup, isWaiting || !_reason ? notReadyAlpha : 1);
  SetText(_view->submitLabel, base::Upper(isWaiting ? Loc::TOr("moderation.report.sending", "Envoi...")
                                                    : Loc::TOr("moderation.report.submit", "Signaler")));
}

void ReportWindow::Submit() {
  if (_reply.IsWaiting()) return;
  if (!_reason) {
    ShowError(Loc::TOr("moderation.report.pick_reason", "Choisis un motif."));
    return SoundManager::Sfx(&Sounds::uiError);
  }
  // The wait begins before ShowError, which reads it to disable the button and to write the
  // "sending" label.
  _reply.Begin(ReplyTimeout);
  ShowError("");
  // What is sent is the code from Reasons, such as "cheat" for index 2, and not a translated
  // label.
  NetworkManager::Instance().moderation.SendReport({_target.Kind, Reasons[*_reason], SocialUi::Typed(_view->noteField),
                                                    _target.TargetUserId, _target.PuzzleId, _target.MessageId});
}

void ReportWindow::Frame() {
  if (_reply.TakeTimeout()) ShowError(ui::NoAnswer());
}

void ReportWindow::OnReportResult(bool success, const std::string& error) {
  // A result that comes when no reply is awaited is dropped, for instance one that arrives after
  // the timeout was shown.
  if (!_reply.End()) return;
  if (!success) return ShowError(FailureText(error));
  // From here on only parameters and locals are used, since the window is on its way out.
  Destroy(object());
  // "already" comes with success: a repeated report closes the window like a new one, with other
  // thanks.
  std::string thanks =
      error == "already" ? Loc::TOr("moderation.report.already", "Tu l'avais déjà signalé, la modération va regarder.")
                         : Loc::TOr("moderation.report.sent", "Merci, la modération va regarder.");
  ui::ErrorToast::ShowMessage(Loc::TOr("moderation.report.sent.title", "SIGNALEMENT ENVOYÉ"), thanks, false);
}

void ReportWindow::Close() {
  SoundManager::Sfx(&Sounds::windowClose);
  Destroy(object());
}

}  // namespace features
