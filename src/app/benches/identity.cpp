// All that a player can wear around the name.
#include "app/benches/pages.h"
#include "app/benches/speed.h"
#include "app/benches/timing.h"
#include "app/quenvale.h"
#include "content/catalogues.h"
#include "content/cosmetics/identity_catalogue.h"
#include "engine/app/program.h"
#include "engine/graphics/counters.h"
#include "engine/ui/layout_group.h"
#include "ui/identity/plate_composite.h"
#include "ui/identity/rarity_unlock_popup.h"
#include "ui/identity/styled_name.h"

namespace app {
namespace {

using namespace engine;
using content::IdentityItem;

// Builds a page of captioned cells in a grid. It has no destructor that removes the page, so the
// page stays when the sheet goes out of scope.
class Sheet {
 public:
  // All cells get one size, chosen to fit the element to be shown.
  explicit Sheet(Vec2 cell) : _cells(*Spawn("bench/identity/page")->Find("Cells")) { _cells.Get<Grid>()->cell = cell; }

  // Returns the element rather than its cell, for the caller to fill and size. Templates and the
  // named children must exist, since the results are used unchecked.
  Object& Add(std::string_view element, std::string_view caption) {
    Object& cell = *Spawn("bench/identity/cell", _cells);
    SetText(cell.Find("Caption")->Get<Text>(), caption);
    return *Spawn(element, cell.Find("Item"));
  }

 private:
  Object& _cells;
};

// Starts over at the end of the list: of 10 avatars, index 23 gives number 3. The list must not be
// empty, as its size is the divisor.
const std::string& SomeAvatar(std::size_t index) {
  const auto& avatars = content::Get().avatars.avatars;
  return avatars[index % avatars.size()].id;
}

void ShowAvatars() {
  Sheet sheet({156, 170});
  for (const content::AvatarEntry& avatar : content::Get().avatars.avatars) {
    Object& made = sheet.Add("elements/avatar", avatar.label);
    SetSize(made, {116, 116});
    made.Get<ui::AvatarView>()->Show(avatar.id, "");
  }
}

// Shows the borders large and moving, or small and still as in a list. The flag is set before
// Show, so the border is built with it.
void ShowBorders(bool animated) {
  Sheet sheet({188, 208});
  // The counter gives each border the next avatar, so neighbours don't all have the same face.
  for (std::size_t i = 0; const IdentityItem& border : content::AvatarBorderCatalog().All) {
    auto& avatar = *sheet.Add("elements/avatar", border.Name()).Get<ui::AvatarView>();
    SetSize(avatar, animated ? Vec2{100, 100} : Vec2{44, 44});
    avatar.animated = animated;
    avatar.Show(SomeAvatar(i++), border.Id);
  }
}

// Draws one name in the styles of the catalogue, at size 48 when animated and 22 when still. The
// style goes on last, over a label that already has its text, size and alignment.
void ShowNames(std::string_view name, bool animated) {
  Sheet sheet({374, 104});
  for (const IdentityItem& style : content::NameStyleCatalog().All) {
    Text& label = *sheet.Add("elements/player_name", style.Name()).Get<Text>();
    SetSize(label, {350, 80});
    label.text = name;
    label.size = animated ? 48 : 22;
    label.align = Align::Center;
    ui::StyledName::Apply(&label, style.Id, animated);
  }
}

// Each with the border and the name style of its kind, where there are such.
void ShowPlates(std::size_t first, std::size_t count, float scale, std::string_view name) {
  // The cell follows the scaled block, with 8 more in width and 24 more in height.
  Sheet sheet(ui::PlateView::BlockSize * scale + Vec2{8, 24});
  const auto& plates = content::PlateCatalog().All;
  // Stops at the end of the catalogue, so the last page may be shorter, and a start beyond the end
  // gives an empty sheet.
  for (std::size_t i = first; i < std::min(first + count, plates.size()); ++i) {
    auto& block = *sheet.Add("elements/identity_block", plates[i].Name()).Get<ui::PlateComposite>();
    std::string kind(plates[i].Kind);
    SetScale(block, scale);
    block.Show({std::string(name), SomeAvatar(i), "border_" + kind, "name_" + kind, plates[i].Id, "ELO 1240"});
  }
}

// Two full looks side by side. The red one leaves out the last entry, the rating, so the block is
// seen without it too.
void ShowOverview() {
  Object& page = *Spawn("bench/identity/overview");
  auto show = [&](std::string_view side, const ui::PlayerLook& look) {
    auto& block = *page.Find(side)->Get<ui::PlateComposite>();
    block.Show(look);
    block.Replay(0);
  };
  show("Blue", {"Éléonore", "skin:reineInitiee", "border_roi", "name_roi", "plate_roi", "ELO 1874"});
  show("Red", {"Grünwald_der_Große", "avatar_234", "border_laurier", "name_comics", "plate_nuit"});
}

// Opens the popup over the overview, so there is something behind it.
void ShowUnlock(std::string_view itemId) {
  ShowOverview();
  ui::RarityUnlockPopup::Show(ui::CosmeticIconResolver::Resolve(itemId));
}

}  // namespace

// The first word picks the page and the rest is the name or item to show.
void ShowIdentity(World&, const std::string& of) {
  // Only the first space divides, so a name may hold spaces: "names Anne Marie" gives "names" and
  // "Anne Marie". Without a space the whole text is the page and a default name is used.
  std::size_t space = of.find(' ');
  std::string page = of.substr(0, space), name = space == of.npos ? "Quenvale" : of.substr(space + 1);
  // A page of plates has 16 of them and is numbered from 1 by its last character: "plates-2"
  // starts at 16 * 1 and shows numbers 16 to 31. What matches nothing shows the overview.
  if (page == "avatars") ShowAvatars();
  else if (page == "borders" || page == "small-borders") ShowBorders(page == "borders");
  else if (page == "names" || page == "small-names") ShowNames(name, page == "names");
  else if (page == "plates") ShowPlates(0, content::PlateCatalog().All.size(), 0.31f, name);
  else if (page.starts_with("plates-")) ShowPlates(16 * (page.back() - '1'), 16, 0.48f, name);
  else if (page == "unlock") ShowUnlock(space == of.npos ? "border_dragon" : name);
  else ShowOverview();
}

// A name in every style: what they cost when all move, beside the same number of plain ones that all change.
void MeasureNames(Figures& figures) {
  auto program = Program::Start(Quenvale(), {}, Program::Kind::Hidden);
  if (!program) return;
  ShowNames("Maximilienne", true);
  std::vector<Text*> labels;
  // Kept as plain pointers, which holds because no label is destroyed before the measurements end.
  for (ui::StyledName* name : program->world().All<ui::StyledName>()) labels.push_back(name->object().Get<Text>());
  // The first frames build the labels, and their allocations would hide those of a usual frame.
  for (int i = 0; i < 10; ++i) program->Frame(frame);
  int before = allocationCount;
  program->Frame(frame);
  figures.Add("names.allocations", allocationCount - before, "a frame");
  auto fillAll = [&] {
    // Marked first, so that asking for the mesh makes it anew instead of returning the one at
    // hand.
    for (Text* label : labels) label->MarkMesh(), label->CurrentMesh();
  };
  figures.Add("names.meshes", Typical(101, [&] { return Milliseconds(fillAll); }));
  // The same labels with the same text are timed again without their styles, so the difference
  // between both figures is what the styles cost. The styled timing has to come first.
  for (Text* label : labels) ui::StyledName::Clear(label);
  figures.Add("names.plain_meshes", Typical(101, [&] { return Milliseconds(fillAll); }));
}

}  // namespace app
