/*
 * Declares three components, filled through a call to Show: one takes no data, the other two read
 * an Ascent that they are given for that call. The private helpers split the filling into sections
 * and receive either the same Ascent or spans of attempts. Public parts are also listed in FIELDS,
 * while the private colour is not.
 */
#pragma once
// The columns beside the tower. On the left the rules, or the run that was just played; on the right the player.

#include "features/puzzles/sprint/widgets/asc_widgets.h"

namespace features {

struct AscRulesColumn : Component {
  Ref<AscAstrolabeView> lobbyAstrolabe;
  std::vector<Ref<Text>> ruleTexts;
  FIELDS(AscRulesColumn, lobbyAstrolabe, ruleTexts)

  void Show();
};

class AscRunColumn : public Component {
 public:
  Ref<Text> endPuzzlesKicker, endHintText, endPlotKicker;
  Ref<Object> objectiveCountsHost;
  Ref<AscStatRowView> objectiveCountTemplate;
  Ref<AscPlotView> endPlot;
  std::array<Ref<AscStatRowView>, 3> endStats;
  FIELDS(AscRunColumn, endPuzzlesKicker, endHintText, endPlotKicker, objectiveCountsHost, objectiveCountTemplate,
         endPlot, endStats)

  void Show(const Ascent& ascent);

 private:
  using Attempts = std::span<const core::SprintPuzzleAttempt>;
  // A span owns nothing, so the attempts must live until the call returns. Ascent::Solved builds a
  // new vector that the caller has to keep for that long.
  void CountObjectives(Attempts solved);
  void Plot(Attempts all);
  void ShowStatistics(Attempts all, Attempts solved);
  // Without a color the argument is empty, which stays distinct from every real colour, even a
  // transparent one.
  void ShowStatistic(std::size_t row, std::string_view label, std::string_view value, std::optional<Color> color);

  std::optional<Color> _plainValueColor;
};

class AscRecordColumn : public Component {
 public:
  static constexpr std::size_t MostChips = 6;

  Ref<Object> newRecordBadge;
  Ref<Text> newRecordText, recordKicker, bigValueText, bigSubText;
  Ref<AscStatRowView> rankRow;
  Ref<Text> passedKicker;
  Ref<Object> passedHost;
  Ref<AscChipView> passedTemplate;
  Ref<Text> nextKicker, nextNameText, nextSubText;
  Ref<Object> nextRoot;
  Ref<Picture> nextAvatar;
  std::vector<Ref<AscStatRowView>> goalRows;
  Ref<Object> xpRoot;
  Ref<Text> xpText;
  FIELDS(AscRecordColumn, newRecordBadge, newRecordText, recordKicker, bigValueText, bigSubText, rankRow, passedKicker,
         passedHost, passedTemplate, nextKicker, nextNameText, nextSubText, nextRoot, nextAvatar, goalRows, xpRoot,
         xpText)

  void Show(const Ascent& ascent);

  struct Goal {
    std::string label, value;
  };
  // Static like RankText: both get what they need through the Ascent and can be called without a
  // column.
  static std::vector<Goal> GoalsOf(const Ascent& ascent);
  static std::string RankText(const Ascent& ascent);

 private:
  void ShowRecord(const Ascent& ascent);
  void ShowRun(const Ascent& ascent);
  void ShowPassed(const Ascent& ascent);
  void BindNext(const Ascent& ascent, int score);
};

}  // namespace features
