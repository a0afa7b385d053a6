#pragma once
// The front of the scene "MainMenu": what is shown when the player arrives, and what plain buttons can do.

#include "menu/shell/scene/match_hand_off.h"
#include "menu/shell/scene/outgoing_invites.h"
#include "menu/shell/scene/social_notices.h"

namespace menu {

class MainMenuController : public Component {
 public:
  static constexpr int stepOrder = -10;  // behind the navigator, before the features

  Ref<MenuStatus> status;
  Ref<LobbyFollower> lobbies;
  Ref<OutgoingInvites> invites;
  Ref<SocialNotices> notices;
  Ref<MatchHandOff> handOff;
  Ref<Object> mainMenuPanel;  // gone during a draft
  Ref<Text> welcomeText;      // reads no tags
  std::vector<Ref<Button>> onlineButtons;
  FIELDS(MainMenuController, status, lobbies, invites, notices, handOff, mainMenuPanel, welcomeText,
         (onlineButtons, MayMiss))
  OPERATIONS(MainMenuController, OnSoloClicked, OnPuzzleClicked, OnTDSoloClicked, OnMatchmakingClicked, OnRidozClicked,
             OnFriendsButtonClicked, OnFriendInviteClicked, ShowRanking, OnLogoutClicked)

  static MainMenuController* Instance() { return _instance.Get(); }
  static inline base::Event<> OnEnteredIntoDraft;  // no lobby may open by itself then

  MenuState State() const { return status->State(); }
  void SetState(MenuState state) { status->SetState(state); }
  void OpenInviteForLobby(std::optional<Vec2> anchor = {}) {
    if (invites) invites->OpenInviteForLobby(anchor);
  }
  void CloseInvitePanel() {
    if (invites) invites->CloseInvitePanel();
  }

  void OnSoloClicked();
  void OnPuzzleClicked();
  void OnTDSoloClicked();
  void OnMatchmakingClicked();
  void OnRidozClicked();
  void OnFriendsButtonClicked();
  void OnFriendInviteClicked() {
    if (invites) invites->OnFriendInviteClicked();
  }
  void ShowRanking();
  void OnLogoutClicked();

  void Created() override;
  void Started() override;
  void Frame() override;

 private:
  void Listen();
  void Greet();
  void RejoinLobby();
  void ReturnFromMatch();

  static inline Ref<MainMenuController> _instance;
};

}  // namespace menu
