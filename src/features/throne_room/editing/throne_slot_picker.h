#pragma once
// The panel that opens on a slot: the champions who could stand there, or the skins of the one who does.

#include "features/throne_room/editing/throne_champion_card_view.h"

namespace features {

class ThroneRoomController;

class ThroneSlotPicker : public Component {
 public:
  enum class Mode { Champions, Skins };
  static constexpr float SeenDelay = 1.3f;  // seconds after which the news of a list count as seen

  Ref<Graphic> panelBackground;
  Ref<Object> backButton, championScroll, championGrid, championFooter, skinGrid, skinFooter;
  Ref<Text> title, subtitle;
  Ref<ThroneChampionCardView> championCardTemplate, skinCardTemplate;
  Color removeTint{1, 0.62f, 0.68f, 1};
  FIELDS(ThroneSlotPicker, panelBackground, backButton, title, subtitle, championScroll, championGrid,
         championCardTemplate, skinGrid, skinCardTemplate, championFooter, skinFooter, removeTint)

  void Init(ThroneRoomController& room);
  void Open(int slot);
  void SetMode(Mode mode);
  void Close();
  void Refresh();
  int Slot() const { return _slot; }  // -1 while it is closed
  Mode CurrentMode() const { return _mode; }

  void SetRemoveHighlight(bool on);
  void SetGhost(const ThroneGuest& guest);

  void ShowChampions() { SetMode(Mode::Champions); }
  void RemoveChampion();
  void OpenCollection();
  OPERATIONS(ThroneSlotPicker, Close, ShowChampions, RemoveChampion, OpenCollection)

 private:
  using Cards = std::vector<Ref<ThroneChampionCardView>>;
  using Content = ThroneChampionCardView::Content;

  void ListChampions();
  void ListSkins(const content::PawnSO& champion);
  void UpdateNewPips();
  void Fill(Cards& cards, Ref<ThroneChampionCardView> model, Part grid, const std::vector<Content>& contents);
  void OnCardClicked(const Content& card);
  void OnCardHovered(const Content& card, bool isOver);
  Sequence MarkSeenLater(std::string pawnId);  // none: all champions

  Ref<ThroneRoomController> _room;
  Cards _championCards, _skinCards;  // grow, and never shrink
  int _slot = -1, _previewSlot = -1;
  Mode _mode = Mode::Champions;
  Color _panelColor;
  engine::SequenceHandle _markSeen;
};

}  // namespace features
