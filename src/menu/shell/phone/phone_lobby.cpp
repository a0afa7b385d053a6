/*
 * Arranges the lobby's controls around the play button, which the constructor hands to the bars to
 * pin. Place then goes from the fixed parts to the flexible ones: toggle, settings, rail, and last
 * the slots, which take what room the others leave. The settings and the rail are looked up in the
 * world on demand and kept once found. Positions and sizes are measured from the live elements, so
 * a step that zooms something measures it again before moving it.
 */
#include "menu/shell/phone/phone_lobby.h"

#include <algorithm>

#include "base/maths.h"
#include "engine/objects/world.h"
#include "menu/lobby/lobby_match_settings_view.h"
#include "menu/shell/bars/lobby_mode_rail_view.h"

namespace menu {

static float Height(const Object& element) { return element.transform().Size().y * element.transform().LocalScale().y; }

// The lower edge relative to the anchor: position 100, pivot 0.5 and height 60 give 70. Two such
// values compare only between elements with the same anchors.
static float Bottom(const Object& element) {
  return element.transform().AnchoredPosition().y - element.transform().Pivot().y * Height(element);
}

// Only there it lies below the player card.
static bool StandsAtTheLeft(const engine::Transform& rail) {
  return std::max(rail.AnchorMin().x, rail.AnchorMax().x) < 0.01f;
}

PhoneLobby::PhoneLobby(const PhoneCanvas& canvas, PhoneBars& bars)
    : _canvas(canvas),
      _bars(bars),
      _play(canvas.InLobby("PlayButton")),
      _toggle(canvas.InLobby("AllowBotToggle")),
      _slots(canvas.InLobby("Slots")),
      _heading(canvas.InLobby("TournamentHeader")) {
  if (_play && _toggle && _toggle->IsInside(*_play)) _toggle = nullptr;  // it goes along by itself
  // Taken before the button is pinned, so it is the authored gap: a toggle's bottom at 150 over a
  // button from 40 to 140 gives 10.
  if (_play && _toggle) _toggleGap = Bottom(*_toggle) - Bottom(*_play) - Height(*_play);
  bars.Pin(_play.Get(), PhoneBars::BottomRight, canvas.cfg.lobbyPlayScale);
}

void PhoneLobby::Place() {
  // The button's being active stands for an open lobby, and the steps below use _play without
  // checking it again.
  if (!IsActive(_play)) return;
  if (_toggle) PlaceToggle();
  EnlargeSettings();
  if (!_rail) FindRail();
  if (_rail && _rail->IsOn() && StandsAtTheLeft(_rail->transform())) FitRail();
  FitSlots();
}

void PhoneLobby::PlaceToggle() {
  constexpr float leastGap = 8;
  engine::Transform& toggle = _toggle->transform();
  toggle.SetAnchors(PhoneBars::BottomRight, PhoneBars::BottomRight);
  toggle.SetPivot(PhoneBars::BottomRight);
  // With its pivot in that corner, the position is the toggle's own bottom right: a button 100
  // high and a gap of 10 put it 110 above the button's position.
  toggle.SetAnchoredPosition(_play->transform().AnchoredPosition() +
                             Vec2{0, Height(*_play) + std::max(leastGap, _toggleGap)});
  Zoom(_toggle, std::max(1.0f, _canvas.cfg.lobbyPlayScale));
}

void PhoneLobby::EnlargeSettings() {
  if (!_matchSettings)
    _matchSettings = Part(_canvas.root.world().Find<LobbyMatchSettingsView>(engine::Inactive::Include)).Get();
  if (!_matchSettings) return;
  // Settings inside the button already grow with it, so its zoom is divided out: 1.25 / 1.25
  // leaves them at 1, while outside it they get the full 1.25.
  float inherited = _matchSettings->IsInside(*_play) ? std::max(1.0f, _canvas.cfg.lobbyPlayScale) : 1;
  Zoom(_matchSettings, std::max(1.0f, _canvas.cfg.lobbySettingsScale) / inherited);
}

void PhoneLobby::FindRail() {
  _rail = _canvas.root.world().Find<LobbyModeRailView>(engine::Inactive::Include);
  if (!_rail) return;
  Zoom(_rail, std::max(1.0f, _canvas.cfg.lobbyRailScale));
  // Kept before FitRail first moves the rail; later calls count from here, so the inset isn't
  // added again each time.
  _railPlace = _rail->transform().AnchoredPosition();
}

void PhoneLobby::FitRail() {
  constexpr float smallest = 0.85f;
  float full = std::max(1.0f, _canvas.cfg.lobbyRailScale);
  ui::SetX(_rail, _railPlace.x + _canvas.Insets().left);
  std::optional<Rect> card = _canvas.SeenRect(_canvas.Find("ProfilePartMap")), span = _canvas.ChildrenRect(_rail);
  if (!card) {  // it goes while the page comes
    Zoom(_rail, full);
    return SetPosition(_rail, {_rail->transform().AnchoredPosition().x, _railPlace.y});
  }
  if (!span || span->height < 1) return;
  float gap = _canvas.cfg.lobbyRailGap, ceiling = card->y - gap;
  float room = ceiling - _bars.BottomBarTop().value_or(_canvas.Bounds().y + _canvas.Insets().bottom) - gap;

  float now = _rail->transform().LocalScale().y;
  // The span was measured at the present zoom, so it is first converted to full size. With full
  // and now at 1.2, a height of 600 and room of 540, the ratio 0.9 gives 1.08; the least is 1.2 *
  // 0.85 = 1.02.
  float zoom = full * std::clamp(room / (span->height * full / now), smallest, 1.0f);
  if (std::abs(zoom - now) > 1e-4f) Zoom(_rail, zoom);

  span = _canvas.ChildrenRect(_rail);
  // Centres the rail in its room: 40 units to spare put its top 20 below the ceiling. One that is
  // still too tall starts at the ceiling and reaches out below.
  float way = ceiling - std::max(0.0f, room - span->height) / 2 - span->Top();
  if (std::abs(way) >= 0.5f) _canvas.Shift(_rail->object(), {0, way});
}

// Beside the settings two players have most room, above them four.
void PhoneLobby::FitSlots() {
  constexpr float gap = 40, plate = 60, largest = 1.3f;  // a plate reaches below its slot
  std::optional<Rect> slots = _canvas.ChildrenRect(_slots);
  if (!slots || slots->width < 1 || slots->height < 1) return;
  std::optional<Rect> rail = _canvas.RectOf(_rail), settings = _canvas.RectOf(_matchSettings);
  Rect room = engine::Edges{.bottom = plate, .top = _bars.TopHeight() + gap / 2}.Inside(
      _canvas.Insets().Inside(_canvas.Bounds()));
  if (rail) room = engine::Edges{.left = std::max(0.0f, rail->Right() + gap - room.x)}.Inside(room);
  Rect corner = settings.value_or(*_canvas.RectOf(_play));
  // Ends one gap left of the corner control, whereas the region above it keeps the full width but
  // starts a plate's height over it.
  Rect beside = engine::Edges{.right = room.Right() - corner.x + gap}.Inside(room);
  Rect above = engine::Edges{.bottom = std::max(0.0f, corner.Top() + plate - room.y)}.Inside(room);

  float now = _slots->transform().LocalScale().x;
  // Size at scale 1, so that zoomIn yields an absolute zoom and not one on top of the last.
  Vec2 natural = slots->Size() / now;
  auto zoomIn = [&](const Rect& place) {
    return std::min({place.width / natural.x, place.height / natural.y, largest});
  };
  // For slots of 800 by 400, a region of 900 by 500 allows 1.125 and one of 1200 by 300 only 0.75,
  // so the first is chosen. A tie goes to the place beside.
  const Rect& chosen = zoomIn(beside) >= zoomIn(above) ? beside : above;
  if (float zoom = zoomIn(chosen); zoom > 0 && std::abs(zoom - now) > 1e-4f) Zoom(_slots, zoom);
  // Measured again, because the zoom may have moved the centre.
  _canvas.Shift(*_slots, chosen.Center() - _canvas.ChildrenRect(_slots)->Center());
  if (std::optional<Rect> heading = _canvas.RectOf(_heading); heading && IsActive(_heading))
    _canvas.Shift(*_heading, {chosen.Center().x - heading->Center().x, 0});
}

}  // namespace menu
