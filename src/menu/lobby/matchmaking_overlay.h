/*
 * Declares the banner and the popup with the two answer buttons. The overlay is the entry: Follow
 * ties it to a session and must come before the banner can show, while ShowPopup, UpdatePopup and
 * HidePopup steer the popup. The popup keeps its own deadline and choice and needs nothing from
 * the overlay once shown.
 */
#pragma once
// "MatchmakingOverlay": the banner of a running search and the popup of a found match, over every scene.

#include "engine/skeleton/skeleton_graphic.h"
#include "menu/common.h"
#include "net/wire/lobby_records.h"
#include "ui/style/rgb.h"

namespace menu {

class MatchmakingSession;

// An answer to the match that was found.
struct AcceptanceButton : Component, engine::HoverHandler {
  Ref<Button> button;
  Ref<engine::SkeletonGraphic> skeleton;
  Ref<Text> label;
  // All of them loop: active while the answer is open, hovered under the pointer, and one of the
  // last two after either button has been chosen.
  std::string activeAnim, hoveredAnim, selectedAnim, inactiveAnim;
  float activeTextAlpha = 1, inactiveTextAlpha = 0.5f;
  FIELDS(AcceptanceButton, button, skeleton, label, activeAnim, hoveredAnim, selectedAnim, inactiveAnim,
         activeTextAlpha, inactiveTextAlpha)

  void Offer();
  void Close(bool wasChosen);
  void PointerEnter(engine::PointerEvent&) override { Hover(hoveredAnim); }
  void PointerExit(engine::PointerEvent&) override { Hover(activeAnim); }

 private:
  void Hover(const std::string& animation);
};

// Asks whether the player wants the match that was found, and refuses for him when the time is up.
class MatchmakingPopupController : public Component {
 public:
  // None means the question is still open; Show sets it back for each match.
  enum class Choice { None, Accepted, Declined };

  Ref<Object> popupRoot, noticeRoot;
  Ref<Group> card;  // all but the emblem
  Ref<engine::SkeletonGraphic> matchFoundFront, matchFoundBack;
  std::string frontStartAnim = "depart_cercle", frontIdleAnim = "idle_cercle", frontEndAnim = "fin_cercle";
  std::string backStartAnim = "depart_wings", backIdleAnim = "idle_wings", backEndAnim = "fin_wings";
  Ref<AcceptanceButton> accept, decline;
  Ref<Text> timerText, titleText, modeText, noticeText;
  Ref<Picture> countdownArc;
  float timerPulseScale = 1.4f, timerPulseDuration = 0.5f;
  Color arcColor = ui::Rgb(0xF2C86A), arcUrgentColor = ui::Rgb(0xFF6B7D), timerUrgentColor = ui::Rgb(0xFFD0D6);
  // Up to this many seconds the number and the arc take their urgent colours. The ticking has its
  // own fixed limit of five.
  std::int32_t urgentSeconds = 5;
  FIELDS(MatchmakingPopupController, popupRoot, card, matchFoundFront, matchFoundBack, frontStartAnim, frontIdleAnim,
         frontEndAnim, backStartAnim, backIdleAnim, backEndAnim, accept, decline, timerText, timerPulseScale,
         timerPulseDuration, titleText, modeText, noticeRoot, noticeText, countdownArc, arcColor, arcUrgentColor,
         timerUrgentColor, urgentSeconds)

  void Show(const net::MatchAcceptanceState& state);
  // Moves only the deadline. The choice stays, and so does the length the arc is measured by: a
  // later deadline can at most fill the arc.
  void UpdateState(const net::MatchAcceptanceState& state) { _deadline = state.deadlineUnixMs; }
  void Hide();
  void OnAcceptClicked() { Choose(Choice::Accepted); }
  void OnDeclineClicked() { Choose(Choice::Declined); }
  // Static, so an answer can be sent without a popup; it neither checks nor records the choice.
  static void Respond(bool accepts);

  void Created() override;
  void Frame() override;

 private:
  void RefreshTexts();
  void Choose(Choice choice);
  void Pulse();
  Sequence Vanish();

  Choice _choice = Choice::None;
  std::optional<std::int64_t> _deadline;  // none: nothing is counted down
  // Both in their own unit: the whole countdown in milliseconds, never zero since the arc divides
  // by it, and the second last written.
  std::int64_t _totalMs = 15'000, _lastTimerSeconds = -1;
  float _timerPulseElapsed = 0;
  base::Vec3 _timerBaseScale{1, 1, 1};
  Color _timerBaseColor;
  // The running Vanish, kept so that Show can stop it.
  engine::SequenceHandle _hiding;
};

class MatchmakingOverlay : public Component {
 public:
  Ref<Object> bannerRoot;
  Ref<Button> bannerButton, bannerCancelButton;
  Ref<Text> bannerModeText, bannerTimerText, bannerSubText;
  Ref<MatchmakingPopupController> popup;
  // Zero or less shows the popup without waiting.
  float popupShowDelaySeconds = 1;
  FIELDS(MatchmakingOverlay, bannerRoot, bannerButton, bannerModeText, bannerTimerText, (bannerSubText, MayMiss),
         bannerCancelButton, popup, popupShowDelaySeconds)

  void Follow(MatchmakingSession& session);
  void ShowPopup(const net::MatchAcceptanceState& state);
  void UpdatePopup(const net::MatchAcceptanceState& state);
  void HidePopup();

  void Frame() override;
  void Late() override;

 private:
  // Quiet suppresses the sound of the banner's appearance, not the appearance itself.
  void RefreshBanner(bool isQuiet);
  Sequence ShowPopupSoon();

  Ref<MatchmakingSession> _session;
  engine::SequenceHandle _pendingPopupShow;
  // What the popup will open with; changes go here only while the delay is running.
  net::MatchAcceptanceState _latestPopupState;
  // Set to -1 whenever the banner appears or goes, so that the clock is written again even at the
  // same second.
  int _lastShownSeconds = -1;
};

// The mode's label with the mark for ranked play, shared by popup and banner.
std::string RankedModeLine(const MatchmakingSession& session);

}  // namespace menu
