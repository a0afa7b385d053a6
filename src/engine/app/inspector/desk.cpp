/*
 * Feeds the devices' events to Dear ImGui and draws what it describes as meshes in the engine's
 * own batch. Events come in through Input().grab between frames and gather in switches and in
 * ImGui's IO; Begin hands the switches over and starts a frame, End closes it, and Draw turns the
 * finished lists into triangles. The ImGui context lives exactly as long as the Desk, so there may
 * be one Desk at a time. ImGui counts y from the top and the screen here from the bottom, hence
 * each flip by the screen's height.
 */
#include "engine/app/inspector/desk.h"

#include <imgui.h>

#include <algorithm>
#include <filesystem>

#include "engine/assets/asset.h"
#include "engine/graphics/screen.h"

namespace engine {
namespace {

// clang-format off
constexpr std::pair<ImGuiKey_, Key> keys[] = {
    {ImGuiKey_Tab, Key::Tab},       {ImGuiKey_LeftArrow, Key::Left},      {ImGuiKey_RightArrow, Key::Right},
    {ImGuiKey_UpArrow, Key::Up},    {ImGuiKey_DownArrow, Key::Down},      {ImGuiKey_PageUp, Key::PageUp},
    {ImGuiKey_PageDown, Key::PageDown}, {ImGuiKey_Home, Key::Home},       {ImGuiKey_End, Key::End},
    {ImGuiKey_Delete, Key::Delete}, {ImGuiKey_Backspace, Key::Backspace}, {ImGuiKey_Enter, Key::Enter},
    {ImGuiKey_Escape, Key::Escape}, {ImGuiKey_A, Key::A},                 {ImGuiKey_C, Key::C},
    {ImGuiKey_V, Key::V},           {ImGuiKey_X, Key::X},                 {ImGuiKey_Z, Key::Z}};
// clang-format on

// Its letters are drawn for one size; larger screens want larger ones.
float LetterSize() { return 13 * std::max(1.0f, std::round(CurrentScreen().size.y / 720)); }

Image DrawLetters() {
  // Pairs of first and last character, ended by 0. The font atlas keeps only the pointer until it
  // is built, so the array has to be static.
  static constexpr ImWchar letters[] = {0x20, 0x17F, 0x2010, 0x2027, 0x25A0, 0x25FF, 0x2713, 0x2718, 0x27F2, 0x27F3, 0};
  ImFontAtlas& fonts = *ImGui::GetIO().Fonts;
  std::string file = FindAssetFile("fonts/developer.ttf");
  std::error_code missing;
  auto size = std::filesystem::file_size(file, missing);
  bool isThere = !missing && size > 0;  // the library ends the program over a file that it can't read
  isThere ? fonts.AddFontFromFileTTF(file.c_str(), LetterSize(), nullptr, letters) : fonts.AddFontDefault();
  unsigned char* pixels = nullptr;
  int width = 0, height = 0;
  fonts.GetTexDataAsRGBA32(&pixels, &width, &height);
  Image image(width, height);
  // The atlas owns these pixels, so the image takes a copy.
  std::copy_n(pixels, image.pixels.size(), image.pixels.begin());
  return image;
}

// Runs as the initializer of _letters, since IO, style and fonts all need the context. KeyMap is
// filled with our own key numbers, which lets Take and Begin index KeysDown by Key.
Image Prepare() {
  ImGui::CreateContext();
  ImGui::GetIO().IniFilename = nullptr;
  ImGui::GetStyle().ScaleAllSizes(LetterSize() / 13);
  for (auto [theirs, ours] : keys) ImGui::GetIO().KeyMap[theirs] = static_cast<int>(ours);
  return DrawLetters();
}

}  // namespace

Desk::Desk() : _letterSize(LetterSize()), _letters("inspector", Prepare()) {
  Input().grab = [this](const DeviceEvent& event) { return Take(event); };
}

// The grab goes first: Take uses ImGui's IO, which is gone with the context.
Desk::~Desk() {
  Input().grab = nullptr;
  ImGui::DestroyContext();
}

// The size moves in whole steps: a height of 1080 gives 1.5, rounded to 2, so 26; 1200 gives 26
// too and keeps this Desk, while 720 gives 13 and asks for a new one.
bool Desk::FitsScreen() const { return _letterSize == LetterSize(); }

// Key and button releases are noted but not claimed, so that a press begun outside these windows
// can also end there. What ImGui wants was decided in its last frame.
bool Desk::Take(const DeviceEvent& event) {
  ImGuiIO& io = ImGui::GetIO();
  bool isDown = event.kind == DeviceEvent::Down || event.kind == DeviceEvent::KeyDown;
  switch (event.kind) {
    case DeviceEvent::KeyDown:
    case DeviceEvent::KeyUp:
      if (event.key >= Key::F1 && event.key <= Key::F12) return false;  // they open and close windows
      _keys[static_cast<std::size_t>(event.key)].Turn(isDown);
      return io.WantCaptureKeyboard && isDown;
    case DeviceEvent::Typed: io.AddInputCharactersUTF8(event.text.c_str()); return io.WantTextInput;
    case DeviceEvent::Scroll: io.MouseWheel += event.wheel.y / 120; return io.WantCaptureMouse;
    default: break;
  }
  // On a screen 720 high, an event at y 700 is 20 from ImGui's top.
  io.MousePos = {event.position.x, CurrentScreen().size.y - event.position.y};
  if (event.kind != DeviceEvent::Move) _buttons[event.pointer == RightButton ? 1 : 0].Turn(isDown);
  return io.WantCaptureMouse && event.kind != DeviceEvent::Up;
}

void Desk::Begin(double seconds) {
  ImGuiIO& io = ImGui::GetIO();
  io.DisplaySize = {CurrentScreen().size.x, CurrentScreen().size.y};
  // ImGui refuses a frame that takes no time.
  io.DeltaTime = std::max(static_cast<float>(seconds), 1e-4f);
  // Read also clears wentDown, so it may run only once a frame: a click pressed and released
  // between two frames counts as held in one and is over in the next.
  std::ranges::transform(_buttons, io.MouseDown, &Switch::Read);
  std::ranges::transform(_keys, io.KeysDown, &Switch::Read);
  io.KeyCtrl = io.KeysDown[static_cast<int>(Key::LeftControl)];
  io.KeyShift = io.KeysDown[static_cast<int>(Key::LeftShift)];
  ImGui::NewFrame();
}

void Desk::End() { ImGui::Render(); }

void Desk::Draw() {
  const ImDrawData* data = ImGui::GetDrawData();
  // There is nothing to draw before the first End.
  if (!data) return;
  _batch.Begin({.size = CurrentScreen().size});
  for (const ImDrawList* list : std::span(data->CmdLists, static_cast<std::size_t>(data->CmdListsCount))) Draw(*list);
  _batch.End();
}

// Each command has its own clip, so each gets its own mesh. Its indices count from the start of
// the list, which is why all vertices are added again every time.
void Desk::Draw(const ImDrawList& list) {
  float height = CurrentScreen().size.y;
  for (const ImDrawCmd& command : list.CmdBuffer) {
    _mesh.Clear();
    _mesh.Use(&_letters);
    Fill(list, height);
    auto* first = list.IdxBuffer.Data + command.IdxOffset;
    for (unsigned i = 0; i + 2 < command.ElemCount; i += 3) _mesh.AddTriangle(first[i], first[i + 1], first[i + 2]);
    const ImVec4& clip = command.ClipRect;
    // ImGui gives left, top, right, bottom. At height 720, (10, 20, 110, 220) becomes x 10, y 500,
    // width 100, height 200.
    Rect rect{clip.x, height - clip.w, clip.z - clip.x, clip.w - clip.y};
    _batch.Draw(_mesh, {}, {.clip = _batch.AddClip({.rect = rect})});
  }
}

void Desk::Fill(const ImDrawList& list, float height) {
  for (const ImDrawVert& vertex : list.VtxBuffer) {
    ImVec4 color = ImGui::ColorConvertU32ToFloat4(vertex.col);
    _mesh.AddVertex(
        {{vertex.pos.x, height - vertex.pos.y}, {vertex.uv.x, vertex.uv.y}, {color.x, color.y, color.z, color.w}});
  }
}

}  // namespace engine
