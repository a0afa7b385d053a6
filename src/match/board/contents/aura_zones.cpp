/*
 * Marks the tiles in a square around living pawns that have an aura, and fades those marks in and
 * out. ZoneOf picks the zone of a pawn, CreateAuraZoneIndicators spawns the marks and appends them
 * to _marks, and clearing or fading out takes the whole list from _marks before acting on it.
 * Creating doesn't clear, so its callers empty the list first.
 */
#include "match/board/contents/aura_zones.h"

#include "content/catalogues.h"
#include "match/board/contents/tile_indicators.h"

namespace match {
namespace {

using enum StatusEffectType;
using content::TileIndicator, engine::SpriteRenderer;

struct Zone {
  const TileIndicator* mark = nullptr;  // none: no aura, or none that is shown
  int radius = 0;
  const char* name = "";
};

// The first match wins, so a pawn has one zone at most: Cristallisation, then IceQueenAura, then a
// summon's own aura. An effect for which the catalogue has no mark, not even the freezing one,
// falls through to the next case.
Zone ZoneOf(const Pawn& pawn) {
  const content::TileIndicatorBank& bank = content::Get().indicators;
  auto orFreezing = [&](const TileIndicator& mark) {
    return mark ? &mark : bank.auraFreezing ? &bank.auraFreezing : nullptr;
  };
  if (pawn.HasEffect(Cristallisation) && bank.auraFreezing)
    return {&bank.auraFreezing, pawn.GetEffectValue(Cristallisation), "AuraFreezing"};
  if (pawn.HasEffect(IceQueenAura) && orFreezing(bank.auraIceQueen))
    return {orFreezing(bank.auraIceQueen), pawn.GetEffectValue(IceQueenAura), "AuraIceQueen"};
  if (!pawn.IsSummon) return {};
  switch (pawn.SummonAuraType) {
    case core::SummonAuraType::Kill: return {orFreezing(bank.auraDogKill), 1, "AuraKill"};
    case core::SummonAuraType::Paralyze: return {orFreezing(bank.auraCatParalyze), 1, "AuraParalyze"};
    default: return {};
  }
}

void SetPulsing(Ref<SpriteRenderer> mark, bool pulses) {
  if (mark) mark->object().Get<TilePulse>()->SetEnabled(pulses);
}

}  // namespace

// Looks at the pawn's data alone, so it can be true where the catalogue has no mark to draw.
bool AuraZones::PawnHasAura(Name pawnId) {
  const BoardPawn* pawn = _pawns.Find(pawnId);
  if (!pawn) return false;
  bool isAuraSummon = pawn->data.IsSummon && pawn->data.SummonAuraType != core::SummonAuraType::None;
  return isAuraSummon || pawn->data.HasEffect(Cristallisation) || pawn->data.HasEffect(IceQueenAura);
}

void AuraZones::CreateAuraZoneIndicators(const GameState& state) {
  auto mark = [&](const Pawn& pawn) {
    Zone zone = pawn.IsAlive ? ZoneOf(pawn) : Zone();
    if (!zone.mark) return;
    // The radius counts diagonals like straight steps: 1 covers 3 x 3 tiles less the pawn's own,
    // so up to 8 marks, and 2 up to 24.
    for (int dx = -zone.radius; dx <= zone.radius; ++dx)
      for (int dy = -zone.radius; dy <= zone.radius; ++dy) {
        Position tile{pawn.Position.X + dx, pawn.Position.Y + dy};
        if (tile == pawn.Position || !state.IsValidPosition(tile)) continue;
        Object* made = _tiles.SpawnTileIndicator(tile, *zone.mark);
        made->Rename(zone.name);
        made->Add<TilePulse>();
        _marks.push_back(made->Get<SpriteRenderer>());
      }
  };
  // The board's own pawns know what the turn has done to them so far.
  if (_pawns.All().empty())
    for (const Pawn& pawn : state.Pawns) mark(pawn);
  for (const BoardPawn& pawn : _pawns.All()) mark(pawn.data);
}

void AuraZones::ClearAuraZoneIndicators() {
  for (const auto& mark : std::exchange(_marks, {})) engine::Destroy(mark);
}

void AuraZones::RefreshAuraZoneIndicators(const GameState& state) {
  ClearAuraZoneIndicators();
  CreateAuraZoneIndicators(state);
}

// --- fading -----------------------------------------------------------------------------------------------------

Sequence AuraZones::Fade(Marks marks, float from, float to, float seconds) {
  // Pulsing is off while the tween sets the alpha, and comes back on afterwards.
  for (const auto& mark : marks) SetPulsing(mark, false);
  for (const auto& mark : marks) engine::SetAlpha(mark, from);
  co_await engine::Tween(seconds, [&](float t) {
    for (const auto& mark : marks) engine::SetAlpha(mark, from + (to - from) * t);
  });
  for (const auto& mark : marks) {
    SetPulsing(mark, true);
    if (to == 0) engine::Destroy(mark);
  }
}

void AuraZones::FadeOutAuraZone(float seconds) { _board.Start(Fade(std::exchange(_marks, {}), 1, 0, seconds)); }

void AuraZones::FadeInAuraZone(const GameState& state, float seconds) {
  // The old marks leave _marks at once and fade out while the new ones fade in. Fade holds its own
  // copy of the list, so later changes to _marks don't disturb a running fade.
  FadeOutAuraZone(seconds);
  CreateAuraZoneIndicators(state);
  _board.Start(Fade(_marks, 0, 1, seconds));
}

void AuraZones::RefreshAuraZoneWithFade(const GameState& state, float seconds) {
  FadeOutAuraZone(seconds);
  FadeInAuraZone(state, seconds);
}

}  // namespace match
