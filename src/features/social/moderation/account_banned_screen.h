#pragma once
// Tells the player that the account is suspended or the device blocked, and takes an appeal. It stays through all
// scenes until the player signs out or the game ends; on a blocked device the game ends by itself.

#include "features/social/moderation/dialogs.h"
#include "features/social/social_ui.h"

namespace features {

struct AccountBannedScreenView : Component {
  Ref<Text> titleText, explainText, reasonText, untilText, quitLabel, appealStatusText, appealSendLabel;
  Ref<Button> logoutButton, quitButton, appealButton, appealBackButton, appealSendButton;
  Ref<Object> choices, appealPanel;  // one of the two is shown
  Ref<InputField> appealMessageField, appealContactField;
  FIELDS(AccountBannedScreenView, titleText, explainText, reasonText, untilText, choices, logoutButton, quitButton,
         quitLabel, appealButton, appealPanel, appealMessageField, appealContactField, appealStatusText,
         appealBackButton, appealSendButton, appealSendLabel)
};

class AccountBannedScreen : public Component {
 public:
  static constexpr std::string_view ResourcePath = "UI/AccountBannedScreen", ConnectionScene = "SceneConnection";
  static constexpr double AutoQuitSeconds = 30, AppealTimeout = 10;
  static constexpr std::size_t AppealMinLength = 10;

  static void Show(const std::string& reason, const std::string& until, const std::string& scope = "account");
  static bool IsOpen() { return static_cast<bool>(_open); }
  static std::string UntilText(const std::string& until);

  void Frame() override;

 private:
  void Wire();
  void Fill(const std::string& reason, const std::string& until, bool isNetwork);
  void LogOut();

  Sequence CountDown();
  void ShowQuitLabel(std::optional<int> secondsLeft);

  void OpenAppeal();
  void ShowAppeal(bool isShown);
  void SendAppeal();
  void OnAppealResult(bool success, const std::string& error);
  void ShowAppealStatus(const std::string& text, bool good);
  void RefreshSendLabel();

  static inline Ref<AccountBannedScreen> _open;
  Ref<AccountBannedScreenView> _view;
  engine::SequenceHandle _countdown;
  ReplyWait _reply;
  bool _sent = false;  // and accepted
};

}  // namespace features
