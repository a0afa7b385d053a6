/*
 * Plays one turn of a match in which players have boards of their own and buy enemies for the
 * others. Resolve copies the state and runs the steps of VersusTurn on the copy in a fixed order,
 * since later steps use what earlier ones leave behind: purchases are paid from energy that
 * includes the new income, and bought enemies appear after the boards have fought. Inside a board
 * its owner is player1 and the enemies are player2, so pawn ids are translated on the way in.
 */
#include "core/td/td_multiplayer_resolver.h"

#include "core/model/turn_events.h"

namespace core {
namespace {

constexpr const char* ownerId = "player1";
constexpr const char* enemyPlayerId = "player2";

struct PendingSend {
  base::Name senderId;
  TDSendableEnemy enemy;
};

// The steps of one turn, in their order. They change the new state in place.
class VersusTurn {
 public:
  VersusTurn(MultiboardGameState& state, const PlansByPlayer& plans, MultiboardTurnResult& result)
      : _state(state), _plans(plans), _result(result) {}

  void DistributeIncome() {
    for (TDPlayerState& player : _state.Players) {
      Player* owner = player.IsEliminated ? nullptr : BoardPlayer(player.PlayerId);
      if (!owner) continue;
      owner->Energy += player.IncomePerTurn;
      auto& event = Emit<TDIncomeEvent>();
      event.PlayerId = player.PlayerId;
      event.IncomeGained = event.NewIncomePerTurn = player.IncomePerTurn;
      event.NewEnergy = owner->Energy;
    }
  }

  // A refused purchase uses up one of the turn's sends, too.
  void ProcessSendActions() {
    const int maxSends = _state.MaxSendsPerTurn();
    for (TDPlayerState& player : _state.Players) {
      const PlayerActions* plan = player.IsEliminated ? nullptr : _plans.Find(player.PlayerId);
      Player* owner = plan ? BoardPlayer(player.PlayerId) : nullptr;
      if (!owner) continue;
      // The count rises just for SendEnemy actions, and before Buy decides. With a limit of 2 and
      // three sends, a refused first one leaves room for the second only.
      int sends = 0;
      for (const GameAction& action : plan->Actions)
        if (action.Type == ActionType::SendEnemy && sends++ < maxSends) Buy(player, *owner, action);
    }
  }

  // Everybody else gets one each, those who fall this turn included.
  void FairDispatch() {
    // The dispatches point into _sends, so no purchase may follow: a growing vector would move its
    // elements and leave the pointers dangling.
    for (const PendingSend& send : _sends)
      for (TDPlayerState& player : _state.Players) {
        if (player.IsEliminated || player.PlayerId == send.senderId) continue;
        player.TotalEnemyValueReceived += send.enemy.DispatchValue;
        _dispatches[player.PlayerId].push_back(&send);
      }
  }

  void ResolveBoards(TurnResolver& resolver, const TDMultiplayerResolver& hooks) {
    for (const TDPlayerState& player : _state.Players) {
      GameState* board = player.IsEliminated ? nullptr : _state.Boards.Find(player.PlayerId);
      if (!board) continue;
      PlayerActions plans[] = {ExtractBoardActions(player.PlayerId), {enemyPlayerId, {}}};
      if (hooks.GenerateEnemyAI) plans[1] = hooks.GenerateEnemyAI(*board, enemyPlayerId);
      const TurnResult& result = _result.BoardResults[player.PlayerId] = resolver.Resolve(*board, plans);
      *board = result.NewState;  // the result gets it again when the turn is over
      board->WinnerId.reset();   // a single board decides nothing
      board->WinnerTeamId = -1;
      board->Phase = GamePhase::Preparation;
    }
  }

  void ApplyKillBonus() {
    // Needs the events of ResolveBoards and pays onto the boards it left. With 3 kills and a bonus
    // of 2 the owner gets 6; a negative bonus counts as 0.
    for (const auto& [playerId, result] : _result.BoardResults) {
      auto isKill = [](const std::shared_ptr<TurnEvent>& event) {
        const auto* death = event->As<DeathEvent>();
        return death && OwnerOf(death->PawnId) == enemyPlayerId;
      };
      auto kills = static_cast<int>(std::ranges::count_if(result.Events, isKill));
      if (Player* owner = BoardPlayer(playerId)) owner->Energy += kills * std::max(0, _state.KillBonusEnergy);
    }
  }

  // They appear on the resolved boards and act from the next turn on. Those without a free tile are lost.
  void SpawnDispatchedEnemies(const TDMultiplayerResolver& hooks, base::Random& random) {
    for (const auto& [playerId, dispatches] : _dispatches) {
      GameState* board = _state.Boards.Find(playerId);
      if (!board) continue;
      std::vector<Position> tiles = hooks.GetSpawnPositions ? hooks.GetSpawnPositions(*board)
                                                            : TDMultiplayerResolver::GetDefaultSpawnPositions(*board);
      // Chance chooses the tiles, not the enemies: with 3 tiles and 5 dispatches the first 3 in
      // buying order appear, on random tiles.
      random.Shuffle(tiles);
      for (std::size_t i = 0; i < std::min(tiles.size(), dispatches.size()); ++i)
        Spawn(*board, playerId, *dispatches[i], tiles[i], hooks);
    }
  }

  // The first one out is last. Places, once taken, stay.
  void EliminateFallen() {
    // Counted before anyone falls this turn. With 4 active players of whom two fall, the one
    // listed first gets 4 and the next 3. A player without a board counts as fallen.
    int place = _state.ActivePlayerCount();
    for (TDPlayerState& player : _state.Players) {
      if (player.IsEliminated || HasLivingKing(player.PlayerId)) continue;
      player.IsEliminated = true;
      player.EliminationOrder = place--;
      Emit<EliminationEvent>().PlayerId = player.PlayerId;
    }
  }

  void FinishTurn() {
    std::vector<TDPlayerState> active = _state.ActivePlayers();
    _state.Phase = active.size() < 2 ? GamePhase::Finished : GamePhase::Preparation;
    if (active.size() == 1) _state.WinnerId = _result.WinnerId = active[0].PlayerId;
    // Kill bonuses and new enemies came after the boards were resolved, so the results take the
    // final boards. Find cannot give null here, as ResolveBoards adds results just for boards it
    // found.
    for (auto& [playerId, result] : _result.BoardResults) result.NewState = *_state.Boards.Find(playerId);
  }

 private:
  template <class Event>
  Event& Emit() {
    // The list shares ownership, so the returned reference stays valid while the caller fills it
    // in, even if the list grows. Order is the event's index in the list.
    auto event = std::make_shared<Event>();
    event->Order = static_cast<int>(_result.GlobalEvents.size());
    _result.GlobalEvents.push_back(event);
    return *event;
  }

  Player* BoardPlayer(base::Name playerId) {
    GameState* board = _state.Boards.Find(playerId);
    return board ? board->GetPlayer(ownerId) : nullptr;
  }
  bool HasLivingKing(base::Name playerId) const {
    const GameState* board = _state.Boards.Find(playerId);
    const Pawn* king = board ? board->GetKing(ownerId) : nullptr;
    return king && king->IsAlive && king->Health > 0;
  }

  // An unknown id or too little energy changes nothing; energy equal to the cost is enough. The
  // raised income is first paid next turn, as DistributeIncome has already run.
  void Buy(TDPlayerState& sender, Player& owner, const GameAction& action) {
    auto enemy = std::ranges::find(_state.EnemyCatalog, action.SpellId, &TDSendableEnemy::EnemyId);
    if (enemy == _state.EnemyCatalog.end() || owner.Energy < enemy->SendCost) return;
    owner.Energy -= enemy->SendCost;
    sender.IncomePerTurn += enemy->IncomeBonus;
    _sends.push_back({sender.PlayerId, *enemy});
    auto& event = Emit<EnemySentEvent>();
    event.SenderPlayerId = sender.PlayerId;
    event.EnemyId = enemy->EnemyId;
    event.Cost = enemy->SendCost;
    event.NewIncome = sender.IncomePerTurn;
  }

  // Sends are left out because ProcessSendActions has dealt with them. The actions are copied, as
  // the given plans must keep the player's own pawn ids.
  PlayerActions ExtractBoardActions(base::Name playerId) const {
    PlayerActions actions{ownerId, {}};
    if (const PlayerActions* plan = _plans.Find(playerId))
      for (GameAction action : plan->Actions) {
        if (action.Type == ActionType::SendEnemy) continue;
        action.PawnId = TDMultiplayerResolver::RemapPawnId(action.PawnId, playerId);
        if (action.TargetPawnId)
          action.TargetPawnId = TDMultiplayerResolver::RemapPawnId(*action.TargetPawnId, playerId);
        actions.Actions.push_back(action);
      }
    return actions;
  }

  void Spawn(GameState& board, base::Name receiverId, const PendingSend& send, Position tile,
             const TDMultiplayerResolver& hooks) {
    // The counter lives in the match state, so numbers do not repeat from turn to turn. One is
    // used up even if the hook makes no pawn.
    std::string number = std::to_string(++_state.EnemyPawnCounter);
    std::optional<Pawn> pawn =
        Pawn{.Name = send.enemy.DisplayName, .PlayerId = enemyPlayerId, .TeamId = 1, .Mobility = 2, .DuelScore = 1};
    if (hooks.CreateEnemyPawn) pawn = hooks.CreateEnemyPawn(send.enemy.EnemyId, enemyPlayerId, tile);
    if (!pawn) return;
    // Set after the hook, whose own id and tile do not count. Enemy id td_archer with number 7
    // becomes player2_td_archer_7, and the kind inside it is what TowerDefenseAI looks for.
    pawn->Id = std::string(enemyPlayerId) + "_" + send.enemy.EnemyId.String() + "_" + number;
    pawn->Position = tile;
    board.Pawns.push_back(*pawn);
    auto& event = Emit<EnemyReceivedEvent>();
    event.ReceiverPlayerId = receiverId;
    event.SenderPlayerId = send.senderId;
    event.EnemyId = send.enemy.EnemyId;
    event.PawnId = pawn->Id;
    event.SpawnPosition = tile;
  }

  MultiboardGameState& _state;
  const PlansByPlayer& _plans;
  MultiboardTurnResult& _result;
  std::vector<PendingSend> _sends;
  base::OrderedMap<std::vector<const PendingSend*>, base::Name> _dispatches;  // by receiver
};

}  // namespace

MultiboardTurnResult TDMultiplayerResolver::Resolve(const MultiboardGameState& state,
                                                    const PlansByPlayer& allPlayerActions) {
  MultiboardTurnResult result;
  MultiboardGameState next = state;
  next.Phase = GamePhase::Combat;
  ++next.TurnNumber;

  VersusTurn turn(next, allPlayerActions, result);
  turn.DistributeIncome();
  turn.ProcessSendActions();
  turn.FairDispatch();
  turn.ResolveBoards(_turnResolver, *this);
  turn.ApplyKillBonus();
  turn.SpawnDispatchedEnemies(*this, _random);
  turn.EliminateFallen();
  turn.FinishTurn();
  result.NewState = std::move(next);
  return result;
}

std::vector<Position> TDMultiplayerResolver::GetDefaultSpawnPositions(const GameState& board) {
  std::vector<Position> tiles;
  for (int x = 0; x < board.BoardWidth; ++x)
    for (int y = board.BoardHeight - 3; y < board.BoardHeight; ++y)
      if (board.IsValidPosition({x, y}) && !board.GetPawnAt({x, y})) tiles.push_back({x, y});
  return tiles;
}

// With playerId player3, player3_mage_1 becomes player1_mage_1. The underscore belongs to the
// prefix, so player1 does not match player10_mage_1, and an id that does not fit comes back
// unchanged.
base::Name TDMultiplayerResolver::RemapPawnId(base::Name pawnId, base::Name playerId) {
  std::string prefix = playerId.String() + "_";
  if (!pawnId.Text().starts_with(prefix)) return pawnId;
  return std::string(ownerId) + "_" + std::string(pawnId.Text().substr(prefix.size()));
}

}  // namespace core
