#pragma once
// Tells of trouble with the connection during an online match: a screen that waits while the player's own is being
// restored, and a strip that counts down while the opponent is away. Anywhere it tells the player that he has signed in
// on another device, and takes him back. One lives through all scenes.

#include <cstdint>

#include "engine/objects/component.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"

namespace net {
class NetworkManager;
}

namespace ui {

struct ReconnectBanner : engine::Component {
  static constexpr std::string_view ResourcePath = "UI/ReconnectBanner";
  static constexpr int ServerGraceSeconds = 90;  // then the server has probably given the match away
  engine::Ref<engine::Object> opponentRoot, selfRoot, elsewhereRoot;
  engine::Ref<engine::Text> opponentText, selfText;
  engine::Ref<engine::Button> signOutButton, playHereButton;
  FIELDS(ReconnectBanner, opponentRoot, selfRoot, elsewhereRoot, opponentText, selfText, signOutButton, playHereButton)

  static void Boot();  // once, when the first scene is there

  void Created() override;
  void Started() override { Subscribe(); }
  void Frame() override;

 private:
  void Subscribe();
  void SceneLoaded();
  void SelfChanged(bool isReconnecting);
  void FollowWatcher();
  void OpponentLeft(const std::string& playerId, std::int64_t deadlineUtc, std::int64_t serverNowUtc);
  void OpponentBack();
  void HideOpponent();
  void PlayHere();
  void ShowElapsed();
  void ShowRemaining();

  static inline engine::Ref<ReconnectBanner> _instance;
  std::int64_t _deadlineUtc = 0;  // Unix milliseconds on the server's clock
  int _shownRemaining = -1, _shownElapsed = -1;  // texts are made once a second
};

}  // namespace ui
