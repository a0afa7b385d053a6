/*
 * Shows a dragged pawn twice: as an animated figure swinging at the pointer, and as a translucent
 * pawn on the hovered tile. Each Update reads the current drag; when its champion changes, the old
 * preview is cleared and a new figure built. The pawn on the board is made at the first walkable
 * tile, shifted from tile to tile, and destroyed when the pointer leaves walkable ground. A drag
 * without a pawn gives a null champion, which clears both and brings the flat ghost back.
 */
#include "features/puzzle_editor/board/drag_preview.h"

#include "content/device/art.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "features/puzzle_editor/editor_assets.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/board/board_sides.h"
#include "match/board/pawns/pawn_maker.h"
#include "ui/pointer/input_helper.h"

namespace features {

using content::PawnSO, core::EvolutionLevel, engine::Inactive, engine::SkeletonGraphic;

namespace {

const SkeletonGraphic* DragSkeletonFor(const PawnSO& champion) {
  content::TemplateId model = champion.GetDirectionalPrefab(EvolutionLevel::Bronze, core::FacingDirection::South);
  Ref<engine::Template> figure = content::Load(model ? model : champion.GetPrefab(EvolutionLevel::Bronze));
  auto* body =
      figure && figure->Prototype() ? figure->Prototype()->InChildren<SkeletonGraphic>(Inactive::Include) : nullptr;
  // A body without skeleton data counts as none, since MakeFigure reads the animations from that
  // data.
  return body && body->skeleton && body->skeleton->Data() ? body : nullptr;
}

}  // namespace

std::string EditorDragPreview::ResolveIdle(const std::vector<std::string>& animations, std::string_view preferred) {
  if (std::ranges::count(animations, preferred) > 0) return std::string(preferred);
  // The second pass accepts any idle name, because every string ends with the empty one. Of
  // "Idle_North" and "Idle_South" the latter wins, even if listed later. Case is ignored here, but
  // not for the preferred name.
  for (std::string_view ending : {"south", ""})
    for (const std::string& name : animations)
      if (std::string lower = base::Lower(name); lower.find("idle") != lower.npos && lower.ends_with(ending))
        return name;
  return {};
}

void EditorDragPreview::Update(const EditorTools& tools, match::BoardRenderer& board, Part overlay,
                               Ref<Picture> ghost) {
  const EditorTools::Drag& drag = tools.CurrentDrag();
  const PawnSO* champion = drag.CarriesPawn() ? tools.session.draft.summons.ResolvePawnSO(drag.pawnId) : nullptr;
  // Compares the champion, not the position, so the figure is built once and then only swung.
  if (champion != _champion) {
    Clear();
    _champion = champion;
    if (champion) MakeFigure(*champion, overlay);
    // The ghost is remembered and hidden only if a figure was made; without one it stays visible
    // as the only thing at the pointer.
    if (_figure && (_ghost = ghost)) _ghost->isVisible = false;
  }
  if (!champion) return;
  SwingFigure();

  std::optional<core::Position> tile = tools.HoveredTile();
  if (!tile || !tools.session.draft.IsWalkable(*tile)) return Destroy(_pawn);
  if (!_pawn) MakePawn(*champion, drag.isPlayer, *tile, board);
  // A pawn just made already stands here, as MakePawn has set _pawnTile.
  if (*tile == _pawnTile) return;
  // Shifts by the difference between two grid points instead of moving to one, which keeps any
  // offset the pawn was created with.
  base::Vec3 way = board.grid().GridToWorld(*tile) - board.grid().GridToWorld(std::exchange(_pawnTile, *tile));
  _pawn->transform().SetPosition(_pawn->transform().Position() + way);
  board.maker().Sort(*_pawn, *tile);
}

void EditorDragPreview::Clear() {
  if (_ghost) _ghost->isVisible = true;
  Destroy(_figure);
  Destroy(_pawn);
  // With the champion forgotten, the next Update that carries a pawn builds the figure again.
  _champion = nullptr;
}

// --- at the pointer ---------------------------------------------------------------------------------------------

void EditorDragPreview::MakeFigure(const PawnSO& champion, Part overlay) {
  const SkeletonGraphic* body = DragSkeletonFor(champion);
  if (!body || !overlay) return;
  std::vector<std::string> animations;
  for (const engine::Animation& animation : body->skeleton->Data()->animations) animations.push_back(animation.name);

  Object& object = overlay->AddChild("PawnDragRig");
  // The pivot is at the bottom middle, so the figure tilts and stretches about that point.
  object.transform().SetPivot({0.5f, 0});
  object.transform().SetSize({10, 10});
  _figure = object.Add<SkeletonGraphic>();
  _figure->isPointerTarget = false;
  _figure->material = PuzzleEditorBoardSO::Load().dragRigMaterial;
  _figure->skeleton = body->skeleton;
  _figure->skin = body->skin;
  _figure->animation = ResolveIdle(animations, body->animation);
  _figure->Restart();
  // Measured after Restart, once skeleton, skin and animation are set. A height of 420 gives a
  // scale of 105 / 420 = 0.25; a height of 1 or less gives 0, which leaves the figure unseen
  // instead of hugely enlarged.
  float height = _figure->PoseBounds().height;
  _figureScale = height > 1 ? DragUiHeight / height : 0;
}

void EditorDragPreview::SwingFigure() {
  if (!_figure) return;
  auto pointer = engine::ScreenToLocal(_figure->object().Parent(), ui::InputHelper::PointerPosition());
  if (!pointer) return;
  auto wave = [](double speed) { return static_cast<float>(std::sin(speed * engine::Time().realTime)); };
  float stretch = 1 + 0.05f * wave(14);
  engine::Transform& at = _figure->transform();
  // The bobbing keeps the figure 14 to 22 units above the pointer.
  at.SetLocalPosition(*pointer + Vec2{0, std::abs(wave(7)) * 8 + 14});
  at.SetLocalAngle(wave(9) * 8);
  // Width and height change in opposite ways: a stretch of 1.05 makes the figure 0.95 wide.
  at.SetLocalScale({(2 - stretch) * _figureScale, stretch * _figureScale, 1});
}

// --- on the board -----------------------------------------------------------------------------------------------

// Only its body and its shadow are seen.
void EditorDragPreview::MakePawn(const PawnSO& champion, bool isPlayer, core::Position tile,
                                 match::BoardRenderer& board) {
  core::Pawn pawn = champion.ToPawnModel(isPlayer ? "player1" : "player2", tile);
  pawn.Id = base::Format("{0}_{1}{2}", pawn.PlayerId, champion.pawnId, DragPreviewSuffix);
  _pawn = board.maker().CreatePawnObject(pawn, tile, board.sides().GetDefaultFacing(pawn.PlayerId));
  _pawnTile = tile;
  const Graphic* body = _pawn->InChildren<SkeletonGraphic>(Inactive::Include);
  // The graphic on the pawn's own object stays visible as well. Other parts are hidden, not
  // removed.
  for (Graphic* part : _pawn->AllInChildren<Graphic>(Inactive::Include))
    part->isVisible = part == body || _pawn == &part->object() || part->object().Name().starts_with("shadow");
  match::SetPawnAlpha(_pawn.Get(), DragGhostAlpha);
}

}  // namespace features
