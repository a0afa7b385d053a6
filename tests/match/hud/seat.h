#pragma once
// A player before the whole HUD, with a server that the test speaks for, and an ear for sounds.

#include "base/text.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "match/board/table.h"
#include "match/input/player.h"
#include "match/tournament/tournament_client.h"
#include "net/client.h"
#include "ui/loc/localization_manager.h"
#include "ui/sound/heard.h"

struct InFrench {
  InFrench() {
    SetUpMatchAssets();
    _before = ui::LocalizationManager::Language();
    ui::LocalizationManager::SetLanguage(ui::GameLanguage::French);
  }
  ~InFrench() { ui::LocalizationManager::SetLanguage(_before); }

 private:
  ui::GameLanguage _before;
};

inline std::string WithPlainSpaces(std::string_view text) { return base::Replace(text, "\u00a0", " "); }

// Listens in every frame: short sounds are soon over.
struct Ear : engine::Component {
  Heard* heard = nullptr;
  std::string sounds;
  void Late() override {
    if (std::string now = heard->Take(); !now.empty()) sounds += (sounds.empty() ? "" : " ") + now;
  }
};

// Signed in as "me", in the game "g".
struct SeatsServer : InFrench {
  SeatsServer() {
    match::TournamentClient::Forget();
    server.Hear(R"({"type":"gameStart","gameId":"g","player1Username":"Me","player2Username":"You","state":{}})");
    REQUIRE(server.network->CurrentGameId() == "g");
  }
  ~SeatsServer() {
    match::TournamentClient::Forget();
    engine::SetTimeScale(1);
  }
  Client server;
};

struct Seat : SeatsServer, PlayerAtMouse {
  Seat() {
    ear.heard = &heard;
    game->DisableAI = true;
    Run(0.1f);
    Sounds();
    server.Sent();
  }

  core::GameState& State() { return *game->State(); }
  void GoOnline() {
    game->gameMode = match::GameMode::Online;
    State().NoTurnLimit = false;
  }
  void Step(std::string_view champion, int rows = 1) {
    const core::Pawn& pawn = Pawn(champion);
    Plan({.PawnId = pawn.Id, .TargetPosition = {pawn.Position.X, pawn.Position.Y + rows}});
    Run(0.05f);
  }

  engine::Object& At(std::string_view path) {  // "Row 0/moveTile": each name at any depth below the one before
    engine::Object* found = canvas;
    for (std::string_view name : base::Split(path, "/")) found = found ? found->FindDeep(name) : nullptr;
    INFO(path);
    REQUIRE(found);
    return *found;
  }
  bool Shows(std::string_view path) { return At(path).IsActive(); }
  std::string Reads(std::string_view path) {  // empty for what is hidden
    auto* text = At(path).InChildren<engine::Text>();
    return text ? WithPlainSpaces(text->text) : "";
  }
  std::string Plays(std::string_view path) {  // the animations of all that shows there
    return base::Join(At(path).AllInChildren<engine::SkeletonGraphic>(), " ",
                      [](auto* skeleton) { return skeleton->Animation(); });
  }
  int TimesHeard(std::string_view sound) { return static_cast<int>(base::Split(Sounds(), sound).size()) - 1; }
  std::string Sounds() {  // since it was last asked
    ear.Late();
    return std::exchange(ear.sounds, "");
  }

  Heard heard{world};
  Ear& ear = world.Create("Ear").Add<Ear>();
};
