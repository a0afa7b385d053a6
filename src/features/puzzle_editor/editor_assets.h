#pragma once
// Which templates the editor's newer panels are made from, and how its tiles look. Where a template is missing, an
// older and plainer panel serves.

#include "content/maps/tile_theme.h"
#include "core/model/puzzle_data.h"
#include "features/common.h"
#include "ui/style/rgb.h"

namespace features {

struct PuzzleEditorBoardSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "PuzzleEditorBoard";
  static const PuzzleEditorBoardSO& Load();  // the defaults where there is no file

  Ref<engine::Template> brushPanelPrefab, rulesPanelPrefab;
  Color cardFill = ui::Rgb(0x0F1640), cardBorder = ui::Rgb(0x223268);
  Color selectedFill = ui::Rgb(0x1C2A63), selectedBorder = ui::Rgb(0xF0CF7A);
  Color redStartTint{1, 0.62f, 0.62f, 1};
  Ref<engine::Material> dragRigMaterial;
  FIELDS(PuzzleEditorBoardSO, brushPanelPrefab, rulesPanelPrefab, cardFill, cardBorder, selectedFill, selectedBorder,
         redStartTint, (dragRigMaterial, MayMiss))
};

struct PuzzleEditorStatesSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "PuzzleEditorStates";
  static const PuzzleEditorStatesSO& Load();

  Ref<engine::Template> cardPrefab, pickerPrefab, brushPrefab;
  FIELDS(PuzzleEditorStatesSO, cardPrefab, pickerPrefab, brushPrefab)
};

struct PuzzlePlayScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "PuzzlePlayScreen";
  static const PuzzlePlayScreenSO& Load();

  Ref<engine::Template> communityHudPrefab, ownTestHudPrefab, votePrefab, votePrefabMobile, solutionPrefab;
  FIELDS(PuzzlePlayScreenSO, communityHudPrefab, ownTestHudPrefab, votePrefab, votePrefabMobile, solutionPrefab)

  bool IsComplete() const { return communityHudPrefab && ownTestHudPrefab && votePrefab && solutionPrefab; }
};

// The one that the editor around this part asks for, else that of the map in the scene, else none.
const content::TileTheme* ResolveSceneTheme(const Object& part);

// Both teams' start tiles have the same picture: the red one's are tinted.
Color EditorTintOf(core::TileType tile);

}  // namespace features
