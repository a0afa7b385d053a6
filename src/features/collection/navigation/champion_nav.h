/*
 * CollectionChampionNav holds both buttons and the swipe zone and decides when they show; the
 * buttons only draw what they are handed. SwipeZone carries the state of one drag from BeginDrag
 * until EndDrag or Disabled clears it.
 */
#pragma once
// The ways to the neighbours in the list: a button on each side of the splash art, and a swipe over it.

#include "content/pawns/pawn_so.h"
#include "features/common.h"
#include "ui/widgets/profile_card_splash_frame.h"

namespace features {

class ChampionCollectionPanel;

class ChampionNeighborButtonView : public Component {
 public:
  Ref<Picture> splash;
  Ref<ui::ProfileCardSplashFrame> splashFrame;
  Ref<Text> caption, nameText;
  FIELDS(ChampionNeighborButtonView, splash, splashFrame, caption, nameText)

  void Show(const content::PawnSO* champion);
  void Place(Vec2 corner, float scale);

  void Enabled() override;

 private:
  void Fill();

  // Not owned. Null until the first Show, and Fill does nothing until then.
  const content::PawnSO* _shown = nullptr;
};

class SwipeZone : public Component, public engine::DragHandler, public engine::ClickHandler {
 public:
  // In canvas units, so the finger's way in pixels depends on the canvas scale.
  static constexpr float SwipeThreshold = 140;

  void BeginDrag(engine::PointerEvent& event) override;
  void Drag(engine::PointerEvent& event) override;
  void EndDrag(engine::PointerEvent& event) override;
  void PointerClick(engine::PointerEvent& event) override;
  void Disabled() override;

 private:
  ChampionCollectionPanel& panel() const;

  // True only during a drag that began sideways; the other handlers rely on it.
  bool _isHorizontal = false;
  float _dragged = 0;
};

struct CollectionChampionNav : Component {
  static constexpr float Margin = 18, MinGap = 60;

  Ref<ChampionNeighborButtonView> prevChampion, nextChampion;
  Ref<SwipeZone> swipeZone;
  FIELDS(CollectionChampionNav, prevChampion, nextChampion, swipeZone)

  void Late() override;

 private:
  void PlaceButtons(const ChampionCollectionPanel& panel);
};

}  // namespace features
