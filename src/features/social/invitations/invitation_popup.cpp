/*
 * Shows one invitation at a time and hands the player's choice to whoever asked. TryShow() stores
 * the callback and fills the view, a button calls Answer(), and that hides the popup before it
 * calls back.
 */
#include "features/social/invitations/invitation_popup.h"

#include "engine/ui/canvas.h"
#include "features/social/social_ui.h"
#include "ui/escape/escape_router.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/phone/on_screen_keyboard.h"
#include "ui/settings/settings_panel.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using ui::Loc, ui::Sounds;

bool InvitationPopup::TryShow(const net::LobbyInviteInfo* info, const std::string& fallbackUsername, Callback answer) {
  if (!Look()) return false;
  // An empty record has no sender's name, so the fallback fills the message.
  Instance().Show(info ? *info : net::LobbyInviteInfo{}, fallbackUsername, std::move(answer));
  return true;
}

void InvitationPopup::Hide() {
  if (HasInstance()) SetActive(Instance()._view, false);
}

void InvitationPopup::Created() {
  _view = SpawnView<InvitationPopupView>(Look().ForDevice());
  _order = engine::CanvasOf(*_view)->order;
  WhenClicked(_view->acceptButton, *this, [this] { Answer(true); });
  WhenClicked(_view->declineButton, *this, [this] { Answer(false); });
}

void InvitationPopup::Show(const net::LobbyInviteInfo& info, const std::string& fallbackUsername, Callback answer) {
  // A second invitation takes the place of the first, whose callback is dropped uncalled.
  _answer = std::move(answer);
  SocialUi::Avatar(_view->avatar, info.fromAvatarId);
  std::string name = net::IsEmpty(info.fromUsername) ? fallbackUsername : *info.fromUsername;
  // The lambda runs again when the language changes, so it holds copies: the references end with
  // this call.
  ui::KeepTranslated(*_view, [view = _view, name, info] {
    SetText(view->messageText, Loc::TOr("social.invite.message", "{0} t'invite à jouer", name));
    SetOrHide(view->modeText, SocialUi::ModeLine(info.gameMode, info.turnDurationSeconds, info.noTurnLimit));
  });
  // It waits below a purchase or a form, whose button lies where its own would appear, but not below the settings.
  const engine::Canvas* settings = engine::CanvasOf(world().Find<ui::SettingsPanel>());
  // Settings at order 50 put it at 51; without them the authored order comes back, as an earlier
  // call may have raised it.
  engine::CanvasOf(*_view)->order = settings ? settings->order + 1 : _order;
  ui::SoundManager::Sfx(&Sounds::inviteReceived);
  SetActive(_view, true);
  if (ui::EscapeRouter::LeavesKeysTo(_view->object())) ui::OnScreenKeyboard::Close();
}

void InvitationPopup::Answer(bool accept) {
  ui::UiSfx::Replace(accept ? &Sounds::inviteAccepted : &Sounds::inviteDeclined);
  SetActive(_view, false);
  // The callback is taken out first, so that it may show the next invitation without wiping that
  // one's answer.
  if (Callback answer = std::exchange(_answer, nullptr)) answer(accept);
}

}  // namespace features
