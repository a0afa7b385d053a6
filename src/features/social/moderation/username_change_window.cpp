/*
 * Drives the change of name along two paths. Typing runs OnTyped, which applies the local rules
 * and, after a pause, has CheckSoon ask the server whether the name is free; OnCheckResult shows
 * the answer. Submit applies the rules again, sends the name and waits for OnUsernameResult or for
 * the timeout polled in Frame. Both paths report through ShowError, which also updates the border
 * and the button, and which compares the error with the hint, so the hint is written first.
 */
#include "features/social/moderation/username_change_window.h"

#include "account/cognito_auth_service.h"
#include "core/rules/username_validator.h"
#include "engine/text/rich_text.h"
#include "net/account/account_channel.h"
#include "net/network_manager.h"
#include "ui/connection/outage.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"
#include "ui/sound/sound_manager.h"

namespace features {

using net::NetworkManager, ui::Loc, ui::SoundManager, ui::Sounds;

namespace {

// Both bounds are allowed lengths, counted in UTF-16 units.
constexpr std::size_t shortest = 3, longest = 15;

// The name must not be empty, because front and back are read at once. "a_b" passes, while "_ab"
// and "ab-" fail at their ends. Accented letters fail as well, since only ASCII ranges are
// accepted.
bool HasAllowedCharacters(std::string_view name) {
  auto isPlain = [](char c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9'); };
  return isPlain(name.front()) && isPlain(name.back()) &&
         std::ranges::all_of(name, [&](char c) { return isPlain(c) || c == '_' || c == '-'; });
}

std::string Rules() {
  return Loc::TOr("moderation.rename.rules", "{0} à {1} caractères : lettres, chiffres, - et _.", shortest, longest);
}

std::string TakenText() { return Loc::TOr("moderation.rename.taken", "Ce pseudo est déjà pris."); }

}  // namespace

// The first problem found is the one returned, and the order matters: the length test keeps an
// empty name away from HasAllowedCharacters. So "-a" is called too short, and "-ab" is refused for
// its characters. Whatever the validator refuses after that is called reserved.
std::string UsernameChangeWindow::LocalProblem(std::string_view name) {
  std::size_t length = base::Utf16Length(name);
  if (length < shortest) return Loc::TOr("moderation.rename.too_short", "Au moins {0} caractères.", shortest);
  if (length > longest) return Loc::TOr("moderation.rename.too_long", "{0} caractères au plus.", longest);
  if (!HasAllowedCharacters(name))
    return Loc::TOr("moderation.rename.bad_chars",
                    "Lettres, chiffres, - et _ seulement, et pas de - ni de _ au début ou à la fin.");
  if (!core::UsernameValidator::Validate(name)) return Loc::TOr("moderation.rename.reserved", "Ce pseudo est réservé.");
  return "";
}

void UsernameChangeWindow::Open() {
  Destroy(_open);
  _open = SpawnDialog<UsernameChangeWindow>();
  if (_open) _open->Init();
}

void UsernameChangeWindow::Init() {
  using Self = UsernameChangeWindow;
  _view = object().GetOrAdd<UsernameChangeWindowView>();
  _current = account::CognitoAuthService::Username();
  SetText(_view->currentText, Loc::TOr("moderation.rename.current", "Pseudo actuel : {0}", _current));
  for (Ref<Button> button : {_view->closeButton, _view->cancelButton}) WhenClicked(button, *this, &Self::Close);
  WhenClicked(_view->submitButton, *this, &Self::Submit);
  if (Ref<InputField> field = _view->nameField) {
    // Filled before the listeners are attached, so that the current name isn't taken for something
    // typed.
    field->text = _current;
    field->limit = longest;
    WhileAlive(field->changed, [this](const std::string&) { OnTyped(); });
    WhileAlive(field->submitted, [this](const std::string&) { Submit(); });
    field->Focus();
  }
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(network.account.OnCheckUsernameResult, &Self::OnCheckResult);
  WhileAlive(network.account.OnUsernameResult, &Self::OnUsernameResult);
  Write(_view->hintText, Rules(), _view->hintColor);
  ShowError("");
  SoundManager::Sfx(&Sounds::windowOpen);
}

void UsernameChangeWindow::Frame() {
  if (_reply.TakeTimeout()) ShowError(ui::NoAnswer());
  // The focus is polled, as no event here tells of it; without this call the border would change
  // only with the error.
  PaintField();
}

// --- typing ---

void UsernameChangeWindow::OnTyped() {
  std::string name = Typed(), problem = LocalProblem(name);
  // Each change stops the check that was pending and starts the delay again, so "bob1" typed
  // quickly asks the server once. A name that breaks a local rule, or that is the current one, is
  // not asked about.
  _pendingCheck.Stop();
  if (problem.empty() && name != _current) _pendingCheck = Start(CheckSoon());
  Write(_view->hintText, problem.empty() ? Rules() : problem, _view->hintColor);
  // With "ab" the hint alone says that the name is too short. With "ab-" the hint and the error
  // get the same text, and ShowError then hides the hint.
  ShowError(base::Utf16Length(name) < shortest ? "" : problem);  // a name that is being begun is no mistake
}

Sequence UsernameChangeWindow::CheckSoon() {
  co_await engine::RealSeconds(CheckDelay);
  NetworkManager::Instance().account.CheckUsername(Typed());
}

void UsernameChangeWindow::OnCheckResult(const net::Text& username, bool available) {
  // The answer may be about an earlier text, as the player can type on while it travels. Only one
  // that matches the field as it is now counts.
  if (username != Typed()) return;
  if (!available) return ShowError(TakenText());
  Write(_view->hintText, Loc::TOr("moderation.rename.available", "{0} est disponible.", *username),
        _view->availableColor);
}

// --- changing ---

void UsernameChangeWindow::Submit() {
  if (_reply.IsWaiting()) return;
  // Keeping the same name is treated as a cancel: nothing is sent.
  if (Typed() == _current) return Close();
  if (_view->nameField) _view->nameField->Focus();  // for another name
  std::string problem = LocalProblem(Typed());
  // The wait begins only for a name without a problem, and before ShowError, whose RefreshSubmit
  // reads it to lock the button.
  if (problem.empty()) _reply.Begin(ReplyTimeout);
  ShowError(problem);
  if (!problem.empty()) return SoundManager::Sfx(&Sounds::uiError);
  NetworkManager::Instance().account.SetUsername(Typed());
}

void UsernameChangeWindow::OnUsernameResult(bool success, const net::Text& username, const net::Text& error) {
  // Ignored unless a reply is awaited, so a result that comes after the timeout changes nothing
  // here.
  if (!_reply.End()) return;
  if (!success) {
    // The reason for a refusal is found by searching the error text: one that contains "pris"
    // shows the taken message. Any other, an absent error included, shows the general one.
    bool isTaken = net::OrEmpty(error).find("pris") != std::string::npos;
    return ShowError(isTaken ? TakenText() : Loc::TOr("moderation.rename.failed", "Ce pseudo n'est pas accepté."));
  }
  Destroy(object());
  // Escaped because the toast's text may be read as rich text, where a name could pass for markup.
  std::string name = engine::EscapeRich(net::OrEmpty(username));
  ui::ErrorToast::ShowMessage(Loc::TOr("moderation.rename.done.title", "PSEUDO CHANGÉ"),
                              Loc::TOr("moderation.rename.done", "Tu t'appelles maintenant {0}.", name), false);
}

void UsernameChangeWindow::Close() {
  SoundManager::Sfx(&Sounds::windowClose);
  Destroy(object());
}

// --- what is seen ---

void UsernameChangeWindow::ShowError(const std::string& text) {
  _hasError = !text.empty();
  SetOrHide(_view->errorText, text);
  // An empty error brings the hint back, since the hint always has a text by then.
  if (_view->hintText) SetActive(_view->hintText, _view->hintText->text != text);  // said once is enough
  PaintField();
  RefreshSubmit();
}

void UsernameChangeWindow::RefreshSubmit() {
  bool isWaiting = _reply.IsWaiting();
  // A name that is too short shows no error, so _hasError alone isn't enough and the rules are
  // tested again. Not being ready only dims the button; a click still reaches Submit, which names
  // the problem or closes the window.
  bool isReady = !isWaiting && !_hasError && Typed() != _current && LocalProblem(Typed()).empty();
  SetInteractable(_view->submitButton, !isWaiting);
  SetAlpha(_view->submitGroup, isReady ? 1 : notReadyAlpha);
  SetText(_view->submitLabel, base::Upper(isWaiting ? Loc::TOr("moderation.rename.saving", "Enregistrement...")
                                                    : Loc::TOr("moderation.rename.submit", "Valider")));
}

void UsernameChangeWindow::PaintField() {
  if (!_view->fieldBorder) return;
  bool isFocused = _view->nameField && _view->nameField->IsFocused();
  // An error wins over the focus, so a focused field with a bad name keeps the error colour.
  _view->fieldBorder->borderColor = _hasError ? _view->fieldError : isFocused ? _view->fieldFocus : _view->fieldIdle;
}

}  // namespace features
