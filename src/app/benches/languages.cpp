// Texts that change with the player's language.
#include <numeric>

#include "app/benches/pages.h"
#include "engine/assets/template.h"
#include "engine/ui/button.h"
#include "engine/ui/dropdown.h"
#include "ui/loc/loc.h"
#include "ui/loc/localized_text.h"

namespace app {
namespace {

using engine::Ref, ui::Loc, ui::LocFormat, ui::LocalizationManager;

// A page for trying out languages: the buttons change the language, and Refresh writes the texts
// anew whenever it changes.
struct LanguagesPage : engine::Component {
  std::vector<Ref<engine::Button>> languages;
  std::vector<Ref<engine::Text>> names;
  Ref<engine::Text> counts, ranks, spaces;
  Ref<engine::Dropdown> phases;
  Ref<engine::Toggle> marksSpaces;
  FIELDS(LanguagesPage, languages, names, counts, ranks, spaces, phases, marksSpaces)

  void Created() override {
    // Buttons, names and the list of languages go together by index, so the page must not have
    // more buttons than there are languages or names.
    for (std::size_t i = 0; i < languages.size(); ++i) {
      ui::GameLanguage language = LocalizationManager::AllLanguages[i];
      SetText(names[i], ui::GameLanguageExtensions::NativeName(language));
      engine::WhenClicked(languages[i], *this, [language] { LocalizationManager::SetLanguage(language); });
    }
    // Each choice has a key and a French text beside it. Apply comes after the slots are filled,
    // so it covers all three.
    auto& options = phases->object().Add<ui::LocalizedDropdownOptions>();
    options.EnsureSlot(0, "hud.phase.auras.name", "Auras et effets");
    options.EnsureSlot(1, "hud.phase.spells_pre.name", "Premiers sorts");
    options.EnsureSlot(2, "hud.phase.spells_post.name", "Seconds sorts");
    options.Apply();
    // Tied to the life of the page, so a later change of language doesn't reach a page that is
    // gone.
    WhileAlive(LocalizationManager::OnLanguageChanged, &LanguagesPage::Refresh);
    WhileAlive(marksSpaces->changed, [this](bool) { Refresh(); });
    Refresh();
  }

  // Builds the texts from nothing each time, so it can be called in any order and as often as
  // needed.
  void Refresh() {
    // The counts 0, 1, 2 and 5 are ones for which languages choose different plural forms.
    SetText(counts, base::Join(std::array{0, 1, 2, 5}, "\n",
                               [](int turns) { return LocFormat::Plural(turns, "tip.remaining"); }));
    // Goes up to 23 to take in both 11 to 13 and 21 to 23, which end differently in English: 11th
    // but 21st.
    std::vector<int> all(23);
    std::iota(all.begin(), all.end(), 1);
    SetText(ranks, base::Join(all, "  ", &LocFormat::Ordinal));
    std::string text = Loc::TOr("reconnect.opponent_left_expired",
                                "Ton adversaire n'est pas revenu : victoire par forfait imminente.") +
                       "\n" + Loc::T("tip.gold_range", 8);
    // A no-break space looks like any other, so it gets a coloured mark on demand. It is kept
    // inside the mark, and lines still break where they did.
    SetText(spaces, marksSpaces->isChecked ? base::Replace(text, "\u00A0", "<mark=#F0CF7AA0>\u00A0</mark>") : text);
  }
};

}  // namespace

void ShowLanguages(engine::World&, const std::string&) { engine::Spawn("bench/languages"); }
void RegisterLanguagesPage() { engine::Register<LanguagesPage>(); }

}  // namespace app
