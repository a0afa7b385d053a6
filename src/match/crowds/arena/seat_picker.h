#pragma once
// A spectator's pointer over the stands: first it chooses a free seat, then it opens the emotes of his own.

#include "engine/text/text.h"
#include "match/crowds/stands/ridoz_spectateur_manager.h"

namespace engine {
struct BoxCollider;
}  // namespace engine

namespace match {

class RidozManager;

// Asks a spectator to choose a seat, until he has one.
struct ArenaSeatPanelView : Component {
  Ref<Object> panelRoot, seatedRoot;
  Ref<engine::Text> titleText, hintText;
  Vec2 casterOffset;  // of the panel, over a caster's tools
  FIELDS(ArenaSeatPanelView, panelRoot, titleText, hintText, casterOffset, (seatedRoot, engine::MayMiss))

  void Show(bool isSeated, bool pointsAtSeat);
};

class SeatPicker {
 public:
  static constexpr int NoSeat = -1;
  explicit SeatPicker(Component& owner) : _owner(owner) {}

  std::function<void(int seatIndex)> onSeatChosen;
  std::function<void(const std::string& emoteId)> onEmoteChosen;

  void Follow(RidozSpectateurManager& stands, RidozManager* mascots);  // each frame in which the player may sit
  void ClearHover() { SetHovered(NoSeat); }
  void SetMySeat(int seatIndex);
  void RefreshPanel();
  void TearDown();

 private:
  void BuildPanel();
  void OpenWheel(RidozManager* mascots);
  int SeatAt(Vec2 point);  // a free one, or else the player's own
  void SetHovered(int seatIndex);
  void MoveArrow();
  Object* SpawnOrWarn(std::string_view path, bool& wasMissed);

  Component& _owner;
  Ref<RidozSpectateurManager> _stands;
  int _mySeat = NoSeat, _hoveredSeat = NoSeat;
  Ref<ArenaSeatPanelView> _panel;
  Ref<Object> _hoverArrow;
  bool _panelMissingLogged = false, _arrowMissingLogged = false;
  std::vector<engine::BoxCollider*> _hit;
};

}  // namespace match
