/*
 * Serves as both the history entry and the match information that the history code asks for, so
 * one object can be handed over in both roles. The constructor sets up two sides with a king and
 * three champions each; tests add pawns, tell events and ask for the lines.
 */
#pragma once
// A turn whose events a test writes down, between the sides "p1" (who looks at it) and "p2".

#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "match/board/table.h"
#include "match/orchestration/history/history_lines.h"
#include "ui/loc/loc.h"

struct ToldTurn : match::TurnHistoryEntry, match::MatchInfo {
  ToldTurn() {
    SetUpMatchAssets();
    ui::LocalizationManager::SetLanguage(ui::GameLanguage::French);
    TurnNumber = 3;
    PreState.Players = {{.Id = "p1"}, {.Id = "p2", .SlotIndex = 1}};
    for (const char* player : {"p1", "p2"}) {
      PreState.Pawns.push_back(content::Get().pawns.CreateKing(player, {0, 0}));
      for (const char* champion : {"narkuss", "wakz", "shark"}) Add(player, champion);
    }
  }
  virtual ~ToldTurn() { ui::LocalizationManager::SetLanguage(languageBefore); }

  // Replaces the created id by player and champion, such as "p1_shark", so that tests can name
  // pawns. The same champion twice on one side would share an id.
  core::Pawn& Add(const std::string& player, const std::string& champion) {
    core::Pawn pawn = *content::Get().pawns.CreatePawn(champion, player, {0, 0});
    pawn.Id = player + "_" + champion;
    PreState.Pawns.push_back(pawn);
    return PreState.RequirePawn(pawn.Id);
  }

  // Numbered by their places.
  template <class... Events>
  ToldTurn& Tell(Events... events) {
    ((events.Order = static_cast<int>(Result.Events.size()), Result.Events.push_back(std::make_shared<Events>(events))),
     ...);
    return *this;
  }
  match::HistoryLines Lines() const { return match::CategorizeEvents(*this, *this); }

  const core::GameState* CurrentState() const override { return &PreState; }
  base::Name LocalPlayerId() const override { return "p1"; }

  // Initialized before the constructor's body switches to French, so it holds the language to go
  // back to.
  ui::GameLanguage languageBefore = ui::LocalizationManager::Language();
};
