/*
 * Holds the references through which the page's code reaches its visible objects, and the class
 * that draws the bracket's lines. The small views each describe one row, card or tile;
 * TournamentPageView holds the fixed parts along with a template of each kind. Rendering code
 * copies a template into a content object, then fills in the copy through its view. Apart from the
 * bracket lines, the types here carry no behaviour of their own, only fields and the lists that
 * name them.
 */
#pragma once
// The parts of the tournament page and of its rows. `fill` and `border` may be one panel.

#include "engine/ui/group.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/panel.h"
#include "engine/ui/scroll_view.h"
#include "features/common.h"
#include "ui/escape/escape_router.h"
#include "ui/identity/player_face.h"
#include "ui/widgets/menu_tab.h"

namespace features {

struct TournamentStatusView : Component {
  Ref<Graphic> chip;
  Ref<Text> label;
  Ref<Object> dot;
  FIELDS(TournamentStatusView, chip, label, dot)
};

// BuildCard fills one per tournament. `pill` is hidden when there is no text for it, and
// `whenText` may be handed to a countdown.
struct TournamentCardView : Component {
  Ref<Button> button;
  Ref<engine::Panel> fill, border, ring, pill;
  Ref<Graphic> glow;
  Ref<Text> nameText, subText, playersText, pillText, whenText;
  Ref<TournamentStatusView> statusChip;
  Ref<Group> iconGroup;
  FIELDS(TournamentCardView, button, fill, border, ring, pill, glow, nameText, subText, playersText, pillText, whenText,
         statusChip, iconGroup)
};

struct TournamentFactView : Component {
  Ref<Text> keyText, valueText;
  FIELDS(TournamentFactView, keyText, valueText)
};

// PaintPlace colours the panels and `placeText` by rank.
struct TournamentRewardRowView : Component {
  Ref<engine::Panel> fill, border;
  Ref<Text> placeText;
  Ref<Object> items;
  FIELDS(TournamentRewardRowView, fill, border, placeText, items)
};

struct TournamentRewardItemView : Component {
  Ref<Picture> icon;
  // Shown in place of `icon`, and only for XP when no sprite for it is found.
  Ref<Object> xpBadge;
  Ref<Text> amountText;
  FIELDS(TournamentRewardItemView, icon, xpBadge, amountText)
};

struct TournamentCosmeticTileView : Component {
  Ref<engine::Panel> border;
  Ref<Graphic> glow;
  Ref<Picture> icon;
  // Its preferred height sets the icon's width when the caller gives no height, so the template
  // needs a usable height of its own.
  Ref<engine::LayoutElement> iconSize;
  FIELDS(TournamentCosmeticTileView, border, glow, icon, iconSize)
};

struct TournamentBracketColumnView : Component {
  Ref<Text> titleText;
  Ref<engine::Column> matches;
  FIELDS(TournamentBracketColumnView, titleText, matches)
};

struct TournamentMatchView : Component {
  Ref<Button> button;
  Ref<engine::Panel> fill, border;
  Ref<Graphic> glow;
  Ref<Text> name1, score1, name2, score2, statusText;
  Ref<Object> liveDot;
  FIELDS(TournamentMatchView, button, fill, border, glow, name1, score1, name2, score2, statusText, liveDot)
};

struct TournamentTableRowView : Component {
  Ref<engine::Panel> fill, border;
  std::vector<Ref<Text>> cells;
  FIELDS(TournamentTableRowView, fill, border, cells)
};

struct TournamentLiveCardView : Component {
  Ref<engine::Panel> border;
  Ref<Text> stageText, phaseText, name1, name2, scoreText, watchLabel;
  Ref<ui::PlayerFace> avatar1, avatar2;
  Ref<Button> watchButton;
  FIELDS(TournamentLiveCardView, border, stageText, phaseText, name1, name2, scoreText, watchLabel, avatar1, avatar2,
         watchButton)
};

// Serves two templates, the player list's and the results'. The parts marked MayMiss may be absent
// from a template, so code that handles both has to allow for that.
struct TournamentPlayerRowView : Component {
  Ref<engine::Panel> fill, border;
  Ref<ui::PlayerFace> avatar;
  Ref<Text> rankText, recordText, nameText, subText;
  Ref<Group> group;
  FIELDS(TournamentPlayerRowView, fill, border, avatar, (rankText, MayMiss), (recordText, MayMiss), nameText,
         (subText, MayMiss), (group, MayMiss))
};

struct TournamentPodiumView : Component {
  // ResultsPane sets its preferred height, which makes the first place stand tallest.
  Ref<engine::LayoutElement> stepSize;
  Ref<engine::Panel> fill, border;
  Ref<ui::PlayerFace> avatar;
  // `rays` turns a little each frame while the podium is shown; `glow` stands still.
  Ref<Graphic> rays, glow;
  Ref<Text> nameText, placeText;
  // Emptied and refilled with up to two rows, currencies above all and then chests and items.
  Ref<Object> rewards;
  FIELDS(TournamentPodiumView, stepSize, fill, border, avatar, rays, glow, nameText, placeText, rewards)
};

struct TournamentPageView : ui::ClosableView {
  static std::span<const base::Field> DescribedFields();

  // The list.
  std::vector<Ref<ui::MenuTab>> listTabs;
  // `listContent` holds the cards and is cleared on each render of the list, so nothing permanent
  // belongs in it.
  Ref<Object> listContent, detailRoot, noSelection;
  Ref<Text> listEmptyText, noSelectionText;
  Ref<Button> upcomingButton;  // where nothing is chosen

  // The hero, and what it calls to.
  Ref<engine::Panel> heroFill, heroBorder, emblemRing, panelBorder;
  Ref<Graphic> emblemRays;
  std::vector<Ref<Graphic>> themedTitles;
  Ref<Object> emblemSpin, factsRow, ctaDone;
  Ref<Group> emblemGroup;
  Ref<TournamentStatusView> statusChip;
  Ref<Text> kickerText, nameText, timerLabel, timerValue;
  Ref<Button> ctaMain, ctaSecondary, ctaOff, subLink;
  Ref<Text> ctaMainLabel, ctaSecondaryLabel, ctaOffLabel, ctaDoneLabel, subLinkLabel;

  // The featured prize, and what makes room for it.
  Ref<Object> highlightBox, heroRect, stripRect, detailTabsRect, panelRect;
  Ref<engine::Panel> highlightBorder;
  Ref<Graphic> highlightGlow;
  Ref<Picture> highlightIcon;
  Ref<Text> highlightKicker, highlightName, highlightText;
  float highlightExtraHeight = 84, leastBracketScale = 0.76f;

  Ref<engine::Panel> stripFill, stripBorder;
  Ref<Graphic> stripIcon;
  Ref<Text> stripText;

  // The panes.
  std::vector<Ref<ui::MenuTab>> detailTabs;
  std::vector<Ref<Object>> livePips;
  // One object per value of Pane.
  Ref<Object> bracketPane, standingsPane, livePane, overviewPane, playersPane, resultsPane;
  Ref<Object> bracketContent, standingsContent, roundContent, liveContent, rewardsContent, formatContent,
      playersContent;
  Ref<Text> roundTitle, liveNote, rewardsLegend, tiebreakTitle, tiebreakText, rulesNote, playersNote;
  // ResultsPane clears `podiumRow` and `restContent` before it fills them. The height of
  // `podiumRow`, less its padding, is the room that the steps share.
  Ref<Object> podiumRow, myResultBox, myRewardsRow, restContent;
  Ref<Text> myPlaceText, myOfText, myRecordText, restTitle;

  // What is copied for each row.
  Ref<TournamentCardView> cardTemplate;
  Ref<TournamentFactView> factTemplate, infoLineTemplate;
  Ref<TournamentRewardRowView> rewardRowTemplate;
  Ref<TournamentRewardItemView> rewardItemTemplate;
  Ref<TournamentCosmeticTileView> cosmeticTemplate;
  // A bare text is enough here, so this template has no view type.
  Ref<Text> sectionTitleTemplate;
  // The two podium templates are cloned once per step, and a clone that stays empty is destroyed
  // again.
  Ref<Object> roundsTemplate, podiumCurrenciesTemplate, podiumObjectsTemplate;
  Ref<TournamentBracketColumnView> bracketColumnTemplate;
  Ref<TournamentMatchView> matchTemplate;
  Ref<TournamentTableRowView> tableRowTemplate;
  Ref<TournamentLiveCardView> liveCardTemplate;
  // When `resultRowTemplate` gives no copy, the results use a table row instead.
  Ref<TournamentPlayerRowView> playerRowTemplate, resultRowTemplate;
  Ref<TournamentPodiumView> podiumTemplate;
};

// The ways from match to match, behind their boxes.
class TournamentBracketLines : public Graphic {
 public:
  static constexpr bool needsRectangle = true;

  // The lines take no pointer input, so they can't catch clicks meant for something else.
  TournamentBracketLines() { isPointerTarget = false; }
  // Stores the two boxes, not their positions, so it can be called before the layout has placed
  // them.
  void Add(Part from, Part to, Color ink) { _links.push_back({from.Get(), to.Get(), ink}); }

 protected:
  // True when a box has moved or changed size, or a link has been added, since the last Fill.
  bool HasChanged() override;
  void Fill(engine::Mesh& mesh) override;

 private:
  struct Link {
    Ref<Object> from, to;
    Color ink;
  };
  // Worked out anew on each call, in the order of the links. The first point is the middle of the
  // right side of `from`, the second the middle of the left side of `to`, both in this object's
  // coordinates.
  std::vector<std::pair<Vec2, Vec2>> Ends() const;  // between the boxes' sides, where the layout has put them

  std::vector<Link> _links;
  // The ends as last drawn. Only Fill writes them; if anything else did, HasChanged could miss a
  // move.
  std::vector<std::pair<Vec2, Vec2>> _drawn;
};

}  // namespace features
