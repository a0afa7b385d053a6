/*
 * Draws the course window from a CourseChoice and reports clicks as events that carry an index.
 * ShowCourse redoes the title, the progress, the tabs and the level rows, then hands over to
 * ShowLevel, which refreshes what depends on the chosen level and tier. Lists are refilled by
 * dropping the old copies and copying a pattern again. The view keeps no choice of its own, so
 * whoever listens to the events must call it again with the new one. The last functions fit the
 * scrolling rewards above the Play button.
 */
#include "features/tower_defence/td_course_view.h"

#include "base/maths.h"
#include "base/text.h"
#include "content/device/art.h"
#include "content/pawns/pawn_so.h"
#include "engine/ui/layout_group.h"
#include "features/tower_defence/courses.h"
#include "ui/loc/loc.h"
#include "ui/phone/mobile_scroll_column.h"
#include "ui/style/ui_text_size.h"

namespace features {

using base::Upper, ui::Loc;

// A list's pattern is its first child. False where either is missing.
static bool Empty(Part list, Part pattern) {
  // Clearing from index 1 spares the pattern and removes the copies of the last fill. The result
  // tells whether the list can be filled, not whether it had been empty.
  if (list) list->ClearChildren(1);
  return list && pattern;
}

// Tier buttons and reward rows are fixed parts of the window, so their clicks are hooked once
// here. Tabs and level rows are copies and get theirs each time they are made.
void TDCourseView::Created() {
  // The capture takes the count as it is when the handler is made, so the buttons raise 0, 1, 2
  // and so on. A reference to tier would outlive the loop.
  for (int tier = 0; auto view : tierButtons)
    WhenClicked(view->button, *this, [this, own = tier++] { tierClicked.Raise(own); });
  for (int tier = 0; auto row : rewardRows)
    WhenClicked(row->claimButton, *this, [this, own = tier++] { claimClicked.Raise(own); });
}

// --- the course ---

void TDCourseView::ShowCourse(std::span<const TDCourseSO* const> offered, const CourseChoice& choice,
                              const CourseRewards& rewards) {
  SetText(titleText, Upper(Loc::TOr("tdcourse.title", "L'ÉPREUVE DES RERAZE")));
  ShowProgress(choice);
  ShowTabs(offered, choice.course);
  ShowLevelRows(choice, rewards);
  ShowLevel(choice, rewards);
}

// Sums over the whole course, not just the chosen level: two levels of 4 and 3 tiers, with 4 and 1
// cleared, show 5 / 7.
void TDCourseView::ShowProgress(const CourseChoice& choice) {
  int cleared = 0, all = 0;
  for (int i = 0; i < choice.LevelCount(); ++i) {
    LevelProgress level(choice.course, i);
    cleared += level.ClearedTiers();
    all += level.Tiers();
  }
  SetText(progressText, Loc::TOr("tdcourse.progress", "PALIERS {0} / {1}", cleared, all));
}

void TDCourseView::ShowTabs(std::span<const TDCourseSO* const> offered, const TDCourseSO& current) {
  if (!Empty(courseTabsRow, courseTabTemplate)) return;
  for (int i = 0; const TDCourseSO* course : offered) {
    Text& tab = *ShowCopy(courseTabTemplate, courseTabsRow);
    tab.text = Upper(course->LocalizedName());
    // Compared by address, so the choice must refer to the very object that is in the offered
    // list, not to an equal copy.
    tab.color = course == &current ? courseTabActiveColor : courseTabInactiveColor;
    ui::UiTextSize::Set(tab, course == &current ? courseTabActiveSize : courseTabInactiveSize);
    WhenClicked(tab.object().Get<Button>(), tab, [this, own = i++] { courseClicked.Raise(own); });
  }
}

void TDCourseView::ShowLevelRows(const CourseChoice& choice, const CourseRewards& rewards) {
  // A missing list or pattern skips the rows; the rest of the window still gets filled.
  if (!Empty(levelList, levelRowTemplate)) return;
  for (int i = 0; i < choice.LevelCount(); ++i) {
    TDLevelRowView& row = *ShowCopy(levelRowTemplate, levelList);
    row.Bind(choice, i, rewards, tierColors);
    WhenClicked(row.button, row, [this, i] { levelClicked.Raise(i); });
  }
}

// --- the level ---

void TDCourseView::ShowLevel(const CourseChoice& choice, const CourseRewards& rewards) {
  const TDLevelSO& level = choice.Level().level;
  ShowGoal(level);
  ShowPreview(choice);
  ShowTeam(level);
  // The position in the vector is the tier number, so the order of the buttons matters.
  for (int tier = 0; tier < std::ssize(tierButtons); ++tier) tierButtons[tier]->Bind(choice, tier, TierColor(tier));
  ShowMaluses(level, choice.tier);
  for (int tier = 0; tier < std::ssize(rewardRows); ++tier)
    rewardRows[tier]->Bind(choice, tier, TierColor(tier), rewards);
  ShowPlay(choice);
}

void TDCourseView::ShowGoal(const TDLevelSO& level) {
  // Two goals are told apart: any win condition other than KillBoss is shown as surviving.
  bool hasBoss = level.winCondition == content::TDWinCondition::KillBoss;
  SetText(levelNameText, Upper(LevelName(level)));
  SetActive(goalBossIcon, hasBoss);
  SetActive(goalSurviveIcon, !hasBoss);
  SetText(goalText, hasBoss ? Loc::TOr("tdcourse.goal_boss", "Tue le boss")
                            : Loc::TOr("tdcourse.goal_survive", "Survis jusqu'au tour {0}", level.surviveTurns));
  std::string description = level.LocalizedDescription();
  SetText(descriptionText, ui::LocFormat::KeepPunctuation(description));
  SetActive(descriptionText, !description.empty());
}

void TDCourseView::ShowPreview(const CourseChoice& choice) {
  Ref<Sprite> sprite = content::Load(choice.Level().level.previewSprite);
  SetSprite(previewImage, sprite);
  SetActive(previewImage, static_cast<bool>(sprite));
  // Width over height, so 320 by 180 gives about 1.78. The lower bound of 1 keeps a sprite of no
  // height from dividing by zero.
  if (sprite && previewFitter) previewFitter->aspect = sprite->size.x / std::max(1.0f, sprite->size.y);
  // Level indices start at 0 but are shown from 1.
  SetText(previewTagText,
          Loc::TOr("tdcourse.level_tag", "NIVEAU {0} / {1}", choice.levelIndex + 1, choice.LevelCount()));
  SetActive(previewLockOverlay, !choice.Level().IsUnlocked());
  // Set even for an unlocked level, as the overlay decides whether it is seen. Index 2 names
  // levels[1]; index 0 has no level before it and takes the generic text.
  SetText(previewLockText, choice.levelIndex > 0
                               ? Loc::TOr("tdcourse.locked_level", "Gagne d'abord « {0} »",
                                          LevelName(choice.course.levels[choice.levelIndex - 1]))
                               : Loc::TOr("tdcourse.locked_level_generic", "Gagne le niveau d'avant pour débloquer"));
}

void TDCourseView::ShowTeam(const TDLevelSO& level) {
  if (!Empty(teamRow, portraitTemplate)) return;
  Ref<TDCourseScreenSO> screen = TDCourseScreenSO::Load();
  // The king comes first, even without a screen asset; his portrait then has no sprite.
  AddPortrait(screen ? screen->kingPortrait : nullptr, true);
  for (const content::PawnSO* champion : level.playerPawns)
    if (champion) AddPortrait(content::Load(champion->GetPortrait(core::EvolutionLevel::Bronze)), false);
}

// The crown and the face are looked up by name in the copy, so the pattern's children must keep
// these names. Without a sprite the face is hidden.
void TDCourseView::AddPortrait(Ref<Sprite> sprite, bool isKing) {
  Object& copy = *ShowCopy(portraitTemplate, teamRow);
  engine::SetActive(copy.Find("Crown"), isKing);
  Object* face = copy.FindDeep("Portrait");
  if (face) SetSprite(face->Get<Picture>(), sprite);
  engine::SetActive(face, static_cast<bool>(sprite));
}

// The order of the tests matters: a tutorial level gets its own title even if it lists maluses,
// and a level without maluses says so at every tier.
static std::string MalusTitle(const TDLevelSO& level, int tier) {
  if (level.isTutorial) return Loc::TOr("tdcourse.malus_tutorial", "LE TUTO SE JOUE EN NORMAL, SANS MALUS");
  if (level.difficultyMaluses.empty()) return Loc::TOr("tdcourse.malus_none", "AUCUN MALUS");
  if (tier == 0)
    return Loc::TOr("tdcourse.malus_normal",
                    "AUCUN MALUS EN NORMAL <size=75%><color=#6f78a8>· ce qui s'ajoute plus haut</color></size>");
  return Loc::TOr("tdcourse.malus_title",
                  "MALUS EN {0} <size=75%><color=#6f78a8>· cumulés avec les difficultés d'avant</color></size>",
                  Upper(TierName(tier)));
}

void TDCourseView::ShowMaluses(const TDLevelSO& level, int tier) {
  SetActive(malusBox, true);
  // Set before the list is checked, so the title is right even where no lines can be made.
  SetText(malusTitleText, MalusTitle(level, tier));
  if (!Empty(malusList, malusLineTemplate)) return;
  for (int i = 0; i < std::min<int>(level.DifficultyCount() - 1, std::ssize(level.difficultyMaluses)); ++i) {
    std::string label = level.LocalizedMalus(i);
    // Skipping leaves i counting on, so later lines keep the colour of their own tier.
    if (label.empty()) continue;
    TDMalusLineView& line = *ShowCopy(malusLineTemplate, malusList);
    if (line.pip) line.pip->Set(i < tier, TierColor(i + 1));
    SetText(line.text, label);
    SetColor(line.text, i < tier ? malusActiveColor : malusInactiveColor);
  }
}

void TDCourseView::ShowPlay(const CourseChoice& choice) {
  bool canPlay = choice.Level().IsTierUnlocked(choice.tier);
  SetActive(playLockIcon, !canPlay);
  SetActive(playGlow, canPlay);
  // Replay needs the tier to be both unlocked and won; a locked tier reads as play, with its
  // button disabled.
  SetText(playLabel, canPlay && choice.Level().IsWon(choice.tier) ? Loc::TOr("tdcourse.replay", "REJOUER")
                                                                  : Loc::TOr("tdcourse.play", "JOUER"));
  SetInteractable(playButton, canPlay);
}

void TDRewardsListFit::Install(Object& column, Part playButton) {
  engine::ScrollView* scroll = ui::MobileScrollColumn::Wrap(column);
  if (!scroll) return;
  auto& fit = scroll->object().GetOrAdd<TDRewardsListFit>();
  fit.viewport = scroll->object();
  fit.content = column;
  fit.playHost = playButton ? playButton->Parent() : nullptr;
  fit.Apply();
}

void TDRewardsListFit::Apply() {
  if (!viewport || !content || !playHost || !viewport->Parent()) return;
  float height = viewport->Parent()->transform().Size().y;
  // The new height is stored before the comparison, so an unchanged parent ends the work here.
  if (base::Approximately(std::exchange(_lastHeight, height), height)) return;
  auto* column = content->Get<engine::Column>();
  float spacing = column ? column->spacing : 0, row = TallestRow();
  if (row <= 1) return;
  engine::Transform& place = viewport->transform();
  float room = height + place.OffsetMax().y - playHost->transform().OffsetMax().y - gapAbovePlay;
  // n rows take n * row + (n - 1) * spacing, which is why one spacing is added to the room. With
  // room 500, rows of 90 and spacing 10, 510 / 100 rounds down to 5 rows and the viewport becomes
  // 490 high. At least one row is kept.
  float rows = std::max(1.0f, std::floor((spacing + room) / (spacing + row)));
  place.SetSize({place.Size().x, (spacing + row) * rows - spacing});
}

float TDRewardsListFit::TallestRow() const {
  float tallest = 0;
  for (Object* row : content->Children())
    if (row->IsActiveSelf()) tallest = std::max(tallest, engine::WantsOf(*row, engine::Vertical).min);
  return tallest;
}

}  // namespace features
