#pragma once
// The scene "Game" with what stands beside its board, a server that the test plays, and a mouse.

#include "engine/objects/world.h"
#include "engine/ui/group.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/mascots/ridoz_manager.h"
#include "match/orchestration/game_manager.h"
#include "net/client.h"
#include "net/wardrobe/loadout_store.h"

namespace match {
class GameIntroController;
}

struct Opening {
  static constexpr float step = 0.05f;  // seconds of a frame
  Opening();
  ~Opening();

  // Each goes on until the opening has had its first frame. Online, "me" plays "you"; a spectator sits behind "you".
  void StartSolo(const std::function<void()>& startInstead = {});
  void StartOnline();
  void Resume(int turn);
  void Watch(int turn, const std::string& clock = R"("turnDeadlineUtc":0)");

  void Run(float seconds);
  void RunTo(float seconds);  // since the opening began
  void Say(const std::string& type, const std::string& keys = "\"x\":0");
  void HearEmote(const std::string& id, const std::string& sender = "you");
  int Sent(std::string_view part);  // how often so far

  void Point(base::Vec2 pixel);
  void Press(base::Vec2 pixel);
  void Release(base::Vec2 pixel);
  void Click(base::Vec2 pixel);
  base::Vec2 PixelOf(engine::Part thing);  // of its box, else a little above its foot

  template <class T>
  T& The() {
    return *world.Find<T>(engine::Inactive::Include);
  }
  match::RidozManager& mascots() { return The<match::RidozManager>(); }
  match::BoatManager& boats() { return The<match::BoatManager>(); }
  engine::Object& Mascot(bool isLocal) { return mascots().MascotOf(isLocal)->object(); }
  static std::string Playing(engine::Part figure);
  static std::string Bubble(engine::Part mascot);  // the pictures over it

  Client server;
  net::LoadoutStore& loadout = server.network->loadout;
  engine::World world;
  match::GameManager* game;
  engine::Ref<engine::Group> hud;
  core::GameState state;  // on the server

 private:
  void Begin();
  std::string Sides() const;
  std::function<void()> _start;
  std::string _sent;
  double _began = 0;
};
