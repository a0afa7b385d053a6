/*
 * Spawns the wardrobe screen once, then shows, turns and fades its four cards. Open hands the
 * wanted item to its card, takes the screen's place in the menu and starts the ring's arrival;
 * GoTo later turns the ring to another card. One index serves throughout: it is the CosmeticType
 * value, the position in _cards and _pills and the card's number in the ring. Frame drives the
 * ring and the news clock while _open is set, and after Close it keeps the object active only
 * until the fade has ended.
 */
#include "features/wardrobe/cards/wardrobe_panel.h"

#include "features/owned/new_throne_item_tracker.h"
#include "features/owned/showcase/king_splash_viewer.h"
#include "features/parts.h"
#include "features/wardrobe/cards/wardrobe_effects.h"
#include "features/wardrobe/cards/wardrobe_emote_card.h"
#include "features/wardrobe/words.h"
#include "menu/shell/phone/mobile_menu_chrome.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/connection/server_questions.h"
#include "ui/sound/ui_sfx.h"

namespace features {
namespace {

using menu::MenuNavigator, net::NetworkManager, ui::SoundManager, ui::Sounds;
using Tracker = NewThroneItemTracker;

// The order has to follow the values of CosmeticType, because TypeAt turns an index into a type by
// a plain cast; the labels below depend on the same order.
constexpr const char* typeNames[] = {"KingSkin", "Ridoz", "Boat", "Emote"};
constexpr Words pillLabels[] = {{"wardrobe.tab.king", "ROI"},
                                {"wardrobe.tab.ridoz", "RIDOZ"},
                                {"wardrobe.tab.boat", "BATEAU"},
                                {"wardrobe.tab.emote", "EMOTES"}};

CosmeticType TypeAt(int index) { return static_cast<CosmeticType>(index); }

}  // namespace

// Returns false and changes nothing when no layout is available. Called while the wardrobe is
// open, it reuses the instance and plays the arrival again around the new type.
bool WardrobePanel::TryOpen(CosmeticType type, const std::string& itemId) {
  if (!IsAvailable()) return false;
  if (!_instance) {
    _instance = menu::UnderTopBar::Spawn(Look().ForDevice()).Add<WardrobePanel>();
    _instance->Build();
  }
  _instance->Open(type, itemId);
  return true;
}

void WardrobePanel::CloseIfOpen() {
  if (IsOpen()) _instance->Close();
}

void WardrobePanel::Build() {
  _view = object().GetOrAdd<WardrobeView>();
  _ring.emplace(*_view);
  // Cards and pills are appended in index order, so _cards[i] is the card of type i. Without a
  // template the list stays empty, which later code has to allow for.
  for (int i = 0; i < Count; ++i) {
    if (_view->cardTemplate) AddCard(i);
    if (_view->pillTemplate) AddPill(i);
  }
  // Count is added before the modulo so that stepping back from card 0 gives (0 + 4 - 1) % 4 = 3
  // and not a negative index.
  WhenClicked(_view->prevButton, *this, [this] { GoTo((_ring->Center() + Count - 1) % Count); });
  WhenClicked(_view->nextButton, *this, [this] { GoTo((_ring->Center() + 1) % Count); });
  WhenClicked(_view->closeButton, *this, &WardrobePanel::Close);
  // The stage's top is read once, before KeepBelowTopbar first moves it, so that the later shifts
  // start from a fixed value.
  if (_view->stage) _stageTop = _view->stage->transform().OffsetMax().y;
  Subscribe();
}

void WardrobePanel::AddCard(int index) {
  Ref<WardrobeCardView> model = _view->cardTemplate;
  WardrobeCardView& view = *ShowCopy(model, model->object().Parent(), std::string("Card_") + typeNames[index]);
  _ring->Add(index, view);
  bool isEmotes = TypeAt(index) == CosmeticType::Emote;
  WardrobeCard& card = isEmotes ? view.object().Add<WardrobeEmoteCard>() : view.object().Add<WardrobeCard>();
  card.Wire(TypeAt(index), *_view);
  // A card only reports its wish; the panel turns the ring, because all four cards have to move
  // together.
  WhileAlive(card.frontWanted, [this, index] { GoTo(index); });
  WhileAlive(card.equipped, [this] {
    Equipped.Raise();
    RenderAll();
  });
  _cards.push_back(card);
}

void WardrobePanel::AddPill(int index) {
  Ref<WardrobePillView> model = _view->pillTemplate;
  WardrobePillView& pill = *ShowCopy(model, model->object().Parent(), std::string("Pill_") + typeNames[index]);
  ShowSprite(pill.icon, WardrobeScreenSO::Load()->IconFor(TypeAt(index)));
  WhenClicked(pill.button, *this, [this, index] { GoTo(index); });
  _pills.push_back(pill);
}

// The subscriptions last as long as the panel, not just while it is open. A closed panel still
// reloads its cards, but RenderAll skips the drawing until the next opening.
void WardrobePanel::Subscribe() {
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, [this] {
    for (Ref<WardrobeCard> card : _cards) card->Load(true);
    RenderAll();
  });
  WhileAlive(NetworkManager::Instance().ownership.OnOwnershipChanged, [this] {  // after every catalogue, too
    for (Ref<WardrobeCard> card : _cards) card->Load(true);
    RenderAll();
  });
}

// --- opening and closing ----------------------------------------------------------------------------

void WardrobePanel::Open(CosmeticType type, const std::string& itemId) {
  // Only the card of the wanted type gets the item: opening a boat passes "", "", boatId, "".
  // _open still tells here whether the wardrobe was open before, so it may be set only after this
  // line, the sound and TakePlaceInMenu.
  for (Ref<WardrobeCard> card : _cards) card->Open(card->Type() == type ? itemId : "", _open);
  if (!_open) SoundManager::Sfx(&Sounds::windowOpen);
  // A fade still running would switch the panel off at its end, although it has just been opened
  // again.
  _fadeOut.Stop();
  TakePlaceInMenu();
  KeepBelowTopbar();
  _open = true;
  SetActive(*this, true);
  ui::AskServer(*this, [] { NetworkManager::Instance().ownership.GetShop(); });
  // Comes before ShowFront, which asks the ring for its new centre. The arrival also raises the
  // alpha that a fade has lowered.
  _ring->Arrive(static_cast<int>(type));
  ShowFront();
}

void WardrobePanel::TakePlaceInMenu() {
  MenuNavigator* navigator = MenuNavigator::Instance();
  // The profile is remembered only if it was showing and the wardrobe was closed, so a second
  // opening doesn't lose what the first one hid.
  if (navigator && !_open && IsActive(navigator->SharedProfile())) {
    _hiddenProfile = navigator->SharedProfile();
    SetActive(_hiddenProfile, false);
  }
  _place.Enter(*this, [this] {
    bool wasOn = IsOn();  // the throne room may have put it away, and a long frame ends the fading at once
    Close();
    return wasOn;
  });
  // The wardrobe's own close button shows only where the menu's back button doesn't.
  SetActive(_view->closeButton, !navigator || !IsActive(navigator->BackButtonRect()));
}

void WardrobePanel::KeepBelowTopbar() {
  if (!engine::IsPhone() || !_view->stage) return;
  engine::Transform& stage = _view->stage->transform();
  // With _stageTop at -80 and ExtraTop at 30 the top becomes -110, and stays there however often
  // this runs.
  stage.SetOffsets(stage.OffsetMin(), {stage.OffsetMax().x, _stageTop - menu::MobileMenuChrome::ExtraTop});
}

void WardrobePanel::Close() {
  // Clearing the flag first makes a second call, even one from within this one, return at once.
  if (!std::exchange(_open, false)) return;
  if (auto* viewer = object().InChildren<KingSplashViewer>()) viewer->Close();  // or it would greet the next opening
  // If the menu has gone on to another page, the profile stays as it is.
  if (!_place.HasMenuMovedOn()) SetActive(_hiddenProfile, true);
  _hiddenProfile = nullptr;
  SoundManager::Sfx(&Sounds::windowClose);
  _place.Leave(*this);
  // The cards stay where this stops them while the panel fades, as Frame no longer reaches the
  // ring.
  _ring->Stop();
  if (IsOn()) _fadeOut.Restart(*this, FadeOutRoutine());
}

Sequence WardrobePanel::FadeOutRoutine() {
  co_await ui::RealTween(0.18f, [this](float p) { SetAlpha(_view->canvasGroup, 1 - p); });
  SetActive(*this, false);
}

// --- while it is open -------------------------------------------------------------------------------

void WardrobePanel::Frame() {
  if (!_open) return SetActive(*this, _fadeOut.IsRunning());  // the throne room brings back what it met fading
  if (_place.HasMenuMovedOn()) return Close();
  RunSeenClock();
  KeepBelowTopbar();
  _ring->Frame();
  // Swings between 0 and 1 every 2.4 seconds of real time, so the front pill grows from 1 to at
  // most 1.04 of its size.
  auto swell = static_cast<float>(0.5 + 0.5 * std::sin(2 * wardrobe_effects::pi * engine::Time().realTime / 2.4));
  if (!_pills.empty()) SetScale(_pills[_ring->Center()], 1 + 0.04f * swell);
}

void WardrobePanel::RunSeenClock() {
  _seenClock += engine::Time().realDelta;
  // ShowFront sets the clock back to 0, so each card needs the full delay in front before its news
  // are marked as seen.
  if (_seenClock < SeenDelay || Tracker::Count(TypeAt(_ring->Center())) == 0) return;
  Tracker::MarkSeen(TypeAt(_ring->Center()));
  RenderPills();
}

void WardrobePanel::GoTo(int index) {
  if (!_open || index == _ring->Center()) return;
  ui::UiSfx::Replace(&Sounds::wardrobeRotate);
  _ring->TurnTo(index);
  ShowFront();
  Start(AppearCenterLater(index));
}

Sequence WardrobePanel::AppearCenterLater(int index) {
  co_await engine::RealSeconds(_view->spinSeconds / 2);
  // If the ring has turned on during the wait, this card is no longer in the centre and its
  // appearance is skipped.
  if (index == _ring->Center() && !_cards.empty()) _cards[index]->PlayAppear();
}

void WardrobePanel::ShowFront() {
  _seenClock = 0;
  for (Ref<WardrobeCard> card : _cards) card->SetFront(card->Type() == TypeAt(_ring->Center()));
  RenderAll();
}

void WardrobePanel::RenderAll() {
  if (!_open) return;
  for (Ref<WardrobeCard> card : _cards) card->Render();
  RenderPills();
}

void WardrobePanel::RenderPills() {
  for (int i = 0; i < std::ssize(_pills); ++i) {
    WardrobePillView& pill = *_pills[i];
    bool isFront = i == _ring->Center();
    if (isFront) pill.Paint(pill.activeFill, pill.activeBorder, pill.activeText);
    else pill.Paint(ui::Rgb(0, 0), ui::Rgb(0, 0), pill.idleText);
    SetColor(pill.icon, isFront ? pill.activeText : pill.idleText);
    SetText(pill.label, pillLabels[i]());
    // Undoes the swelling that Frame gave to the pill that was in front before.
    SetScale(pill, 1);
    Tracker::ShowPip(pill, Tracker::Count(TypeAt(i)), 22, {-4, -4}, true);
  }
}

}  // namespace features
