/*
 * Holds what the picker shows as a little state: the kind, the tab and one selected id for each
 * kind. Clicks and outside changes end in Refresh, which repaints tabs, texts, grid and preview
 * from that state. Equip changes nothing here itself; the repaint comes through the events that
 * Opened listens to. A change of kind or tab also restarts LookAtList, which scrolls the list and
 * later marks its news as seen.
 */
#include "features/wardrobe/picker/avatar_picker_panel.h"

#include "content/catalogues.h"
#include "content/device/art.h"
#include "features/wardrobe/cards/wardrobe_panel.h"
#include "features/wardrobe/picker/new_avatar_tracker.h"
#include "features/wardrobe/words.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/connection/server_questions.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using net::NetworkManager, ui::Sounds, ui::UiSfx;

// Texts that follow the gender of the French noun: bordure is feminine and takes DÉBLOQUÉES and
// TOUTES, while the other three kinds share the masculine set.
struct Tally {
  Words count, ownedTab, allTab;
};
constexpr Tally usualTally{
    {"avatar.count", "{0} / {1} DÉBLOQUÉS"}, {"avatar.tab_owned", "DÉBLOQUÉS"}, {"avatar.tab_all", "TOUS"}};
constexpr Tally borderTally{
    {"border.count", "{0} / {1} DÉBLOQUÉES"}, {"border.tab_owned", "DÉBLOQUÉES"}, {"border.tab_all", "TOUTES"}};

struct ModeWords {
  Words mode, title;
  Tally tally;
  Words hintOwned, hintAll, empty;
};
// ByMode indexes by the value of the enum, so these rows must stand in the order of PickerMode.
constexpr ByMode<ModeWords> modeWords{{{
    {{"avatar.mode_avatars", "AVATARS"},
     {"avatar.title", "CHOISIR TON AVATAR"},
     usualTally,
     {"avatar.hint_owned", "Clique un avatar, puis Équiper."},
     {"avatar.hint_all", "Les grisés ne sont pas encore à toi : ils se gagnent en coffre ou en tournoi."},
     {"avatar.empty", "Tu n'as pas encore d'avatar. Ouvre l'onglet Tous pour voir ce qu'il y a à gagner."}},
    {{"border.mode_borders", "BORDURES"},
     {"border.title", "CHOISIR TA BORDURE"},
     borderTally,
     {"border.hint_owned", "Clique une bordure, puis Équiper."},
     {"border.hint_all", "Les grisées se gagnent en coffre, en tournoi ou en récompense."},
     {"border.empty", "Ouvre l'onglet Toutes pour voir les bordures à gagner."}},
    {{"namestyle.mode", "PSEUDOS"},
     {"namestyle.title", "CHOISIR TON STYLE DE PSEUDO"},
     usualTally,
     {"namestyle.hint_owned", "Clique un style, puis Équiper. Il s'applique à ton pseudo partout."},
     {"namestyle.hint_all", "Les grisés se gagnent en coffre, en tournoi ou en récompense."},
     {"namestyle.empty", "Ouvre l'onglet Tous pour voir les styles à gagner."}},
    {{"plate.mode", "BANDEAUX"},
     {"plate.title", "CHOISIR TON BANDEAU"},
     usualTally,
     {"plate.hint_owned", "Ton bandeau dans l'intro du duel. L'adversaire le voit aussi, en miroir."},
     {"plate.hint_all", "Les grisés se gagnent en coffre, en tournoi ou en récompense."},
     {"plate.empty", "Ouvre l'onglet Tous pour voir les bandeaux à gagner."}},
}}};

Ref<Button> ButtonOf(Ref<PickerButtonView> view) { return view ? view->button : nullptr; }

// The pip is a manual one: it shows the count of a single kind, set here, and not the published
// total of all kinds.
void ShowNewCount(Part tab, PickerMode kind) {
  if (ui::NotificationPip* pip = NewAvatarTracker::AttachPip(tab, 22, {-4, -4}, false, true))
    pip->SetCount(NewAvatarTracker::NewCount(kind));
}

}  // namespace

content::Layouts AvatarPickerPanel::Look() {
  const content::AvatarDatabase& db = content::Get().avatars;
  if (db.avatars.empty()) return {};
  return {Load(db.pickerPrefab), Load(db.pickerPrefabMobile)};
}

// True means that the window is available, not that it opened: Show may still give up when Open
// fails.
bool AvatarPickerPanel::TryShowIn(PickerMode mode) {
  if (IsAvailable()) Instance().Show(mode);
  return IsAvailable();
}

void AvatarPickerPanel::Created() {
  _goesWithScene = true;
  // Both may fire while the window is closed or not yet built, which is why Refresh checks IsOpen
  // and UpdateNewPips checks _view.
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &AvatarPickerPanel::Refresh);
  WhileAlive(NewAvatarTracker::CountsChanged, &AvatarPickerPanel::UpdateNewPips);
}

void AvatarPickerPanel::Built() {
  // The grid and the preview are made from the view, so they cannot exist before this point. The
  // grid reports its clicks to Select.
  _grid.emplace(*_view, [this](const std::string& id) { Select(id); });
  _preview.emplace(*_view);
  WhenClicked(ButtonOf(_view->ownedTabButton), *this, [this] { SetTab(false); });
  WhenClicked(ButtonOf(_view->allTabButton), *this, [this] { SetTab(true); });
  WhenClicked(ButtonOf(_view->equipButton), *this, &AvatarPickerPanel::Equip);
  for (PickerMode mode : pickerModes)
    WhenClicked(ButtonOf(_view->ModeButton(mode)), *this, [this, mode] { SetMode(mode); });
}

// Takes the kinds in the order of pickerModes: with 0, 2, 1 and 0 new items it opens on the
// borders, with none at all on the avatars.
void AvatarPickerPanel::Show() {
  auto hasNews = [](PickerMode kind) { return NewAvatarTracker::NewCount(kind) > 0; };
  auto first = std::ranges::find_if(pickerModes, hasNews);
  Show(first == pickerModes.end() ? PickerMode::Avatars : *first);
}

void AvatarPickerPanel::Show(PickerMode mode) {
  if (!Open()) return;
  // Must follow Open, as _grid is empty until the window is built. Items looked at during the last
  // visit lose their place at the top.
  _grid->ForgetNews();
  _showAll = false;
  // A layout may lack the button of a kind; the window then opens on the avatars.
  _mode = _view->ModeButton(mode) ? mode : PickerMode::Avatars;
  // Choices that were clicked but not equipped last time are dropped here.
  for (PickerMode kind : pickerModes) _selected[kind] = Identities::EquippedId(kind);
  ui::AskServer(_view, [&ownership = NetworkManager::Instance().ownership] {
    if (!ownership.InventoryLoaded()) ownership.RefreshOwnership();
  });
  RefreshAndScroll();
}

void AvatarPickerPanel::Opened() {
  NetworkManager& network = NetworkManager::Instance();
  net::WardrobeChannel& worn = network.wardrobe;
  // Refresh paints from the current state as a whole, so it need not know which of the five
  // changes came.
  for (base::Event<>* change : {&network.ownership.OnOwnershipChanged, &worn.OnAvatarChanged, &worn.OnBorderChanged,
                                &worn.OnNameStyleChanged, &worn.OnPlateChanged})
    _view->WhileEnabled(*change, [this] { Refresh(); });
}

void AvatarPickerPanel::SetMode(PickerMode mode) {
  // The exchange yields the previous kind, so the sound plays only on a real change. A click on
  // the current kind still returns to the owned tab and scrolls again.
  if (std::exchange(_mode, mode) != mode) UiSfx::Replace(&Sounds::uiTab);
  _showAll = false;
  RefreshAndScroll();
}

void AvatarPickerPanel::SetTab(bool all) {
  if (std::exchange(_showAll, all) != all) UiSfx::Replace(&Sounds::uiTab);
  RefreshAndScroll();
}

void AvatarPickerPanel::Select(const std::string& id) {
  // Comes before Refresh, so that the rebuilt tile no longer carries its mark. The grid remembers
  // the item as news, so the tile does not jump away under the pointer.
  NewAvatarTracker::MarkSeen(id);
  _selected[_mode] = id;
  Refresh();
}

void AvatarPickerPanel::Equip() {
  // Locked items can be selected, and the current id can be empty; MayWear turns down both.
  if (!Identities::MayWear(CurrentId())) return;
  UiSfx::Replace(&Sounds::equip);
  Identities::Equip(CurrentId());  // the window hears of the change
}

void AvatarPickerPanel::Refresh() {
  if (!IsOpen()) return;
  UpdateNewPips();
  for (PickerMode mode : pickerModes) PaintTab(_view->ModeButton(mode), modeWords[mode].mode(), mode == _mode);
  // Has to precede the list and the preview, which both read CurrentId. A selected item that has
  // become hidden gives way to the equipped one.
  if (Identities::IsHidden(CurrentId())) _selected[_mode] = Identities::EquippedId(_mode);
  RefreshList();
  _preview->Show(_mode, CurrentId());
}

void AvatarPickerPanel::RefreshList() {
  const ModeWords& words = modeWords[_mode];
  std::vector<std::string> all = Identities::IdsOf(_mode), owned;
  // Hidden items go before the counting: of 12 ids with 2 hidden and 4 wearable, the text says 4 /
  // 10.
  std::erase_if(all, &Identities::IsHidden);
  std::ranges::copy_if(all, std::back_inserter(owned), &Identities::MayWear);
  SetText(_view->titleText, words.title());
  SetText(_view->countText, words.tally.count(static_cast<int>(owned.size()), static_cast<int>(all.size())));
  SetText(_view->hintText, _showAll ? words.hintAll() : words.hintOwned());
  SetText(_view->emptyText, words.empty());
  PaintTab(_view->ownedTabButton, words.tally.ownedTab(), !_showAll);
  PaintTab(_view->allTabButton, words.tally.allTab(), _showAll);
  _grid->Show(_mode, _showAll ? all : owned, CurrentId());
}

void AvatarPickerPanel::RefreshAndScroll() {
  Refresh();
  // The handle holds one run, so changing tab or kind starts the delay anew and a list left early
  // is not marked as seen.
  _looking.Restart(*this, LookAtList());
}

// What is new stands at its top, and counts as seen after a while.
Sequence AvatarPickerPanel::LookAtList() {
  co_await engine::NextFrame();
  // The window can close during either wait, so it is asked after both.
  if (!IsOpen()) co_return;
  if (NewAvatarTracker::NewCount(_mode) == 0) co_return _grid->Centre(CurrentId());
  // Height 1 is the top of the list, where Sort has put the news.
  if (_view->gridScroll) _view->gridScroll->SetPosition({0, 1});
  co_await engine::RealSeconds(WardrobePanel::SeenDelay);
  // Marks the whole kind, including tiles that the player never scrolled to.
  if (IsOpen()) NewAvatarTracker::MarkSeen(_mode);
}

void AvatarPickerPanel::PaintTab(Ref<PickerButtonView> tab, const std::string& label, bool selected) const {
  if (!tab) return;
  SetText(tab->label, label);
  if (selected) tab->Paint(_view->tabSelectedBackground, _view->tabSelectedBorder, _view->tabSelectedText, true);
  else tab->Paint(_view->tabIdleBackground, _view->tabIdleBorder, _view->tabIdleText, false);
}

void AvatarPickerPanel::UpdateNewPips() {
  if (!_view) return;
  for (PickerMode mode : pickerModes) ShowNewCount(_view->ModeButton(mode), mode);
  // Only owned items can be new, so the news of the current kind belongs to this tab and the other
  // gets no pip.
  ShowNewCount(_view->ownedTabButton, _mode);
}

}  // namespace features
