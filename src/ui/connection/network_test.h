#pragma once
// A screen for developers, to try the connection by hand: C connects, J looks for a match.

#include "engine/objects/component.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"

namespace ui {

struct NetworkTest : engine::Component {
  static constexpr std::string_view ResourcePath = "UI/NetworkTest";
  engine::Ref<engine::Text> statusText;
  engine::Ref<engine::Button> connectButton, joinGameButton;
  std::string testUserId = "test_player";
  FIELDS(NetworkTest, statusText, connectButton, joinGameButton, testUserId)

  void Started() override;
  void Frame() override;
  void UpdateStatus(const std::string& status);

 private:
  void Connect();
  void JoinGame();
  void Subscribe();
};

}  // namespace ui
