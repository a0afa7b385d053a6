/*
 * Draws a match as a small grid and takes it from snapshot to snapshot. BuildBoard comes first: it
 * keeps the story, settles the tile size and the orientation, and lays the tiles and a token per
 * pawn. Without a usable map _story stays empty, and PlaceTokens then does nothing. PlaceTokens
 * shows, hides and glides the tokens for one snapshot and lays its skulls anew. Places go through
 * TileCenter, which needs _story, _tile and _flipY to be set.
 */
#include "match/end/report/match_report_board.h"

#include "match/end/screen/parts.h"

namespace match {
namespace {

using core::MatchReportPawn, core::TileType;

// None if the pawn is missing from the snapshot or has a negative coordinate. The result points
// into the snapshot and lives no longer than it.
const MatchReportPawn* OnBoard(const core::MatchTurnSnapshot& snapshot, Name pawnId) {
  auto pawn = std::ranges::find(snapshot.Pawns, pawnId, &MatchReportPawn::Id);
  return pawn != snapshot.Pawns.end() && pawn->X >= 0 && pawn->Y >= 0 ? &*pawn : nullptr;
}

// Each one once, and the kings last, to be drawn on top.
std::vector<const MatchReportPawn*> AllPawns(const core::MatchReport& report) {
  std::vector<const MatchReportPawn*> all;
  for (const core::MatchTurnSnapshot& snapshot : report.Snapshots)
    for (const MatchReportPawn& pawn : snapshot.Pawns)
      if (!pawn.IsShadow && !std::ranges::count(all, pawn.Id, &MatchReportPawn::Id)) all.push_back(&pawn);
  // False sorts before true, which moves the kings to the end; being stable, it leaves the others
  // in the order they first appeared.
  std::ranges::stable_sort(all, {}, &MatchReportPawn::IsKing);
  return all;
}

}  // namespace

void MatchReportBoard::BuildBoard(std::shared_ptr<const ReportStory> story) {
  _tokens.clear();
  for (Ref<Object> layer : {tilesRoot, tokensRoot, skullsRoot})
    if (layer) layer->ClearChildren();
  const auto& map = story->report.Map;
  _story = map && map->Width > 0 && map->Height > 0 ? story : nullptr;
  if (!_story) return;
  Vec2 area = transform().Size();
  // The tighter direction decides, in whole units: 9 by 11 tiles in an area of 500 by 400 give 36.
  _tile = std::floor(std::min(area.x / static_cast<float>(map->Width), area.y / static_cast<float>(map->Height)));
  // Must be known before the tiles are laid, as TileCenter turns by it.
  _flipY = StartsAbove();
  BuildTiles();
  BuildTokens();
}

// Adds up how far the player's living pawns stand from the middle row in the first snapshot. With
// 10 rows, pawns in rows 8 and 9 give 7 + 9 = 16, so the board is turned. A sum of 0 leaves it as
// it is.
bool MatchReportBoard::StartsAbove() const {
  int lean = 0;  // twice the distances from the middle row, summed up
  for (const MatchReportPawn& pawn : _story->Snapshot(0).Pawns)
    if (pawn.PlayerId == _story->context.me && pawn.IsAlive && pawn.X >= 0)
      lean += 2 * pawn.Y - (_story->report.Map->Height - 1);
  return lean > 0;
}

Vec2 MatchReportBoard::TileCenter(Position tile) const {
  const core::MapDefinition& map = *_story->report.Map;
  // Puts the middle of the grid at 0: index 0 of 4 gives -1.5, index 0 of 5 gives -2.
  auto fromMiddle = [](int at, int count) { return static_cast<float>(2 * at - (count - 1)) / 2; };
  float turn = _flipY ? -1 : 1;  // by half, as the player saw the board: flipped rows alone would swap left and right
  return Vec2{fromMiddle(tile.X, map.Width), fromMiddle(tile.Y, map.Height)} * _tile * turn;
}

void MatchReportBoard::BuildTiles() {
  const core::MapDefinition& map = *_story->report.Map;
  const std::vector<core::SpawnPoint> starts = map.GetTeamSpawnPoints(0);
  for (int y = 0; y < map.Height; ++y)
    for (int x = 0; x < map.Width; ++x) {
      TileType kind = map.GetTile({x, y});
      if (kind == TileType::Hole) continue;
      bool isStart = std::ranges::count(starts, Position{x, y}, &core::SpawnPoint::Position) > 0;
      // Two units less than a tile leave a thin gap between neighbours.
      if (Object* tile = Lay(tileTemplate, tilesRoot, _tile - 2, TileCenter({x, y})))
        tile->Get<engine::Graphic>()->color = isStart ? spawnTileColor : tileColor;
      if (kind == TileType::Energy) Lay(energyTileMarker, tilesRoot, _tile - 4, TileCenter({x, y}));
    }
}

void MatchReportBoard::BuildTokens() {
  for (const MatchReportPawn* pawn : AllPawns(_story->report)) {
    // A king's factor goes before a summon's. With tiles of 36 and the default scale a king is
    // about 44.6 wide, a summon about 28.4 and others 37.8.
    float side = _tile * tokenScale * (pawn->IsKing ? 1.18f : pawn->IsSummon ? 0.75f : 1);
    Object* token = Lay(tokenTemplate, tokensRoot, side, {}, pawn->Id.Text());
    // They all share one template, so if one copy fails there is no use in trying the rest.
    if (!token) return;
    _tokens.push_back({pawn->Id, token->Get<MatchReportTokenView>()});
    SetColor(_tokens.back().view->ring, _story->config.SideColor(pawn->PlayerId == _story->context.me));
  }
}

Object* MatchReportBoard::Lay(engine::Part original, engine::Part layer, float side, Vec2 place,
                              std::string_view name) const {
  Object* copy = ShownCopy(original, layer, name);
  engine::SetSize(copy, {side, side});
  engine::SetPosition(copy, place);
  return copy;
}

void MatchReportBoard::PlaceTokens(int index, bool instant) {
  if (!_story) return;
  for (Token& token : _tokens) {
    const MatchReportPawn* pawn = OnBoard(_story->Snapshot(index), token.pawnId);
    // Asked before SetActive changes the answer: a token that was hidden has no place to come from
    // and appears right at its target.
    bool glides = !instant && IsActive(token.view);
    SetActive(token.view, pawn && pawn->IsAlive);
    if (!pawn || !pawn->IsAlive) continue;
    ShowSprite(token.view->portrait, _story->Portrait(pawn->Template, pawn->Level, pawn->SkinId, pawn->PlayerId));
    token.to = TileCenter(pawn->Position());
    // Starts from where the token is now, so a change of turn in mid-glide causes no jump.
    token.from = glides ? PositionOf(token.view) : token.to;
  }
  // A length of 0 puts the tokens straight into place; otherwise a glide takes at least 0.05
  // seconds, even if tokenMoveSeconds is set lower.
  _glide.Restart(*this, RealTween(instant ? 0 : std::max(tokenMoveSeconds, 0.05f), [this](float k) { Glide(k); }));
  PlaceSkulls(index);
}

void MatchReportBoard::Glide(float k) {
  for (const Token& token : _tokens) SetPosition(token.view, base::Lerp(token.from, token.to, base::Smoothstep(k)));
}

void MatchReportBoard::PlaceSkulls(int index) {
  if (!skullsRoot || !skullMarker) return;
  skullsRoot->ClearChildren();
  std::vector<Name> fallen;
  for (const core::MatchMoment& loss : _story->Losses()) {
    if (loss.Turn != _story->Snapshot(index).Turn) continue;
    // A pawn gets one skull per turn, even if several losses name it, and a loss without a target
    // gets none.
    if (!loss.TargetId || std::ranges::count(fallen, loss.TargetId)) continue;
    fallen.push_back(loss.TargetId);
    std::optional<Position> tile = PlaceOfFall(loss, index);
    if (!tile) continue;
    Object* skull = Lay(skullMarker, skullsRoot, _tile * 1.1f, TileCenter(*tile));
    skull->Get<engine::Picture>()->sprite = _story->config.Skull(loss.TargetPlayerId == _story->context.me);
  }
}

// Tries the pawn's place in this snapshot, then the one noted with the loss, then the snapshot
// before. At index 0 that last step looks at snapshot 0 again. If nothing is found, no skull is
// laid.
std::optional<Position> MatchReportBoard::PlaceOfFall(const core::MatchMoment& loss, int index) const {
  if (const MatchReportPawn* after = OnBoard(_story->Snapshot(index), loss.TargetId)) return after->Position();
  if (loss.At && loss.At->X >= 0) return loss.At;
  const MatchReportPawn* before = OnBoard(_story->Snapshot(std::max(index - 1, 0)), loss.TargetId);
  return before ? std::optional(before->Position()) : std::nullopt;
}

}  // namespace match
