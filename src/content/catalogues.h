#pragma once
// All authored content, read once from the files in assets/content and shared by everybody. Records stay where they
// are as long as the program runs, so pointers to them may be kept. Main thread only.
//
//   const PawnSO* champion = content::Get().pawns.GetPawnById("narkuss");

#include <deque>
#include <memory>

#include "content/board/effect_icons.h"
#include "content/board/tile_indicators.h"
#include "content/cosmetics/avatar_database.h"
#include "content/cosmetics/boats.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "content/cosmetics/emotes.h"
#include "content/cosmetics/identity_catalogue.h"
#include "content/cosmetics/ridoz.h"
#include "content/game_sound_database.h"
#include "content/maps/map_data.h"
#include "content/pawns/pawn_database.h"
#include "content/puzzles/drawn_puzzle.h"
#include "content/spells/spell_resolution_order.h"
#include "content/tower_defence/td_course_so.h"
#include "content/tower_defence/td_versus_so.h"
#include "core/preview/spell_preview_scenarios.h"

namespace content {

class CatalogueReader;

// Spell ids in the order in which they resolve; "arrow impact" is the landing of a delayed one.
struct ResolutionOrderFile {
  std::vector<std::string> beforeDuels;
  std::vector<std::string> afterDuels;
  FIELDS(ResolutionOrderFile, beforeDuels, afterDuels)
};

struct Catalogues {
  Catalogues() = default;
  Catalogues(const Catalogues&) = delete;

  std::deque<PawnSO> pawnAssets;  // with the enemies of tower defence, which join `pawns` only in its levels
  PawnDatabase pawns;
  ResolutionOrderFile orderFile;
  SpellResolutionOrderSO resolutionOrder;  // made of it

  core::SpellPreviewScenarios demonstrations;

  std::deque<TileTheme> themes;
  std::deque<MapData> maps;

  struct PuzzleFile {
    std::vector<DrawnPuzzle> puzzles;
    FIELDS(PuzzleFile, puzzles)
  };
  std::deque<PuzzleFile> puzzleFiles;
  struct PuzzleLists {
    std::vector<PuzzleListSO> lists;
    FIELDS(PuzzleLists, lists)
  } puzzleLists;

  std::deque<TDCourseSO> courses;  // of tower defence
  TDVersusSO versus;

  BoatDatabase boats;
  RidozDatabase ridoz;
  EmoteDatabase emotes;
  AvatarDatabase avatars;
  std::deque<ChampionVoiceSO> voices;
  IdentityCatalogue borders{"border_", "border"}, nameStyles{"name_", "namestyle"}, plates{"plate_", "plate"};

  EffectIconDatabase effects;
  TileIndicatorBank indicators;
  GameSoundDatabase sounds;

  const PawnSO* FindPawnAsset(base::Name pawnId) const;
  const TileTheme* FindTheme(base::Name themeId) const;
  const MapData* FindMap(base::Name mapId) const;
  const TDCourseSO* FindCourse(base::Name courseId) const;
  const PuzzleSO* FindPuzzle(base::Name puzzleId) const;
  const PuzzleListSO* FindPuzzleList(base::Name listId) const;
};

// Faults go to the log.
Catalogues& Get();

// For tools that want to know where everything was read from.
std::unique_ptr<Catalogues> ReadCatalogues(CatalogueReader& reader);

}  // namespace content
