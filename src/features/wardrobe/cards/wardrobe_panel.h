#pragma once
// The wardrobe: king skins, ridoz, boats and emotes on four cards in a ring, over the menu and under its top bar.
//
//   WardrobePanel::TryOpen(CosmeticType::Boat, boatId);

#include "content/device/layouts.h"
#include "features/wardrobe/cards/wardrobe_card.h"
#include "features/wardrobe/cards/wardrobe_ring.h"
#include "menu/shell/navigation/menu_navigator.h"
#include "menu/shell/navigation/under_top_bar.h"

namespace features {

class WardrobePanel : public Component {
 public:
  static constexpr float SeenDelay = 1.3f;  // seconds in front, after which a card's news count as seen

  static content::Layouts Look() {
    return content::Layouts::Of(&WardrobeScreenSO::viewPrefab, &WardrobeScreenSO::viewPrefabMobile);
  }
  static bool IsAvailable() { return static_cast<bool>(Look()); }
  static bool IsOpen() { return _instance && _instance->_open; }
  static bool TryOpen(CosmeticType type, const std::string& itemId = {});
  static void CloseIfOpen();
  static inline base::Event<> Equipped;  // the king's skin, the ridoz, the boat or the wheel is another

  void Frame() override;

 private:
  static constexpr int Count = WardrobeRing::Count;

  void Build();
  void AddCard(int index);
  void AddPill(int index);
  void Subscribe();
  void Open(CosmeticType type, const std::string& itemId);
  void TakePlaceInMenu();
  void KeepBelowTopbar();
  void Close();
  Sequence FadeOutRoutine();
  void GoTo(int index);
  Sequence AppearCenterLater(int index);
  void ShowFront();
  void RenderAll();
  void RenderPills();
  void RunSeenClock();

  static inline Ref<WardrobePanel> _instance;  // goes with its scene
  Ref<WardrobeView> _view;
  std::optional<WardrobeRing> _ring;
  std::vector<Ref<WardrobeCard>> _cards;  // by type, as the pills
  std::vector<Ref<WardrobePillView>> _pills;
  bool _open = false;
  float _stageTop = 0;
  double _seenClock = 0;
  menu::UnderTopBar _place;
  Ref<Object> _hiddenProfile;
  engine::SequenceHandle _fadeOut;
};

}  // namespace features
