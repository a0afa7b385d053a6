#pragma once
// From the start to the main menu: sign-in, connection, version, profile, a game that still runs, the terms. Each step
// begins with the event that ends the one before.

#include "engine/objects/task.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "menu/sign_in/older/auth_panel.h"
#include "menu/sign_in/older/username_panel.h"

namespace menu {

class LoginFlowPanel;

class ConnectionController : public engine::Component {
 public:
  static constexpr double ResumeWaitSeconds = 1.5, ResumeWaitWithRememberedGameSeconds = 5;
  static constexpr double StepSeconds = 15;  // a server that is silent for longer counts as away
  static constexpr double KnockSeconds = 5;  // then it is asked anew, again and again

  engine::Ref<AuthPanel> authPanel;  // the sign-in panel is put beside it; these two stand in when there is none
  engine::Ref<UsernamePanel> usernamePanel;
  engine::Ref<engine::Object> updateRequiredPanel;
  engine::Ref<engine::Text> statusText, updateRequiredText;
  engine::Ref<engine::Button> quitButton;
  engine::Ref<engine::Button> offlineButton;  // a match against the computer needs nobody
  engine::Ref<engine::Object> keyringNote;    // says that the sign-in won't outlive this run
  FIELDS(ConnectionController, authPanel, usernamePanel, updateRequiredPanel, statusText, updateRequiredText,
         quitButton, offlineButton, keyringNote)

  void Created() override;
  void Started() override;

 private:
  void OnAuthenticated();
  void AskForPlayer();
  void OnVersionCheckResult(bool compatible, const std::string& minVersion);
  void OnProfileResult(const net::Text& username, bool hasProfile);
  void OnGuestSetupResult(bool success, const net::Text& username);
  void GoToGameOrMainMenu();
  engine::Sequence ResumeTimeout(double seconds);
  void OnGameResume(bool found);
  void GoToMainMenu();

  void SetStatus(const std::string& message);
  void AwaitServer(const std::string& status);
  void AwaitPlayer();
  engine::Sequence LosePatience();
  void ShowTrouble();
  engine::Sequence KnockAgain();
  engine::Task<> Knock();
  engine::Task<> Retry();
  void ShowUpdateRequired(const std::string& minVersion);
  void AskForPseudo();
  void PlayOffline();
  engine::Task<> TellOfKeyring();

  engine::Ref<LoginFlowPanel> _flow;
  engine::SequenceHandle _waitingForServer, _waitingForResume, _knocking;
  bool _wasInGame = false;  // when the program ended
};

}  // namespace menu
