/*
 * Assembles a pawn's object: a figure or fallback body first, then the parts attached to it, then
 * sorting, tint and animation. Names are how several parts are found again: RingOf, AddBadges,
 * UpdateZombieAura and Sort look up children that were renamed when they were made. A part whose
 * prefab isn't set is skipped, while a body without a champion's figure falls back to the common
 * prefab or a circle. Sort can be repeated for a new tile, whereas adding the ring or evolution
 * aura again would attach a second copy.
 */
#include "match/board/pawns/pawn_maker.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/sprite_renderer.h"
#include "match/board/parts/generated_sprites.h"
#include "match/board/parts/pawn_effect_display.h"
#include "match/board/parts/pawn_indicator_view.h"
#include "match/board/parts/pawn_name_label.h"
#include "match/board/parts/pawn_view.h"
#include "match/board/pawns/champion.h"
#include "match/board/pawns/overlaps.h"
#include "match/board/pawns/pawn_figure.h"

namespace match {
namespace {

using engine::Graphic, engine::Inactive, engine::SpriteRenderer;

constexpr std::string_view ringName = "Indicator", auraName = "Aura", zombieAuraName = "ZombieAura";
// Badges move further down when an evolution aura is there.
constexpr Vec2 badgesPlace{0, -0.7f}, badgesPlaceBelowStars{0, -1.5f}, bodyMiddle{0, 1.75f}, bodySize{5, 5};

}  // namespace

Object* RingOf(const Object& pawnObject) { return pawnObject.Find(ringName); }

void SetRenderersOrder(Object* part, int order) {
  // Null is accepted, so results of Find can be passed straight in. Hidden parts are ordered too,
  // to be right when they appear.
  if (!part) return;
  for (Graphic* graphic : part->AllInChildren<Graphic>(Inactive::Include)) graphic->sortingOrder = order;
}

void Tint(Object& pawnObject, Color color) {
  // With a skeleton the sprites, such as those of the ring, keep their colour.
  if (auto* skeleton = pawnObject.InChildren<engine::SkeletonGraphic>(Inactive::Include))
    return engine::SetColor(skeleton, color);
  for (SpriteRenderer* sprite : pawnObject.AllInChildren<SpriteRenderer>()) sprite->color = color;
}

void SetPawnAlpha(Object* pawnObject, float alpha) {
  if (auto* view = pawnObject ? pawnObject->Get<PawnView>() : nullptr) view->SetAlpha(alpha);
}

// The order matters: AddBadges looks for the evolution aura to choose its place, and Sort reaches
// only parts that exist by then.
Object& PawnMaker::CreatePawnObject(const Pawn& pawn, Position tile, FacingDirection facing) const {
  const content::PawnSO* champion = GetPawnSO(pawn);
  Object& body = MakeBody(pawn, champion, _grid.GridToWorld(tile), facing);
  AddRing(body, pawn);
  AddEvolutionIndicator(body, pawn.Level);
  body.Add<PawnIdentifier>().PawnId = pawn.Id;
  // A figure that brings its own collider keeps it.
  if (!body.InChildren<engine::BoxCollider>()) {
    auto& collider = body.Add<engine::BoxCollider>();
    collider.offset = bodyMiddle;
    collider.size = bodySize;
  }
  if (pawn.IsKing) ShowThroughOthers(body);
  AddBadges(body, pawn);
  AddName(body, pawn, champion);
  UpdateZombieAura(body, pawn, tile);
  Sort(body, tile);
  // A default colour stands for no tint.
  if (champion && champion->tintColor != Color{}) Tint(body, champion->tintColor);
  PawnFigure figure(body);
  figure.ShowWings(pawn.GetEffectValue(StatusEffectType::Cristallisation));
  // Shifts the animation that the figure starts with; a shadow then switches to its invisible
  // idle.
  figure.BeginAnywhere();
  if (pawn.IsShadow) figure.ShowInvisibleIdle(facing);
  return body;
}

// --- the body ---------------------------------------------------------------------------------------------------

Object& PawnMaker::MakeBody(const Pawn& pawn, const content::PawnSO* champion, Vec3 place,
                            FacingDirection facing) const {
  // Calling an empty std::function throws, hence the test. An override changes only the figure;
  // the aura still follows pawn.Level.
  std::optional<EvolutionLevel> level = VisualLevelOverride ? VisualLevelOverride(pawn) : std::nullopt;
  const content::DirectionalPrefabs* figures =
      champion ? champion->GetDirectionalPrefabs(level.value_or(pawn.Level), pawn.SkinId) : nullptr;
  Object* body = figures ? engine::Spawn(content::Load(figures->Get(facing)), _board) : nullptr;
  // The offset belongs to the champion's figures and isn't applied to a fallback.
  if (body) place = place + figures->offset;
  else body = _look.pawnPrefab ? engine::Spawn(_look.pawnPrefab, _board) : &MakePlaceholder(pawn);
  // Sort uses the PawnView unchecked, so the body must have one whatever it was made from.
  body->GetOrAdd<PawnView>();
  body->transform().SetPosition(place);
  // Only a sprite on the body itself takes the team's colour and a king's larger size; one in a
  // child doesn't count.
  if (auto* sprite = body->Get<SpriteRenderer>()) {
    sprite->color = _sides.GetTeamColor(pawn.PlayerId);
    if (pawn.IsKing) body->transform().SetLocalScale(1.3f);
  }
  return *body;
}

Object& PawnMaker::MakePlaceholder(const Pawn& pawn) const {
  Object& object = _board.AddChild("Pawn_" + pawn.Name.String());
  object.Add<SpriteRenderer>().sprite = CircleSprite();
  return object;
}

// --- what belongs to it -----------------------------------------------------------------------------------------

void PawnMaker::AddRing(Object& body, const Pawn& pawn) const {
  Object* ring = _look.pawnIndicatorPrefab ? engine::Spawn(_look.pawnIndicatorPrefab, body) : nullptr;
  if (!ring) return;
  ring->Rename(ringName);
  ring->transform().SetLocalPosition({});
  auto* drawn = ring->InChildren<SpriteRenderer>();
  // Measured before the inner rings are added, in the ring's own coordinates.
  Vec2 middle = drawn && drawn->sprite ? ring->transform().FromWorld(drawn->WorldBounds().Center()).Flat() : Vec2{};
  for (float scale : _look.indicatorInnerScales) {
    Object* inner = scale > 0 ? engine::Spawn(_look.pawnIndicatorPrefab, ring) : nullptr;
    if (!inner) continue;
    inner->Rename("IndicatorInner");
    // Keeps the rings concentric when the art isn't centred: scale 0.8 and a middle at height 1
    // give 0.2, and 0.2 + 0.8 * 1 is 1 again.
    inner->transform().SetLocalPosition(middle * (1 - scale));
    inner->transform().SetLocalScale(scale);
  }
  Color color = _sides.GetTeamIndicatorColor(pawn.PlayerId);
  if (auto* view = ring->Get<PawnIndicatorView>())
    return view->Setup(color, _sides.GetPlayerSlotIndex(pawn.PlayerId) != 0);
  for (SpriteRenderer* sprite : ring->AllInChildren<SpriteRenderer>()) sprite->color = color;
}

void PawnMaker::AddEvolutionIndicator(Object& body, EvolutionLevel level) const {
  if (level < EvolutionLevel::Silver) return;
  // Gold without a gold prefab falls back to the silver one.
  bool isGold = level == EvolutionLevel::Gold && _look.auraGoldPrefab;
  Ref<engine::Template> aura = isGold ? _look.auraGoldPrefab : _look.auraSilverPrefab;
  if (!aura) return;
  Object* made = engine::Spawn(aura, body);
  made->Rename(auraName);
  made->transform().SetLocalPosition({});
}

void PawnMaker::AddBadges(Object& body, const Pawn& pawn) const {
  Object* holder = _look.etatInGamePrefab ? engine::Spawn(_look.etatInGamePrefab, body) : nullptr;
  if (!holder) return;
  holder->transform().SetLocalPosition(body.Find(auraName) ? badgesPlaceBelowStars : badgesPlace);
  auto& display = body.Add<PawnEffectDisplay>();
  display.Initialize(content::Get().effects, *holder,
                     {_look.overflowCircleSprite, _look.hourglassSprite, _look.circleBadgeSprite, _look.pawnNameFont,
                      _look.effectBadgeScale, _look.effectBadgeTextScale, _look.effectBadgeFontSize});
  display.Refresh(&pawn);
}

void PawnMaker::AddName(Object& body, const Pawn& pawn, const content::PawnSO* champion) const {
  if (!_look.showPawnNames || _sides.IsTowerDefenseEnemy(pawn)) return;
  // The pawn's name is copied, so the function doesn't depend on the pawn; the champion is kept as
  // a pointer and has to outlive it.
  auto name = [champion, own = pawn.Name] { return champion ? champion->LocalizedName() : own.String(); };
  PawnNameLabel::Attach(
      body, name,
      {_look.pawnNameBaseY, _look.pawnNameRaisedY, _look.pawnNameFontSize, _look.pawnNameColor, _look.pawnNameFont});
}

void PawnMaker::UpdateZombieAura(Object& body, const Pawn& pawn, Position tile) const {
  Object* aura = body.Find(zombieAuraName);
  if (!pawn.IsAlive || !pawn.HasEffect(StatusEffectType::Zombified)) return engine::Destroy(aura);
  // An aura already there stays, so repeated refreshes don't stack them.
  if (aura || !_look.zombieAuraVFXPrefab) return;
  aura = engine::Spawn(_look.zombieAuraVFXPrefab, body);
  aura->Rename(zombieAuraName);
  aura->transform().SetLocalPosition(_look.zombieAuraOffset);
  // Set here too, since the effect can begin after Sort ran.
  SetRenderersOrder(aura, _grid.GetPawnSortingOrder(tile) + _look.zombieAuraSortingOffset);
}

// --- in front of what -------------------------------------------------------------------------------------------

void PawnMaker::Sort(Object& body, Position tile) const {
  // For order 50 the ring gets 48, the evolution aura 51 and a placeholder's disc 60.
  int order = _grid.GetPawnSortingOrder(tile);
  body.Get<PawnView>()->SetSortingOrder(order);
  auto* disc = body.Get<SpriteRenderer>();
  if (disc && disc->sprite == CircleSprite()) disc->sortingOrder = order + 10;  // it is the body, not a shadow
  Object* ring = RingOf(body);
  if (auto* view = ring ? ring->Get<PawnIndicatorView>() : nullptr) view->SetSortingOrder(order - 2);
  else SetRenderersOrder(ring, order - 2);
  SetRenderersOrder(body.Find(auraName), order + 1);
  SetRenderersOrder(body.Find(zombieAuraName), order + _look.zombieAuraSortingOffset);
  if (auto* badges = body.Get<PawnEffectDisplay>()) badges->SetSortingOrder(order);
  // Hidden names are included; they would otherwise appear at an old order.
  if (auto* name = body.InChildren<PawnNameLabel>(Inactive::Include))
    name->SetSortingOrder(order + _look.pawnNameSortingOffset);
}

}  // namespace match
