/*
 * Draws an object for each energy pickup of a game state and adjusts these objects while a turn is
 * planned: their sorting, the amount they show and the pawn in front of them. Render only adds, so
 * Clear has to come before it, or the orbs of the last state stay beside the new ones. Clear also
 * leaves behind the tiles where orbs have been seen, from which Render tells new orbs from old.
 */
#include "match/board/contents/energy_orbs.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/board/contents/destroy_where.h"
#include "match/board/parts/generated_sprites.h"
#include "match/board/parts/orb_controller.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {
namespace {

using engine::Graphic, engine::Inactive;

constexpr Color placeholderColor{1, 0.92156863f, 0.015686275f};
constexpr float hidingPawnAlpha = 0.4f;

Object& MakePlaceholder(Object& board) {
  Object& object = board.AddChild("Energy");
  auto& diamond = object.Add<engine::SpriteRenderer>();
  diamond.sprite = DiamondSprite();
  diamond.color = placeholderColor;
  object.transform().SetLocalScale(0.5f);
  return object;
}

}  // namespace

void SortOrb(Object& orb, int order) {
  auto layers = orb.AllInChildren<Graphic>(Inactive::Include);
  // The orb needs at least one Graphic, as the lowest one is read without a check. Layers at 5, 7
  // and 6 with order 10 all move up by 5, to 10, 12 and 11.
  int lowest = (*std::ranges::min_element(layers, {}, &Graphic::sortingOrder))->sortingOrder;
  for (Graphic* layer : layers) layer->sortingOrder += order - lowest;
}

void EnergyOrbs::Render(const GameState& state) {
  _drawnIn = engine::Time().frame;
  _order = behindPawns;
  for (const core::EnergyPickup& pickup : state.EnergyPickups) {
    Object* object =
        _look.energyPickupPrefab ? engine::Spawn(_look.energyPickupPrefab, _board) : &MakePlaceholder(_board);
    object->transform().SetPosition(_grid.GridToWorld(pickup.Position));
    SortOrb(*object, _grid.GetPawnSortingOrder(pickup.Position) + _order);
    bool isNew = std::ranges::find(_tilesBefore, pickup.Position) == _tilesBefore.end();
    if (auto* orb = object->Get<OrbController>()) orb->Initialize(pickup.IsFromDeath, pickup.Amount, isNew);
    _orbs.push_back({pickup.Position, *object});
  }
}

void EnergyOrbs::Clear() {
  _transparentPawnId = {};
  // Orbs drawn in this same frame don't count as seen. If A was seen and a frame draws A and B
  // twice, the second Clear keeps only A, so B is still new in the second Render.
  bool wasSeen = _drawnIn != engine::Time().frame;  // a board may be drawn twice before it is shown
  if (wasSeen) _tilesBefore.clear();
  for (const Orb& orb : std::exchange(_orbs, {})) {
    if (wasSeen) _tilesBefore.push_back(orb.tile);
    engine::Destroy(orb.object);
  }
}

OrbController* EnergyOrbs::GetOrbControllerAt(Position tile) {
  auto orb = std::ranges::find(_orbs, tile, &Orb::tile);
  return orb != _orbs.end() && orb->object ? orb->object->Get<OrbController>() : nullptr;
}

void EnergyOrbs::RemoveOrbAt(Position tile) {
  DestroyWhere(_orbs, [tile](const Orb& orb) { return orb.tile == tile; });
}

void EnergyOrbs::SetEnergyVisible(bool visible) {
  for (const Orb& orb : _orbs) engine::SetActive(orb.object, visible);
}

void EnergyOrbs::SetOrbSortingBehindPawns(bool behind) {
  // The layers are shifted, not set, so going from -3 to 2 adds 5 to each and keeps their order
  // within an orb.
  int order = behind ? behindPawns : beforePawns, change = order - _order, moved = 0;
  base::LogInfo(base::Format("[OrbSort] SetOrbSortingBehindPawns({0}) — current={1}, new={2}, orbCount={3}",
                             behind ? "True" : "False", _order, order, _orbs.size()));
  if (change == 0) return;
  _order = order;
  for (const Orb& orb : _orbs) {
    if (!orb.object) continue;
    for (Graphic* layer : orb.object->AllInChildren<Graphic>(Inactive::Include)) layer->sortingOrder += change;
    ++moved;
  }
  base::LogInfo(base::Format("[OrbSort] Applied delta={0} to {1} orbs", change, moved));
}

void EnergyOrbs::UpdateOrbValuesForPawn(const Pawn* pawn) {
  // The factor applies to the base amount and not to the number on show, so repeated calls don't
  // add up: 3 becomes 6 and stays 6.
  int factor = pawn && pawn->HasEffect(StatusEffectType::DoubleHarvest) ? 2 : 1;
  for (const Orb& orb : _orbs) {
    auto* controller = orb.object ? orb.object->Get<OrbController>() : nullptr;
    if (controller && !controller->IsCollecting()) controller->UpdateValueDisplay(controller->BaseAmount() * factor);
  }
}

void EnergyOrbs::SetPawnTransparentForOrb(const Pawn* pawn) {
  const BoardPawn* shown = pawn ? _pawns.Find(pawn->Id) : nullptr;
  // A pawn with a planned tile is shown elsewhere, so it hides nothing at its own position.
  bool hidesOrb = shown && !shown->plannedTile && std::ranges::find(_orbs, pawn->Position, &Orb::tile) != _orbs.end();
  Name pawnId = hidesOrb ? pawn->Id : Name();
  // Stores the new id and makes the previous pawn opaque in one step. With no pawn that hides an
  // orb the new id is empty, so only the restoring is left.
  if (pawnId != _transparentPawnId) SetPawnAlpha(_pawns.GetPawnObject(std::exchange(_transparentPawnId, pawnId)), 1);
  if (hidesOrb) SetPawnAlpha(shown->object.Get(), hidingPawnAlpha);  // also a new object of the pawn
}

}  // namespace match
