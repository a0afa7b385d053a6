/*
 * Collects what a starting match will need and feeds it to a single Preloader. For each pawn that
 * has a champion record it reads the look and the spells, then the board, the playback and the
 * sounds. A missing state, board or playback is skipped. ReadArt finds templates by walking a
 * record's fields, so it needs no list of them per record type.
 */
#include "match/orchestration/preloading.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "content/files/visit.h"
#include "engine/app/preloader.h"
#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"
#include "engine/sound/audio_clip.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_scenery.h"
#include "match/board/pawns/champion.h"
#include "match/orchestration/match_session.h"
#include "match/playback/animation_player.h"

namespace match {
namespace {

// The templates that a record names. Its pictures are for menus.
template <class T>
void ReadArt(const T& record, engine::Preloader& preloader) {
  // The visitor takes a pointer that can be written through, hence the cast; the callback only
  // reads from it.
  content::Visit(base::typeOf<T>, const_cast<T*>(&record), {},
                 [&](const base::Type& type, void* value, const base::Json&) {
                   // Types are told apart by the address of their description, and values of other
                   // types are passed over.
                   if (&type == &base::typeOf<content::TemplateId>)
                     preloader.Read(content::Load(*static_cast<content::TemplateId*>(value)));
                 });
}

void ReadLook(const content::PawnSO& champion, Name skinId, engine::Preloader& preloader) {
  // Without a matching skin only the card's picture is read.
  if (const content::PawnSkin* skin = champion.GetSkin(skinId)) ReadArt(*skin, preloader);
  preloader.Read(content::Load(champion.GetCardSprite(skinId)));  // for duels
}

void ReadSpells(const content::PawnSO& champion, engine::Preloader& preloader) {
  for (const content::SpellSO& spell : champion.spells) {
    ReadArt(spell, preloader);
    // Summoned pawns get their look read but not their spells, so summons of summons are not
    // followed.
    if (spell.summonPawnSO) ReadLook(*spell.summonPawnSO, {}, preloader);
  }
}

// With the scenery of its map alone: the others are switched off.
void ReadBoard(const Object& board, engine::Preloader& preloader) {
  // Inactive objects must be included in the search, as they are the very ones to leave out. This
  // is done before the board's assets are read.
  for (const EnvironmentBackground* scenery : board.AllInChildren<EnvironmentBackground>(engine::Inactive::Include))
    if (!scenery->object().IsActiveSelf()) preloader.LeaveOut(scenery->object());
  preloader.ReadAssetsOf(board);
}

}  // namespace

void PreloadMatch(const MatchSession& match) {
  engine::Preloader preloader;
  if (const GameState* state = match.CurrentState())
    for (const Pawn& pawn : state->Pawns)
      if (const content::PawnSO* champion = GetPawnSO(pawn)) {
        ReadLook(*champion, pawn.SkinId, preloader);
        ReadSpells(*champion, preloader);
      }
  if (match.board) ReadBoard(match.board->object(), preloader);
  if (match.animations) preloader.ReadAssetsOf(match.animations->object());
  ReadArt(content::Get().sounds, preloader);
}

}  // namespace match
