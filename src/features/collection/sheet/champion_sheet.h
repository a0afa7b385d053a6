/*
 * Show fills the whole column whichever tab is open, while ShowTab only changes what is visible.
 * Switching tabs therefore needs no champion.
 */
#pragma once
// The right column: a champion's name, numbers and story. Phones show either the story or the rest.

#include "engine/ui/scroll_view.h"
#include "features/collection/sheet/champion_stats.h"
#include "ui/widgets/menu_tab.h"

namespace features {

class CollectionSheet : public Component {
 public:
  Ref<Text> championNameText, descriptionText, loreTitleText;
  Ref<CollectionStats> statsRow;
  Ref<engine::ScrollView> loreScroll;
  Ref<Object> lorePanel;
  std::vector<Ref<Object>> gameplayParts;
  Ref<ui::MenuTab> tabGameplay, tabLore;
  FIELDS(CollectionSheet, championNameText, descriptionText, loreTitleText, statsRow, loreScroll, lorePanel,
         gameplayParts, tabGameplay, tabLore)

  void Show(const content::PawnSO& champion);
  void RefreshVoiceButton();

  void ShowGameplay() { ShowTab(false); }
  void ShowLore() { ShowTab(true); }
  void OpenLorePopup();
  OPERATIONS(CollectionSheet, ShowGameplay, ShowLore, OpenLorePopup)

  void Created() override;

 private:
  void ShowTab(bool lore);

  // Not owned, so it must outlive its stay here. Null until the first Show.
  const content::PawnSO* _champion = nullptr;
  // Empty until RefreshVoiceButton first finds a template, then kept.
  Ref<Object> _voiceButton;
};

}  // namespace features
