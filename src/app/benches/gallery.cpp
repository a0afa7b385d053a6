// The theme at work, in a page that can be played with.
#include "app/benches/pages.h"
#include "content/catalogues.h"
#include "engine/assets/template.h"
#include "engine/assets/theme.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/devices.h"
#include "engine/ui/picture.h"

namespace app {
namespace {

using namespace engine;
using content::PawnSO;

// Shows one champion by portrait and name. The page fills copies of a hidden cell with it.
struct ChampionCell : Component {
  Ref<Picture> portrait;
  Ref<Text> name;
  FIELDS(ChampionCell, portrait, name)

  void Show(const PawnSO& champion) {
    SetSprite(portrait, Load<Sprite>(champion.GetPortrait(core::EvolutionLevel::Bronze).Text()));
    SetText(name, champion.LocalizedName());
  }
};

// Created wires the tabs, fills the list of champions and then opens the first page and the first
// champion. Tabs, their texts and the pages belong together by index, so there must be a tab and a
// text for each page.
struct GalleryPage : Component {
  std::vector<Ref<Button>> tabs;
  std::vector<Ref<Text>> tabTexts;
  std::vector<Ref<Object>> pages;
  // Controls shown as if a pointer were over them or pressing them, to see those looks without a
  // mouse.
  std::vector<Ref<Selectable>> hovered, held;
  Ref<Object> champions, stand;
  Ref<ChampionCell> champion;  // the hidden one that others are copies of
  Ref<SkeletonGraphic> behind;
  Ref<Text> name, about, lore;
  FIELDS(GalleryPage, tabs, tabTexts, pages, hovered, held, champions, stand, champion, behind, name, about, lore)
  OPERATIONS(GalleryPage, Cheer)

  void Created() override {
    for (std::size_t i = 0; i < tabs.size(); ++i) WhenClicked(tabs[i], *this, [this, i] { ShowPage(i); });
    for (const PawnSO* one : content::Get().pawns.allPawns) AddChampion(*one);
    ShowPage(0);
    // Takes the first of the catalogue, which must not be empty, even if that champion has no cell
    // in the list.
    Choose(*content::Get().pawns.allPawns.front());
  }

  // The idle animation is queued behind the victory, so it takes over when the victory ends.
  void Cheer() {
    Play(_figure, "pawn_south_VICTORY", false);
    Queue(_figure, "pawn_south_IDLE", true);
  }

 private:
  void AddChampion(const PawnSO& one) {
    if (!one.showInCollection) return;
    auto* cell = Clone(champion, champions)->Get<ChampionCell>();
    cell->Show(one);
    // The click keeps a pointer to the catalogue's entry, not a copy, so the entry has to outlive
    // the cell.
    WhenClicked(cell->object().Get<Button>(), *this, [this, chosen = &one] { Choose(*chosen); });
    // The cell it was copied from is hidden, so the copy must be switched on.
    SetActive(cell, true);
  }

  // Goes through all pages so that exactly the one at the index is active and its tab alone has
  // the chosen style.
  void ShowPage(std::size_t index) {
    for (std::size_t i = 0; i < pages.size(); ++i) {
      SetActive(pages[i], i == index);
      ApplyStyle(tabs[i], i == index ? "tab-chosen" : "tab");
      ApplyStyle(tabTexts[i], i == index ? "tab-chosen-ink" : "tab-ink");
    }
    // Sent after the pages are switched, and again at each switch. No release or leave follows, so
    // the controls stay in these states.
    PointerEvent event;
    event.pointer = LeftButton;
    for (Ref<Selectable> control : hovered) control->PointerEnter(event);
    for (Ref<Selectable> control : held) control->PointerDown(event);
  }

  // In the world from the front, in the interface from behind.
  void Choose(const PawnSO& chosen) {
    // The former figure goes first, so the stand holds one champion at a time.
    stand->ClearChildren();
    auto pawn = chosen.GetDirectionalPrefab(core::EvolutionLevel::Gold, core::FacingDirection::South);
    Object* made = Spawn(pawn.Text(), stand);
    _figure = made ? made->InChildren<SkeletonGraphic>() : nullptr;
    if (_figure) {
      // Skin and skeleton come from the figure just made, so both views show the same champion and
      // differ only in the animation.
      behind->skin = _figure->skin;
      SetSkeletonData(behind, _figure->skeleton, "pawn_north_IDLE");
    }
    SetText(name, chosen.LocalizedName());
    SetText(about, chosen.LocalizedDescription());
    SetText(lore, chosen.LocalizedLore());
    Cheer();
  }

  // Found anew by Choose, and the target of Cheer's animations.
  Ref<SkeletonGraphic> _figure;
};

}  // namespace

void ShowGallery(World&, const std::string&) { Spawn("bench/gallery"); }
void RegisterGalleryPage() { Register<ChampionCell, GalleryPage>(); }

}  // namespace app
