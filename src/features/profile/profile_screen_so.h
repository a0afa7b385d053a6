#pragma once
// What the profile is made of: assets/ProfileScreen.json. Without it, or without its page, there are no profiles.

#include "content/device/layouts.h"
#include "features/common.h"

namespace features {

struct ProfileScreenSO : content::ScreenAsset<ProfileScreenSO> {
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
  std::vector<CardFraming> cardFramings{
      {"narkuss", {0.34f, 0.78f}, 1.55f}, {"jeel", {0.52f, 0.76f}, 1.35f},  {"sakor", {0.52f, 0.77f}, 1.25f},
      {"tioo", {0.5f, 0.7f}, 1.65f},      {"wakz", {0.48f, 0.76f}, 1.4f},   {"shark", {0.32f, 0.68f}, 1.5f},
      {"kyria", {0.49f, 0.81f}, 1.4f},    {"gobgg", {0.55f, 0.71f}, 1.4f},  {"jiraya", {0.44f, 0.81f}, 1.4f},
      {"joel", {0.5f, 0.8f}, 1.4f},       {"lyegaia", {0.41f, 0.72f}, 1.4f}};  // an asset's own list replaces them
  FIELDS(ProfileScreenSO, pagePrefab, pagePrefabMobile, championDetailPrefab, championDetailPrefabMobile,
         momentKillIcon, momentDeathIcon, momentEvolveIcon, momentReviveIcon, momentMoveIcon, defaultCardZoom,
         defaultHeadFocus, cardHeadTarget, cardFramings)

  CardFraming FramingFor(std::string_view pawnId) const {
    auto found = std::ranges::find(cardFramings, pawnId, &CardFraming::pawnId);
    return found != cardFramings.end() ? *found : CardFraming{std::string(pawnId), defaultHeadFocus, defaultCardZoom};
  }
};

}  // namespace features
