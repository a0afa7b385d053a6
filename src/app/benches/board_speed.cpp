/*
 * Measures what a full board costs when nothing happens on it, and what it costs to turn a single
 * pawn. MeasureBoard starts a hidden program, renders FullBoard and lets it come to rest before it
 * counts allocations and times frames. The order matters, since work left over from the start
 * would otherwise end up in the figures.
 */
#include "app/benches/board_states.h"
#include "app/benches/speed.h"
#include "app/benches/timing.h"
#include "app/quenvale.h"
#include "content/catalogues.h"
#include "engine/app/program.h"
#include "engine/assets/template.h"
#include "engine/graphics/counters.h"
#include "match/board/board_renderer.h"
#include "match/board/ground/map_manager.h"
#include "match/board/pawns/board_pawns.h"

namespace app {

void MeasureBoard(engine::Figures& figures) {
  auto program = engine::Program::Start(Quenvale(), {.scene = "Empty"}, engine::Program::Kind::Hidden);
  if (!program) return;
  auto* board = engine::Spawn<match::BoardRenderer>("match/board");
  engine::Spawn("match/camera");
  core::GameState state = FullBoard();
  board->mapManager->LoadMap(*content::Get().FindMap(state.MapId));
  board->RenderBoard(state);

  // Every idle animation plays once: from then on nothing new happens.
  constexpr int warmUp = 300, frames = 120;
  // Drawing is left out from here on, so the times below are those of the other steps of a frame.
  program->world().frame().Skip(engine::Step::Draw, true);
  for (int i = 0; i < warmUp; ++i) program->Frame(frame);
  int before = engine::allocationCount;
  for (int i = 0; i < frames; ++i) program->Frame(frame);
  figures.Add("board.allocations", static_cast<double>(engine::allocationCount - before) / frames, "a frame");
  figures.Add("board.cpu", Typical(201, [&] { return Milliseconds([&] { program->Frame(frame); }); }));

  int turn = 0;
  figures.Add("pawn.rebuild", Typical(101, [&] {
                const core::Pawn& pawn = state.Pawns[static_cast<std::size_t>(turn) % state.Pawns.size()];
                double time = Milliseconds([&] {
                  // FullBoard has 28 pawns, so turns 0 to 27 give each pawn facing 2, turns 28 to
                  // 55 give facing 3, and so on. A pawn thus gets another facing at each visit.
                  board->pawns().UpdatePawnFacing(pawn.Id, static_cast<core::FacingDirection>(2 + turn++ / 28 % 2));
                });
                // Runs the frame after the clock has stopped, so its time is not part of the
                // figure.
                program->Frame(frame);
                return time;
              }));
}

}  // namespace app
