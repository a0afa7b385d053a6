// The widgets that code builds and draws, on one page.
#include <cmath>

#include "app/benches/pages.h"
#include "engine/objects/world.h"
#include "engine/ui/panel.h"
#include "ui/motion/motion_effects.h"
#include "ui/widgets/chest_opening_vfx.h"
#include "ui/widgets/line_graph.h"
#include "ui/widgets/tournament_ui.h"

namespace app {
namespace {

using namespace ui;
using Kit = TournamentUi;
using Vfx = ChestOpeningVfx;
using base::Vec2, engine::Object;

// From the page's upper left corner.
Object& PlaceAt(Object& part, Vec2 place, Vec2 size) {
  part.transform().SetAnchors({0, 1}, {0, 1});
  part.transform().SetPivot({0, 1});
  // Positions count upwards here, while callers count down from the top, hence the minus: {24, 16}
  // becomes {24, -16}.
  part.transform().SetAnchoredPosition({place.x, -place.y});
  part.transform().SetSize(size);
  return part;
}

// Makes a titled panel and returns the panel, not the title, so that callers can put their content
// into it.
Object& Card(Object& page, std::string_view title, Vec2 place, Vec2 size) {
  auto& card = Kit::NewRect(title, page).Add<engine::Panel>();
  card.color = Kit::Surface;
  card.radius = 16;
  card.border = 2;
  card.borderColor = Kit::Rule;
  // The inner PlaceAt places the card and returns it as the label's parent. A card 900 wide gets a
  // title of 852, which leaves 24 on either side.
  PlaceAt(Kit::Label(PlaceAt(card.object(), place, size), title, 24, Kit::GoldLit, true).object(), {24, 16},
          {size.x - 48, 32});
  return card.object();
}

// The level is the height from which the area under the curve is filled, in the same units as the
// points.
void AddGraph(Object& card, Vec2 place, Vec2 size, float level, std::vector<Vec2> points) {
  auto& graph = Kit::NewRect("Graph", card).Add<UILineGraph>();
  PlaceAt(graph.object(), place, size);
  graph.color = Kit::GoldLit;
  graph.areaBaseline = level;
  SetPoints(graph, std::move(points));
}

void ShowGraphs(Object& page) {
  Object& card = Card(page, "Courbes", {40, 40}, {900, 440});
  std::vector<Vec2> momentum, rating;
  // Gives 25 points, so that x reaches both 0 and 1.
  for (int i = 0; i <= 24; ++i) {
    float x = static_cast<float>(i) / 24;
    // The swing grows with x but stays between 0.08 and 0.92; the rating below stays between 0.12
    // and 0.88. Neither curve leaves the range from 0 to 1.
    momentum.push_back({x, 0.5f + 0.42f * std::sin(x * 9) * x});
    rating.push_back({x, 0.2f + 0.6f * x + 0.08f * std::sin(x * 31)});
  }
  // Momentum swings around the middle, so it is filled from 0.5; the rating is filled from the
  // bottom.
  AddGraph(card, {24, 64}, {852, 160}, 0.5f, momentum);
  AddGraph(card, {24, 250}, {852, 160}, 0, rating);
}

void ShowEffects(Object& page) {
  Object& card = Card(page, "Effets", {40, 520}, {900, 520});
  // Sprites and tints are matched by index, and the loop counts to 8: a new effect needs an entry
  // in both tables and a higher bound.
  const Vfx::Sprite sprites[] = {Vfx::Dot(),      Vfx::Ring(), Vfx::Rays(),    Vfx::Beam(),
                                 Vfx::Vignette(), Vfx::Fade(), Vfx::Rounded(), Vfx::RoundedOutline()};
  const base::Color tints[] = {Kit::GoldLit, Kit::Arcane, Kit::Gold,     Kit::Jade,
                               Kit::Blood,   Kit::Blue,   Kit::Surface3, Kit::Gold};
  for (int i = 0; i < 8; ++i) {
    engine::Picture& picture = Kit::Panel(card, tints[i], "Effect");
    picture.sprite = sprites[i];
    // Sliced, so that the border keeps its thickness when the sprite is stretched to 200 by 200.
    if (sprites[i]->HasBorder()) picture.kind = engine::PictureKind::Sliced;
    // Four to a row: number 5 is in column 1 of row 1, at 24 + 215 = 239 across and 70 + 220 = 290
    // down.
    PlaceAt(picture.object(), {24.0f + 215 * static_cast<float>(i % 4), 70.0f + 220 * static_cast<float>(i / 4)},
            {200, 200});
    // Moves the pivot to the middle, so that the picture breathes around its centre. The shift by
    // half its size makes up for that: the first goes from (24, -70) to (124, -170) and looks
    // unmoved.
    picture.transform().SetPivot({0.5f, 0.5f});
    picture.transform().SetAnchoredPosition(picture.transform().AnchoredPosition() + Vec2{100, -100});
    picture.object().Add<UiBreathe>();
  }
}

void ShowTournament(Object& page) {
  Object& card = Card(page, "Tournoi", {980, 40}, {900, 1000});
  engine::ScrollView& scroll = Kit::Scroll(card);
  // Leaves room for the title, which ends at 48, and for the buttons, which reach up to 96.
  Kit::Stretch(scroll.object(), 24, 70, 24, 120);
  Kit::VList(scroll.content, 10);
  // One row for each theme, with background, accent and text taken from it, to compare the themes
  // side by side.
  for (const char* id : {"or", "arcane", "sang", "givre", "braise", "nuit"}) {
    const TournamentTheme& theme = TournamentTheme::For(id);
    Object& row = Kit::Panel(scroll.content, theme.Background, id).object();
    Kit::HRow(row, 16, 20, 14, 20, 14);
    Kit::Size(row, -1, -1, -1, 104);
    Kit::Size(Kit::Label(row, "Coupe du soir", 28, theme.Accent, true), -1, 230);
    Kit::Size(Kit::Label(row, "16 joueurs, deux manches gagnantes", 20, theme.Text), -1, -1, -1, -1, 1);
    Kit::Chip(row, "En cours", theme.Accent);
    Kit::RewardChip(row, "rare", true, 48);
  }
  Kit::RewardChip(scroll.content, "inconnue", false, 56);
  Object& buttons = Kit::NewRect("Buttons", card);
  buttons.transform().SetAnchors({0, 0}, {1, 0});
  // Anchored along the bottom edge, the strip keeps 24 from the sides and the bottom and is 96 -
  // 24 = 72 high, enough for buttons of 64.
  buttons.transform().SetOffsets({24, 24}, {-24, 96});
  Kit::HRow(buttons, 16);
  Kit::Size(Kit::NewButton(buttons, "REJOINDRE", Kit::Gold, Kit::OnGold, nullptr, 24), -1, 260, -1, 64);
  Kit::Size(Kit::NewButton(buttons, "REGARDER", Kit::Surface3, Kit::TextColor, nullptr, 24), -1, 260, -1, 64);
  engine::Button& off = Kit::NewButton(buttons, "QUITTER", Kit::Blood, Kit::TextColor, nullptr, 24);
  Kit::Size(off, -1, 260, -1, 64);
  // Switched off, to show a disabled button beside two live ones.
  off.isInteractable = false;
}

}  // namespace

// The opaque ground comes first, so that the cards lie over it. The cards fill 1920 by 1080 with a
// margin of 40: the right one ends at 980 + 900 = 1880, and both columns end at 1040.
void ShowWidgets(engine::World&, const std::string&) {
  Object& page = Kit::CreateCanvas(nullptr, "Widgets", 0).object();
  Kit::Stretch(Kit::Panel(page, Kit::Ground.WithAlpha(1), "Ground").object());
  ShowGraphs(page);
  ShowEffects(page);
  ShowTournament(page);
}

}  // namespace app
