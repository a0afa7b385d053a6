/*
 * Fetches the editor's settings records and picks the theme and tint for its tiles. The three Load
 * functions share one template, so callers get a record even where no asset was loaded.
 */
#include "features/puzzle_editor/editor_assets.h"

#include "content/catalogues.h"
#include "features/puzzle_editor/puzzle_editor_ui.h"
#include "match/board/ground/map_manager.h"

namespace features {
namespace {

template <class Record>
const Record& LoadOrDefault() {
  // Static, so the returned reference outlives the call; there is one such record per type.
  static const Record defaults;
  Ref<Record> loaded = engine::Load<Record>(Record::ResourcePath);
  return loaded ? *loaded : defaults;
}

}  // namespace

const PuzzleEditorBoardSO& PuzzleEditorBoardSO::Load() { return LoadOrDefault<PuzzleEditorBoardSO>(); }
const PuzzleEditorStatesSO& PuzzleEditorStatesSO::Load() { return LoadOrDefault<PuzzleEditorStatesSO>(); }
const PuzzlePlayScreenSO& PuzzlePlayScreenSO::Load() { return LoadOrDefault<PuzzlePlayScreenSO>(); }

const content::TileTheme* ResolveSceneTheme(const Object& part) {
  auto* editor = part.InParents<PuzzleEditorUI>(engine::Inactive::Include);
  // A theme name that FindTheme cannot resolve also falls through to the map's theme.
  if (auto* own = editor ? content::Get().FindTheme(editor->testTileTheme) : nullptr) return own;
  auto* map = part.world().Find<match::MapManager>(engine::Inactive::Include);
  return map && map->CurrentMap() ? map->CurrentMap()->theme.Get() : nullptr;
}

Color EditorTintOf(core::TileType tile) {
  // Every other tile type gets a default Color.
  bool isRed = tile == core::TileType::KingStartRed || tile == core::TileType::PawnStartRed;
  return isRed ? PuzzleEditorBoardSO::Load().redStartTint : Color{};
}

}  // namespace features
