/*
 * Puts Ann in the main menu and Bob on a connection of his own, so that a test can play both sides
 * of a conversation. The helpers let the game run on a little after they act, because messages
 * need time to arrive.
 */
#pragma once
// The main menu of Ann, while Bob is online.

#include "app/menu/in_menu.h"
#include "features/social/friends/friends_window.h"
#include "net/social/friends_channel.h"

struct AmongFriends : InMenu {
  // The members below are set up before this body runs, so Bob is already there during the half
  // second.
  explicit AmongFriends(Start start = {}) : InMenu(start) { Run(0.5); }

  app::OtherPlayer& bob = standIn.AddPlayer("Bob");
  const std::string ann = network().UserId();

  // Finds the window's parts while it is closed, too.
  features::FriendsWindowView& view() { return *world().Find<features::FriendsWindowView>(engine::Inactive::Include); }
  void Act(const std::string& script) { Do(script + "; wait 0.3"); }  // and hear the answers
  void Command(const std::string& line) {
    REQUIRE(standIn.Command(line) == "ok");
    Run(0.3);
  }
  void BobWrites(const std::string& content) {
    bob.network.friends.SendChatMessage(ann, content);
    Run(0.1);
  }
  void ChatWithBob() {
    Command("friends Ann Bob");
    Act("click Social; wait 0.3; click Bob");
  }
  static std::string TextsIn(engine::Part part) {
    return base::Join(part->AllInChildren<engine::Text>(), "|", &engine::Text::text);
  }
};
