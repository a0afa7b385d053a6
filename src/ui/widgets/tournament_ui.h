#pragma once
// Builds interfaces in code, where a template would only be in the way: overlays and lists made of what a server sends.
//
//   engine::Canvas& canvas = TournamentUi::CreateCanvas(object(), "Alert", 1200);
//   engine::Object& box = TournamentUi::Panel(canvas, TournamentUi::Surface, "Box").object();
//   TournamentUi::VList(box, 8, 16, 16, 16, 16);
//   TournamentUi::Label(box, title, 24, TournamentUi::GoldLit, true);
//   TournamentUi::NewButton(box, "OK", TournamentUi::Gold, TournamentUi::OnGold, [this] { Close(); });
//
// Paddings and insets stand in the order left, top, right, bottom. Texts of players have to be escaped.

#include <functional>
#include <string_view>

#include "base/vector.h"
#include "engine/assets/template.h"
#include "engine/graphics/sprite.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"
#include "ui/style/rgb.h"

namespace ui {

struct TournamentUi {
  using Part = engine::Part;

  static constexpr base::Color Ground = Rgb(0x080D19, 245), Surface = Rgb(0x101A30), Surface2 = Rgb(0x16233F),
                               Surface3 = Rgb(0x1D2D4F), Rule = Rgb(0x24344F);  // from back to front; lines
  static constexpr base::Color TextColor = Rgb(0xEEF1F6), Muted = Rgb(0x93A1B8), Dim = Rgb(0x5D6B83);
  static constexpr base::Color Gold = Rgb(0xE0A53A), GoldLit = Rgb(0xF5C765), OnGold = Rgb(0x14100A);
  static constexpr base::Color Arcane = Rgb(0x4FD0FF), Jade = Rgb(0x3AA58F), Blood = Rgb(0xD8434F),
                               Blue = Rgb(0x4C8DFF), Red = Rgb(0xEF5059);

  static engine::Ref<engine::Font> Font(bool bold);

  static engine::Canvas& CreateCanvas(Part parent, std::string_view name, int sortingOrder);
  static engine::Object& NewRect(std::string_view name, Part parent);
  static engine::Object& Stretch(engine::Object& rt, float left = 0, float top = 0, float right = 0, float bottom = 0);
  static engine::Picture& Panel(Part parent, base::Color color, std::string_view name = "Panel");
  static engine::Text& Label(Part parent, std::string_view text, float size, base::Color color, bool bold = false,
                             engine::Align align = engine::Align::Left, std::string_view name = "Text");
  static engine::Button& NewButton(Part parent, std::string_view label, base::Color bg, base::Color fg,
                                   std::function<void()> onClick, float size = 20, std::string_view name = "Button");
  static void SetButtonLabel(Part b, std::string_view label);

  // Layouts of an object's children, and an object's wishes towards the layout around it; -1 leaves one open.
  static engine::Column& VList(Part go, float spacing, float padL = 0, float padT = 0, float padR = 0, float padB = 0,
                               bool expandWidth = true);
  static engine::Row& HRow(Part go, float spacing, float padL = 0, float padT = 0, float padR = 0, float padB = 0);
  static void Size(Part c, float minW = -1, float prefW = -1, float minH = -1, float prefH = -1, float flexW = -1,
                   float flexH = -1);

  // What scrolls goes into its `content`, which wants a layout.
  enum class Scrolling { Vertical, Horizontal, BothAxes };
  static engine::ScrollView& Scroll(Part parent, Scrolling axes = Scrolling::Vertical,
                                    std::string_view name = "Scroll");
  static void Clear(Part t);  // destroys all children

  // The id of an item that nobody knows stands there as a warning.
  static engine::Object& RewardChip(Part parent, std::string_view itemId, bool isChest, float height);
  static engine::Text& Chip(Part parent, std::string_view text, base::Color color);  // a small tag
};

// The colours of a tournament, which the server chooses by name.
struct TournamentTheme {
  base::Color Accent;  // titles, highlights, chosen borders
  base::Color Deep;  // borders and rings
  base::Color Text;
  base::Color Background;

  TournamentTheme(std::string_view accent, std::string_view deep, std::string_view text, std::string_view background);
  static const TournamentTheme& For(std::string_view themeId);  // "or" for an unknown one
  static base::Color Hex(std::string_view hex);  // "B48CFF"; transparent black for a broken one
  base::Color AccentA(float a) const { return Accent.WithAlpha(a); }
};

// What the tournament screens are made of: assets/TournamentScreen.json.
struct TournamentScreenSO : engine::Asset {
  engine::Ref<engine::Template> page, pageMobile;
  engine::Ref<engine::Sprite> goldIcon, diamondIcon, xpIcon, chestIcon;
  FIELDS(TournamentScreenSO, page, pageMobile, goldIcon, diamondIcon, xpIcon, chestIcon)

  static engine::Ref<TournamentScreenSO> Load() { return engine::Load<TournamentScreenSO>("TournamentScreen"); }
};

}  // namespace ui
