/*
 * Owns the window and the world and takes them from start to end. Start runs three stages in a
 * fixed order: Prepare chooses the data folder and registers the game, OpenWindow needs the
 * settings from that folder, and Begin builds the first scene for the measured screen. After that
 * either Run loops until somebody leaves, or the caller drives Frame itself. The free functions at
 * the end reach the one running Program through a static pointer; size, frame limit and quitting
 * are just noted there and take effect in the loop.
 */
#include "engine/app/program.h"

#include <SDL.h>

#include <algorithm>
#include <atomic>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <thread>

#include "base/clock.h"
#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/storage.h"
#include "base/text.h"
#include "engine/app/device.h"
#include "engine/app/inspector/inspector.h"
#include "engine/app/looking.h"
#include "engine/app/phone_frame.h"
#include "engine/app/process_memory.h"
#include "engine/assets/template.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/texture_memory.h"
#include "engine/graphics/window.h"
#include "engine/objects/application.h"
#include "engine/sound/sound_system.h"
#include "engine/ui/canvases.h"
#include "engine/ui/devices.h"
#include "engine/ui/pointers.h"

namespace engine {
namespace {

constexpr Vec2 desktop{1920, 1080}, phone{2340, 1080};
constexpr float phoneLength = 5.3f;  // inches
constexpr int awayFrameLimit = 20, unshownFrameLimit = 60;
constexpr double secondsToSettle = 10;  // a new scene: then its memory is tidied up
constexpr std::string_view placeKey = "Window.Place";

std::atomic<bool> isAskedToEnd = false;  // by the system

// Somebody looks at a screen: the player's own settings are none of their business.
std::string TemporaryDataFolder() {
  // mkdtemp writes the name it has chosen into the string itself. If it fails, a fixed path is
  // given instead of an empty one, so the caller still turns away from the player's folder.
  std::string folder = std::filesystem::temp_directory_path() / "quenvale_XXXXXX";
  return mkdtemp(folder.data()) ? folder : "/nonexistent";
}

// Gives nothing for an empty name, a sprite without pixels or a page without four channels. A
// sprite may be a part of a larger page, so its rows are copied one by one.
std::optional<Image> PictureOf(const std::string& spriteName) {
  Ref<Sprite> sprite = spriteName.empty() ? nullptr : Load<Sprite>(spriteName);
  std::optional<Image> page = sprite && sprite->texture ? sprite->texture->Pixels() : std::nullopt;
  if (!page || page->channels != 4) return std::nullopt;
  const Rect& kept = sprite->pixels;
  Image picture(static_cast<int>(kept.width), static_cast<int>(kept.height));
  for (int y = 0; y < picture.height; ++y)
    std::copy_n(page->At(static_cast<int>(kept.x), static_cast<int>(kept.y) + y), picture.RowSize(), picture.At(0, y));
  return picture;
}

}  // namespace

Program* Program::running = nullptr;

// Gives null if there is no window, and lets a UsageFault from the first or last stage pass. In
// both cases the destructor runs and removes the temporary folder.
std::unique_ptr<Program> Program::Start(const Game& game, const Options& options, Kind kind) {
  std::unique_ptr<Program> program(new Program(kind));
  program->Prepare(game, options);
  if (!program->OpenWindow(game, options)) return nullptr;
  program->Begin(game, options);
  return program;
}

Program::Program(Kind kind) : _kind(kind) {
  running = this;
  KeepHeapSmall();
  base::PrintInfo(kind == Kind::Seen);
}

// Quitting is raised first, while the world still lives and what its listeners store can be
// flushed; the folder goes only after that. _keepsPlace stays false until a window is open, so
// _window isn't touched here without one. The world is declared after the window and is therefore
// destroyed before it.
Program::~Program() {
  Application().quitting.Raise();
  if (std::optional<WindowPlace> place = _keepsPlace ? _window->Place() : std::nullopt)
    base::StoredSettings().SetText(placeKey, base::WriteJson(*place));
  base::StoredSettings().Flush();
  if (!_temporaryFolder.empty()) std::filesystem::remove_all(_temporaryFolder);
  running = nullptr;
}

bool Program::IsPlayed(const Options& options) const { return _kind == Kind::Seen && !options.IsOnlyLookedAt(); }

void Program::Prepare(const Game& game, const Options& options) {
  // A folder that was asked for wins, even when something is only looked at. It must be set before
  // the first use of StoredSettings below.
  if (!options.dataFolder.empty()) base::SetDataFolder(options.dataFolder);
  else if (!IsPlayed(options)) base::SetDataFolder(_temporaryFolder = TemporaryDataFolder());
  if (!IsPlayed(options)) base::StoredSettings().SetInt("Developer.SecretsInFile", 1);  // nor is the keyring touched
  SetPhone(options.isPhone);
  TextureMemory::Get().budget = (options.isPhone ? 128 : 256) * TextureMemory::mebibyte;
  if (options.isPhone) _phoneSafeArea = game.phoneSafeArea;
  game.registerAll();
  if (FindAssetFile("theme.xml").empty()) throw UsageFault("The game's files are not here: start it with ./play");
  CheckNames(game, options);
}

bool Program::OpenWindow(const Game& game, const Options& options) {
  bool isHidden = _kind != Kind::Seen;
  // SDL reads this when its video starts, so it has to be set before the window is opened.
  if (isHidden) setenv("SDL_VIDEODRIVER", "offscreen", 1);
  // Without a given size a hidden window is as large as the real screen, and a visible one half of
  // that: 1170 x 540 for a phone.
  Vec2 size = options.size.value_or((options.isPhone ? phone : desktop) * (isHidden ? 1 : 0.5f));
  int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
  _window = _kind == Kind::Undrawn ? Window::OpenUndrawn(width, height) : Window::Open(game.title, width, height);
  if (!_window) return false;
  // SDL can fall back to this driver by itself when it finds no display. If nobody has asked for
  // it in the environment, the player would see nothing, so that counts as a failure.
  if (SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
    if (!std::getenv("SDL_VIDEODRIVER")) return base::LogError("There is no display"), false;
    _usualFrameLimit = 60;  // nothing else slows it down
  }
  _window->onEvent.Connect([this](const SDL_Event& event) { On(event); });
  FeedInput(*_window);
  // A size from the command line or a phone's shape is for this run and must not replace the place
  // the player has chosen.
  _keepsPlace = IsPlayed(options) && !options.size && !options.isPhone;
  if (_keepsPlace) PlaceWindow();
  // Comes last, after the window may have been moved or resized.
  MeasureScreen();
  return true;
}

// A stored place without a width and a height above zero isn't used; the window then fills most of
// the screen, as on the first start.
void Program::PlaceWindow() {
  WindowPlace last;
  std::string known = base::StoredSettings().Text(placeKey);
  if (!base::ParseJson(known, last) && last.width > 0 && last.height > 0) _window->SetPlace(last);
  else _window->FillMostOfScreen();
}

void Program::Begin(const Game& game, Options options) {
  _world.System<Canvases>();
  _world.System<Pointers>();
  _world.System<Inspector>();
  TextureMemory& textures = TextureMemory::Get();
  // This and the next lambda live on after Begin returns. They may use the members and the shared
  // TextureMemory, but must not capture options or other locals.
  _world.frame().At(Step::Meshes, [&] { textures.Advance(_world.clock().realDelta); });
  // Connected before the first scene loads, so that one counts too. Scenes added to another change
  // nothing. Each new single scene moves the tidying on: loaded at 3 s and again at 8 s, it
  // happens once, at 18 s.
  _world.scenes().loaded.Connect([&](const std::string&, Scenes::Mode mode) {
    if (mode != Scenes::Mode::Single) return;
    textures.BeginScene();
    Template::FreeUnused();
    _tidiesAt = _world.clock().realTime + secondsToSettle;
  });
  if (_kind == Kind::Seen) {
    _world.System<SoundSystem>().UseSpeaker();
    if (std::optional<Image> icon = PictureOf(game.icon)) _window->SetIcon(*icon);
  }
  if (_phoneSafeArea) PhoneFrame::Add(_world);
  // Must be set before UseLanguage, which finds the game through this pointer and would otherwise
  // refuse any language.
  _game = &game;
  if (!options.language.empty() && !UseLanguage(options.language))
    throw UsageFault(base::Format("The game doesn't speak \"{0}\"", options.language));
  for (auto hook : game.beforeFirstScene) hook();
  // Decided in this function's own copy of the options, so goOnline is handed a definite choice.
  if (!options.online) options.online = IsPlayed(options) ? Options::Online::Network : Options::Online::Nobody;
  if (game.goOnline) game.goOnline(options);
  LoadFirstScene(game, options, _world);
  for (auto hook : game.afterFirstScene) hook();
  Show(game, options, _world);
  if (_kind != Kind::Undrawn) _tidying = base::StartJob([](std::stop_token) { GiveBackCode(); });
}

// --- frames ---

void Program::Frame(double seconds) {
  // Cleared at the start, so the counters tell of one frame and can be read after it.
  Count() = {};
  // A size asked for during a frame waits until here, so the screen doesn't change halfway through
  // one. It is measured at once, because a game driven by Frame alone doesn't poll for window
  // events.
  if (auto size = std::exchange(_askedSize, std::nullopt)) {
    _window->SetSize(static_cast<int>(size->x), static_cast<int>(size->y));
    MeasureScreen();
  }
  _world.RunFrame(seconds);
  if (_kind != Kind::Undrawn && _world.clock().realTime >= _tidiesAt) GiveBackMemory();
}

void Program::GiveBackMemory() {
  // Infinity is never reached, so the tidying doesn't start again until another scene loads.
  _tidiesAt = never;
  _tidying = base::StartJob([](std::stop_token) {
    GiveBackHeap();
    GiveBackCode();
  });
}

bool Program::FrameToShow(double seconds) {
  // Has to live until the frame is done: the answer below is about the pictures this frame wanted.
  TextureMemory::Patience untilAllIsThere;
  Frame(seconds);
  return !TextureMemory::Get().IsFrameMissing();
}

void Program::Run() {
  // A signal handler may do very little, so it sets a flag. The loop ends at the next check, and
  // the destructor then saves the settings as usual.
  for (int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isAskedToEnd = true; });
  _shownAt = base::Uptime();
  while (!_isOver && !isAskedToEnd) {
    _window->Poll();
    double now = base::Uptime();
    // The time since the last frame began, whether or not that one was shown. The world's time
    // thus runs on while pictures are missing.
    bool isWhole = FrameToShow(now - std::exchange(_shownAt, now));
    if (isWhole && !_isAway) _window->Present();
    Pace(isWhole);
  }
}

// Waits where the screen doesn't make the frames wait.
void Program::Pace(bool isShown) {
  // Being away comes first, so a game that asked for 30 still gets 20. A limit of 0 means no
  // waiting here, as Present is expected to set the pace; a frame that isn't presented needs a
  // limit of its own, or the loop would spin.
  int limit = _isAway ? awayFrameLimit : _frameLimit > 0 ? _frameLimit : isShown ? _usualFrameLimit : unshownFrameLimit;
  if (limit <= 0) return;
  // Counted from the start of the frame, so its work is part of the wait: at a limit of 60, a
  // frame that took 6 ms sleeps for about 10.7.
  double left = _shownAt + 1.0 / limit - base::Uptime();
  if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
}

// --- what the system says ---

void Program::On(const SDL_Event& event) {
  switch (event.type) {
    case SDL_QUIT: _isOver = true; return;
    case SDL_APP_TERMINATING: Application().quitting.Raise(); return;  // there may be no next frame
    case SDL_APP_WILLENTERBACKGROUND:
      Application().paused.Raise(true);
      // A system may end a program in the background without another word, so settings are written
      // now.
      base::StoredSettings().Flush();
      return;
    case SDL_APP_DIDENTERFOREGROUND: Application().paused.Raise(false); return;
    case SDL_WINDOWEVENT: break;
    default: return;
  }
  switch (event.window.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
    case SDL_WINDOWEVENT_DISPLAY_CHANGED: return MeasureScreen();
    case SDL_WINDOWEVENT_MINIMIZED: _isAway = true; break;
    case SDL_WINDOWEVENT_RESTORED: _isAway = false; break;
    default: return;
  }
  // Only the drawing stops while the window is minimized; the rest of the world's frame goes on.
  _world.frame().Skip(Step::Draw, _isAway);
}

void Program::MeasureScreen() {
  Screen screen = CurrentScreen();
  screen.size = _window->Size();
  screen.safeArea = {0, 0, screen.size.x, screen.size.y};
  screen.dotsPerInch = _window->DotsPerInch();
  if (_phoneSafeArea) {
    screen.safeArea = _phoneSafeArea(screen.size.x, screen.size.y);
    // Derived from the window's size, not from the real display, so that lengths in inches keep
    // their share of the picture: 1170 pixels / 5.3 give about 221.
    screen.dotsPerInch = std::max(screen.size.x, screen.size.y) / phoneLength;
  }
  SetScreen(screen);
}

// --- device ---

Window* MainWindow() { return Program::running ? Program::running->_window.get() : nullptr; }
// Like the functions after it, this does nothing when no Program is running. The current frame is
// still finished.
void Quit() {
  if (Program::running) Program::running->_isOver = true;
}
void SetFrameLimit(int perSecond) {
  if (Program::running) Program::running->_frameLimit = perSecond;
}
void SetWindowSize(Vec2 size) {
  if (Program::running) Program::running->_askedSize = size;
}
bool UseLanguage(std::string_view code) {
  const Game* game = Program::running ? Program::running->_game : nullptr;
  return game && game->useLanguage && game->useLanguage(code);
}
std::string ListPlaces() {
  const Game* game = Program::running ? Program::running->_game : nullptr;
  return game && game->listPlaces ? game->listPlaces(Program::running->_world) : "";
}

}  // namespace engine
