#pragma once
// "MatchmakingOverlay": the banner of a running search and the popup of a found match, over every scene.

#include "menu/lobby/matchmaking_popup_controller.h"

namespace menu {

class MatchmakingSession;

class MatchmakingOverlay : public Component {
 public:
  Ref<Object> bannerRoot;
  Ref<Button> bannerButton, bannerCancelButton;
  Ref<Text> bannerModeText, bannerTimerText, bannerSubText;
  Ref<MatchmakingPopupController> popup;
  float popupShowDelaySeconds = 1;
  FIELDS(MatchmakingOverlay, bannerRoot, bannerButton, bannerModeText, bannerTimerText, (bannerSubText, MayMiss),
         bannerCancelButton, popup, popupShowDelaySeconds)

  static Object* VisibleBanner();

  void Follow(MatchmakingSession& session);
  void ShowPopup(const net::MatchAcceptanceState& state);
  void UpdatePopup(const net::MatchAcceptanceState& state);
  void HidePopup();

  void Frame() override;
  void Late() override;

 private:
  void RefreshBanner(bool isQuiet);
  Sequence ShowPopupSoon();

  static inline Ref<MatchmakingOverlay> _current;
  Ref<MatchmakingSession> _session;
  engine::SequenceHandle _pendingPopupShow;
  net::MatchAcceptanceState _latestPopupState;
  int _lastShownSeconds = -1;
};

std::string RankedModeLine(const MatchmakingSession& session);

}  // namespace menu
