/*
 * Opens the community's windows through the host and reads their rows. A test opens a window, acts
 * by script and then asks Seen, Rows or Titles for what is there; what the windows want from an
 * editor is noted by the host.
 */
#pragma once
// The community's windows on a stand-in, with a host that only notes what an editor would do.

#include "app/benches/community.h"
#include "app/running_game.h"
#include "net/network_manager.h"
#include "net/puzzles/puzzle_channel.h"

struct InCommunity : RunningGame {
  explicit InCommunity(const Start& start = {}) : RunningGame(start) {}

  app::BareCommunityHost& host = world().Create("Host").Add<app::BareCommunityHost>();

  void OpenCatalogue() {
    host.BackToCommunity();
    Run(0.2);
  }
  void OpenMine() {
    host.OpenMyPuzzles();
    Run(0.2);
  }
  void Act(const std::string& script) { Do(script + "; wait 0.4"); }  // and hear the answers
  void Command(const std::string& line) { REQUIRE(standIn.Command(line) == "ok"); }

  template <class View>
  View& Seen() {
    // A missing view ends the test here, before the reference could be used.
    View* view = world().Find<View>();
    REQUIRE(view);
    return *view;
  }
  template <class Row>
  std::vector<Row*> Rows() {
    // Works for the catalogue and for an author's own list, as both views are found as a
    // PuzzleListView. With both open the choice would be unclear.
    return Seen<features::PuzzleListView>().listContent->template AllInChildren<Row>();
  }
  template <class Row>
  std::string Titles() {
    return base::Join(Rows<Row>(), ", ", [](Row* row) { return row->titleText->text; });
  }

  // The smallest puzzle the tests need: two cells, a pawn and a king. Equal numbers give equal
  // ids, which makes it easy to produce duplicates.
  static core::PuzzleData Made(int number) {
    return {.PuzzleId = "p" + std::to_string(number),
            .DisplayName = "Essai " + std::to_string(number),
            .GridWidth = 2,
            .GridHeight = 1,
            .Tiles = {2, core::TileType::Normal},
            .PlayerPawns = {{"sakor", {0, 0}}},
            .EnemyPawns = {{"king", {1, 0}}},
            .BestSolution = {{}}};
  }
};
