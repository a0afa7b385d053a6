#pragma once
// The right column: a champion's name, numbers, story and spells.

#include "content/pawns/pawn_so.h"
#include "engine/ui/scroll_view.h"
#include "features/collection/collection_tooltips.h"
#include "ui/escape/escape_router.h"
#include "ui/widgets/menu_tab.h"

namespace features {

// A champion's numbers as chips, each of which explains itself under the pointer.
class CollectionStats : public Component {
 public:
  struct Chip {
    Ref<CollectionStatHover> hover;
    Ref<Picture> icon;
    std::vector<Ref<Text>> values;
    FIELDS(Chip, hover, icon, values)
  };
  Chip mobilityChip, duelChip, reviveChip, evolutionCost;
  FIELDS(CollectionStats, mobilityChip, duelChip, reviveChip, evolutionCost)

  static bool IsRealEvolutionCost(int cost) { return cost >= 1 && cost <= 98; }  // else there is no such level

  void Show(const content::PawnSO& champion);

 private:
  void Explain(const Chip& chip, std::string title, std::string description, std::string note = {});
  void ShowEvolutionCosts(const content::PawnSO& champion);

  Ref<ui::RichTooltipView> _popup;
};

// Phones show either the story or the rest.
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

  const content::PawnSO* _champion = nullptr;
  Ref<Object> _voiceButton;
};

struct SpellButtonUI {
  Ref<Button> button;
  Ref<Picture> spellIconImage;
  std::vector<Ref<Object>> whileChosen;
  FIELDS(SpellButtonUI, button, spellIconImage, whileChosen)
};

// Slot i stands for spell i; those beyond the champion's spells are hidden.
void ShowSpellButtons(std::span<const SpellButtonUI> slots, const content::PawnSO& champion, std::size_t chosen);

// A champion's spells as buttons, and what the chosen one does.
class CollectionSpells : public Component {
 public:
  std::vector<SpellButtonUI> spellButtons;
  Ref<InlineTooltip> spellTooltipHost;
  Ref<Button> playPreviewButton;
  FIELDS(CollectionSpells, spellButtons, spellTooltipHost, playPreviewButton)

  std::size_t FirstActiveSpell(const content::PawnSO& champion) const;  // 0 where all are passive
  void Show(const content::PawnSO& champion, std::size_t chosen);
};

struct LorePopupView : ui::ClosableView {
  Ref<Text> title, body;
  Ref<engine::ScrollView> scroll;
  FIELDS_AFTER(ui::ClosableView, LorePopupView, title, body, scroll)

  void Close() { object().SetActive(false); }
  OPERATIONS(LorePopupView, Close)
};

// A champion's whole story, over everything else. One is made on first use and kept as long as the scene.
class LorePopup {
 public:
  static constexpr std::string_view ResourcePath = "UI/LorePopup";

  static void Open(std::string_view title, std::string_view body);
  static void Close() { SetActive(_view, false); }
  static bool CloseIfOpen();
  static bool IsOpen() { return IsActive(_view); }

 private:
  static inline Ref<LorePopupView> _view;
};

}  // namespace features
