/*
 * Leads from the selected champion to its neighbours in the list. CollectionChampionNav::Late
 * reads the panel's state, switches the two buttons and the swipe zone on or off, then gives each
 * visible button its champion, corner and scale. A button redraws when it is enabled or when its
 * champion or the language changes. The swipe zone moves the splash along with a horizontal drag,
 * which ends in a step through the panel or a spring back.
 */
#include "features/collection/navigation/champion_nav.h"

#include "content/device/art.h"
#include "features/collection/champion_collection_panel.h"
#include "features/collection/champion_list.h"
#include "features/collection/champion_sheet.h"
#include "features/collection/places.h"
#include "features/collection/preview/preview_window.h"
#include "features/collection/skin_carousel.h"
#include "features/parts.h"
#include "features/profile/profile_screen_so.h"
#include "ui/loc/loc.h"
#include "ui/rig/animated_splash.h"

namespace features {

// --- the buttons ------------------------------------------------------------------------------------------------

void ChampionNeighborButtonView::Enabled() {
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &ChampionNeighborButtonView::Fill);
  // The language may have changed while the button was disabled and not listening.
  Fill();
}

void ChampionNeighborButtonView::Show(const content::PawnSO* champion) {
  // Late passes a champion whenever the buttons show, so an unchanged one must not load its art
  // again.
  if (std::exchange(_shown, champion) != champion) Fill();
}

void ChampionNeighborButtonView::Fill() {
  constexpr float closerThanCard = 1.25f;
  if (!_shown) return;
  Ref<Sprite> art = _shown->DefaultSkin() ? content::Load(_shown->DefaultSkin()->splashArt) : nullptr;
  Ref<ProfileScreenSO> framings = ProfileScreenSO::Load();
  auto framing = framings ? framings->FramingFor(_shown->pawnId.Text()) : ProfileScreenSO::CardFraming();
  // A framing zoom of 1.6 becomes 2 here. Without art the frame returns to the centre, so the
  // portrait does not inherit an earlier champion's framing.
  if (splashFrame && art) splashFrame->Set(framing.headFocus, framing.zoom * closerThanCard, art->size.x / art->size.y);
  else if (splashFrame) splashFrame->Set({0.5f, 0.5f}, 1, 1);
  ShowSprite(splash, art ? art : content::Load(_shown->GetPortrait(core::EvolutionLevel::Bronze)));
  SetText(nameText, _shown->LocalizedName());
}

void ChampionNeighborButtonView::Place(Vec2 corner, float scale) {
  constexpr float smallestWithCaption = 0.85f;
  transform().SetLocalPosition(corner);
  SetScale(object(), scale);
  SetActive(caption, scale > smallestWithCaption);
}

void CollectionChampionNav::Late() {
  auto* panel = object().InParents<ChampionCollectionPanel>();
  if (!panel || !prevChampion || !nextChampion) return;
  bool canShow = panel->cards->Count() > 1 && panel->SelectedPawn() && !panel->preview->IsVisible();
  // An open drawer on a phone takes away the buttons but leaves the swipe.
  bool showsButtons = canShow && !(engine::IsPhone() && panel->drawer->IsOpen());
  SetActive(swipeZone, canShow);
  SetActive(prevChampion, showsButtons);
  SetActive(nextChampion, showsButtons);
  if (!showsButtons) return;
  prevChampion->Show(panel->cards->Neighbour(panel->SelectedPawn(), -1));
  nextChampion->Show(panel->cards->Neighbour(panel->SelectedPawn(), +1));
  PlaceButtons(*panel);
}

// From the drawer's tab to the right column, both of which keep clear of notches themselves.
void CollectionChampionNav::PlaceButtons(const ChampionCollectionPanel& panel) {
  constexpr float smallest = 0.6f;
  const Object& space = *prevChampion->object().Parent();
  float left = RectIn(*panel.drawer->listToggleButton, space).Right() + Margin;
  float right = RectIn(panel.sheet->object(), space).x - Margin;
  float top = RectIn(panel.drawer->object(), space).Top();
  // With left 200, right 700 and buttons 300 wide, (500 - 60) / 600 gives about 0.73, at which
  // Place hides the captions. Once the scale is held at 0.6, the gap gives way instead.
  float scale = base::Clamp((right - left - MinGap) / (2 * prevChampion->transform().Size().x), smallest, 1.0f);
  prevChampion->Place({left, top}, scale);
  nextChampion->Place({right, top}, scale);
}

// --- the swipe --------------------------------------------------------------------------------------------------

ChampionCollectionPanel& SwipeZone::panel() const {
  // Inactive parents count too, since Disabled may run because one of them was switched off.
  return *object().InParents<ChampionCollectionPanel>(engine::Inactive::Include);
}

void SwipeZone::BeginDrag(engine::PointerEvent& event) {
  Vec2 way = event.position - event.pressPosition;
  // Settled once, at the start: a mostly vertical drag stays ignored to its end.
  _isHorizontal = std::abs(way.x) >= std::abs(way.y);
  _dragged = 0;
}

void SwipeZone::Drag(engine::PointerEvent& event) {
  if (!_isHorizontal) return;
  // In canvas units: 210 pixels at 1.5 pixels per unit make 140, just enough for the threshold.
  _dragged = (event.position.x - event.pressPosition.x) / engine::CanvasOf(object())->Root().PixelsPerUnit();
  panel().splash->Drag(_dragged);
}

void SwipeZone::EndDrag(engine::PointerEvent&) {
  // Clearing the flag here keeps a later Disabled from springing back a second time.
  if (!std::exchange(_isHorizontal, false)) return;
  // A drag to the left is negative and leads to the next champion.
  if (std::abs(_dragged) >= SwipeThreshold) panel().NavigateBy(_dragged < 0 ? +1 : -1);
  else panel().splash->SpringBack();
}

// Another finger may open a spell meanwhile.
void SwipeZone::Disabled() {
  if (std::exchange(_isHorizontal, false)) panel().splash->SpringBack();
}

void SwipeZone::PointerClick(engine::PointerEvent& event) { ui::AnimatedSplash::ClickAt(panel(), event); }

}  // namespace features
