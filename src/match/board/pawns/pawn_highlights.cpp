/*
 * Marks one pawn with an enlarged silhouette behind its figure and recolours the rings of others.
 * The silhouette is a copy of the figure's skeleton, held apart on the board, so FollowOutlined
 * has to run after movement to bring it back in line. When the outlined pawn's object is replaced,
 * the copy is made anew and the ring coloured again. A ring keeps its colour until reset, which
 * restores the team's colour or clears the view's highlight.
 */
#include "match/board/pawns/pawn_highlights.h"

#include "engine/graphics/sprite_renderer.h"
#include "match/board/parts/pawn_indicator_view.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {

PawnHighlights::PawnHighlights(Object& board, BoardPawns& pawns, const BoardSides& sides, const BoardLook& look)
    : _board(board),
      _pawns(pawns),
      _sides(sides),
      _look(look),
      _silhouette(std::make_unique<engine::Material>("Silhouette", "pawn outline")) {
  _replaced = pawns.replaced.Connect([this](const BoardPawn& pawn) {
    if (pawn.data.Id != _outlinedPawnId) return;
    DropShadow();
    MakeShadow();
    SetPawnIndicatorColor(_outlinedPawnId, _outlineColor);
  });
}

// The handler holds this, so it mustn't stay connected once the object is gone.
PawnHighlights::~PawnHighlights() { _replaced.Disconnect(); }

// --- the outline ------------------------------------------------------------------------------------------------

void PawnHighlights::SetPawnOutline(Name pawnId, Color color) {
  if (pawnId == _outlinedPawnId && color == _outlineColor) return;
  if (pawnId != _outlinedPawnId) {
    // The old pawn's ring is reset while its id is still known; MakeShadow reads the new id, so
    // that is set before it.
    ResetPawnIndicatorColor(_outlinedPawnId);
    DropShadow();
    _outlinedPawnId = pawnId;
    MakeShadow();
  }
  _outlineColor = color;
  // The shadow shares this material, so a mere change of colour needs no new copy.
  _silhouette->Set("_Color", color);
  SetPawnIndicatorColor(pawnId, color);
}

void PawnHighlights::Forget() {
  DropShadow();
  _outlinedPawnId = {};
}

void PawnHighlights::DropShadow() {
  engine::Destroy(_shadow);
  _shadow = nullptr;
}

// Seen from the next frame on, when the pawn's new figure has taken its pose.
void PawnHighlights::MakeShadow() {
  Object* pawn = _pawns.GetPawnObject(_outlinedPawnId);
  auto* figure = pawn ? pawn->InChildren<engine::SkeletonGraphic>() : nullptr;
  if (!figure) return;
  _shadow = _board.AddChild("OutlineShadow").Add<engine::SkeletonCopy>();
  _shadow->source = figure;
  _shadow->material = _silhouette.get();
  _shadow->isVisible = false;
  _isShadowNew = true;
}

void PawnHighlights::FollowOutlined() {
  // The first call after MakeShadow only clears the flag; the next one places the copy and can
  // show it.
  if (!_shadow || std::exchange(_isShadowNew, false)) return;
  engine::SkeletonGraphic* figure = _shadow->source.Get();
  if (!figure) return DropShadow();
  engine::Transform &from = figure->transform(), &to = _shadow->transform();
  // Grows around the middle of the figure, not around its feet.
  Vec2 middle = figure->LocalBounds().Center();
  // With scale 1.1 and the middle at height 2, the copy moves by 2 * (1 - 1.1) = -0.2, and its own
  // middle lands at -0.2 + 2.2 = 2 again.
  to.SetPosition(from.ToWorld(Vec3(middle * (1 - _look.outlineScale))));
  to.SetAngle(from.Angle());
  to.SetLocalScale(from.Scale() * _look.outlineScale);
  _shadow->sortingLayer = figure->sortingLayer;
  _shadow->sortingOrder = figure->sortingOrder - 1;
  _shadow->isVisible = figure->color.a >= 1;  // it would show through
}

// --- rings ------------------------------------------------------------------------------------------------------

void PawnHighlights::SetPawnIndicatorColor(Name pawnId, Color color) {
  Object* pawn = _pawns.GetPawnObject(pawnId);
  Object* ring = pawn ? RingOf(*pawn) : nullptr;
  if (!ring) return;
  if (auto* view = ring->Get<PawnIndicatorView>()) return view->SetHighlight(color);
  for (auto* sprite : ring->AllInChildren<engine::SpriteRenderer>()) sprite->color = color;
}

void PawnHighlights::ResetPawnIndicatorColor(Name pawnId) {
  BoardPawn* pawn = _pawns.Find(pawnId);
  Object* ring = pawn && pawn->object ? RingOf(*pawn->object) : nullptr;
  if (auto* view = ring ? ring->Get<PawnIndicatorView>() : nullptr) return view->ClearHighlight();
  if (pawn) SetPawnIndicatorColor(pawnId, _sides.GetTeamIndicatorColor(pawn->data.PlayerId));
}

void PawnHighlights::SetPawnIndicatorHighlights(std::vector<Name> pawnIds, Color color) {
  // Clearing comes first, so a pawn in both lists ends with the new colour.
  ClearPawnIndicatorHighlights();
  for (Name pawnId : pawnIds) SetPawnIndicatorColor(pawnId, color);
  _highlighted = std::move(pawnIds);
}

void PawnHighlights::ClearPawnIndicatorHighlights() {
  for (Name pawnId : std::exchange(_highlighted, {})) ResetPawnIndicatorColor(pawnId);
}

}  // namespace match
