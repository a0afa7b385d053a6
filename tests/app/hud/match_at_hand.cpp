/*
 * MatchAtHand brings a test straight into a running match, without menus, and gives it handles on
 * the game, the HUD and the input. The constructor chooses the mode before it loads the scene and
 * returns only when the player can act. Pawns are changed directly in the match state, while
 * clicks go through text commands, for which the PlaceOf methods turn parts and tiles into screen
 * coordinates.
 */
#include "app/hud/match_at_hand.h"

#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/device_platform.h"
#include "engine/graphics/camera.h"
#include "engine/ui/devices.h"
#include "match/board/board_grid.h"
#include "match/board/board_renderer.h"
#include "match/orchestration/game_manager.h"

using namespace engine;
using core::Pawn, core::Position;

namespace {

// The global input state is cleared here because this runs before the base class starts the game,
// so nothing held in an earlier test carries over.
RunningGame::Start StartOf(bool isPhone) {
  Input() = {};
  return {.player = "", .isPhone = isPhone};
}

// The champion only has to occur somewhere in the pawn's id; the first match in the list wins.
Pawn& Find(core::GameState& state, std::string_view playerId, std::string_view champion) {
  for (Pawn& pawn : state.Pawns)
    if (pawn.PlayerId == playerId && pawn.Id.Text().find(champion) != champion.npos) return pawn;
  throw std::out_of_range(std::string(champion));
}

// Commands count y from the top, pixels from the bottom: on a screen 1080 high, a pixel at y 1000
// is written as 80. Fractions are cut off.
std::string Written(Vec2 pixel) {
  return base::Format("{0},{1}", static_cast<int>(pixel.x), static_cast<int>(CurrentScreen().size.y - pixel.y));
}

}  // namespace

MatchAtHand::MatchAtHand(bool isPhone, match::GameMode mode) : RunningGame(StartOf(isPhone)) {
  game = &match::GameManager::Instance();
  game->Choose(mode);
  LoadScene("Game");
  Run(0.1);
  hud = match::GameHUD::Live();
  REQUIRE((game && hud));
  input = hud->inputController.Get();
  game->DisableAI = true;
  RunUntil([this] { return game->CurrentState() && input->IsOn() && !input->InputBlocked; });
  if (mode == match::GameMode::TowerDefense) Do("wait 1; click ContinueButton; wait 0.5");  // the first level's hint
  Run(0.2);
}

Pawn& MatchAtHand::Own(std::string_view champion) { return Find(*game->State(), "player1", champion); }
Pawn& MatchAtHand::Enemy(std::string_view champion) { return Find(*game->State(), "player2", champion); }

Pawn& MatchAtHand::Replace(std::string_view champion, base::Name by, core::EvolutionLevel level) {
  Pawn& pawn = Own(champion);
  // The new pawn overwrites the old one in place, keeping owner, tile and position in the list.
  // References to it stay valid but now mean the new champion.
  pawn = content::Get().pawns.CreatePawn(by, pawn.PlayerId, pawn.Position).value();
  pawn.SetStartingLevel(level);
  game->DrawBoard();
  Run(step);
  return pawn;
}

void MatchAtHand::SetEnergy(int energy) { game->State()->RequirePlayer("player1").Energy = energy; }

void MatchAtHand::UseScreen(Vec2 size) {
  Screen screen = CurrentScreen();
  screen.size = size;
  screen.safeArea = IsPhone() ? content::DevicePlatform::FakePhoneSafeArea(size.x, size.y) : Rect{0, 0, size.x, size.y};
  SetScreen(screen);
  Run(0.5);
}

std::string MatchAtHand::PlaceOf(engine::Part part) {
  REQUIRE(IsActive(part));
  auto corners = part->transform().Corners();
  // Corners 0 and 2 lie opposite each other, so their mean is the centre.
  return Written((corners[0] + corners[2]) / 2);
}

std::string MatchAtHand::PlaceOf(Position tile) { return Written(PixelOf(tile)); }

Vec2 MatchAtHand::PixelOf(Position tile) {
  return Camera::Main(world())->WorldToScreen(game->board->grid().GridToWorld(tile).Flat());
}

std::string MatchAtHand::PortraitOf(const Pawn& pawn) {
  Object* pastille = hud->PastilleRect(pawn.Id);
  REQUIRE(pastille);
  return PlaceOf(pastille->Find("Mask"));
}

void MatchAtHand::Select(const Pawn& pawn) {
  Do("click " + PortraitOf(pawn) + "; wait 1");
  REQUIRE(input->selectedPawnId == pawn.Id);
}

Position MatchAtHand::FreeTileBeside(const Pawn& pawn) const {
  const core::GameState& state = *game->CurrentState();
  // Tried in this order: a pawn on (2,2) gets (3,2), or (2,3) if that is taken or off the board.
  // With all four blocked it throws.
  for (Position way : {Position{1, 0}, Position{0, 1}, Position{-1, 0}, Position{0, -1}}) {
    Position tile{pawn.Position.X + way.X, pawn.Position.Y + way.Y};
    if (state.IsValidPosition(tile) && !state.GetPawnAt(tile)) return tile;
  }
  throw std::out_of_range("it is walled in");
}
