#pragma once
// The window, the world in it, and what happens to both from start to end.

#include <limits>
#include <memory>

#include "base/worker.h"
#include "engine/app/game.h"
#include "engine/app/options.h"
#include "engine/objects/world.h"

union SDL_Event;

namespace engine {

class Window;

class Program {
 public:
  // Nothing opens on the player's screen when hidden, and no settings of theirs are read or written.
  enum class Kind { Seen, Hidden, Undrawn };  // of the last not even a picture is taken
  static std::unique_ptr<Program> Start(const Game& game, const Options& options, Kind kind);  // none without a window
  ~Program();

  World& world() { return _world; }
  Window& window() { return *_window; }
  bool IsOver() const { return _isOver; }

  void Run();  // until the player leaves
  void Frame(double seconds);  // drawn, but not yet shown
  bool FrameToShow(double seconds);  // false: a picture in it hasn't come, so the last frame stays

 private:
  friend void Quit();
  friend void SetFrameLimit(int perSecond);
  friend void SetWindowSize(base::Vec2 size);
  friend bool UseLanguage(std::string_view code);
  friend std::string ListPlaces();
  friend Window* MainWindow();
  explicit Program(Kind kind);
  bool IsPlayed(const Options& options) const;
  void Prepare(const Game& game, const Options& options);
  bool OpenWindow(const Game& game, const Options& options);
  void Begin(const Game& game, Options options);
  void On(const SDL_Event& event);
  void PlaceWindow();  // where it was last
  void MeasureScreen();
  void Pace(bool isShown);
  void GiveBackMemory();

  static constexpr double never = std::numeric_limits<double>::infinity();
  static Program* running;
  Kind _kind;
  std::string _temporaryFolder;
  base::Rect (*_phoneSafeArea)(float, float) = nullptr;  // set when this plays a phone
  const Game* _game = nullptr;
  std::optional<base::Vec2> _askedSize;
  std::unique_ptr<Window> _window;
  World _world;
  double _shownAt = 0, _tidiesAt = never;
  base::Job<std::monostate> _tidying;
  int _frameLimit = 0, _usualFrameLimit = 0;
  bool _isOver = false, _isAway = false, _keepsPlace = false;
};

}  // namespace engine
