/*
 * Feeds both columns from the game state and tells which pastille lies under the pointer. The
 * defender's pawns go to the blue column, the standing opponent's to the red one. In tower defence
 * the red column shows groups instead: `UpdatePastilles` gathers them into `_groups`, and the
 * slides and the hover test read them from there, so it has to run first. Until then both treat
 * the red column as a plain team.
 */
#include "match/hud/pawns/pawn_columns.h"

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointers.h"
#include "match/hud/pawns/pastille.h"
#include "match/orchestration/game_manager.h"

namespace match {
namespace {

// Takes the first player who is neither the defender nor eliminated, or an empty name if there is
// none.
Name StandingOpponent(const GameManager& game) {
  for (const core::Player& player : game.CurrentState()->Players)
    if (player.Id != game.DefenderId() && !player.IsEliminated) return player.Id;
  return {};
}

std::optional<std::size_t> SlotAt(Ref<PastilleColumn> column, Vec2 pixel) {
  return column ? column->SlotAt(pixel) : std::nullopt;
}

}  // namespace

void PawnColumns::UpdatePastilles(const GameManager& game, const HudFocus& focus) {
  const GameState& state = *game.CurrentState();
  if (panelPastilleBlue) panelPastilleBlue->ShowTeam(game.DefenderId(), state, focus);
  // While the enemy column is hidden, the groups are not gathered either and `_groups` keeps its
  // last content.
  if (!panelPastilleRed || _enemyPastillesHidden) return;
  if (!game.Kind().isTowerDefence) return panelPastilleRed->ShowTeam(StandingOpponent(game), state, focus);
  _groups.Gather(state, StandingOpponent(game));
  panelPastilleRed->ShowGroups(_groups, state, focus);
}

void PawnColumns::UpdatePastilleSlides(const GameManager& game, const HudFocus& focus) {
  if (panelPastilleBlue) panelPastilleBlue->SlideTeam(focus, pastilleSlideDistance, pastilleLerpSpeed);
  if (!panelPastilleRed) return;
  // The distances are negated because the right-hand column slides left, towards the middle of the
  // screen.
  if (Groups(game)) panelPastilleRed->SlideGroups(_groups, focus, -tdPastilleSlideDistance, pastilleLerpSpeed);
  else panelPastilleRed->SlideTeam(focus, -pastilleSlideDistance, pastilleLerpSpeed);
}

void PawnColumns::SetEnemyPastillesVisible(bool isVisible) {
  _enemyPastillesHidden = !isVisible;
  SetActive(panelPastilleRed, isVisible);
}

Object* PawnColumns::PastilleRect(Name pawnId) const {
  const GameManager& game = GameManager::Instance();
  const GameState* state = game.CurrentState();
  const Pawn* pawn = state && pawnId ? state->FindPawn(pawnId) : nullptr;
  if (!pawn) return nullptr;
  Ref<PastilleColumn> column = pawn->PlayerId == game.DefenderId() ? panelPastilleBlue : panelPastilleRed;
  return engine::Part(column ? column->Find(*pawn, *state) : nullptr).Get();
}

bool PawnColumns::IsPointerOverPastille(Vec2 pixel) const {
  return SlotAt(panelPastilleBlue, pixel) || SlotAt(panelPastilleRed, pixel);
}

bool PawnColumns::IsPointerOverEffect(Vec2 pixel) const {
  const Object* top = world().System<engine::Pointers>().Find(pixel);
  // Both parents are required, so an effect icon shown elsewhere does not count.
  return top && top->InParents<EffectSlotView>() && top->InParents<Pastille>();
}

const EnemyGroups* PawnColumns::Groups(const GameManager& game) const {
  return game.Kind().isTowerDefence && _groups.IsGathered() ? &_groups : nullptr;
}

PawnColumns::Hit PawnColumns::DetectPastilleHover(const GameManager& game, Vec2 pixel) const {
  auto own = SlotAt(panelPastilleBlue, pixel), other = SlotAt(panelPastilleRed, pixel);
  // Looks for a covering window only once a slot is hit, and reports no hit if there is one.
  if ((!own && !other) || IsCovered(pixel)) return {};
  // The own column wins if both are hit. `SlotAt` names only slots that hold a pastille, so the
  // pointer used below is not null.
  Pastille* pastille = own ? panelPastilleBlue->At(*own) : panelPastilleRed->At(*other);
  const EnemyGroups::Group* group = !own && Groups(game) ? _groups.At(*other) : nullptr;
  return {pastille->PawnId(), group ? group->key : Name(), !own, pastille};
}

// By a window: what happens on that one is not meant for the pawn below.
bool PawnColumns::IsCovered(Vec2 pixel) const {
  Object* top = world().System<engine::Pointers>().Find(pixel);
  // Only something on a canvas can cover, and parts of a pastille column do not, or a pastille
  // would block itself.
  return top && engine::CanvasOf(top) && !top->InParents<PastilleColumn>();
}

}  // namespace match
