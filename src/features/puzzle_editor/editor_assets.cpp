#include "features/puzzle_editor/editor_assets.h"

namespace features {
namespace {

template <class Record>
const Record& LoadOrDefault() {
  static const Record defaults;
  Ref<Record> loaded = engine::Load<Record>(Record::ResourcePath);
  return loaded ? *loaded : defaults;
}

}  // namespace

const PuzzleEditorBoardSO& PuzzleEditorBoardSO::Load() {
  return LoadOrDefault<PuzzleEditorBoardSO>();
}
const PuzzleEditorStatesSO& PuzzleEditorStatesSO::Load() {
  return LoadOrDefault<PuzzleEditorStatesSO>();
}
const PuzzlePlayScreenSO& PuzzlePlayScreenSO::Load() {
  return LoadOrDefault<PuzzlePlayScreenSO>();
}

}  // namespace features
