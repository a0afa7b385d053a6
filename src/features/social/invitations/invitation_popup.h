#pragma once
// Asks whether the player joins somebody's lobby. It tells only its caller, and waits as long as it takes.

#include "content/device/layouts.h"
#include "features/common.h"
#include "features/social/social_screen.h"
#include "net/wire/lobby_records.h"
#include "ui/widgets/lasting.h"

namespace features {

struct InvitationPopupView : Component {
  Ref<Picture> avatar;
  Ref<Text> messageText, modeText;
  Ref<Button> declineButton, acceptButton;
  FIELDS(InvitationPopupView, avatar, messageText, modeText, declineButton, acceptButton)
};

class InvitationPopup : public ui::Lasting<InvitationPopup> {
 public:
  static constexpr std::string_view ObjectName = "InvitationPopup";
  using Callback = std::function<void(bool joins)>;

  static content::Layouts Look() {
    return content::Layouts::Of(&SocialScreenSO::invitationPopupPrefab, &SocialScreenSO::invitationPopupPrefabMobile);
  }
  static bool IsOpen() { return HasInstance() && IsActive(Instance()._view); }
  static bool TryShow(const net::LobbyInviteInfo* info, const std::string& fallbackUsername, Callback answer);
  static void Hide();  // without an answer

  void Created() override;

 private:
  void Show(const net::LobbyInviteInfo& info, const std::string& fallbackUsername, Callback answer);
  void Answer(bool accept);

  Ref<InvitationPopupView> _view;
  std::int32_t _order = 0;  // of its canvas, as authored
  Callback _answer;
};

}  // namespace features
