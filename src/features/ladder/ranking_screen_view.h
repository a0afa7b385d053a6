#pragma once
// Draws what the ladder screen knows. Texts that never change stand in its template.

#include "content/device/layouts.h"
#include "engine/ui/input_field.h"
#include "features/ladder/ranking_requests.h"
#include "features/ladder/ranking_season_column.h"
#include "ui/escape/escape_router.h"
#include "ui/widgets/menu_tab.h"

namespace features {

// What the ladder screen is made of: assets/RankingScreen.json. Without it the older panel stands in.
struct RankingScreenSO : content::ScreenAsset<RankingScreenSO> {
  static constexpr std::string_view ResourcePath = "RankingScreen";

  Ref<engine::Template> panelPrefab, panelPrefabMobile;
  Ref<Sprite> goldIcon, xpIcon, diamondIcon, chestIcon;
  FIELDS(RankingScreenSO, panelPrefab, panelPrefabMobile, goldIcon, xpIcon, diamondIcon, chestIcon)
};

struct RankingLists {
  enum class Mode { Around, Top, Search };
  Mode mode = Mode::Around;
  RankingEntries around, top, results;  // the first two in ascending rank
  std::optional<net::RankingEntryInfo> me;
  std::string localUserId;
  std::string focusUserId;  // after a jump to another player
  bool isHeard = false, isSearchHeard = false;  // until then an empty list says nothing

  const RankingEntries& Shown() const { return mode == Mode::Top ? top : mode == Mode::Search ? results : around; }
};

class RankingScreenView : public ui::ClosableView, public RankingColors {
 public:
  Ref<Text> playerCountText, onlineCountText, resultsCountText, emptyTitleText, emptyBodyText;
  Ref<Object> onlineRoot, resultsHeader, columnsRow, listContent, podiumRow, emptyBox, hintRow, myRowBlock;
  Ref<Button> searchClearButton, emptyPlayButton, playButton;
  Ref<ui::MenuTab> aroundTab, topTab;
  Ref<engine::InputField> searchField;
  Ref<engine::ScrollView> listScroll;
  Ref<RankingRowView> rowTemplate, myRow;
  std::vector<Ref<RankingPodiumView>> podiums;  // second, first, third
  Ref<RankingSeasonColumn> seasonColumn;
  FIELDS_AFTER(ui::ClosableView, RankingScreenView, playerCountText, onlineRoot, onlineCountText, aroundTab, topTab,
               searchField, searchClearButton, resultsHeader, resultsCountText, columnsRow, listScroll, listContent,
               rowTemplate, podiumRow, podiums, emptyBox, emptyTitleText, emptyBodyText, emptyPlayButton, hintRow,
               myRowBlock, myRow, seasonColumn, playButton, rowBackground, rowSelectedBackground, rowBorder,
               rowSelectedBorder, nameColor, nameSelectedColor, eloColor, eloSelectedColor, winColor, drawColor,
               lossColor, plateFill, plateBorder, plateText, plateMeFill, plateMeBorder, plateMeText, medalFill,
               medalBorder, medalText)

  base::Event<const std::string& /*userId*/> playerChosen, nameClicked;

  void ShowCount(int totalPlayers);  // below 0: unknown, as the next
  void ShowOnline(int players);
  void PaintTabs(RankingLists::Mode mode);
  void RenderList(const RankingLists& lists);
  // For entries that have joined the shown list; the other rows stay as they are.
  void AddRowsAbove(const RankingLists& lists, const RankingEntries& entries);
  void AddRowsBelow(const RankingLists& lists, std::span<const net::RankingEntryInfo> entries);

 private:
  bool RenderPodium(const RankingLists& lists);
  void RenderEmptyBox(bool isEmpty, bool isSearch);
  void PinOwnRow(const RankingLists& lists);
  RankingRowView* AddRow(const RankingLists& lists, const net::RankingEntryInfo& entry);
  void BuildRow(RankingRowView& row, const RankingLists& lists, const net::RankingEntryInfo& entry, bool isClickable);
  void Link(Component& owner, Ref<Button> jump, Ref<Text> name, const std::string& userId);
};

}  // namespace features
