#pragma once
// The two looks of the alert that a match is ready. Each is large at first, and small once the player has said "later".

#include "engine/skeleton/skeleton_graphic.h"
#include "features/common.h"
#include "net/wire/tournament_records.h"
#include "ui/style/rgb.h"

namespace features {

struct MatchAlert {
  const net::TournamentLobbyInfo& lobby;
  bool isLarge;
  std::int64_t leftMs, totalMs;
  std::string opponent, countdown;
  bool isBesideResult;  // over the end screen of another match
  bool IsUrgent() const { return leftMs < 60'000; }
};

struct MatchAlertView : Component {
  base::Event<> OnGo, OnLater;
  virtual void Show(const MatchAlert& alert) = 0;
  virtual void Hide() = 0;
};

class TournamentMatchPopupView : public MatchAlertView {
 public:
  static constexpr std::string_view ResourcePath = "UI/TournamentMatchPopup";
  Ref<Object> popupRoot, noticeRoot, tabRoot, tabRect;
  Ref<engine::SkeletonGraphic> wings, ring;
  Ref<Text> kickerText, titleText, stageText, myName, oppName, myRole, oppRole, versusText, forfeitText, timerText;
  Ref<Text> noticeText, laterLabel, goLabel, tabTitle, tabSub, tabTimer, tabGoLabel;
  Ref<Picture> forfeitBar;
  Ref<Graphic> tabGlow;
  Ref<Button> laterButton, goButton, tabGoButton;
  Color timerColor = ui::Rgb(0xFFD36B), urgentColor = ui::Rgb(0xFF6B7D);
  Color glowColor = ui::Rgb(0xF2C86A).WithAlpha(0.6f), urgentGlowColor = ui::Rgb(0xFF5A6E, 230);
  Vec2 besideResult, inMatch;
  std::string wingsStart = "depart_wings", wingsIdle = "idle_wings", ringStart = "depart_cercle",
              ringIdle = "idle_cercle";
  FIELDS(TournamentMatchPopupView, popupRoot, noticeRoot, tabRoot, tabRect, wings, ring, kickerText, titleText,
         stageText, myName, oppName, myRole, oppRole, versusText, forfeitText, timerText, noticeText, laterLabel,
         goLabel, tabTitle, tabSub, tabTimer, tabGoLabel, forfeitBar, tabGlow, laterButton, goButton, tabGoButton,
         timerColor, urgentColor, glowColor, urgentGlowColor, besideResult, inMatch, wingsStart, wingsIdle, ringStart,
         ringIdle)

  void Show(const MatchAlert& alert) override;
  void Hide() override;
  void PlayIntro();
  void Created() override;
  void Frame() override;  // the tab pulses

 private:
  void FillTab(const MatchAlert& alert);
  void FillPopup(const MatchAlert& alert);
  void FillNotice();
  bool _tabUrgent = false;
};

// Where the other one is missing.
struct PlainMatchAlertView : MatchAlertView {
  static constexpr std::string_view ResourcePath = "tournaments/plain_alert";
  Ref<Object> banner, pill;
  Ref<Text> bannerTitle, bannerText, pillText;
  Ref<Button> bannerGo, bannerLater, pillGo;
  FIELDS(PlainMatchAlertView, banner, pill, bannerTitle, bannerText, pillText, bannerGo, bannerLater, pillGo)

  void Show(const MatchAlert& alert) override;
  void Hide() override;
  void Created() override;
};

}  // namespace features
