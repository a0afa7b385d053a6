/*
 * Carries out what the buttons above the chat ask for, on the friend whose chat is open. Inviting
 * and watching take their rules and words from FriendDeeds, and the result is told in the chat
 * pane or in the info box. Removing takes two steps: OnRemoveClicked puts up the confirm box, and
 * its yes button leads to ConfirmRemove.
 */
#include "features/social/friends/friend_actions.h"

#include "features/social/friends/friend_deeds.h"
#include "menu/lobby/pending_lobby_invites.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/loc/loc.h"
#include "ui/sound/ui_sfx.h"

namespace features {

using net::FriendInfo, ui::Loc, ui::Sounds, ui::UiSfx;

namespace {

void ShowInFront(Ref<Object> box) {
  box->SetActive(true);
  box->MoveLast();
}

}  // namespace

FriendActions::FriendActions(FriendsWindowView& view, ChatPane& chat) : _view(view), _chat(chat) {
  auto wire = [this](Ref<Button> button, void (FriendActions::*act)(const FriendInfo&)) {
    WhenClicked(button, _view, [this, act] {
      // The friend is looked up at the click, not when the button is wired, so one handler serves
      // whichever chat is open and does nothing where there is none.
      if (const FriendInfo* one = _chat.Friend()) (this->*act)(*one);
    });
  };
  // The yes button also gets ConfirmRemove below. HideTopBox takes the confirm box first, so an
  // info box that ConfirmRemove puts up stays, whichever of the two runs first.
  for (Ref<Button> button : {view.confirmYesButton, view.confirmNoButton, view.infoOkButton})
    WhenClicked(button, view, [this] { HideTopBox(); });
  wire(view.chatInviteButton, &FriendActions::OnInviteClicked);
  wire(view.chatSpectateButton, &FriendActions::OnSpectateClicked);
  wire(view.chatRemoveButton, &FriendActions::OnRemoveClicked);
  wire(view.confirmYesButton, &FriendActions::ConfirmRemove);
}

void FriendActions::OnInviteClicked(const FriendInfo& one) {
  if (std::string obstacle = FriendDeeds::WhyNotInvite(one); !obstacle.empty()) return ShowInfo(obstacle);
  // Told before the server has answered; OnInviteSent brings the real result.
  Feedback(Loc::T("code.friendspanel.invitation_envoyee"), false);
  UiSfx::Replace(&Sounds::inviteSent);
  menu::PendingLobbyInvites::Add(one.userId, one.username, one.avatarId);
  invitation.SendFromLobbyPage(one.userId);
}

void FriendActions::OnInviteSent(bool success, const std::string& targetUsername) {
  if (!_chat.Friend()) return;
  if (!success) ui::SoundManager::Sfx(&Sounds::uiError);
  Feedback(FriendDeeds::InviteResult(success, targetUsername), !success);
}

void FriendActions::OnSpectateClicked(const FriendInfo& one) {
  FriendDeeds::Outcome outcome = FriendDeeds::Spectate(one);
  Feedback(outcome.text, outcome.isError);
}

void FriendActions::OnSpectateError(const net::Text& reason) { Feedback(FriendDeeds::SpectateRefusal(reason), true); }

void FriendActions::OnRemoveClicked(const FriendInfo& one) {
  // Without the box there is no way to confirm, so nothing is removed.
  if (!_view.confirmRoot) return;
  SocialUi::Avatar(_view.confirmAvatar, one.avatarId);
  SetText(_view.confirmText, Loc::T("code.friendspanel.retirer_0_de_tes_amis", one.username));
  ShowInFront(_view.confirmRoot);
}

void FriendActions::ConfirmRemove(const FriendInfo& one) {
  // Requests are dropped without a connection, so going on would close the chat of somebody who is
  // still a friend.
  if (!menu::IsOnline()) return ShowInfo(Loc::T("code.friendspanel.tu_n_es_pas_connecte_au_serveur"));
  UiSfx::Replace(&Sounds::friendRemoved);
  FriendLists::Remove(one.userId);
  // Comes last because one was handed out by the chat.
  _chat.Close();
}

// --- answers ---

void FriendActions::ShowInfo(const std::string& text) {
  UiSfx::Replace(&Sounds::uiError);
  if (!_view.infoRoot) return Feedback(text, true);
  SetText(_view.infoText, text);
  ShowInFront(_view.infoRoot);
}

bool FriendActions::HideTopBox() {
  // With both boxes up, the first call hides the confirm box and the second the info box.
  Ref<Object> box = IsActive(_view.confirmRoot) ? _view.confirmRoot : _view.infoRoot;
  // Read before the box is hidden, since afterwards it would be false in either case.
  bool wasShown = IsActive(box);
  SetActive(box, false);
  return wasShown;
}

void FriendActions::HideBoxes() {
  SetActive(_view.confirmRoot, false);
  SetActive(_view.infoRoot, false);
}

}  // namespace features
