/*
 * Enters the collection from the menu with a player's clicks and reads back what its panel has
 * selected. Look goes straight to a champion through the panel, while Grant changes the account
 * and then leaves and re-enters the page.
 */
#pragma once
// The running game, on the page of the champions.

#include "app/menu/in_menu.h"
#include "content/catalogues.h"
#include "features/collection/action_area.h"
#include "features/collection/champion_collection_panel.h"

struct InCollection : InMenu {
  explicit InCollection(const Start& start = {}) : InMenu(start) { Do("click ButtonCollection; wait 0.4"); }

  features::ChampionCollectionPanel& panel() {
    // Inactive objects are included, so the panel is also found while its page is hidden.
    return *world().Find<features::ChampionCollectionPanel>(engine::Inactive::Include);
  }
  std::string Champion() { return panel().SelectedPawn()->pawnId.String(); }
  std::string Skin() { return panel().SelectedSkinId().String(); }
  features::CollectionActions::Case Action() { return panel().actions->Shown(); }

  void Look(base::Name champion, base::Name skin = {}) {
    panel().OpenForChampion(champion, skin);
    Run(0.1);
  }
  void Reopen() { Do("click Back; wait 0.6; click ButtonCollection; wait 0.4"); }
  void Grant(const std::string& what) {
    standIn.Command("grant Ann " + what);
    Reopen();
  }
};
