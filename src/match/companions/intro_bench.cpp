/*
 * Overlays chosen names and cosmetics on a match, as long as Active is set. What a side leaves
 * open keeps its value from the game.
 */
#include "match/companions/intro_bench.h"

#include "content/catalogues.h"
#include "engine/objects/world.h"
#include "match/companions/boats/boat_manager.h"
#include "match/orchestration/game_manager.h"
#include "ui/identity/avatar_image_util.h"

namespace match {
namespace {

// Reads Active without a test, so callers check it first.
const IntroBenchSide& SideOf(bool isLocal) {
  return isLocal ? IntroBench::Active->local : IntroBench::Active->opponent;
}

void Take(std::string& into, const std::string& text) {
  if (IntroBench::Has(text)) into = text;
}

}  // namespace

void IntroBench::ResetStatics() {
  Active.reset();
  IsSkipped = false;
}

void IntroBench::ApplyToScene() {
  GameManager& game = GameManager::Instance();
  if (!Active || !game.State()) return;
  // The ids must be in place before RespawnForTrailer, which builds the boats from them.
  Take(game.LocalBoatId, Active->local.boatId);
  Take(game.OpponentBoatId, Active->opponent.boatId);
  Take(game.LocalRidozId, Active->local.ridozId);
  Take(game.OpponentRidozId, Active->opponent.ridozId);
  // Every king that is not the viewer's takes the opponent's skin. Only kings change, and
  // DrawBoard follows so that the new skins show.
  for (Pawn& pawn : game.State()->Pawns)
    if (const std::string& skin = SideOf(pawn.PlayerId == game.ViewerId()).kingSkinId; pawn.IsKing && Has(skin))
      pawn.SkinId = skin;
  game.DrawBoard();
  if (auto* boats = game.world().Find<BoatManager>()) boats->RespawnForTrailer();
}

// Works on its own copy of the info, so the caller's stays as it was.
PlayerInfo IntroBench::ApplyVersus(PlayerInfo info, bool isLocal) {
  if (!Active) return info;
  const IntroBenchSide& side = SideOf(isLocal);
  Take(info.name, side.name);
  Take(info.sub, side.sub);
  Take(info.borderId, side.borderId);
  Take(info.nameStyleId, side.nameStyleId);
  Take(info.plateId, side.plateId);
  if (Has(side.avatarId)) info.avatar = ui::AvatarImageUtil::SpriteOf(side.avatarId);
  return info;
}

const content::EmoteSO* IntroBench::StartEmote(bool isLocal) {
  // Null without a bench.
  return Active ? content::Get().emotes.GetById(SideOf(isLocal).startEmoteId) : nullptr;
}

}  // namespace match
