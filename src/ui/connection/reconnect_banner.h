#pragma once
// Tells of trouble with the connection during an online match: a screen that waits while the player's own is being
// restored, and a strip that counts down while the opponent is away. One lives through all scenes.

#include <cstdint>

#include "engine/objects/component.h"
#include "engine/text/text.h"

namespace net {
class NetworkManager;
}

namespace ui {

struct ReconnectBanner : engine::Component {
  static constexpr std::string_view ResourcePath = "UI/ReconnectBanner";
  static constexpr int ServerGraceSeconds = 90;  // then the server has probably given the match away
  engine::Ref<engine::Object> opponentRoot, selfRoot;
  engine::Ref<engine::Text> opponentText, selfText;
  FIELDS(ReconnectBanner, opponentRoot, selfRoot, opponentText, selfText)

  static void Boot();  // once, when the first scene is there

  void Created() override;
  void Started() override { Subscribe(); }
  void Frame() override;

 private:
  void Subscribe();
  void SceneLoaded();
  void SelfChanged(bool isReconnecting);
  void OpponentLeft(const std::string& playerId, std::int64_t deadlineUtc, std::int64_t serverNowUtc);
  void OpponentBack();
  void HideOpponent();
  void ShowElapsed();
  void ShowRemaining();

  static inline engine::Ref<ReconnectBanner> _instance;
  std::int64_t _deadlineUtc = 0;                 // Unix milliseconds on the server's clock
  std::int64_t _serverOffsetMs = 0;              // to be added to the local time
  int _shownRemaining = -1, _shownElapsed = -1;  // texts are made once a second
};

}  // namespace ui
