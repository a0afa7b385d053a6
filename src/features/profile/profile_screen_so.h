#pragma once
// What the profile is made of: assets/ProfileScreen.json. Without it, or without its page, there are no profiles.

#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

struct ProfileScreenSO : engine::Asset {
  static constexpr std::string_view ResourcePath = "ProfileScreen";

  struct CardFraming {
    std::string pawnId;
    Vec2 headFocus{0.5f, 0.75f};  // in the splash art, from its lower left corner
    float zoom = 1.3f;            // beyond just covering the card
    FIELDS(CardFraming, pawnId, headFocus, zoom)
  };

  Ref<engine::Template> pagePrefab, pagePrefabMobile, championDetailPrefab, championDetailPrefabMobile;
  Ref<Sprite> momentKillIcon, momentDeathIcon, momentEvolveIcon, momentReviveIcon, momentMoveIcon;
  float defaultCardZoom = 1.3f;
  Vec2 defaultHeadFocus{0.5f, 0.75f};
  Vec2 cardHeadTarget{0.5f, 0.7f};  // where on a card the head goes
  std::vector<CardFraming> cardFramings;
  FIELDS(ProfileScreenSO, pagePrefab, pagePrefabMobile, championDetailPrefab, championDetailPrefabMobile,
         momentKillIcon, momentDeathIcon, momentEvolveIcon, momentReviveIcon, momentMoveIcon, defaultCardZoom,
         defaultHeadFocus, cardHeadTarget, cardFramings)

  static Ref<ProfileScreenSO> Load() { return engine::Load<ProfileScreenSO>(ResourcePath); }

  CardFraming FramingFor(std::string_view pawnId) const {
    auto found = std::ranges::find(cardFramings, pawnId, &CardFraming::pawnId);
    return found != cardFramings.end() ? *found : CardFraming{std::string(pawnId), defaultHeadFocus, defaultCardZoom};
  }
};

}  // namespace features
