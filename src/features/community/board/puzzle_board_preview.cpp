/*
 * Builds a puzzle's board once as a set of pieces, then only scales and moves them when the
 * rectangle changes. Both ways to show a puzzle pass through Clear, which runs Init first, so the
 * settings and the board's root are there before building starts. _worldBounds is filled after a
 * build and emptied by Clear, and tells Layout whether there is anything to place. Frame then
 * moves only the auras and the sky.
 */
#include "features/community/board/puzzle_board_preview.h"

#include "base/random.h"
#include "content/catalogues.h"
#include "content/puzzles/puzzle_data_converter.h"
#include "engine/objects/clock.h"
#include "features/community/board/miniature_builder.h"

namespace features {
namespace {

Object& AddStretched(Object& parent, std::string_view name) {
  Object& child = parent.AddChild(name);
  child.transform().SetAnchors({0, 0}, {1, 1});
  child.transform().SetOffsets({}, {});
  return child;
}

}  // namespace

void PuzzleBoardPreview::Init() {
  // Clear calls Init on each run; the flag lets only the first one through, so the sky and the
  // board's root are not made twice.
  if (std::exchange(_isReady, true)) return;
  _cfg = PuzzleBoardPreviewSO::Instance();
  object().GetOrAdd<engine::Clip>();
  if (!sky) {
    sky = AddStretched(object(), "Sky").Add<engine::RawPicture>();
    sky->object().MoveFirst();
    Picture& night = AddStretched(object(), "Night").Add<Picture>();
    night.color = _cfg ? _cfg->skyColor : Color{0, 0, 0, 0};
    night.isPointerTarget = false;
    // Moved to the front after the sky was, so the plain colour ends up behind the sky.
    night.object().MoveFirst();
  }
  if (_cfg && _cfg->sky) sky->texture = _cfg->sky;
  sky->isPointerTarget = false;
  sky->isVisible = static_cast<bool>(sky->texture);
  if (!boardRoot) boardRoot = AddStretched(object(), "Board");
  _skyOffset = base::SharedRandom().Between(0.0f, 1.0f);
}

void PuzzleBoardPreview::Clear() {
  Init();
  engine::Destroy(_pieces);
  // These pictures belong to the destroyed pieces, so the list has to go with them.
  _animated.clear();
  _worldBounds.reset();
}

void PuzzleBoardPreview::Show(const core::PuzzleData& puzzle, const content::PawnDatabase* pawns) {
  auto playable = content::PuzzleDataConverter::ToPuzzleSO(&puzzle, pawns ? pawns : &content::Get().pawns);
  playable ? Show(*playable) : Clear();
}

void PuzzleBoardPreview::Show(const content::PuzzleSO& puzzle) {
  Clear();
  const content::TileTheme* theme = _cfg ? content::Get().FindTheme(_cfg->theme) : nullptr;
  if (!puzzle.mapData || !theme) return;
  _pieces = boardRoot->AddChild("Pieces");
  MiniaturePieces pieces(*_pieces);
  _animated = MiniatureBuilder(pieces, *_cfg, *theme, puzzle).Build();
  _worldBounds = pieces.Bounds();
  Layout();
}

void PuzzleBoardPreview::Resized() {
  constexpr float noticeable = 0.5f;
  Vec2 change = transform().Size() - _builtSize;
  // The squared distance is compared: a change of 0.7 gives 0.49 and is ignored, 0.8 gives 0.64
  // and counts.
  if (change.x * change.x + change.y * change.y > noticeable) Layout();
}

// All pieces move and grow together.
void PuzzleBoardPreview::Layout() {
  constexpr float smallestSide = 2, thinnest = 0.01f;
  Vec2 size = _builtSize = transform().Size();
  // Bounds exist only after a build, which needs _cfg, so _cfg can be read from here on.
  if (!_worldBounds || std::min(size.x, size.y) < smallestSide) return;
  // The margin is taken on both sides. With 560 x 300 and 0.03 the border is 18, leaving 542 x
  // 282; a board of 10 x 6 then gets min(54.2, 47) = 47.
  float border = std::min(size.x, size.y) * _cfg->margin * 2;
  float scale = std::min((size.x - border) / std::max(thinnest, _worldBounds->width),
                         (size.y - border) / std::max(thinnest, _worldBounds->height));
  if (_cfg->maxPixelsPerUnit > 0) scale = std::min(scale, _cfg->maxPixelsPerUnit);
  SetScale(_pieces, scale / MiniaturePieces::CanvasUnits);
  SetPosition(_pieces, _worldBounds->Center() * -scale);
}

void PuzzleBoardPreview::Frame() {
  if (!_cfg) return;
  auto seconds = static_cast<float>(engine::Time().realDelta);
  AnimateAuras(seconds);
  DriftSky(seconds);
}

void PuzzleBoardPreview::AnimateAuras(float seconds) {
  constexpr std::size_t outOfStep = 5;
  const auto& frames = _cfg->auraFrames;
  if (_animated.empty() || frames.size() < 2) return;
  _auraClock += seconds * std::max(1.0f, _cfg->auraFps);
  // Each figure runs five frames ahead of the one before it. With 12 frames and the clock at 3.2,
  // the first three show frames 3, 8 and 1.
  for (std::size_t i = 0; i < _animated.size(); ++i)
    if (Ref<Sprite> frame = frames[(static_cast<std::size_t>(_auraClock) + outOfStep * i) % frames.size()])
      SetSprite(_animated[i], frame);
}

void PuzzleBoardPreview::DriftSky(float seconds) {
  Vec2 size = transform().Size();
  if (!sky || !sky->texture || size.x < 1 || size.y < 1) return;
  _skyOffset = std::fmod(_skyOffset + _cfg->skyDrift * seconds, 1.0f);
  float zoom = _cfg->skyZoom, aspect = sky->texture->Size().x / std::max(1.0f, sky->texture->Size().y);
  // The width follows from the rectangle's and the texture's proportions, so the sky is not
  // stretched. For 560 x 300, zoom 0.6 and aspect 2 it is 0.56, with the height centred from 0.2
  // to 0.8.
  sky->uv = {_skyOffset, (1 - zoom) / 2, size.x / size.y * zoom / aspect, zoom};
}

}  // namespace features
