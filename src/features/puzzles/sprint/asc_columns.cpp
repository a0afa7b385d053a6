/*
 * Fills three columns of the ascension screen: the rules, the statistics of a run, and the
 * player's record with rank, goals and rivals. The latter two read from an Ascent, whose optional
 * run decides between the lobby view and the view after a sprint. Rows and chips made from
 * templates are cleared and rebuilt on each call, so Show can be repeated with newer data. Most
 * labels go through Loc::TOr with a French text beside the key.
 */
#include "features/puzzles/sprint/asc_columns.h"

#include "engine/ui/layout.h"
#include "match/end/screen/parts.h"
#include "menu/shell/scene/game_scene.h"
#include "ui/identity/avatar_image_util.h"
#include "ui/loc/loc.h"

namespace features {

using core::SprintPuzzleAttempt, ui::Loc, ui::LocFormat;

void AscRulesColumn::Show() {
  if (lobbyAstrolabe) lobbyAstrolabe->Set(1, "5:00", Loc::TOr("sprintasc.astro_lobby", "pour grimper"), false);
  const std::string rules[] = {
      Loc::TOr("sprintasc.rule_floor",
               "<b>1 puzzle résolu = 1 étage.</b> Chaque étage est un peu plus dur que le précédent."),
      Loc::TOr("sprintasc.rule_draw",
               "<b>Chaque puzzle est choisi pour toi</b> : objectifs, champions et nombre de "
               "tours changent à chaque étage."),
      Loc::TOr("sprintasc.rule_retry", "<b>Raté ?</b> Tu restes à l'étage et tu recommences le même puzzle."),
      Loc::TOr("sprintasc.rule_clock", "<b>Le chrono se fige</b> pendant que l'adversaire réfléchit.")};
  // The widgets set the length: surplus text fields are emptied, and rules beyond the number of
  // fields are not shown.
  for (std::size_t i = 0; i < ruleTexts.size(); ++i)
    SetText(ruleTexts[i], i < std::size(rules) ? LocFormat::KeepPunctuation(rules[i]) : "");
}

// --- the run ---

void AscRunColumn::Show(const Ascent& ascent) {
  std::vector<SprintPuzzleAttempt> solved = ascent.Solved();
  SetText(endPuzzlesKicker, LocFormat::Plural(static_cast<int>(solved.size()), "sprintasc.end_puzzles"));
  SetText(endHintText, Loc::TOr("sprintasc.end_hint", "Survole une tuile de ta montée pour revoir le puzzle."));
  SetText(endPlotKicker, Loc::TOr("sprintasc.end_plot", "Difficulté puzzle par puzzle"));
  CountObjectives(solved);
  // Statistics and plot take the whole list of attempts, since unsolved puzzles count there too;
  // the objectives are counted over solved ones only.
  ShowStatistics(ascent.run->attempts, solved);
  Plot(ascent.run->attempts);
}

// Counts in order of first appearance, then sorts by count. The stable sort keeps ties in that
// order: objectives 2, 5, 5, 2, 7 give 2 twice, 5 twice, then 7 once.
void AscRunColumn::CountObjectives(Attempts solved) {
  if (!objectiveCountsHost || !objectiveCountTemplate) return;
  struct Kind {
    int objective, count;
  };
  std::vector<Kind> kinds;
  for (const SprintPuzzleAttempt& attempt : solved) {
    auto known = std::ranges::find(kinds, attempt.Objective, &Kind::objective);
    if (known == kinds.end()) kinds.push_back({attempt.Objective, 1});
    else ++known->count;
  }
  std::ranges::stable_sort(kinds, std::greater(), &Kind::count);
  objectiveCountsHost->ClearChildren();
  for (const Kind& kind : kinds) {
    auto* row = match::ShownCopy(objectiveCountTemplate, objectiveCountsHost)->Get<AscStatRowView>();
    row->Show(SprintAscensionScreenSO::ObjectiveName(kind.objective), std::to_string(kind.count));
    match::ShowSprite(row->icon, SprintAscensionScreenSO::Load()->ObjectiveIcon(kind.objective));
  }
}

void AscRunColumn::Plot(Attempts all) {
  if (!endPlot) return;
  std::vector<AscPlotView::Bar> bars;
  for (const SprintPuzzleAttempt& attempt : all)
    bars.push_back({.difficulty = attempt.Difficulty,
                    .tries = attempt.Attempts,
                    .objective = attempt.Objective,
                    .state = attempt.Success ? AscPlotView::State::Solved : AscPlotView::State::Failed});
  // The layout is rebuilt before the bars go in, so that the plot already has its final size when
  // it is filled.
  engine::RebuildLayout(*this);
  endPlot->Fill(bars, *SprintAscensionScreenSO::Load());
}

// Failures are the tries beyond the first, over solved and unsolved puzzles alike. Puzzles solved
// in 1 and 3 tries plus an unsolved one with 2 give 0 + 2 + 1 = 3 failures and "1 / 2" solved at
// the first try. The max keeps an entry with 0 tries from lowering the sum.
void AscRunColumn::ShowStatistics(Attempts all, Attempts solved) {
  int hardest = 0, atFirstTry = 0, failures = 0;
  for (const SprintPuzzleAttempt& attempt : solved) {
    hardest = std::max(hardest, attempt.Difficulty);
    atFirstTry += attempt.Attempts < 2;
  }
  for (const SprintPuzzleAttempt& attempt : all) failures += std::max(attempt.Attempts - 1, 0);
  ShowStatistic(
      0, Loc::TOr("sprintasc.stat_hardest", "Plus dur réussi"), solved.empty() ? "-" : std::to_string(hardest),
      solved.empty() ? std::nullopt : std::optional(SprintAscensionScreenSO::Load()->DifficultyColor(hardest)));
  ShowStatistic(1, Loc::TOr("sprintasc.stat_first_try", "Réussis du premier coup"),
                base::Format("{0} / {1}", atFirstTry, solved.size()), std::nullopt);
  ShowStatistic(2, Loc::TOr("sprintasc.stat_fails", "Essais ratés"), std::to_string(failures),
                failures > 0 ? std::optional(ui::Rgb(0xFF8F8A)) : std::nullopt);
}

// A value without a colour must not keep that of the run before.
void AscRunColumn::ShowStatistic(std::size_t row, std::string_view label, std::string_view value,
                                 std::optional<Color> color) {
  if (!endStats[row] || !endStats[row]->value) return;
  // The plain colour is read once, before the first SetColor below can change it; later runs fall
  // back to this stored value.
  if (!_plainValueColor) _plainValueColor = endStats[row]->value->color;
  endStats[row]->Show(label, value);
  SetColor(endStats[row]->value, color.value_or(*_plainValueColor));
}

// --- the player ---

void AscRecordColumn::Show(const Ascent& ascent) {
  SetActive(newRecordBadge, ascent.IsNewRecord());
  SetText(newRecordText, Loc::TOr("sprintasc.new_record", "NOUVEAU RECORD"));
  ascent.run ? ShowRun(ascent) : ShowRecord(ascent);
  ShowPassed(ascent);
  BindNext(ascent, ascent.MeFloor());
  // Goals belong to the lobby. After a run the list is empty, so the loop below hides the goal
  // rows.
  std::vector<Goal> goals = ascent.run ? std::vector<Goal>() : GoalsOf(ascent);
  for (std::size_t i = 0; i < goalRows.size(); ++i)
    i < goals.size() ? goalRows[i]->Show(goals[i].label, goals[i].value) : SetActive(goalRows[i], false);
}

void AscRecordColumn::ShowRecord(const Ascent& ascent) {
  const SprintStanding& standing = ascent.standing;
  std::string sub = LocFormat::Plural(ascent.MyBest(), "sprintasc.floor_word");
  // A rank of 0 or less means there is none to show, and the floor count then stands alone.
  if (standing.MyRank > 0)
    sub += "\n" + Loc::TOr("sprintasc.rank_of", "<b>{0}</b> sur {1} grimpeurs", LocFormat::Ordinal(standing.MyRank),
                           standing.TotalPlayers);
  SetText(recordKicker, Loc::TOr("sprintasc.your_record", "TON RECORD"));
  SetText(bigValueText, std::to_string(ascent.MyBest()));
  SetText(bigSubText, sub);
  SetActive(rankRow, false);
  SetActive(xpRoot, menu::IsOnline());
  SetText(xpText, Loc::TOr("sprintasc.xp_lobby", "De l'XP tous les 5 étages"));
}

// Needs ascent.run to be set. The score, biome and previous best come from the run itself, while
// XP comes from the result and counts as 0 until that is there, which hides the XP block.
void AscRecordColumn::ShowRun(const Ascent& ascent) {
  const FinishedSprint& run = *ascent.run;
  std::string sub = LocFormat::Plural(run.score, "sprintasc.floor_word");
  if (const AscensionBiome* biome = SprintAscensionScreenSO::Load()->BiomeAt(static_cast<float>(run.score)))
    sub += " · " + biome->LocalizedName();
  SetText(recordKicker, Loc::TOr("sprintasc.your_sprint", "TON SPRINT"));
  SetText(bigValueText, std::to_string(run.score));
  SetText(bigSubText, sub + "\n" + Loc::TOr("sprintasc.before", "avant : {0}", run.prevBest));
  if (rankRow) rankRow->Show(Loc::TOr("sprintasc.rank", "Classement"), RankText(ascent));
  int xp = ascent.result ? ascent.result->XpEarned : 0;
  SetActive(xpRoot, xp > 0);
  SetText(xpText, xp > 0 ? base::Format("+{0} XP", xp) : "");
}

// Offline is checked first, as the dots stand for a result still awaited. Climbing from rank 12 to
// 9 adds a green "+3"; a previous rank of 0 gives a negative gain and adds nothing.
std::string AscRecordColumn::RankText(const Ascent& ascent) {
  if (!ascent.run->online) return Loc::TOr("sprintasc.rank_offline", "hors ligne");
  if (!ascent.result) return "...";
  int rank = ascent.result->Rank, gained = ascent.run->prevRank - rank;
  if (rank < 1) return "-";
  return LocFormat::Ordinal(rank) +
         (gained > 0 ? base::Format(" <color=#6fcf7c><size=70%>+{0}</size></color>", gained) : "");
}

std::vector<AscRecordColumn::Goal> AscRecordColumn::GoalsOf(const Ascent& ascent) {
  int best = ascent.MyBest(), rank = ascent.standing.MyRank;
  // Floors still to climb, at least 1. With a best of 12, a biome starting at floor 20 gives "+8".
  // Overtaking someone takes one floor more than their best, so a tenth player at 15 gives 16 - 12
  // = "+4".
  auto toReach = [best](int floor) { return "+" + std::to_string(std::max(1, floor - best)); };
  std::string done = Loc::TOr("sprintasc.done", "atteint"),
              topTen = Loc::TOr("sprintasc.goal_top10", "Entrer dans le top 10");
  auto tenth = std::ranges::find(ascent.CurrentSlice(), 10, &SprintEntry::Rank);

  std::vector<Goal> goals;
  // With no tenth entry in the slice and no rank in the top ten, this goal is left out.
  if (rank >= 1 && rank <= 10) goals.push_back({topTen, done});
  else if (tenth != ascent.CurrentSlice().end()) goals.push_back({topTen, toReach(tenth->BestScore + 1)});
  if (const AscensionBiome* biome = SprintAscensionScreenSO::Load()->NextBiomeAbove(best))
    goals.push_back(
        {Loc::TOr("sprintasc.goal_biome", "Atteindre : {0} (étage {1})", biome->LocalizedName(), biome->fromFloor),
         toReach(biome->fromFloor)});
  else
    goals.push_back(
        {Loc::TOr("sprintasc.goal_summit", "Atteindre le sommet"), rank == 1 ? done : toReach(ascent.TopFloor() + 1)});
  return goals;
}

void AscRecordColumn::ShowPassed(const Ascent& ascent) {
  std::vector<const SprintEntry*> passed = ascent.Passed();
  // The min lets the resize shorten the list but not lengthen it, which would add null pointers
  // that the loop below dereferences. The pointers must stay valid until the chips are filled.
  passed.resize(std::min(passed.size(), MostChips));
  match::ShowLine(passedKicker, passed.empty() ? "" : Loc::TOr("sprintasc.passed", "TU AS DOUBLÉ"));
  SetActive(passedHost, !passed.empty());
  if (!passedHost || !passedTemplate) return;
  passedHost->ClearChildren();
  for (const SprintEntry* player : passed) {
    auto* chip = match::ShownCopy(passedTemplate, passedHost)->Get<AscChipView>();
    ui::AvatarImageUtil::Apply(chip->avatar, player->AvatarId);
    SetText(chip->nameText, player->Username);
  }
}

void AscRecordColumn::BindNext(const Ascent& ascent, int score) {
  const SprintEntry* rival = ascent.NextAbove(score);
  match::ShowLine(nextKicker, rival ? Loc::TOr("sprintasc.next_flag", "PROCHAIN DRAPEAU") : "");
  SetActive(nextRoot, rival);
  if (!rival) return;
  ui::AvatarImageUtil::Apply(nextAvatar, rival->AvatarId);
  SetText(nextNameText, Loc::TOr("sprintasc.next_name", "{0} · étage {1}", rival->Username, rival->BestScore));
  // Drawing level is not enough, hence the + 1: from floor 12, a rival at 15 needs 4 more.
  SetText(nextSubText, LocFormat::Plural(rival->BestScore - score + 1, "sprintasc.next_need"));
}

}  // namespace features
