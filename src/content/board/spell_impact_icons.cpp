/*
 * Works out one icon and colour for each tile that an aimed spell touches. SpellImpactIcons::Build
 * checks its input and hands it to a short-lived ImpactPreview, which picks a branch by spell
 * type. The branches pass through Add, where the first icon on a tile wins, so the specific icons
 * are added first and AddRest then fills what is left. Where a forecast is given, it can blank an
 * icon, swap a kill for a state, or turn an arrow to the real destination.
 */
#include "content/board/spell_impact_icons.h"

#include "core/planning/forecast.h"

namespace content {
namespace {

using core::Position;

// Measures how far a tile lies beyond the nearest edge, taking the worse axis; inside the board
// this is 0. With a width of 8 and most at 3, X = 10 gives 10 - 8 + 1 = 3 and stays, while X = 11
// gives 4 and goes. A negative most, or no state, keeps every tile.
core::Tiles CutFarOutside(const core::Tiles& tiles, const core::GameState* state, int most) {
  core::Tiles kept = tiles;
  if (state && most >= 0)
    kept.EraseIf([&](Position tile) {
      return std::max({0, -tile.X, tile.X - state->Width() + 1, -tile.Y, tile.Y - state->Height() + 1}) > most;
    });
  return kept;
}

// On equal distances the earlier place wins. An empty list gives nullopt.
std::optional<Position> Closest(const std::vector<Position>& places, Position to) {
  auto closest = std::ranges::min_element(places, {}, [to](Position place) { return place.DistanceTo(to); });
  return closest == places.end() ? std::nullopt : std::optional(*closest);
}

// Keeps references to the bank, spell and toWorld and plain pointers to the state and forecast, so
// it must not outlive the arguments it was built from.
class ImpactPreview {
 public:
  ImpactPreview(const TileIndicatorBank& bank, const core::Spell& spell, Position caster, Position target,
                const core::Tiles& tiles, const core::GameState* state, base::Name playerId,
                const SpellImpactIcons::ToWorld& toWorld, const core::ForeseenCast* foreseen)
      : _bank(bank),
        _icons(bank.spellImpactIcons),
        _spell(spell),
        _caster(caster),
        _target(target),
        _state(state),
        _playerId(playerId),
        _toWorld(toWorld),
        _foreseen(foreseen),
        _tiles(CutFarOutside(tiles, state, _icons.maxTilesOutsideBoard)) {}

  // Moves the result out, so it is meant to be called once for each object.
  std::vector<SpellImpactTile> Build() {
    switch (_spell.Type) {
      case core::SpellType::Displacement: AddDisplacement(); break;
      case core::SpellType::Summon: AddSummon(); break;
      case core::SpellType::Swap: AddSwap(); break;
      default: AddStrikes();
    }
    return std::move(_found);
  }

 private:
  // The first icon of a tile stays.
  void Add(Position tile, SpriteId sprite, base::Color color) {
    if (std::ranges::find(_found, tile, &SpellImpactTile::Tile) != _found.end()) return;
    // A missing sprite becomes the empty picture, so the tile still shows its colour. The alpha
    // comes from placement, whatever colour is passed in.
    _found.push_back({tile, sprite ? sprite : _icons.empty, color.WithAlpha(_icons.placement.color.a)});
  }
  // Has to come after the specific icons: called earlier, it would claim their tiles with the
  // empty picture.
  void AddRest(base::Color color) {
    for (Position tile : _tiles) Add(tile, {}, color);
  }
  void AddArrow(Position from, Position to) { Add(from, _icons.Arrow(OnScreen(from, to)), _icons.displacementColor); }

  // For spells that do something to whoever is there.
  void AddFate(Position tile, SpriteId sprite, base::Color color) {
    // Somebody whom the forecast spares gets the empty picture in the neutral colour instead of
    // the icon asked for.
    if (_foreseen && _foreseen->Spares(tile)) Add(tile, {}, ColorOf(SpellTileEffect::Neutral));
    else Add(tile, sprite, color);
  }
  // Where the forecast says the blow is withstood, the kill picture would be untrue. The tile then
  // shows the state the spell still brings, if that has an icon, or else the empty picture in the
  // damage colour. Without a forecast it shows the kill.
  void AddKill(Position tile) {
    bool isWithstood = _foreseen && _foreseen->IsWithstoodOn(tile);
    bool bringsState = isWithstood && !_spell.EffectOnSelf && _foreseen->BringsEffectTo(tile);
    const SpellImpactStateIcon* state = bringsState ? FirstStateIcon() : nullptr;
    if (state) AddFate(tile, state->sprite, state->color);
    else AddFate(tile, isWithstood ? SpriteId() : _icons.kill, ColorOf(SpellTileEffect::Damage));
  }
  // The foreseen end of the move replaces the assumed one, so the arrow can point elsewhere than
  // to the caster or a start.
  void AddWay(Position from, Position to) {
    const core::ForeseenCast::Affected* moved = _foreseen ? _foreseen->On(from) : nullptr;
    if (moved && moved->To) to = *moved->To;
    AddFate(from, _icons.Arrow(OnScreen(from, to)), _icons.displacementColor);
  }

  // Arrows follow the screen when toWorld is given, since a drawn board need not line up with the
  // grid. Otherwise the plain grid difference serves, with growing Y as north.
  base::Vec2 OnScreen(Position from, Position to) const {
    if (_toWorld) return _toWorld(to) - _toWorld(from);
    return {static_cast<float>(to.X - from.X), static_cast<float>(to.Y - from.Y)};
  }
  // Falls back from the effect's tint to the area preview's colour, and to a default colour if
  // that mark has no sprite.
  base::Color ColorOf(SpellTileEffect effect) const {
    if (auto tint = _bank.SpellTint(effect)) return *tint;
    return _bank.spellAoEPreview ? _bank.spellAoEPreview.color : base::Color();
  }

  void AddDisplacement() {
    switch (_spell.DisplacementMode) {
      case core::DisplacementMode::Pull: AddPull(); break;
      case core::DisplacementMode::SendToSpawn: AddSendToSpawn(); break;
    }
    AddRest(_icons.displacementColor);
  }

  // The caster's tile and those off the board get no arrow here. If they are in the area, AddRest
  // gives them the empty picture.
  void AddPull() {
    for (Position tile : _tiles)
      if (tile != _caster && (!_state || _state->IsInBounds(tile))) AddWay(tile, _caster);
  }

  // Enemies go to the nearest start of their own team; an empty tile shows the way to the nearest of any enemy.
  void AddSendToSpawn() {
    // Without these the teams and their starts can't be known, so no arrows are added and AddRest
    // colours the whole area.
    if (!_state || !_state->Map || !_playerId) return;
    std::vector<Position> all;
    for (const core::Player& player : _state->Players)
      if (player.Id != _playerId && _state->AreEnemies(player.Id, _playerId))
        for (Position start : StartsOf(player)) all.push_back(start);
    for (Position tile : _tiles) {
      std::optional<Position> home = HomeOfEnemyOn(tile);
      if (!home) home = Closest(all, tile);
      // A tile that is itself an enemy start gets no arrow. Neither does any tile when no start
      // was found.
      if (home && std::ranges::find(all, tile) == all.end()) AddWay(tile, *home);
    }
  }
  std::vector<Position> StartsOf(const core::Player& player) const {
    std::vector<Position> starts;
    for (const core::SpawnPoint& start : _state->Map->GetTeamSpawnPoints(player.SlotIndex))
      starts.push_back(start.Position);
    return starts;
  }
  // The first enemy found on the tile decides. An unknown owner or one without starts gives
  // nullopt, and the caller then uses the nearest start of any enemy.
  std::optional<Position> HomeOfEnemyOn(Position tile) const {
    for (const core::Pawn& pawn : _state->GetPawnsAt(tile))
      if (_state->AreEnemies(pawn.PlayerId, _playerId)) {
        const core::Player* owner = _state->GetPlayer(pawn.PlayerId);
        return owner ? Closest(StartsOf(*owner), pawn.Position) : std::nullopt;
      }
    return std::nullopt;
  }

  // The target goes first so that the summon picture keeps its tile. The aura comes next, skipping
  // invalid positions when there is a state, and the rest of the area last.
  void AddSummon() {
    Add(_target, _icons.summon, ColorOf(SpellTileEffect::Support));
    if (auto aura = SpellTileEffects::SummonAuraEffect(_spell))
      for (Position tile : SpellTileEffects::SummonAuraTiles(_target))
        if (!_state || _state->IsValidPosition(tile)) AddAura(tile, *aura);
    AddRest(ColorOf(SpellTileEffect::Support));
  }
  // A killing aura goes through AddKill and so respects withstood blows. Any other aura borrows
  // the Immobile icon, or shows only its colour if that icon is missing.
  void AddAura(Position tile, SpellTileEffect aura) {
    const SpellImpactStateIcon* held = _icons.StateIcon(core::StatusEffectType::Immobile);
    if (aura == SpellTileEffect::Damage) AddKill(tile);
    else if (held) AddFate(tile, held->sprite, held->color);
    else AddFate(tile, {}, ColorOf(aura));
  }

  void AddSwap() {
    AddArrow(_target, _caster);
    AddArrow(_caster, _target);
    AddRest(_icons.displacementColor);
  }

  void AddStrikes() {
    // A caster may land on a tile that the area leaves out. It is appended so that the loop below
    // marks it as well.
    bool landsOutside = _spell.CasterMovesToTarget && std::ranges::find(_tiles, _target) == _tiles.end();
    if (landsOutside) _tiles.push_back(_target);
    for (Position tile : _tiles) {
      bool isCenter = tile == _target;
      SpellTileEffect effect = SpellTileEffects::Classify(&_spell, isCenter);
      // The order of these cases matters. A landing tile outside the area always shows the jump,
      // but inside the area damage on the centre comes before the jump. State icons appear off the
      // centre only if the effect isn't for the caster himself.
      if (isCenter && landsOutside) AddJump(tile);
      else if (effect == SpellTileEffect::Damage) AddKill(tile);
      else if (isCenter && _spell.CasterMovesToTarget) AddJump(tile);
      else if (const auto* state = isCenter || !_spell.EffectOnSelf ? FirstStateIcon() : nullptr)
        AddFate(tile, state->sprite, state->color);
      else if (_spell.Type == core::SpellType::Support && (_spell.AllyTargetOnly || _spell.GrantsAllyShield))
        AddShield(tile, effect);
      else AddFate(tile, {}, ColorOf(effect));
    }
  }
  // A target straight above or below the caster counts as right, as x is then 0. If the picture
  // for that side is missing, the other side's is used.
  void AddJump(Position tile) {
    bool toRight = OnScreen(_caster, tile).x >= 0;
    SpriteId jump = toRight ? _icons.jumpE : _icons.jumpW;
    Add(tile, jump ? jump : toRight ? _icons.jumpW : _icons.jumpE, _icons.jumpColor);
  }
  // The set's own shield picture comes before the Shield state's, but the colour comes from the
  // state entry whenever there is one.
  void AddShield(Position tile, SpellTileEffect effect) {
    const SpellImpactStateIcon* shield = _icons.StateIcon(core::StatusEffectType::Shield);
    SpriteId sprite = _icons.shield || !shield ? _icons.shield : shield->sprite;
    AddFate(tile, sprite, shield ? shield->color : ColorOf(effect));
  }
  // Skips effects without an icon, so a later effect can supply the picture.
  const SpellImpactStateIcon* FirstStateIcon() const {
    for (const auto& applied : _spell.AppliedEffects())
      if (const SpellImpactStateIcon* icon = _icons.StateIcon(applied.type)) return icon;
    return nullptr;
  }

  const TileIndicatorBank& _bank;
  const SpellImpactIconSet& _icons;
  const core::Spell& _spell;
  Position _caster, _target;
  const core::GameState* _state;
  base::Name _playerId;
  const SpellImpactIcons::ToWorld& _toWorld;
  const core::ForeseenCast* _foreseen;
  core::Tiles _tiles;
  std::vector<SpellImpactTile> _found;
};

}  // namespace

std::optional<std::vector<SpellImpactTile>> SpellImpactIcons::Build(
    const TileIndicatorBank* bank, const core::Spell* spell, core::Position casterPosition,
    core::Position targetPosition, const core::Tiles* tiles, const core::GameState* state, base::Name casterPlayerId,
    const ToWorld& toWorld, const core::ForeseenCast* foreseen) {
  // No value means that no preview can be made; a vector, even an empty one, means that it was
  // worked out.
  if (!bank || !bank->spellImpactIcons.Usable() || !spell || !tiles) return std::nullopt;
  return ImpactPreview(*bank, *spell, casterPosition, targetPosition, *tiles, state, casterPlayerId, toWorld, foreseen)
      .Build();
}

}  // namespace content
