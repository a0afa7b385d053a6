/*
 * Keeps the state that the sign-in actions share: the status line, the busy flag, the buttons and
 * the wait for the game server. An action calls Begin, which sets the flag and switches the
 * buttons off; End undoes both and reports an error if there is one. Apart from that it wires the
 * password fields, so that the eye button masks or reveals the text and the rule pictures follow
 * what is typed.
 */
#include "menu/sign_in/flow/login_form.h"

#include "engine/assets/theme.h"
#include "engine/graphics/sprite.h"
#include "menu/sign_in/forms/checks.h"
#include "menu/sign_in/forms/fields.h"
#include "menu/sign_in/login_flow_panel.h"
#include "ui/motion/motion_effects.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using engine::Inactive, ui::SoundManager, ui::Sounds;

void LoginForm::Wire() {
  SetStatus("");
  WirePassword(view().loginPassword, view().loginShowPassword);
  WirePassword(view().registerPassword, view().registerShowPassword);
  WirePassword(view().upgradePassword, view().upgradeShowPassword);
  WireRules(view().registerPassword, view().registerRules, Page::Register);
  WireRules(view().upgradePassword, view().upgradeRules, Page::Upgrade);
}

// --- the status line ---

void LoginForm::SetStatus(const std::string& message) {
  SetText(view().statusText, message);
  SetColor(view().statusText, engine::ThemeColor("info"));
}

void LoginForm::SetError(const std::string& message) {
  SetText(view().statusText, message);
  SetColor(view().statusText, engine::ThemeColor("alert"));
}

// True when there is an objection, so callers can leave at once with the reason already on the
// status line.
bool LoginForm::Objects(const Objection& objection) {
  if (objection) SetError(*objection);
  return objection.has_value();
}

void LoginForm::Fail(const std::string& message) {
  SetError(message);
  SoundManager::Sfx(&Sounds::loginError);
}

// --- what is under way ---

void LoginForm::Begin(const std::string& progress) {
  _busy = true;
  SetButtons(false);
  SetStatus(progress);
}

bool LoginForm::End(const account::Failure& error) {
  // Stopped here so that the timer of a finished request cannot end a later one.
  _patience.Stop();
  // Cleared before SetButtons, because RefreshCodeValidate reads it and would keep the validate
  // button off.
  _busy = false;
  SetButtons(true);
  if (error) Fail(TranslateError(*error));
  return !error;
}

void LoginForm::AwaitServer(std::function<void()> silent) { _patience.Restart(*this, GiveUpLater(std::move(silent))); }

engine::Sequence LoginForm::GiveUpLater(std::function<void()> silent) {
  co_await engine::RealSeconds(ServerSeconds);
  End();
  silent();
}

void LoginForm::SignedIn() {
  SetStatus("");
  SoundManager::Sfx(&Sounds::loginSuccess);
  flow().panel.OnAuthenticated.Raise();
}

void LoginForm::SetButtons(bool on) {
  for (auto button : {view().loginButton, view().registerButton, view().codeValidateButton, view().forgotSendButton,
                      view().resetButton, view().pseudoButton, view().upgradeButton})
    SetInteractable(button, on);
  // The loop has switched the validate button on like the others; this sets it back unless the
  // code is whole.
  if (on) RefreshCodeValidate();
}

void LoginForm::RefreshCodeValidate() {
  if (!view().codeValidateButton) return;
  bool on = !_busy && IsWholeCode(Trimmed(view().codeInput));
  engine::Object& button = view().codeValidateButton->object();
  view().codeValidateButton->isInteractable = on;
  SetAlpha(Ref(button.Get<engine::Group>()), on ? 1 : 0.45f);
  if (auto* chevrons = button.InChildren<ui::UiChevrons>(Inactive::Include)) chevrons->SetEnabled(on);
  SetActive(button.InChildren<ui::UiShine>(Inactive::Include), on);
}

// --- passwords ---

void LoginForm::WirePassword(Ref<engine::InputField> field, Ref<engine::Button> eye) {
  WhenClicked(eye, *this, [field, eye] {
    if (!field) return;
    field->SetMasked(!field->isPassword);
    // isPassword is read again after the change, so the icon matches the new state: the plain eye
    // while the text is masked.
    SetSprite(eye->object().InChildren<engine::Picture>(),
              engine::Load<engine::Sprite>(field->isPassword ? "icons/eye" : "icons/eye_off"));
  });
}

void LoginForm::WireRules(Ref<engine::InputField> field, const LoginFlowView::Rules& rules, Page page) {
  // rules is held by reference, so it must live as long as this component; those passed by Wire
  // belong to the view.
  if (field) WhileAlive(field->changed, [this, &rules](const std::string& password) { PaintRules(rules, password); });
  // Entering the page paints the rules for what the field already holds, without waiting for a
  // change.
  WhileAlive(pages().entered, [this, &rules, field, page](Page entered) {
    if (entered == page) PaintRules(rules, Typed(field));
  });
}

void LoginForm::PaintRules(const LoginFlowView::Rules& rules, std::string_view password) const {
  constexpr base::Color metInk{0.02f, 0.13f, 0.20f, 1}, unmetInk{0.43f, 0.46f, 0.66f, 1};
  auto isMet = PasswordRulesMet(password);
  for (std::size_t i = 0; i < rules.size(); ++i) {
    if (!rules[i]) continue;
    rules[i]->sprite = isMet[i] ? view().ruleOn : view().ruleOff;
    SetColor(rules[i]->object().InChildren<engine::Text>(Inactive::Include), isMet[i] ? metInk : unmetInk);
  }
}

}  // namespace menu
