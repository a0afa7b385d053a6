/*
 * Holds the request, the rewards and the timing of the end screen. Show comes first: it replaces
 * that state and restarts the intro, and the setters then amend what it stored.
 */
#pragma once
// The root of the end screen's template. It dresses the screen for an outcome and leads through the intro; cards,
// level, buttons and the two variants look after themselves. Heights count down from the top; times are real.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "match/end/match_end_screen_so.h"

namespace ui {
class NeonText;
}

namespace match {

class EndButtons;
class LevelBlock;
class MatchEndBackdrop;
class MatchEndKtkView;
class MatchEndTDView;
class RewardCards;

class MatchEndView : public Component {
 public:
  Ref<engine::SkeletonGraphic> resultSkeleton;
  std::string victoryAnimation = "victory_main", defeatAnimation = "defeat_main", drawAnimation = "draw_main";
  Ref<engine::Text> resultText, subtitleText, extraText;
  Ref<ui::NeonText> resultNeon;
  Ref<engine::Graphic> dim, resultGlow;
  float dimAlpha = 0.8f, glowAlpha = 0.45f;
  Ref<RewardCards> rewardsRoot;
  Ref<LevelBlock> levelRoot;
  Ref<Object> questsRoot;
  Ref<engine::Text> questsTitle, questsText;
  Ref<EndButtons> buttons;
  Ref<MatchEndTDView> td;
  Ref<MatchEndKtkView> ktk;
  Ref<MatchEndBackdrop> backdrop;
  Ref<Object> content, bottomRoot;
  std::vector<Ref<Object>> bottomFades;
  // Seconds from the start of the intro. At their defaults the cards take 2 * 0.26 + 0.6 = 1.12
  // seconds to drop, so the level appears while the last one lands.
  float cardsDelay = 0.7f, levelDelay = 1.6f, buttonsDelay = 2, bottomDelay = 2.5f;
  float backdropDelay = 3, backdropFadeSeconds = 1.3f;
  // The crest shrinks from the start scale to the rest scale while it rises from 540 to 394, less
  // the raise for the outcome.
  float crestStartY = 540, crestStartScale = 1.25f, crestRestY = 394, crestRestScale = 1.04f;
  float crestMoveDelay = 2.25f, crestMoveSeconds = 0.75f;
  // How far the bottom part and the resting crest go up for each outcome; ktk takes 0 instead.
  float raiseVictory = 52, raiseDraw = 0, raiseDefeat = 60;
  static std::span<const base::Field> DescribedFields();

  void Show(EndRequest request, const MatchRewards& rewards);
  bool IsIntroDone() const { return !_intro.IsRunning(); }
  void SetRewards(const MatchRewards& rewards);
  // Ignored without a tower-defence level, or if both amounts are below 1.
  void SetTDRewards(int gold, int xp);
  void RefreshButtons();
  void SetLobbyLabel(const std::string& label);
  void SetExtraText(const std::string& text);

  void Created() override;
  void Frame() override;

 private:
  bool IsKtk() const;
  float Raise() const;
  void ShowTitle(Color color);
  void ShowSubtitle();
  void WriteAnew();
  void ApplyTheme(const ResultTheme& theme);
  void ApplyTD(const ResultTheme& theme);
  void ApplyKtk(const ResultTheme& theme);

  Sequence Intro();
  void Pose(float e, float buttonsAt);
  void PoseCrest(float e);
  void FillCards(bool animate);
  void ShowQuests();
  void AnimateLevel(float delay);
  void CatchUpWithRewards();

  EndRequest _req;
  // _onCards is what the cards were last filled with. Where it differs from _rewards,
  // CatchUpWithRewards fills them again.
  MatchRewards _rewards, _onCards;
  // The experience that the level bar was last started with, kept for the same comparison.
  int _xpOnBar = 0;
  std::string _lobbyLabel;  // none: where the match usually leads
  Vec2 _rewardsHome;
  engine::SequenceHandle _intro;
};

}  // namespace match
