/*
 * Declares the pill for one difficulty and the view that clones it from a template. MatchEndView
 * calls Show when it dresses a result and again when the language changes, and reads rewardsShift
 * to move its own cards.
 */
#pragma once
// What a tower-defence level adds to the end screen: the difficulty that it unlocked, or the objective that was missed.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "match/end/match_end_screen_so.h"

namespace match {

struct DifficultyPill : Component {
  // The table of looks in Show is indexed by this order, so both have to change together.
  enum class State { Done, Fresh, Locked };
  Ref<engine::Panel> background;
  Ref<engine::Picture> check;
  Ref<engine::Text> label, note;
  FIELDS(DifficultyPill, background, check, label, note)

  static State StateOf(int difficulty, const TDEnd& level);
  void Show(int difficulty, State state, const ResultTheme& theme);
};

class MatchEndTDView : public Component {
 public:
  Ref<Object> difficultiesRow, pillTemplate, arrowTemplate;
  float rewardsShift = 30;  // down, below the row of difficulties
  Ref<engine::Text> rewardNote;
  // Counted down from the top; 0 or less leaves the note where it was authored.
  float rewardNoteYWithObjective = 944;
  Ref<Object> objectiveRoot, progressRoot;
  Ref<engine::Text> objectiveTitle, progressValue, objectiveText, objectiveHint;
  Ref<engine::Graphic> progressFill;
  Ref<engine::Picture> bossImage;
  Ref<engine::SkeletonGraphic> bossRig;
  Color bossSilhouette{0, 0, 0, 0.92f};
  // The hint's height under a survival objective; with a boss it keeps the authored one.
  float surviveHintY = -162;
  FIELDS(MatchEndTDView, difficultiesRow, pillTemplate, arrowTemplate, rewardsShift, rewardNote,
         rewardNoteYWithObjective, objectiveRoot, progressRoot, objectiveTitle, progressValue, objectiveText,
         objectiveHint, progressFill, bossImage, bossRig, bossSilhouette, surviveHintY)

  void Show(const TDEnd& level, const ResultTheme& theme);
  void Created() override;

 private:
  void BuildDifficulties(const TDEnd& level, const ResultTheme& theme);
  void ShowObjective(const TDEnd& level);
  bool ShowBossRig(Ref<engine::SkeletonAsset> skeleton);

  // Read in Created, before Show moves either text.
  Vec2 _noteHome, _hintHome;
};

}  // namespace match
