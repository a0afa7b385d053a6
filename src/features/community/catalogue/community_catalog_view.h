/*
 * Holds the references and colours from which the catalogue is drawn, together with the small
 * rules that pick a colour for a puzzle. The types build on each other: the colours extend the
 * common list view, and the full view extends the colours, so code that has the view also has the
 * palette. Rows and tabs are components of their own, as there are several of each.
 */
#pragma once
// The parts of the catalogue. A box is one panel, with its fill and its border.

#include "engine/ui/dropdown.h"
#include "features/community/lists/puzzle_list_view.h"

namespace features {

struct CommunityCatalogTabView : Component {
  Ref<Picture> icon;
  Ref<Text> label;
  FIELDS(CommunityCatalogTabView, icon, label)
};

// One line of the list. The panel copies it from rowTemplate and fills it again whenever the list
// is drawn, so nothing in it may be taken as lasting for one puzzle.
struct CommunityCatalogRowView : Component {
  Ref<Object> rankRoot, validatedPill, newPill, youPill;
  Ref<Text> rankText, titleText, subText, interestText, difficultyText, youText;
  std::vector<Ref<CommunityCatalogUnitView>> units;
  Ref<Picture> starsFill;
  std::vector<Ref<Graphic>> pips;
  FIELDS(CommunityCatalogRowView, rankRoot, rankText, titleText, validatedPill, newPill, subText, units, starsFill,
         interestText, pips, difficultyText, youPill, youText)
};

struct CommunityCatalogColors : PuzzleListView {
  Color switchOnTrack = Chosen, switchOnBorder = Gold, switchOnKnob = Gold;
  Color switchOffTrack = Well, switchOffBorder = Edge, switchOffKnob = ui::Rgb(0x6F78A8);
  // Horizontal places of the knob, the same distance to either side of 0.
  float switchKnobOffX = -11, switchKnobOnX = 11;
  Color rankTopFill = Umber, rankTopBorder = Brass, rankTopText = Gold;
  Color rankFill = Well, rankBorder = Edge, rankText = Quiet;
  // The four lit colours are chosen by DifficultyColor.
  Color pipOff = ui::Rgb(0x2A3668), pipEasy = Gold, pipMedium = ui::Rgb(0xFFB345);
  Color pipHard = ui::Rgb(0xFF8A4A), pipExtreme = ui::Rgb(0xF25252);
  Color doneFill = Amber, doneBorder = Brass, doneText = Gold;
  Color toRateFill = Umber, toRateBorder = Brass, toRateText = Gold;
  Color neutralFill = Well, neutralBorder = Edge, neutralText = Quiet;
  // Each colour and offset declared above is named here as well; keep the two in step when one is
  // added.
  FIELDS_AFTER(PuzzleListView, CommunityCatalogColors, switchOnTrack, switchOnBorder, switchOnKnob, switchOffTrack,
               switchOffBorder, switchOffKnob, switchKnobOffX, switchKnobOnX, rankTopFill, rankTopBorder, rankTopText,
               rankFill, rankBorder, rankText, pipOff, pipEasy, pipMedium, pipHard, pipExtreme, doneFill, doneBorder,
               doneText, toRateFill, toRateBorder, toRateText, neutralFill, neutralBorder, neutralText)

  Color DifficultyColor(float score) const {
    // Tested from the top down, each bound belonging to the harder side: 80 is extreme, 79.9 hard,
    // 40 medium, and anything below that easy, 0 included.
    return score >= 80 ? pipExtreme : score >= 60 ? pipHard : score >= 40 ? pipMedium : pipEasy;
  }
  // Completion is asked first, so a puzzle that is rated but not completed stays neutral. One that
  // is completed takes the done colours once rated, and until then those that invite a rating.
  PuzzleBoxColors YouColors(const core::PuzzleData& puzzle) const {
    if (!puzzle.YouCompleted) return {neutralFill, neutralBorder, neutralText};
    if (puzzle.YouRated) return {doneFill, doneBorder, doneText};
    return {toRateFill, toRateBorder, toRateText};
  }
};

// Parts the panel uses that are not declared here, such as listScroll, listContent, cellTemplate
// and closeButton, come from the list view at the base.
struct CommunityCatalogView : CommunityCatalogColors {
  Ref<Button> myPuzzlesButton, validatedChip, hideSolvedSwitch, loadMoreButton, playButton, commentsButton;
  Ref<Object> myPuzzlesBadge, validatedTrack, hideSolvedTrack, previewValidatedPill, youBox;
  std::vector<Ref<CommunityCatalogTabView>> tabs;
  Ref<engine::Dropdown> pawnDropdown, recordDropdown;
  Ref<Graphic> validatedKnob, hideSolvedKnob;
  // The model for the rows, hidden by the panel as soon as the view is built.
  Ref<CommunityCatalogRowView> rowTemplate;
  Ref<Text> myPuzzlesBadgeText, listTitleText, listHintText, rankTitle, loadMoreLabel, descriptionText;
  Ref<Text> objectiveValue, recordValue, interestValue, difficultyValue, youBoxText, playLabel, commentsCountText;
  FIELDS_AFTER(CommunityCatalogColors, CommunityCatalogView, myPuzzlesButton, myPuzzlesBadge, myPuzzlesBadgeText, tabs,
               pawnDropdown, recordDropdown, validatedChip, validatedTrack, validatedKnob, hideSolvedSwitch,
               hideSolvedTrack, hideSolvedKnob, listTitleText, listHintText, rankTitle, rowTemplate, loadMoreButton,
               loadMoreLabel, previewValidatedPill, descriptionText, objectiveValue, recordValue, interestValue,
               difficultyValue, youBox, youBoxText, playButton, playLabel, commentsButton, commentsCountText)
};

}  // namespace features
