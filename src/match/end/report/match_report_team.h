/*
 * The team copies its row template once per champion and sets the height of each copy, while the
 * row view only writes what is in it. FitRows decides without changing anything, and Apply carries
 * the decision to the column, the mask and the scroll view.
 */
#pragma once
// One side's champions in the report, a row each. Rows shrink to fit, and scroll when they can't.

#include "engine/text/text.h"
#include "engine/ui/clip.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"
#include "match/end/report/report_story.h"

namespace match {

struct MatchReportRowView : Component {
  Ref<engine::Panel> background, portraitRing;
  Ref<engine::Picture> portrait, skull, crown, deathsIcon;
  Ref<engine::Text> nameText, subText, killsText, deathsText, energyText;
  Color borderColor = ui::Rgb(0x34467E), mvpBorderColor = ui::Rgb(0xF0CF7A);
  Color killColor = ui::Rgb(0xF0CF7A), valueColor, zeroColor = ui::Rgb(0x6F78A8);
  float deadAlpha = 0.62f;
  FIELDS(MatchReportRowView, background, portraitRing, portrait, skull, crown, deathsIcon, nameText, subText, killsText,
         deathsText, energyText, borderColor, mvpBorderColor, killColor, valueColor, zeroColor, deadAlpha)

  void Show(const ReportStory& story, const core::MatchChampionStats& champion, bool isMvp);
};

class MatchReportTeam : public Component {
 public:
  static constexpr float CrownRoom = 30;  // above a list that scrolls, which would cut off the first row's crown
  Ref<engine::ScrollView> scroll;
  Ref<engine::Clip> mask;
  Ref<engine::Column> rows;
  Ref<MatchReportRowView> rowTemplate;
  // The tighter spacing is tried only when rowSpacing would push rows below minRowHeight. If that
  // fails too, rows take scrollRowHeight, held between the minimum and maximum.
  float maxRowHeight = 100, rowSpacing = 10, minRowHeight = 78, minRowSpacing = 4, scrollRowHeight = 90;
  FIELDS(MatchReportTeam, scroll, mask, rows, rowTemplate, maxRowHeight, rowSpacing, minRowHeight, minRowSpacing,
         scrollRowHeight)

  struct Fit {
    // The height is for one row, and the spacing is the gap between two.
    float height, spacing;
    bool scrolls = false;
    friend bool operator==(const Fit&, const Fit&) = default;
  };
  Fit FitRows(float areaHeight, std::size_t count) const;
  void Show(const ReportStory& story, Name playerId);

 private:
  // Uses rows unchecked, so Show has to test it first; the mask and the scroll view may be absent.
  void Apply(const Fit& fit);
};

}  // namespace match
