#pragma once
// The page on which the player browses the champions, watches their spells, and wears or buys their skins. The throne
// room opens it to choose who stands on one of its slots.
//
//   if (auto* collection = ChampionCollectionPanel::Open()) collection->OpenForChampion("shark", "evolved_Shark");

#include "content/pawns/pawn_so.h"
#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

class CollectionActions;
class CollectionCards;
class CollectionDrawer;
class CollectionSheet;
class CollectionSpells;
class CollectionSplash;
class PurchaseConfirmPopup;
class PurchaseSuccessPopup;
class SkinCarousel;
class SpellPreviewWindow;

class ChampionCollectionPanel : public Component {
 public:
  static constexpr std::string_view PageName = "Collection";

  Ref<CollectionDrawer> drawer;
  Ref<CollectionCards> cards;
  Ref<CollectionSplash> splash;
  Ref<SkinCarousel> skins;
  Ref<CollectionActions> actions;
  Ref<CollectionSheet> sheet;
  Ref<CollectionSpells> spells;
  Ref<SpellPreviewWindow> preview;
  Ref<PurchaseConfirmPopup> purchaseConfirmPopup;
  Ref<PurchaseSuccessPopup> purchaseSuccessPopup;
  Ref<Object> throneBackButton;
  bool openPreviewOnSpellClick = true;
  static std::span<const base::Field> DescribedFields();

  static ChampionCollectionPanel* Open();  // as a page of the menu; none outside of it

  // Once the page is active, which always begins with the first champion. Unknown and hidden ones leave that one there.
  void OpenForChampion(base::Name pawnId, base::Name skinId = {});  // none: the skin that is worn
  void OpenForThroneSlot(int slotIndex, base::Name pawnId = {});  // none: who stands there now
  bool ThroneMode() const { return _throneSlotIndex >= 0; }
  void StopSpellPreviewForVoices();

  const content::PawnSO* SelectedPawn() const { return _selectedPawn; }
  base::Name SelectedSkinId() const;
  void SelectChampion(const content::PawnSO* champion, base::Name skinId = {});
  void NavigateBy(int step);
  void SelectSpell(std::size_t index);

  void PreviousChampion() { NavigateBy(-1); }
  void NextChampion() { NavigateBy(+1); }
  void PlayPreview();
  void SelectSkinForInGame();
  void PlaceSelectedInThroneSlot();
  void ReturnToThroneRoom();
  OPERATIONS(ChampionCollectionPanel, PreviousChampion, NextChampion, PlayPreview, SelectSkinForInGame,
             PlaceSelectedInThroneSlot, ReturnToThroneRoom)

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  void ListenToServer();
  void SetThroneMode(int slotIndex);
  void ShowFocusedSkin();
  void UpdateActionButtons();
  void RefreshVoiceButton();
  void OnCardClicked(const content::PawnSO* champion);
  void OnSpellButtonClicked(std::size_t index);
  void OnSkinFocused();
  void OnOwnershipChanged();
  void OnLanguageChanged();

  const content::PawnSO* _selectedPawn = nullptr;
  std::size_t _selectedSpellIndex = 0;
  int _throneSlotIndex = -1;
};

// --- what it needs of the screens around it; each may be missing ---

// Found in the world, also while it is inactive.
struct ThroneRoomReturn {
  virtual void ReturnFromCollection() = 0;

 protected:
  ~ThroneRoomReturn() = default;
};

// The button behind the champion's name that leads to its voice lines.
struct VoiceEntrance {
  static inline std::function<Ref<engine::Template>()> Template;  // whose root carries one

  virtual void Refresh(const content::PawnSO* champion, bool owned) = 0;
  virtual void PlaceAfter(Ref<Text> nameText) = 0;

 protected:
  ~VoiceEntrance() = default;
};

}  // namespace features
