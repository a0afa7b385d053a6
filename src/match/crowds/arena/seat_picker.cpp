/*
 * Turns a spectator's pointer over the stands into a chosen seat and, later, into emotes. Each
 * Follow call finds the seat under the pointer, and SetHovered passes a change on to the stands'
 * highlight, the arrow and the panel. While _mySeat is NoSeat a click only reports the seat
 * through onSeatChosen; the picker goes on choosing until SetMySeat tells it the result. From then
 * on a click on the player's own seat opens the emote wheel, whose choice goes out through
 * onEmoteChosen.
 */
#include "match/crowds/arena/seat_picker.h"

#include "base/log.h"
#include "engine/assets/template.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/tournament/tournament_client.h"
#include "ui/loc/loc.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

using ui::InputHelper, ui::Loc;

constexpr std::string_view panelPath = "UI/ArenaSeatPanel", arrowPath = "UI/ArenaSeatArrow";
constexpr float ArrowHeight = 1.1f;
constexpr int arrowAboveSeat = 40;

}  // namespace

void ArenaSeatPanelView::Show(bool isSeated, bool pointsAtSeat) {
  engine::SetActive(panelRoot ? *panelRoot : object(), !isSeated);
  if (isSeated) return;
  if (TournamentClient::IsCasterSpectating()) engine::SetPosition(panelRoot, casterOffset);
  SetText(titleText, Loc::TOr("arena.seat.pick_title", "CHOISIS TA PLACE DANS L'ARÈNE"));
  SetText(hintText, pointsAtSeat
                        ? Loc::TOr("arena.seat.click_this", "Clique pour prendre cette place")
                        : Loc::TOr("arena.seat.click_hint", "Clique sur un ridoz des tribunes pour prendre sa place"));
  engine::SetActive(seatedRoot, false);
}

void SeatPicker::Follow(RidozSpectateurManager& stands, RidozManager* mascots) {
  _stands = stands;
  if (!_panel) BuildPanel();
  const engine::Camera* camera = engine::Camera::Main(_owner.world());
  if (!camera || !InputHelper::HasPointer()) return;
  bool isPressed = InputHelper::PrimaryPressed();
  // An open wheel takes the pointer for itself: the click goes to the wheel, and no seat behind it
  // lights up or gets chosen.
  if (mascots && mascots->EmoteWheelOpen()) {
    ClearHover();
    if (isPressed) mascots->HandleEmoteWheelClick();
    return;
  }
  if (InputHelper::IsPointerOverUI()) return ClearHover();
  int seat = SeatAt(camera->ScreenToWorld(InputHelper::PointerPosition()));
  // A seated player still gets his own seat from SeatAt, for the click below, but it's never
  // highlighted.
  SetHovered(_mySeat == NoSeat ? seat : NoSeat);
  if (!isPressed || seat == NoSeat) return;
  if (_mySeat == NoSeat) onSeatChosen(seat);
  else OpenWheel(mascots);
}

// The first collider that fits wins. With _mySeat at 4, a hit on seats 3 and 4 gives 4; with
// NoSeat it gives the first of them that is free.
int SeatPicker::SeatAt(Vec2 point) {
  engine::FindColliders(_owner.world(), point, _hit);
  for (const engine::BoxCollider* box : _hit) {
    const auto* seat = box->object().Get<ArenaSeatIdentifier>();
    if (!seat || seat->SeatIndex < 0) continue;
    if (_mySeat == NoSeat ? !seat->Occupied : seat->SeatIndex == _mySeat) return seat->SeatIndex;
  }
  return NoSeat;
}

void SeatPicker::OpenWheel(RidozManager* mascots) {
  if (!mascots) return;
  // The callback is copied into the lambda, so the wheel doesn't reach back into the picker when
  // an emote is chosen.
  mascots->OpenEmoteWheelForSeat(_stands->TryGetSeatRidoz(_mySeat),
                                 [chosen = onEmoteChosen](const auto& emote) { chosen(emote.emoteId.String()); });
}

void SeatPicker::SetMySeat(int seatIndex) {
  _mySeat = seatIndex;
  RefreshPanel();
}

void SeatPicker::TearDown() {
  Destroy(_panel);
  Destroy(_hoverArrow);
  _stands = nullptr;
  _mySeat = _hoveredSeat = NoSeat;
}

// --- what shows -------------------------------------------------------------------------------------------------

void SeatPicker::SetHovered(int seatIndex) {
  if (seatIndex == _hoveredSeat || !_stands) return;
  // The exchange stores the new seat while the old one is switched off, so MoveArrow and
  // RefreshPanel below already read the new one.
  _stands->SetSeatHighlight(std::exchange(_hoveredSeat, seatIndex), false);
  _stands->SetSeatHighlight(seatIndex, true);
  MoveArrow();
  RefreshPanel();
}

void SeatPicker::MoveArrow() {
  std::optional<Vec3> seat = _stands->TryGetSeatPosition(_hoveredSeat);
  if (seat && !_hoverArrow) _hoverArrow = SpawnOrWarn(arrowPath, _arrowMissingLogged);
  engine::SetActive(_hoverArrow, seat.has_value());
  if (!seat || !_hoverArrow) return;
  _hoverArrow->transform().SetPosition(*seat + Vec3{0, ArrowHeight, 0});
  // The arrow's graphics get consecutive orders above the seat: for a seat at 100 they are 140,
  // 141, 142 and so on.
  int order = _stands->SeatSortingOrder(_hoveredSeat) + arrowAboveSeat;
  for (engine::Graphic* sprite : _hoverArrow->AllInChildren<engine::Graphic>()) sprite->sortingOrder = order++;
}

void SeatPicker::BuildPanel() {
  Object* made = SpawnOrWarn(panelPath, _panelMissingLogged);
  if (!made) return;
  _panel = made->Get<ArenaSeatPanelView>();
  // SetMySeat may have come before there was a panel, so a new one is brought up to date at once.
  if (_panel) return RefreshPanel();
  base::LogWarning("[Arena] " + std::string(panelPath) + " has no ArenaSeatPanelView");
  // Set by hand, since the template did spawn; otherwise Follow would spawn, warn and destroy
  // again on each call.
  _panelMissingLogged = true;
  Destroy(made);
}

void SeatPicker::RefreshPanel() {
  if (_panel) _panel->Show(_mySeat != NoSeat, _hoveredSeat != NoSeat);
}

Object* SeatPicker::SpawnOrWarn(std::string_view path, bool& wasMissed) {
  if (wasMissed) return nullptr;
  Object* made = engine::Spawn(path, _owner);
  if ((wasMissed = !made)) base::LogWarning("[Arena] There is no template " + std::string(path));
  return made;
}

}  // namespace match
