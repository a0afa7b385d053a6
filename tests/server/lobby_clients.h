/*
 * Carries the steps of a lobby for test clients: a client's messages go out through Do, and their
 * answers are picked up with Hear. Keys that callers pass are pieces of JSON that begin with a
 * comma, since they follow the action in a message.
 */
#pragma once

#include "duel_clients.h"

struct LobbyClients : DuelClients {
  using DuelClients::DuelClients;

  // The newest one of its type; all that was heard is thrown away.
  Json Last(TestClient& client, std::string_view type) {
    Json last;
    for (Json next = Hear(client, type); next.Exists(); next = Hear(client, type)) last = next;
    return last;
  }
  std::string Create(TestClient& host, std::string_view keys = "") {
    Do(host, "createLobby", keys);
    return std::string(Hear(host, "lobbyCreated")["lobbyState"]["lobbyId"].Text());
  }
  void Invite(TestClient& host, TestClient& guest) {
    Do(host, "inviteToLobby", R"(,"targetUserId":")" + guest.userId + "\"");
  }
  void Respond(TestClient& guest, const std::string& lobbyId, bool accepts) {
    Do(guest, "respondLobbyInvite", R"(,"lobbyId":")" + lobbyId + R"(","accept":)" + (accepts ? "true" : "false"));
  }
  // Create comes first, because its lobbyId goes into the answer of each guest. Guests are taken
  // in the order given, and one has answered before the next is invited.
  void Gather(TestClient& host, std::vector<TestClient*> guests, std::string_view keys = "") {
    std::string lobbyId = Create(host, keys);
    for (TestClient* guest : guests) {
      Invite(host, *guest);
      Respond(*guest, lobbyId, true);
    }
  }
  void Search(TestClient& host, std::string_view keys = "", bool allowsBot = true) {
    Create(host, keys);
    Do(host, "lobbySearch", allowsBot ? R"(,"allowBot":true)" : "");
  }
  void Answer(TestClient& client, bool accepts) {
    Do(client, "respondMatchAcceptance", accepts ? R"(,"accept":true)" : R"(,"accept":false)");
  }
};
