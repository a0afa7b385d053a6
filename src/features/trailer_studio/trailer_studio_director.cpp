/*
 * Turns the scene described in Config into a running match in which one person plans for both
 * sides. BuildMatch loads the map, dresses the sides and starts the match from BuildState. From
 * then on the orders of the controlled side lie in the game's planner and those of the other in
 * _stash, and SetControlledTeam swaps the two. Whoever changes the stash must call
 * PushScriptedActions afterwards, as the game holds its own copy. TakeSnapshot keeps the state and
 * both plans, from which ReplayLastTurn starts the match again.
 */
#include "features/trailer_studio/trailer_studio_director.h"

#include "base/random.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "core/rules/spell_executor.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "match/board/ground/camera_controller.h"
#include "match/board/ground/map_manager.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/online/received_state.h"
#include "match/orchestration/planning/shown_plan.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/solo/local_turns.h"
#include "match/orchestration/solo/staged_match.h"

namespace features {
namespace {

using base::Format, base::Name, match::GameManager;

Name PlayerIdOf(int team) { return team == 0 ? "player1" : "player2"; }

// OwnGame looks only at the mode. Code that touches players or a submitted turn needs a state as
// well.
GameManager* RunningMatch() {
  GameManager* game = TrailerStudioDirector::OwnGame();
  return game && game->CurrentState() ? game : nullptr;
}

match::MapManager* FindGround(engine::World& world) {
  const GameManager& game = GameManager::Instance();
  return game.mapManager ? game.mapManager.Get() : world.Find<match::MapManager>();
}

}  // namespace

GameManager* TrailerStudioDirector::OwnGame() {
  GameManager& game = GameManager::Instance();
  return game.gameMode == match::GameMode::Trailer ? &game : nullptr;
}

void TrailerStudioDirector::Created() {
  // A second director removes its own object and leaves the first in charge.
  if (_instance) return Destroy(object());
  _instance = *this;
  object().SurviveScenes();
  LoadCatalogs();
  // Runs for any scene that loads; ShowEmptyStage itself turns away when the game is in another
  // mode.
  WhileAlive(world().scenes().loaded, [this](const std::string&, engine::Scenes::Mode) { ShowEmptyStage(); });
}

// A board without a map shows all its sceneries at once. A take of the time before the menu may be rewound here.
void TrailerStudioDirector::ShowEmptyStage() {
  if (!OwnGame()) return;
  DressSides(*OwnGame());
  match::MapManager* ground = FindGround(world());
  if (ground && SelectedMap()) ground->LoadMap(*SelectedMap()->Data());
}

void TrailerStudioDirector::LoadCatalogs() {
  Maps = TrailerStudioCatalogSO::LoadMaps();
  const content::PawnDatabase& pawns = content::Get().pawns;
  if (pawns.kingPawn) Palette.push_back(pawns.kingPawn);
  // The king may stand in this list too, so the count keeps each champion to one entry.
  for (const content::PawnSO* pawn : pawns.allPawns)
    if (pawn && std::ranges::count(Palette, pawn) == 0) Palette.push_back(pawn);
  if (Palette.empty()) base::LogError("[TrailerStudio] Aucune PawnDatabase trouvee dans le projet.");
}

// --- the scene --------------------------------------------------------------------------------------------------

const content::PawnSO* TrailerStudioDirector::GetPawnSO(std::string_view pawnId) const {
  auto found = std::ranges::find(Palette, Name(pawnId), &content::PawnSO::pawnId);
  return found == Palette.end() ? nullptr : *found;
}

// A name that is no longer offered falls back to the first map, too. The result is null only when
// there are no maps, and it points into Maps.
const TrailerMap* TrailerStudioDirector::SelectedMap() const {
  if (Maps.empty()) return nullptr;
  auto named = std::ranges::find(Maps, Config.mapName, &TrailerMap::name);
  return named == Maps.end() ? &Maps.front() : &*named;
}

// Clearing the tile for both teams first keeps it to one entry at most. The level is clamped, so 5
// is stored as 3, but the position is taken as it comes.
void TrailerStudioDirector::PlacePawn(int team, std::string pawnId, int x, int y, int level, std::string skinId) {
  RemovePawnAt(x, y);
  Config.Team(team).pawns.push_back({std::move(pawnId), x, y, std::clamp(level, 1, 3), std::move(skinId)});
}

bool TrailerStudioDirector::RemovePawnAt(int x, int y) {
  auto isThere = [=](const TrailerPawnEntry& entry) { return entry.x == x && entry.y == y; };
  // The counts are added because || would skip the second team after a hit in the first.
  return std::erase_if(Config.team1.pawns, isThere) + std::erase_if(Config.team2.pawns, isThere) > 0;
}

// The pointer leads into a team's list, so it holds only until that list is next changed.
const TrailerPawnEntry* TrailerStudioDirector::EntryAt(int x, int y) const {
  for (int team : {0, 1})
    for (const TrailerPawnEntry& entry : Config.Team(team).pawns)
      if (entry.x == x && entry.y == y) return &entry;
  return nullptr;
}

std::optional<core::Position> TrailerStudioDirector::TryPointerToGrid(Vec2 screenPosition) const {
  const match::MapManager* ground = FindGround(world());
  const engine::Camera* camera = engine::Camera::Main(world());
  if (!ground || !camera || !ground->CurrentMap()) return std::nullopt;
  core::Position tile = ground->WorldToGrid(camera->ScreenToWorld(screenPosition));
  bool isOnBoard = tile.X >= 0 && tile.X < ground->Width() && tile.Y >= 0 && tile.Y < ground->Height();
  return isOnBoard ? std::optional(tile) : std::nullopt;  // holes too: a change of map may leave a champion on one
}

void TrailerStudioDirector::BuildMatch() {
  // Each failure leaves before the running match, the plans or the take are touched.
  auto fail = [this](const char* why) { Status = why; };
  if (!OwnGame()) return fail("GameManager introuvable : la scène Game n'est pas chargée.");
  GameManager& game = *OwnGame();
  if (!SelectedMap()) return fail("Aucune MapData dans le projet.");
  // Writes back the name that was really chosen, so a preset saved later names this map even if
  // the field was empty or unknown.
  Config.mapName = SelectedMap()->name;
  match::MapManager* ground = FindGround(world());
  if (!ground) return fail("MapManager introuvable dans la scène.");

  const content::MapData& map = *SelectedMap()->Data();
  // Must come before LoadMap, after which the comparison would no longer tell a rebuild of the
  // same map from a change of map. Only a rebuild holds the view.
  if (auto* view = world().Find<match::CameraController>()) view->HoldViewOnMapReload = ground->CurrentMap() == &map;
  ground->LoadMap(map);
  DressSides(game);
  if (auto* boats = world().Find<match::BoatManager>()) boats->RespawnForTrailer();
  if (auto* mascots = world().Find<match::RidozManager>()) mascots->RespawnForTrailer();
  // The old orders and the old take belong to the scene that is being replaced. With the stash
  // empty, the push below gives the other side a plan without actions.
  _stash.clear();
  _take.reset();
  _backdrop = Config.useMapEnvironment ? std::nullopt : std::optional(Config.environment);
  game.staged().StartTrailerMatch(BuildState(map), ControlledPlayerId());
  PushScriptedActions(game);
  MatchBuilt = true;
  Status = Format("Scène construite — {0} ({1}x{2}), {3} pions.", map.displayName, map.width, map.height,
                  game.CurrentState()->Pawns.size());
}

// The first team is the local side, whichever is controlled.
void TrailerStudioDirector::DressSides(GameManager& game) const {
  const TrailerTeamConfig &near = Config.team1, &far = Config.team2;
  // The values go by position: local before opponent, for name, ridoz, boat and king skin in turn.
  // Assigning through the base replaces only that part of the game.
  static_cast<match::MatchParticipants&>(game) = {near.playerName, far.playerName, near.ridozId,    far.ridozId,
                                                  near.boatId,     far.boatId,     near.kingSkinId, far.kingSkinId};
  game.staged().SwitchOffAI();
  game.SkipResultFilter = Config.showEverything;
}

// The map's own comes back whenever the board is drawn.
void TrailerStudioDirector::Late() {
  match::MapManager* ground = OwnGame() ? FindGround(world()) : nullptr;
  if (ground && _backdrop) ground->SetEnvironmentOverride(*_backdrop);
}

core::GameState TrailerStudioDirector::BuildState(const content::MapData& map) const {
  core::GameState state;
  state.GameId = "trailer_" + base::NewUuid().substr(0, 8);
  state.MapId = map.mapId;
  state.BoardWidth = map.width;
  state.BoardHeight = map.height;
  core::MapDefinition definition = map.ToMapDefinition();
  // Changes the definition made for this match, so the override goes no further than the state.
  if (Config.energyTileValue > 0) definition.EnergyTileValue = Config.energyTileValue;
  state.Map = std::move(definition);
  state.Mode = core::GameMode::Duel;
  state.Phase = core::GamePhase::Preparation;
  state.TurnNumber = 0;
  for (int team : {0, 1}) {
    const TrailerTeamConfig& side = Config.Team(team);
    state.Players.push_back(
        {.Id = PlayerIdOf(team), .Name = side.playerName, .Energy = side.energy, .TeamId = team, .SlotIndex = team});
    // An entry whose champion is unknown is left out, but the index counts on: if the second of
    // three is unknown, the ids end in 0 and 2.
    for (std::size_t i = 0; i < side.pawns.size(); ++i)
      if (std::optional<core::Pawn> pawn = InstantiateEntry(side.pawns[i], team, i)) state.Pawns.push_back(*pawn);
  }
  // Comes after both loops because it needs the complete list; a pawn may stand before the one it
  // is linked to.
  core::SpellExecutor::LinkPlacedSummonsToOwners(state.Pawns);
  return state;
}

std::optional<core::Pawn> TrailerStudioDirector::InstantiateEntry(const TrailerPawnEntry& entry, int team,
                                                                  std::size_t index) const {
  const content::PawnSO* champion = GetPawnSO(entry.pawnId);
  if (!champion) return std::nullopt;
  const std::string& skinId = entry.skinId.empty() && champion->isKing ? Config.Team(team).kingSkinId : entry.skinId;
  core::Pawn pawn = champion->ToPawnModel(PlayerIdOf(team), {entry.x, entry.y}, skinId);
  // The index keeps two of the same champion apart: the third entry of the first team gets
  // "player1_", its pawn id and "_2".
  pawn.Id = Format("{0}_{1}_{2}", PlayerIdOf(team), champion->pawnId, index);
  pawn.TeamId = team;
  // Clamped here as well, since entries read from a preset have not gone through PlacePawn. A
  // level of 0 becomes 1.
  pawn.SetStartingLevel(static_cast<core::EvolutionLevel>(std::clamp(entry.level, 1, 3)));
  // A king starts alive even if its entry says dead.
  pawn.IsAlive = !entry.dead || pawn.IsKing;
  return pawn;
}

void TrailerStudioDirector::ApplyLiveNamesAndEnergy() {
  GameManager* game = RunningMatch();
  if (!game) return;
  for (core::Player& player : game->State()->Players) {
    // Team() takes every index but 0 for the second team, so higher slots must not reach it.
    if (player.SlotIndex > 1) continue;
    player.Name = Config.Team(player.SlotIndex).playerName;
    player.Energy = Config.Team(player.SlotIndex).energy;
  }
  game->LocalUsername = Config.team1.playerName;
  game->OpponentUsername = Config.team2.playerName;
  // No turn was played: the event is raised by hand because the state was changed in place.
  game->staged().RaiseTurnResolvedForTrailer();
  Status = "Noms et énergie appliqués.";
}

// --- two plans, one planner -------------------------------------------------------------------------------------

Name TrailerStudioDirector::ControlledPlayerId() const { return PlayerIdOf(ControlledTeam); }

// Returns a copy, so a plan kept in a take does not change with later edits. The answer depends on
// ControlledTeam, which must agree with what the planner and the stash hold.
core::PlayerActions TrailerStudioDirector::PlanOf(int team) const {
  if (team != ControlledTeam) return {PlayerIdOf(team), _stash};
  std::span<const core::GameAction> pending = GameManager::Instance().PendingActions();
  return {PlayerIdOf(team), {pending.begin(), pending.end()}};
}

void TrailerStudioDirector::PushScriptedActions(GameManager& game) const {
  int other = 1 - ControlledTeam;
  // After a switch the old entry belongs to the side that is now controlled, so it has to go.
  game.ScriptedSoloActions.clear();
  game.ScriptedSoloActions[PlayerIdOf(other)] = PlanOf(other);
}

void TrailerStudioDirector::SetControlledTeam(int team) {
  team = team > 0 ? 1 : 0;
  if (team == ControlledTeam) return;
  if (GameManager* game = RunningMatch()) {
    if (game->TurnSubmitted) return;  // both plans are being played
    game->localTurns().ShowTo(PlayerIdOf(team));
    // ControlledTeam must still be the old one here. Going from 0 to 1, PlanOf(1) reads the stash
    // and hands it to the planner, and the orders of team 0 come back to become the new stash.
    std::optional<core::PlayerActions> left =
        game->staged().SetControlledPlayerForTrailer(PlayerIdOf(team), PlanOf(team));
    _stash = left.value_or(core::PlayerActions()).Actions;
    ControlledTeam = team;
    // Reads both ControlledTeam and _stash, so it follows their change.
    PushScriptedActions(*game);
    match::ShowPlan(*game);
    Status = Format("Tu pilotes {0} ({1}).", Config.Team(team).playerName, PlayerIdOf(team));
  }
  // Without a running match only the choice is kept, and the next build starts with that side.
  ControlledTeam = team;
}

void TrailerStudioDirector::ClearPlannedActions() {
  GameManager* game = OwnGame();
  if (!game) return;
  _stash.clear();
  game->planning().ClearActions();
  PushScriptedActions(*game);
  if (RunningMatch()) match::ShowPlan(*game);
  Status = "Actions des deux équipes effacées.";
}

// --- takes ------------------------------------------------------------------------------------------------------

// The game's own button plays turns, too.
void TrailerStudioDirector::Frame() {
  GameManager* game = RunningMatch();
  bool isPlayed = game && game->TurnSubmitted;
  // The exchange yields the value of the frame before, so a take is made only when the turn goes
  // from not submitted to submitted, once for each turn.
  if (!std::exchange(_isPlayed, isPlayed) && isPlayed) TakeSnapshot(*game);
}

void TrailerStudioDirector::TakeSnapshot(GameManager& game) {
  // The plans are stored by team number, with the controlled team beside them to tell which one
  // goes back to the planner.
  _take = Take{game.localTurns().WholeState(), {PlanOf(0), PlanOf(1)}, ControlledTeam};
}

void TrailerStudioDirector::ResolveTurn() {
  GameManager* game = RunningMatch();
  if (!game) {
    Status = "Aucune partie en cours.";
    return;
  }
  if (game->TurnSubmitted) return;  // the take is that of the turn which is being played
  // The take and the other side's orders must both be ready before SubmitTurn sets the turn going.
  TakeSnapshot(*game);
  PushScriptedActions(*game);
  game->planning().SubmitTurn();
  Status = "Tour joué. « Refaire la prise » rejoue exactement le même.";
}

// Rewinds without playing: the turn still has to be submitted. The take is kept, so the same
// moment can be brought back again.
void TrailerStudioDirector::ReplayLastTurn() {
  GameManager* game = OwnGame();
  if (!game || !_take) {
    Status = "Aucune prise à refaire.";
    return;
  }
  // Set first, since the player id and the scripted plan below follow from it. If team 1 was
  // controlled, plans[0] goes to the stash and plans[1] to the planner.
  ControlledTeam = _take->controlledTeam;
  auto controlled = static_cast<std::size_t>(ControlledTeam);
  _stash = _take->plans[1 - controlled].Actions;
  match::UseMapOfScene(_take->state, *game);  // the turn may have destroyed a tile
  game->staged().StartTrailerMatch(_take->state, ControlledPlayerId());
  game->localTurns().ShowTo(ControlledPlayerId());
  // The plan that this returns is dropped, because the stash has already been filled from the
  // take.
  game->staged().SetControlledPlayerForTrailer(ControlledPlayerId(), _take->plans[controlled]);
  PushScriptedActions(*game);
  match::ShowPlan(*game);
  Status = "Prise rembobinée : rejoue le tour quand tu veux.";
}

}  // namespace features
