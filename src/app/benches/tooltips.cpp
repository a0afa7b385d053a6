// A tooltip for each place of the screen.
#include "app/benches/pages.h"
#include "content/catalogues.h"
#include "engine/assets/template.h"
#include "engine/ui/picture.h"
#include "ui/tooltip/history_tooltip_trigger.h"
#include "ui/tooltip/rich_tooltip_builder.h"

namespace app {
namespace {

// Gives each picture of the page the icon and tooltip of one spell.
struct TooltipsPage : engine::Component {
  std::vector<engine::Ref<engine::Picture>> spells;
  FIELDS(TooltipsPage, spells)

  void Created() override {
    std::size_t place = 0;
    // Goes through the pawns and their spells in catalogue order. When the places run out, the
    // remaining spells are passed over; when the spells run out first, the remaining pictures stay
    // as they are.
    for (const content::PawnSO* pawn : content::Get().pawns.allPawns)
      for (const content::SpellSO& spell : pawn->spells)
        if (place < spells.size()) Explain(spells[place++], spell);
  }

  static void Explain(engine::Ref<engine::Picture> picture, const content::SpellSO& spell) {
    SetSprite(picture, engine::Load<engine::Sprite>(spell.icon.Text()));
    // The rich tooltip is built by the callback, which holds the spell by reference. The spell
    // belongs to the catalogue, which therefore has to outlive the trigger.
    picture->object().Add<ui::HistoryTooltipTrigger>().SetupRich(
        spell.LocalizedName(), spell.LocalizedDescription(),
        [&spell] { return ui::RichTooltipBuilder::Spell(spell, nullptr); });
  }
};

}  // namespace

void ShowTooltips(engine::World&, const std::string&) { engine::Spawn("bench/tooltips"); }
void RegisterTooltipsPage() { engine::Register<TooltipsPage>(); }

}  // namespace app
