/*
 * Dresses the tower-defence part of the end screen from a TDEnd: a row of difficulty pills, a
 * reward note and the objective, the last either a survival bar or a boss. Show may run again for
 * the same result, as after a change of language, so it rebuilds the row and works out each moved
 * position from the homes that Created kept. The boss is drawn as a posed skeleton where one can
 * be loaded and as a flat sprite otherwise.
 */
#include "match/end/screen/match_end_td_view.h"

#include "content/device/art.h"
#include "content/tower_defence/td_course_so.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "match/end/screen/outcome_tint.h"
#include "match/end/screen/parts.h"

namespace match {
namespace {

constexpr int DifficultyCount = 4;

// The last one that faces the viewer, else the first. Not those of invisible pawns, which fade.
std::string IdleAnimationOf(const engine::SkeletonData& skeleton) {
  std::string chosen;
  for (const engine::Animation& animation : skeleton.animations) {
    std::string name = base::Lower(animation.name);
    auto says = [&](std::string_view word) { return name.find(word) != std::string::npos; };
    // Names are compared in lower case, but the original spelling is returned. Given Idle_East,
    // Idle_South and Idle_North, the first fills the empty choice, the second replaces it and the
    // third changes nothing. Without an idle the result is empty.
    if (says("idle") && !name.ends_with("_inv") && (says("south") || chosen.empty())) chosen = animation.name;
  }
  return chosen;
}

void FitIntoParent(engine::SkeletonGraphic& figure) {
  base::Rect bounds = figure.PoseBounds();
  // A pose without extent would divide by zero or blow the figure up.
  if (bounds.width <= 1 || bounds.height <= 1) return;
  Vec2 room = figure.object().Parent()->transform().Size();
  // The smaller ratio keeps the whole pose inside: 200 by 400 in a room of 300 by 300 gives 0.75.
  // The offset below is scaled likewise, since the centre of the pose moves with the scale.
  float scale = std::min(room.x / bounds.width, room.y / bounds.height);
  engine::SetScale(figure, scale);
  engine::SetPosition(figure, -bounds.Center() * scale);
}

}  // namespace

DifficultyPill::State DifficultyPill::StateOf(int difficulty, const TDEnd& level) {
  // After difficulty 1 with a maxBefore of 0, the pills 0 and 1 are Done, 2 is Fresh and 3 is
  // Locked.
  if (difficulty == level.difficulty + 1 && level.maxBefore < level.difficulty) return State::Fresh;
  return difficulty > std::max(level.maxBefore, level.difficulty) ? State::Locked : State::Done;
}

void DifficultyPill::Show(int difficulty, State state, const ResultTheme& theme) {
  // In the order of State, which indexes it below: Done, Fresh, Locked.
  const struct {
    Color label, background, border;
  } looks[] = {{theme.light, theme.dark, theme.accent},
               {Color(), theme.dark.WithAlpha(0.6f), theme.accent.WithAlpha(0.75f)},
               {Soft(theme.light).WithAlpha(0.35f), theme.dark.WithAlpha(0), theme.light.WithAlpha(0.18f)}};
  const auto& look = looks[static_cast<std::size_t>(state)];
  SetActive(check, state == State::Done);
  SetActive(note, state == State::Fresh);
  SetText(label, base::Upper(content::LocalizedDifficulty(static_cast<content::TDDifficulty>(difficulty))));
  SetColor(label, look.label);
  if (!background) return;
  // The alpha travels in body while color stays opaque, so a Locked pill has a body of 0 and still
  // a faint border.
  background->color = look.background.WithAlpha(1);
  background->body = look.background.a;
  background->borderColor = look.border;
}

void MatchEndTDView::Created() {
  _noteHome = PositionOf(rewardNote);
  _hintHome = PositionOf(objectiveHint);
}

void MatchEndTDView::Show(const TDEnd& level, const ResultTheme& theme) {
  OutcomeTint::Dress(object(), theme);
  if (difficultiesRow) difficultiesRow->ClearChildren();
  SetActive(difficultiesRow, level.showDifficulties);
  if (level.showDifficulties) BuildDifficulties(level, theme);

  // A configured height of 0 or less leaves the note at home. Otherwise it counts down from the
  // top, hence the minus.
  bool isNoteMoved = level.showObjective && rewardNoteYWithObjective > 0;
  SetPosition(rewardNote, {_noteHome.x, isNoteMoved ? -rewardNoteYWithObjective : _noteHome.y});
  ShowLine(rewardNote, level.rewardNote);

  SetActive(objectiveRoot, level.showObjective);
  if (level.showObjective) ShowObjective(level);
}

void MatchEndTDView::BuildDifficulties(const TDEnd& level, const ResultTheme& theme) {
  for (int difficulty = 0; difficulty < DifficultyCount; ++difficulty) {
    DifficultyPill::State state = DifficultyPill::StateOf(difficulty, level);
    // The arrow is added before its pill, so that it leads from the difficulty just played to the
    // new one.
    if (state == DifficultyPill::State::Fresh) ShownCopy(arrowTemplate, difficultiesRow);
    if (Ref<Object> pill = ShownCopy(pillTemplate, difficultiesRow))
      pill->GetOrAdd<DifficultyPill>().Show(difficulty, state, theme);
  }
}

void MatchEndTDView::ShowObjective(const TDEnd& level) {
  bool isBoss = level.bossObjective;
  ShowLine(objectiveTitle, level.objectiveTitle);
  SetActive(progressRoot, !isBoss);
  // 7 of 20 reads "7 / 20" and fills 0.35 of the bar. A target of 0 reads as 1 in the text and
  // leaves the bar empty instead of dividing by it.
  SetText(progressValue, base::Format("{0} / {1}", std::max(level.survived, 0), std::max(level.target, 1)));
  SetBar(progressFill, level.target > 0 ? static_cast<float>(level.survived) / static_cast<float>(level.target) : 0);

  // The rig is tried first and only its failure brings in the sprite, so the two never show
  // together.
  bool isAnimated = isBoss && ShowBossRig(content::Load(level.bossSkeleton));
  SetActive(bossRig, isAnimated);
  ShowSprite(bossImage, isBoss && !isAnimated ? content::Load(level.bossSprite) : nullptr);

  SetPosition(objectiveHint, {_hintHome.x, isBoss ? _hintHome.y : surviveHintY});
  ShowLine(objectiveText, isBoss ? level.objectiveText : "");
  ShowLine(objectiveHint, level.objectiveHint);
}

bool MatchEndTDView::ShowBossRig(Ref<engine::SkeletonAsset> skeleton) {
  if (!bossRig || !skeleton || !skeleton->Data()) return false;
  SetActive(bossRig, true);
  SetSkeletonData(bossRig, skeleton, IdleAnimationOf(*skeleton->Data()));
  // Puts the new animation's pose on the skeleton without letting time pass. FitIntoParent
  // measures that pose and has to come after.
  bossRig->Advance(0);
  bossRig->color = bossSilhouette;
  FitIntoParent(*bossRig);
  return true;
}

}  // namespace match
