/*
 * Leads a player through the draft by clicks and compares what he picked with what stands on the
 * board. The base Game supplies the clicks, the clock, the world and the network; as it is a
 * template parameter, its members are reached through this. The usual order is SearchAndAccept,
 * WaitForDraft, Choose for the ban, PickFive, and then CheckOnTheBoard with the picks it returned.
 */
#pragma once
// A player on the way from the search to the board.

#include <doctest/doctest.h>

#include "engine/objects/world.h"
#include "engine/ui/button.h"
#include "match/orchestration/game_manager.h"
#include "menu/draft/draft_panel.h"

template <class Game>
struct Drafter : Game {
  using Game::Game;
  using Names = std::vector<std::string>;

  void WaitFor(std::string_view text) {
    this->RunUntil([&] { return this->Shows(text); }, 40);
  }
  void SearchAndAccept() {
    this->Do("click LobbyPlay");
    WaitFor("ADVERSAIRE TROUVÉ");
    this->Do("wait 0.6; click Accept");
    WaitFor("La draft commence");
  }
  void WaitForDraft() {
    // Looked up anew at each try, because the panel may not exist yet when the waiting begins.
    auto panel = [this] { return this->world().template Find<menu::DraftPanel>(); };
    this->RunUntil([&] { return panel() && panel()->IsPlayable(); }, 40);
    this->Run(0.6);
  }
  // A missing circle counts as closed, so a wrong id reads like a banned champion.
  bool IsOpen(const std::string& id) {
    engine::Object* circle = this->world().FindObject("Circle_" + id);
    return circle && circle->template Get<engine::Button>()->CanInteract();
  }
  void Choose(const std::string& id) { this->Do("click Circle_" + id + "; click Action"); }
  Names PickFive() {
    Names picks;
    // Seven names for five picks: even if both players' bans fall on this list, 7 - 2 = 5 remain.
    for (const char* id : {"kyria", "jeel", "sakor", "tioo", "wakz", "shark", "narkuss"})
      if (picks.size() < 5 && IsOpen(id)) {
        Choose(picks.emplace_back(id));
        this->Run(0.3);
      }
    return picks;
  }
  void CheckOnTheBoard(const Names& picks) {
    WaitFor("EN ATTENTE DU DÉBUT DU MATCH");
    this->RunUntil([&] { return engine::ActiveScene() == "Game" && State().TurnDeadlineUtc > 0; }, 60);
    Names mine;
    std::string userId = this->network().UserId();
    // A pawn's id is the user's id, one separating character and the champion's name, hence the +
    // 1. The king is left out, as nobody picks him. The comparison below also checks the order.
    for (const core::Pawn& pawn : State().Pawns)
      if (pawn.Id.Text().starts_with(userId) && !pawn.Id.Text().ends_with("_king"))
        mine.emplace_back(pawn.Id.Text().substr(userId.size() + 1));
    CHECK(mine == picks);
  }
  // Gives an empty state as long as there is no match, so that conditions can be asked before the
  // board exists.
  static const core::GameState& State() {
    static const core::GameState none;
    const match::GameManager& game = match::GameManager::Instance();
    return game.CurrentState() ? *game.CurrentState() : none;
  }
};
