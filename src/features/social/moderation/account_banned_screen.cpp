/*
 * Creates, fills and drives the ban dialog. The first Show spawns and wires it; a further one
 * refills the same dialog. A network block hides the sign-out button and starts a countdown that
 * quits the game, unless the player opens the appeal. An appeal goes out through ModerationClient,
 * its result comes back by the AppealResult event, and Frame turns a missing one into a timeout
 * text. The state of the send button follows from _reply and _sent.
 */
#include "features/social/moderation/account_banned_screen.h"

#include "account/cognito_auth_service.h"
#include "base/culture.h"
#include "base/date.h"
#include "engine/app/device.h"
#include "features/social/moderation/moderation_client.h"
#include "net/network_manager.h"
#include "ui/connection/outage.h"
#include "ui/loc/culture_in_use.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"
#include "ui/style/rgb.h"
#include "ui/widgets/scene_transition.h"

namespace features {

using ui::Loc, ui::SoundManager, ui::Sounds;

namespace {

std::string Explanation(bool isNetwork) {
  if (!isNetwork) return Loc::TOr("moderation.banned.explain", "La modération a suspendu ce compte. Motif :");
  return Loc::TOr("moderation.netbanned.explain",
                  "La modération a bloqué l'accès au jeu depuis cette connexion ou cet appareil. Motif :");
}

std::string AnswerText(bool success, std::string_view error) {
  // An appeal already made counts as a success, so this case has to come before the plain one; the
  // caller then sets _sent and the button stays locked.
  if (success && error == "already")
    return Loc::TOr("moderation.appeal.already",
                    "Tu as déjà envoyé une demande aujourd'hui. La modération va la lire.");
  if (success) return Loc::TOr("moderation.appeal.sent", "Demande envoyée. La modération va la relire.");
  if (error == "invalid") return Loc::TOr("moderation.appeal.too_short", "Écris au moins quelques mots.");
  return Loc::TOr("moderation.appeal.failed", "Envoi impossible pour le moment, réessaie plus tard.");
}

}  // namespace

void AccountBannedScreen::Show(const std::string& reason, const std::string& until, const std::string& scope) {
  if (!_open) {
    _open = SpawnDialog<AccountBannedScreen>();
    if (!_open) return;
    _open->object().SurviveScenes();
    _open->Wire();
    engine::Deselect(_open->world());  // a chat beneath would still be written
    SoundManager::Sfx(&Sounds::uiError);
  }
  // Runs on each call, so a ban told twice updates the texts but keeps a running countdown, a
  // half-written appeal and _sent.
  _open->Fill(reason, until, scope == "network");
}

void AccountBannedScreen::Wire() {
  _view = object().GetOrAdd<AccountBannedScreenView>();
  WhenClicked(_view->logoutButton, *this, &AccountBannedScreen::LogOut);
  WhenClicked(_view->quitButton, *this, &engine::Quit);
  WhenClicked(_view->appealButton, *this, &AccountBannedScreen::OpenAppeal);
  WhenClicked(_view->appealSendButton, *this, &AccountBannedScreen::SendAppeal);
  WhenClicked(_view->appealBackButton, *this, [this] {
    ShowAppeal(false);
    SoundManager::Sfx(&Sounds::windowClose);
  });
  WhileAlive(ModerationClient::AppealResult, &AccountBannedScreen::OnAppealResult);
  ShowAppeal(false);
  ShowQuitLabel({});
  RefreshSendLabel();
}

void AccountBannedScreen::Fill(const std::string& reason, const std::string& until, bool isNetwork) {
  SetText(_view->titleText, base::Upper(isNetwork ? Loc::TOr("moderation.netbanned.title", "Accès bloqué")
                                                  : Loc::TOr("moderation.banned.title", "Compte suspendu")));
  SetText(_view->explainText, Explanation(isNetwork));
  SetText(_view->reasonText,
          base::Trim(reason).empty() ? Loc::TOr("moderation.banned.no_reason", "Non précisé.") : reason);
  SetText(_view->untilText, UntilText(until));
  SetActive(_view->logoutButton, !isNetwork);
  // Neither restarts a running countdown nor quits under a player who is writing. Going back from
  // the appeal leaves it stopped until another network Show comes.
  if (isNetwork && !_countdown.IsRunning() && !IsActive(_view->appealPanel)) _countdown = Start(CountDown());
}

std::string AccountBannedScreen::UntilText(const std::string& until) {
  if (until.empty() || until == "permanent") return Loc::TOr("moderation.banned.permanent", "Suspension définitive.");
  auto end = base::ParseDate(until);
  if (!end) return until;
  return Loc::TOr("moderation.banned.until", "Fin de la suspension : {0}.",
                  ui::CultureInUse().DateAndTimeText(base::LocalDate(*end)));
}

// --- leaving ---

void AccountBannedScreen::LogOut() {
  account::CognitoAuthService::SignOut();
  net::NetworkManager::Instance().Disconnect();
  // The dialog survives scene changes, so without this it would still cover the connection scene.
  Destroy(object());
  ui::SceneTransition::Load(ConnectionScene);
}

Sequence AccountBannedScreen::CountDown() {
  double quitAt = engine::Time().realTime + AutoQuitSeconds;
  // Each step waits for a fixed moment counted from quitAt, so late frames do not add up. Started
  // at time 100, quitAt is 130: label 30 stays until 101, label 29 until 102, and label 1 until
  // 130.
  for (int left = static_cast<int>(AutoQuitSeconds); left > 0; --left) {
    ShowQuitLabel(left);
    co_await engine::Until([next = quitAt - left + 1] { return engine::Time().realTime >= next; });
  }
  ShowQuitLabel({});
  engine::Quit();
}

void AccountBannedScreen::ShowQuitLabel(std::optional<int> secondsLeft) {
  std::string quit = base::Upper(Loc::TOr("code.exitmenu.quitter_le_jeu", "Quitter le jeu"));
  SetText(_view->quitLabel, secondsLeft ? base::Format("{0} ({1})", quit, *secondsLeft) : quit);
}

// --- the appeal ---

void AccountBannedScreen::OpenAppeal() {
  ShowAppeal(true);
  _countdown.Stop();
  ShowQuitLabel({});
  // An accepted appeal keeps its confirmation when the panel is reopened, while an old failure
  // text is hidden.
  SetActive(_view->appealStatusText, _sent);
  if (_view->appealMessageField) _view->appealMessageField->Focus();
  SoundManager::Sfx(&Sounds::windowOpen);
}

void AccountBannedScreen::ShowAppeal(bool isShown) {
  SetActive(_view->appealPanel, isShown);
  SetActive(_view->choices, !isShown);
}

void AccountBannedScreen::SendAppeal() {
  if (_reply.IsWaiting() || _sent) return;
  std::string message = SocialUi::Typed(_view->appealMessageField);
  // Counts UTF-16 units: 9 are refused, 10 pass, and a character outside the basic plane, such as
  // most emoji, counts as two.
  if (base::Utf16Length(message) < AppealMinLength) {
    ShowAppealStatus(AnswerText(false, "invalid"), false);
    return SoundManager::Sfx(&Sounds::uiError);
  }
  // Has to begin before the send: without a connection ModerationClient raises the failure inside
  // that call, and OnAppealResult drops a result nobody waits for. The status is cleared before it
  // too, or that failure text would be wiped.
  _reply.Begin(AppealTimeout);
  ShowAppealStatus("", false);
  ModerationClient::SendAppeal(message, SocialUi::Typed(_view->appealContactField));
}

void AccountBannedScreen::Frame() {
  // True once per wait, since it ends the wait; the refresh inside ShowAppealStatus then frees the
  // button for another try.
  if (_reply.TakeTimeout()) ShowAppealStatus(ui::NoAnswer(), false);
}

void AccountBannedScreen::OnAppealResult(bool success, const std::string& error) {
  if (!_reply.End()) return;
  _sent = success;
  ShowAppealStatus(AnswerText(success, error), success);
}

void AccountBannedScreen::ShowAppealStatus(const std::string& text, bool good) {
  SetOrHide(_view->appealStatusText, text);
  SetColor(_view->appealStatusText, ui::Rgb(good ? 0xF0CF7A : 0xFF8A9B));
  RefreshSendLabel();
}

void AccountBannedScreen::RefreshSendLabel() {
  SetInteractable(_view->appealSendButton, !_reply.IsWaiting() && !_sent);
  SetText(_view->appealSendLabel, base::Upper(_sent                ? Loc::TOr("moderation.appeal.done", "Envoyé")
                                              : _reply.IsWaiting() ? Loc::TOr("moderation.appeal.sending", "Envoi...")
                                                                   : Loc::TOr("moderation.appeal.send", "Envoyer")));
}

}  // namespace features
