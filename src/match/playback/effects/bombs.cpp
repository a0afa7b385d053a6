/*
 * Stages bombs from flight to blast, the setting off of marks, and jumps onto marks. A detonation
 * is first split by BlastsOf into one Blast for each mark with the damage it did; PlayStaggered
 * then starts them at intervals and waits until they have ended. Spell records give the timings,
 * with usual values where a record has none. Marks lit and pawns hidden along the way are held by
 * objects whose destructors restore them, so a sequence may end early at any wait.
 */
#include "match/playback/effects/bombs.h"

#include <climits>

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/board/board_renderer.h"
#include "match/board/contents/bomb_marks.h"
#include "match/board/pawns/board_pawns.h"
#include "match/playback/directions.h"
#include "match/playback/effects/hits.h"
#include "match/playback/pawns/moves.h"
#include "match/playback/spells/projectiles.h"
#include "match/playback/spells/visual_spawner.h"

namespace match::playback {
namespace {

using namespace core;
using content::SpellPhase, content::SpellSO, engine::Inactive, engine::Seconds, engine::SkeletonGraphic;

// One-shot objects get a lifetime a little longer than the wait for them, by lingers, so that they
// do not vanish before the wait is over.
constexpr float usualExplosion = 1.2333f, usualDamageDelay = 0.4f, lingers = 0.1f;
constexpr int underPawns = -2, landed = 50;

// A duration of 0 or less stands for the usual one.
float ExplosionSeconds(const SpellSO& spell) {
  return spell.bombExplosionDuration > 0 ? spell.bombExplosionDuration : usualExplosion;
}

// Takes the first match in the order of the catalogue, or null. The pointer leads into the
// catalogue's own record, not to a copy.
template <class Test>
const SpellSO* FindSpell(Test test) {
  for (const content::PawnSO* pawn : content::Get().pawns.allPawns)
    for (const SpellSO& spell : pawn->spells)
      if (test(spell)) return &spell;
  return nullptr;
}

// A mark stays lit until this is gone.
class ForcedMark {
 public:
  ForcedMark(const Stage& stage, Position tile) : _stage(&stage), _tile(tile) { Force(true); }
  // The source loses its stage, so its destructor does nothing. Without this, a vector of marks
  // that grows would put out those it has just moved.
  ForcedMark(ForcedMark&& other) noexcept : _stage(std::exchange(other._stage, nullptr)), _tile(other._tile) {}
  ~ForcedMark() { Force(false); }

 private:
  void Force(bool on) const {
    // The board is asked for anew each time, as it may be gone when the mark is released.
    if (_stage && _stage->board()) _stage->board()->bombMarks().SetBombMarkForced(_tile, on);
  }
  const Stage* _stage;
  Position _tile;
};

// However its sequence ends, a pawn that jumps stands on its mark afterwards.
struct Hidden {
  // Held by reference, so the stage must outlive the sequence that holds this.
  const Stage& stage;
  Name pawnId;
  Position to;
  ~Hidden() {
    engine::SetActive(stage.PawnObject(pawnId), true);
    Arrive(stage, pawnId, to);
  }
};

// Waits until the rig fires the named event, the instance is gone or the timeout has passed.
// Without a skeleton or its state it returns at once, so a missing prefab costs no time.
Sequence WaitRigEvent(Ref<Object> instance, std::string eventName, float timeout) {
  auto* skeleton = instance ? instance->InChildren<SkeletonGraphic>(Inactive::Include) : nullptr;
  engine::AnimationState* state = skeleton ? skeleton->State() : nullptr;
  if (!state) co_return;
  struct Listener {
    bool hasFired = false;
    base::Connection connection;
    // The handler refers to locals of this sequence. Disconnecting in the destructor also covers a
    // sequence that is dropped in the middle of its wait.
    ~Listener() { connection.Disconnect(); }
  } listener;
  listener.connection = state->fired.Connect(
      [&](engine::TrackEntry&, const engine::AnimationEvent& event) { listener.hasFired |= event.name == eventName; });
  for (float time = 0; instance && !listener.hasFired && time < timeout;) time += co_await engine::NextFrame();
}

}  // namespace

// --- a bomb that lands, explodes and leaves a mark --------------------------------------------------------------

Sequence Bombs::PlayBombCast(SpellCastEvent cast, const SpellSO* spell, Damages damages) {
  FacingDirection facing = ComputeFacingDirection(cast.CasterPosition, cast.TargetPosition);
  if (spell->FaceTarget && _stage.board()) _stage.board()->pawns().UpdatePawnFacing(cast.CasterId, facing);
  Flight flight{.from = cast.CasterPosition, .facing = facing, .areaHeight = cast.SpellAreaHeight};
  if (spell->projectileArc) flight.arcTarget = cast.TargetPosition;
  // The wait lasts until the slowest projectile has landed: a delay of 0.2, a start delay of 0.1
  // and a flight of 0.5 make 0.8 seconds. Visuals for which ShowCastVisual returns false add
  // nothing.
  float travel = 0;
  for (const content::SpellVisual* visual : VisualsOf(spell, SpellPhase::Cast))
    if (_projectiles.ShowCastVisual(visual, spell, flight))
      travel = std::max(travel, visual->delay + spell->projectileStartDelay + spell->projectileDuration);
  if (travel > 0) co_await Seconds(travel);
  if (_stage.isCancelled) co_return;

  if (spell->bombLandedPrefab && _stage.board()) {
    Ref<Object> bomb = _stage.SpawnOneShotAt(content::Load(spell->bombLandedPrefab), cast.TargetPosition,
                                             spell->bombLandedDuration + lingers, landed);
    co_await Seconds(spell->bombLandedDuration);
    // The landed bomb goes just before the explosion appears. Its own lifetime, slightly longer,
    // removes it if this sequence stops during the wait.
    engine::Destroy(bomb);
    if (_stage.isCancelled) co_return;
  }

  float seconds = ExplosionSeconds(*spell);
  _stage.SpawnOneShotAt(content::Load(spell->bombExplosionPrefab), cast.TargetPosition, seconds + lingers, overPawns);
  SpawnBlastTileVisuals(spell, cast.AffectedTiles, facing);
  // The turn's record decides whether a mark stays: one placed by this caster on this very tile.
  bool leavesMark = std::ranges::any_of(_stage.turn.bombMarks, [&](const BombMarkPlacedEvent& mark) {
    return mark.OwnerPawnId == cast.CasterId && mark.Position == cast.TargetPosition;
  });
  // The mark starts to fade in early enough to be complete as the explosion ends: 1.2333 seconds
  // with a fade of 0.4 give a delay of 0.8333. If the fade is longer than the explosion, the delay
  // is negative and the mark starts at once.
  float fade = std::max(spell->bombMarkFadeInSeconds, 0.01f);
  if (leavesMark) _stage.Start(ShowBombMarkAfterDelay(cast.CasterId, cast.TargetPosition, seconds - fade, fade));
  if (!damages.empty())
    _stage.Start(_hits.ApplyDamageAfterDelay(
        damages, spell->damageApplyDelay >= 0 ? spell->damageApplyDelay : usualDamageDelay));
  co_await Seconds(seconds);
}

Sequence Bombs::ShowBombMarkAfterDelay(Name ownerId, Position tile, float delay, float fadeInSeconds) {
  if (delay > 0) co_await Seconds(delay);
  if (_stage.board()) _stage.board()->bombMarks().ShowBombMark(ownerId, tile, fadeInSeconds);
}

void Bombs::SpawnBlastTileVisuals(const SpellSO* spell, const Tiles& tiles, FacingDirection facing) {
  for (Position tile : tiles) _visuals.Show(spell, SpellPhase::ImpactAround, tile, facing);
}

// --- marks that blow up, one after the other --------------------------------------------------------------------

Sequence Bombs::PlayBombDetonation(SpellCastEvent cast, const SpellSO* spell, Damages damages) {
  std::vector<Blast> blasts = BlastsOf(cast, spell, damages);
  // Without a mark of this caster and spell the damage is still applied, and the turn still waits.
  // The other branches need at least one blast, since they read the spell from the first.
  if (blasts.empty()) {
    if (!damages.empty()) _stage.Start(_hits.ApplyDamageAfterDelay(damages, usualDamageDelay));
    co_await Seconds(_stage.settings.spellAnimationDuration);
  } else if (spell->detonateSequence == content::DetonateSequence::CastFirst) {
    co_await PlayDetonationCastFirst(cast, blasts);
  } else {
    co_await PlayStaggered(blasts, &Bombs::PlayOneDetonation);
  }
}

// Damage belongs to the last mark that blew up before it.
std::vector<Bombs::Blast> Bombs::BlastsOf(const SpellCastEvent& cast, const SpellSO* spell,
                                          const Damages& damages) const {
  // The mark's event does not lead to the spell that laid it, so the first one in the catalogue
  // that leaves marks stands in for it.
  const SpellSO* bombSpell = FindSpell([](const SpellSO& other) { return other.LeavesBombMark; });
  std::vector<Blast> blasts;
  for (const BombDetonatedEvent& mark : _stage.turn.bombDetonations)
    if (mark.OwnerPawnId == cast.CasterId && mark.SpellId == cast.SpellId)
      blasts.push_back({mark, {}, spell, bombSpell});
  // With marks of order 10 and 20, damage of order 12 and 15 goes to the first and 23 to the
  // second. This needs the turn's detonations in ascending order. Damage from before the first
  // mark goes to no blast.
  for (std::size_t i = 0; i < blasts.size(); ++i) {
    int next = i + 1 < blasts.size() ? blasts[i + 1].mark.Order : INT_MAX;
    blasts[i].damages = Where(
        damages, [&](const DamageEvent& damage) { return damage.Order > blasts[i].mark.Order && damage.Order < next; });
  }
  return blasts;
}

// The caster gestures once, all marks light up, then they go.
Sequence Bombs::PlayDetonationCastFirst(SpellCastEvent cast, std::vector<Blast> blasts) {
  const SpellSO& spell = *blasts.front().spell;
  ShowGesture(spell, cast.CasterPosition);
  co_await Seconds(spell.detonateCastToHighlightSeconds);
  if (_stage.isCancelled) co_return;
  // Lives as long as this sequence, so the marks are released on an early end as well.
  std::vector<ForcedMark> lit;
  for (const Blast& blast : blasts) lit.emplace_back(_stage, blast.mark.Position);
  co_await Seconds(spell.detonateHighlightToExplosionSeconds);
  if (!_stage.isCancelled) co_await PlayStaggered(blasts, &Bombs::PlayOneBlast);
}

// Takes the member to play for each blast, so both kinds of detonation share the spacing. The list
// must not be empty.
Sequence Bombs::PlayStaggered(std::vector<Blast> blasts, Sequence (Bombs::*play)(Blast)) {
  const SpellSO& spell = *blasts.front().spell;
  float gaps = static_cast<float>(blasts.size() - 1);
  std::vector<engine::SequenceHandle> running;
  for (const Blast& blast : blasts) {
    if (!running.empty())
      co_await Seconds(std::min(spell.detonateMarkGapSeconds, spell.detonateMaxSpreadSeconds / gaps));
    if (_stage.isCancelled) co_return;
    running.push_back(_stage.Start((this->*play)(blast)));
  }
  co_await WaitForAll(std::move(running));
}

// Here the gesture appears on each mark's tile, not at the caster as in PlayDetonationCastFirst.
Sequence Bombs::PlayOneDetonation(Blast blast) {
  ForcedMark lit(_stage, blast.mark.Position);
  co_await Seconds(blast.spell->detonateHighlightSeconds);
  ShowGesture(*blast.spell, blast.mark.Position);
  co_await Seconds(blast.spell->detonateChargeSeconds);
  co_await PlayOneBlast(blast);
}

Sequence Bombs::PlayOneBlast(Blast blast) {
  ForcedMark lit(_stage, blast.mark.Position);
  const SpellSO *spell = blast.spell, *bomb = blast.bombSpell;
  float seconds = ExplosionSeconds(*spell);
  content::TemplateId explosion =
      spell->bombExplosionPrefab || !bomb ? spell->bombExplosionPrefab : bomb->bombExplosionPrefab;
  _stage.SpawnOneShotAt(content::Load(explosion), blast.mark.Position, seconds + lingers, overPawns);
  SpawnBlastTileVisuals(bomb ? bomb : spell, blast.mark.AffectedTiles, FacingDirection::South);
  if (!blast.damages.empty()) {
    // The bomb's delay wins unless negative, then the detonating spell's, then the usual one: -1
    // and 0.25 give 0.25, while -1 and -1 give 0.4.
    float delay = bomb && bomb->damageApplyDelay >= 0 ? bomb->damageApplyDelay : spell->damageApplyDelay;
    _stage.Start(_hits.ApplyDamageAfterDelay(blast.damages, delay >= 0 ? delay : usualDamageDelay));
  }
  co_await Seconds(seconds);
}

// Two pieces with the same tile and lifetime but different sorting, so that a pawn can stand
// between them.
void Bombs::ShowGesture(const SpellSO& spell, Position tile) {
  float seconds = spell.detonateAnimSeconds + lingers;
  _stage.SpawnOneShotAt(content::Load(spell.detonateBackPrefab), tile, seconds, underPawns);
  _stage.SpawnOneShotAt(content::Load(spell.detonateFrontPrefab), tile, seconds, overPawns);
}

// --- jumps onto a mark ------------------------------------------------------------------------------------------

Sequence Bombs::PlayBombTeleport(MoveEvent move) {
  // Patience is shorter than the lifetime, so a rig that does not fire its event is given up
  // before its object expires.
  constexpr float lifetime = 4, patience = 3;
  const SpellSO* spell = FindSpell(
      [](const SpellSO& other) { return other.MovesToBombMarks && other.teleportOutPrefab && other.teleportInPrefab; });
  {
    // The inner block ends before the pawn is turned, so it is already visible and on its new tile
    // when it looks for the nearest king. On a cancelled turn the destructor still places it, but
    // the turning is skipped.
    Hidden hidden{_stage, move.PawnId, move.To};
    if (spell) {
      Ref<Object> out = _stage.SpawnOneShotAt(content::Load(spell->teleportOutPrefab), move.From, lifetime, overPawns);
      co_await WaitRigEvent(out, "disparition huz", patience);
      if (_stage.isCancelled) co_return;
    }
    // Hidden only after the rig has fired its event or patience has run out, so the pawn does not
    // vanish before the effect covers it.
    engine::SetActive(_stage.PawnObject(move.PawnId), false);
    if (spell && spell->teleportGapSeconds > 0) co_await Seconds(spell->teleportGapSeconds);
    if (spell) {
      Ref<Object> in = _stage.SpawnOneShotAt(content::Load(spell->teleportInPrefab), move.To, lifetime, overPawns);
      co_await WaitRigEvent(in, "apparition huz", patience);
    }
  }
  FaceNearestEnemyKing(_stage, move.PawnId, move.PlayerId, move.To);
}

}  // namespace match::playback
