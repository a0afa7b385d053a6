/*
 * Asks the player to accept the terms, and for an age where needed, and builds the addresses of
 * the legal pages. Show spawns the window, and each answer changes a member and redraws. Continue
 * finishes at once when offline; otherwise it sends the consent and waits for a reply or a
 * timeout. Finish destroys the window and then runs the caller's callback, while Refuse signs out
 * and loads the connection scene without running it.
 */
#include "menu/sign_in/terms_window.h"

#include "account/cognito_auth_service.h"
#include "base/log.h"
#include "base/storage.h"
#include "engine/app/device.h"
#include "engine/assets/template.h"
#include "net/account/account_channel.h"
#include "net/network_manager.h"
#include "ui/loc/loc.h"
#include "ui/loc/localization_manager.h"
#include "ui/sound/ui_sfx.h"
#include "ui/widgets/scene_transition.h"

namespace menu {
namespace {

using net::NetworkManager, ui::Loc, ui::SoundManager, ui::Sounds;

const char* SlugOf(LegalDoc doc) {
  switch (doc) {
    case LegalDoc::Privacy: return "confidentialite";
    case LegalDoc::Sales: return "cgv";
    case LegalDoc::Notice: return "mentions-legales";
    // LegalDoc::Terms ends up here.
    default: return "cgu";
  }
}

}  // namespace

bool TermsWindow::IsNeeded(int acceptedVersion) {
  // A negative version never opens the window. If the current version were 3, then 0 to 2 would
  // need it, and 3 or -1 would not.
  return acceptedVersion >= 0 && acceptedVersion < LegalLinks::CurrentTermsVersion;
}

void TermsWindow::Show(bool needAge, bool updated, std::function<void()> onAccepted) {
  // While a window is open, a further call does nothing and its callback is not run.
  if (IsOpen()) return;
  auto layout = engine::LoadForDevice<engine::Template>(PrefabPath);
  if (!layout) {
    base::LogError("[Legal] Prefab introuvable : Resources/UI/TermsWindow");
    // Without a layout there is nothing to answer, so the caller goes on at once.
    if (onAccepted) onAccepted();
    return;
  }
  _open = engine::Spawn(layout)->Add<TermsWindow>();
  _open->Init(needAge, updated, std::move(onAccepted));
}

void TermsWindow::Init(bool needAge, bool updated, std::function<void()> onAccepted) {
  _view = &object().GetOrAdd<TermsWindowView>();
  _onAccepted = std::move(onAccepted);
  _needAge = needAge;
  SetText(_view->titleText, base::Upper(updated ? Loc::TOr("legal.terms.title_updated", "Conditions mises à jour")
                                                : Loc::TOr("legal.terms.title", "Avant de jouer")));
  SetText(_view->introText, updated ? Loc::T("legal.terms.intro_updated") : Loc::T("legal.terms.intro"));
  SetActive(_view->ageSection, needAge);
  Wire();
  ShowError("");
  Redraw();
  SoundManager::Sfx(&Sounds::windowOpen);
}

void TermsWindow::Wire() {
  // Wraps a change to an answer: the old error goes away and the window is redrawn after the
  // change, so that it shows the new state.
  auto answers = [this](TermsWindowView::Button button, auto change) {
    WhenClicked(button, *this, [this, change] {
      change();
      ui::UiSfx::Replace(&Sounds::uiClick);
      ShowError("");
      Redraw();
    });
  };
  for (Age age : {Age::Adult, Age::Teen, Age::Child})
    answers(_view->ageButtons[static_cast<int>(age)], [this, age] { _age = age; });
  answers(_view->parentToggle, [this] { _parentOk = !_parentOk; });
  answers(_view->acceptToggle, [this] { _accepted = !_accepted; });
  WhenClicked(_view->termsButton, *this, [] { LegalLinks::Open(LegalDoc::Terms); });
  WhenClicked(_view->privacyButton, *this, [] { LegalLinks::Open(LegalDoc::Privacy); });
  WhenClicked(_view->refuseButton, *this, &TermsWindow::Refuse);
  WhenClicked(_view->continueButton, *this, &TermsWindow::Continue);
  WhileAlive(NetworkManager::Instance().account.OnTermsResult, &TermsWindow::OnTermsResult);
}

void TermsWindow::Redraw() {
  for (int i = 0; auto border : _view->ageBorders) {
    // The index moves on even when a border is not set, so a gap doesn't shift the choice to a
    // neighbour.
    bool isChosen = i++ == static_cast<int>(_age);
    if (border) border->borderColor = isChosen ? _view->choiceSelected : _view->choiceIdle;
  }
  // Only the row is hidden for other ages; the tick in _parentOk is kept and counts again when
  // Teen is chosen once more.
  SetActive(_view->parentRow, _needAge && _age == Age::Teen);
  SetActive(_view->parentCheck, _parentOk);
  SetActive(_view->underAgeText, _needAge && _age == Age::Child);
  SetActive(_view->acceptCheck, _accepted);
  bool isWaiting = _waiting.IsRunning();
  SetInteractable(_view->continueButton, !isWaiting);
  // With an answer missing the button is only dimmed, not disabled, so that a click can say what
  // is missing.
  SetAlpha(_view->continueGroup, !isWaiting && WhatIsMissing().empty() ? 1 : 0.6f);
  SetText(_view->continueLabel, base::Upper(isWaiting ? Loc::TOr("legal.terms.saving", "Enregistrement...")
                                                      : Loc::TOr("legal.terms.continue", "Continuer")));
}

void TermsWindow::ShowError(const std::string& error) {
  SetText(_view->errorText, error);
  SetActive(_view->errorText, !error.empty());
  if (!error.empty()) SoundManager::Sfx(&Sounds::uiError);
}

std::string TermsWindow::WhatIsMissing() const {
  // The order decides which message comes first: with neither an age nor a tick, the age is asked
  // for. When no age is needed, only the tick for the terms counts.
  if (_needAge && _age == Age::Child)
    return Loc::TOr("legal.terms.under_age", "Quenvale est réservé aux joueurs de 13 ans et plus.");
  if (_needAge && _age == Age::Teen && !_parentOk)
    return Loc::TOr("legal.terms.need_parents", "Il faut l'accord de tes parents.");
  if (_needAge && _age == Age::None) return Loc::TOr("legal.terms.need_age", "Indique ton âge.");
  return _accepted ? "" : Loc::TOr("legal.terms.need_accept", "Coche la case pour accepter les conditions.");
}

void TermsWindow::Continue() {
  if (_waiting.IsRunning()) return;
  std::string missing = WhatIsMissing();
  // Called with an empty text as well, which hides an earlier error.
  ShowError(missing);
  if (!missing.empty()) return;
  NetworkManager& network = NetworkManager::Instance();
  if (!network.IsConnected()) return Finish();
  // Started before Redraw, which reads _waiting for the label and the button, and before the
  // request, as OnTermsResult ignores replies while nothing is waiting.
  _waiting = Start(AwaitReply());
  Redraw();
  // The age is left empty when it wasn't asked for. Otherwise only Teen and Adult get this far,
  // since WhatIsMissing has held back Child and None.
  network.account.AcceptTerms(LegalLinks::CurrentTermsVersion, !_needAge ? "" : _age == Age::Teen ? "13-14" : "15+");
}

engine::Sequence TermsWindow::AwaitReply() {
  co_await engine::RealSeconds(ReplyTimeout);
  base::LogWarning("[Legal] Pas de reponse a acceptTerms : on continue, l'accord sera redemande.");
  Finish();
}

void TermsWindow::OnTermsResult(bool success) {
  // Drops a reply that this window is not waiting for.
  if (!_waiting.IsRunning()) return;
  // Stopped first, so that the timeout can't finish the window later and Redraw enables the button
  // again after a failure.
  _waiting.Stop();
  if (success) return Finish();
  ShowError(Loc::TOr("legal.terms.failed", "Impossible d'enregistrer ton accord, réessaie."));
  Redraw();
}

void TermsWindow::Finish() {
  // Taken out before the window is destroyed, because it is a member of it; the exchange also
  // means it runs at most once.
  auto onAccepted = std::exchange(_onAccepted, nullptr);
  engine::Destroy(object());
  if (onAccepted) onAccepted();
}

void TermsWindow::Refuse() {
  account::CognitoAuthService::SignOut();
  NetworkManager::Instance().Disconnect();
  engine::Destroy(object());
  ui::SceneTransition::Load(ConnectionScene);
}

std::string LegalLinks::BaseUrl() {
  // A stored setting can replace the default. It must end with a slash too, since Url adds the
  // page's name directly.
  return base::StoredSettings().Text("Legal.BaseUrl", "https://quenvale.example/legal/");
}

std::string LegalLinks::Url(LegalDoc doc) {
  std::string code(ui::GameLanguageExtensions::Code(ui::LocalizationManager::Language()));
  // French pages carry no language code: Privacy gives confidentialite.html for fr, and
  // confidentialite.en.html for a code of en.
  return BaseUrl() + SlugOf(doc) + (code == "fr" ? "" : "." + code) + ".html";
}

void LegalLinks::Open(LegalDoc doc) { engine::OpenAddress(Url(doc)); }

}  // namespace menu
