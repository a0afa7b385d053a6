/*
 * Builds a two-player board in a world of its own, so that a test can place pawns, draw them and
 * let time pass without a window. The constructor registers the assets before it spawns the board,
 * hands itself over as the match and then loads the map. Tests fill the shared state through
 * Place, call Render and Run, and read drawing orders back with OrderOf.
 */
#include "match/board/table.h"

#include "engine/assets/template.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/graphics/sorting_group.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/ui_setup.h"
#include "match/match_setup.h"
#include "ui/ui_setup.h"

using namespace engine;

void SetUpMatchAssets() {
  [[maybe_unused]] static const bool isSetUp = [] {
    SetAssetRoots({"assets", "build/assets"});
    RegisterTemplates();
    RegisterGraphics();
    RegisterInterface();
    RegisterSkeletons();
    ProvideAtlases();
    ui::RegisterUi();
    match::RegisterMatch();
    return true;
  }();
}

Table::Table() {
  SetUpMatchAssets();
  board = Spawn<match::BoardRenderer>("match/board", &world.Create("Scene"));
  REQUIRE(board);
  map = board->mapManager.Get();
  board->SetMatch(*this);
  map->LoadMap(*content::Get().FindMap("Map_1v1"));
  state.Players = {{.Id = "player1"}, {.Id = "player2", .SlotIndex = 1}};
}

void Table::Run(float seconds) {
  // Time passes in whole frames of 0.05 seconds, rounded up: 0.12 seconds take three frames.
  for (float time = 0; time < seconds; time += 0.05f) world.RunFrame(0.05);
}

core::Pawn& Table::Place(std::string_view champion, core::Position tile, base::Name player) {
  const content::PawnDatabase& pawns = content::Get().pawns;
  core::Pawn pawn = champion == "king" ? pawns.CreateKing(player, tile) : *pawns.CreatePawn(champion, player, tile);
  pawn.Id = player.String() + "_" + std::string(champion) + (champion == "king" ? "" : "_0");
  state.Pawns.push_back(pawn);
  return state.RequirePawn(pawn.Id);
}

int Table::OrderOf(base::Name pawnId, const char* part) {
  Object* pawn = board->pawns().GetPawnObject(pawnId);
  REQUIRE(pawn);
  if (!part) return pawn->InChildren<SkeletonGraphic>()->sortingOrder;
  Object* child = pawn->Find(part);
  REQUIRE(child);
  // A sorting group is asked first, since its order decides for the graphics below it.
  if (auto* group = child->InChildren<SortingGroup>()) return group->sortingOrder;
  return child->InChildren<Graphic>()->sortingOrder;
}
