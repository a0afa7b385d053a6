/*
 * Fills the player card from three sources: the cached profile, the worn cosmetics and the sign-in
 * state. Events lead to the narrowest refresh that covers them, while a change of language,
 * username or guest status redraws the whole card. Level and experience are remembered in fields,
 * so ShowLevel can rewrite its texts at any time without asking the network. The plate decides
 * where the name and the experience go, so a new plate also means a new layout.
 */
#include "menu/shell/card/profile_part.h"

#include "account/cognito_auth_service.h"
#include "base/storage.h"
#include "content/catalogues.h"
#include "engine/ui/canvas.h"
#include "menu/shell/destinations.h"
#include "menu/shell/scene/game_scene.h"
#include "menu/sign_in/login_flow_panel.h"
#include "net/account/player_profile.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "net/wardrobe/wardrobe_channel.h"
#include "ui/identity/own_look.h"
#include "ui/identity/styled_name.h"
#include "ui/loc/loc.h"
#include "ui/settings/settings_panel.h"
#include "ui/style/gold_button_style.h"
#include "ui/widgets/scene_transition.h"

namespace menu {

using net::NetworkManager, ui::Loc, ui::OwnLook, ui::PlateView;

static bool IsGuest() { return NetworkManager::Instance().profile.Cached().IsGuest; }

void ProfilePart::Created() {
  // Guest status is read at the click, not when the button is wired, so one button serves both
  // cases: a guest gets the upgrade, anyone else goes to the connection scene.
  WhenClicked(createAccountButton, *this, [] {
    if (IsGuest()) LoginFlowPanel::OpenGuestUpgrade();
    else ui::SceneTransition::Load(ui::SettingsPanel::ConnectionScene);
  });
  WhenClicked(roomEditButton, *this, [] { Destinations::Open(Destination::AvatarPicker); });
  // The profile is tried silently first. The picker goes through Open, so the player is told that
  // nothing is there only when both fail.
  WhenClicked(avatarButton, *this, [] {
    if (!Destinations::TryOpen(Destination::Profile)) Destinations::Open(Destination::AvatarPicker);
  });
}

// The listeners last only while the card is enabled, so the Refresh at the end catches up on
// whatever changed in the meantime.
void ProfilePart::Enabled() {
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &ProfilePart::Refresh);
  WhileEnabled(account::CognitoAuthService::UsernameChanged, &ProfilePart::Refresh);
  Listen();
  Refresh();
}

void ProfilePart::Started() {
  Refresh();
  if (plate) plate->PlayDeploy(0.15f);
}

void ProfilePart::Listen() {
  NetworkManager& network = NetworkManager::Instance();
  WhileEnabled(network.profile.OnXpUpdated, &ProfilePart::OnXpUpdated);
  WhileEnabled(network.profile.OnGuestStatusChanged, [this](bool) { Refresh(); });
  WhileEnabled(network.wardrobe.OnAvatarChanged, &ProfilePart::RefreshAvatar);
  WhileEnabled(network.wardrobe.OnBorderChanged, &ProfilePart::RefreshAvatar);
  WhileEnabled(network.wardrobe.OnNameStyleChanged, &ProfilePart::RefreshName);
  WhileEnabled(network.wardrobe.OnPlateChanged, &ProfilePart::RefreshPlate);

  network.economy.GetCurrency();
  const net::PlayerProfile::Values& known = network.profile.Cached();
  // Cached values take the same path as a live update, which keeps texts and bar in step. Before
  // the profile is loaded the bar stays as it was.
  if (known.IsLoaded) OnXpUpdated(known.Level, known.Xp, known.XpForNextLevel);
}

void ProfilePart::Refresh() {
  RefreshName();
  RefreshAvatar();
  RefreshPlate();
  RefreshGuestButton();
  ShowLevel();
}

void ProfilePart::RefreshGuestButton() {
  bool isSignedIn = account::CognitoAuthService::IsAuthenticated();
  // Signed-out players and guests both see the button, provided the login panel is available. The
  // text below tells them apart: signing in for the first, creating an account for the second.
  bool isShown = (IsGuest() || !isSignedIn) && LoginFlowPanel::IsAvailable();
  SetActive(createAccountButton, isShown);
  SetText(createAccountText, Loc::T(isSignedIn ? "login.profile.create_account" : "login.sign_in"));
  // The gold skin is put on once, the first time the button is shown while a skin exists. Later
  // refreshes stop here.
  if (!isShown || ui::GoldButtonStyle::IsApplied(createAccountButton)) return;
  if (const ui::GoldButtonSkin* skin = LoginFlowPanel::GoldButton())
    ui::GoldButtonStyle::Apply(createAccountButton, *skin);
}

// --- level ---

void ProfilePart::OnXpUpdated(int level, int xp, int xpForNextLevel) {
  _level = level;
  _xp = xp;
  _xpForNextLevel = xpForNextLevel;
  ShowLevel();
  // A threshold below 1 stands for the highest level: it fills the bar and avoids a division by
  // zero. Otherwise 150 of 600 gives 0.25, which is 20 wide with the default full width of 80.
  SetXpProgress(xpForNextLevel >= 1 ? static_cast<float>(xp) / xpForNextLevel : 1);
}

void ProfilePart::ShowLevel() {
  bool isHighest = _xpForNextLevel < 1;
  SetText(xpText, isHighest ? Loc::TOr("code.profilepart.xp_total", "{0} XP", _xp)
                            : Loc::TOr("code.profilepart.xp_progress", "{0} / {1} XP", _xp, _xpForNextLevel));
  // The hover flag is tested on every redraw, so experience that arrives while the pointer rests
  // on the badge updates the breakdown instead of bringing the level number back.
  if (_hoveringLevel) SetText(levelText, base::Format(isHighest ? "{0}" : "{0} / {1}", _xp, _xpForNextLevel));
  else if (!levelPrefix) SetText(levelText, std::to_string(_level));
  else
    SetText(levelText,
            base::Format("<size=62%>{0}</size> {1}", Loc::TOr("code.profilepart.level_short", "NIV."), _level));
}

void ProfilePart::ShowXpBreakdown() {
  _hoveringLevel = true;
  ShowLevel();
}

void ProfilePart::ShowLevelNumber() {
  _hoveringLevel = false;
  ShowLevel();
}

void ProfilePart::SetXpProgress(float normalized) {
  // Clamping keeps the bar within its frame when the experience exceeds the threshold. The height
  // is left as it is.
  if (xpBar) SetSize(xpBar, {xpBarMaxWidth * base::Clamp01(normalized), xpBar->transform().Size().y});
}

// --- what the player wears ---

void ProfilePart::RefreshName() {
  SetText(nameUserText, SignedInName(Loc::T("code.profilepart.joueur")));
  ui::StyledName::Apply(nameUserText, OwnLook::NameStyleId(), true);
}

void ProfilePart::RefreshAvatar() {
  OwnLook::ShowAvatar(profileIcon, true);
  // Without an avatar catalogue there is nothing to look the worn avatar up in, so the splash of
  // the stored king skin replaces what ShowAvatar set.
  if (content::Get().avatars.avatars.empty())
    SetSprite(profileIcon, KingSplash(base::StoredSettings().Text(KING_SKIN_PREF)));
  // The icons follow the click: with a profile screen the avatar leads there and shows the view
  // sign, otherwise it leads to the picker and shows the pencil. With neither destination filled
  // the button goes away.
  bool hasProfile = Destinations::IsFilled(Destination::Profile);
  SetActive(avatarButton, hasProfile || Destinations::IsFilled(Destination::AvatarPicker));
  SetActive(pencil, !hasProfile);
  SetActive(viewProfile, hasProfile);
}

void ProfilePart::RefreshPlate() {
  if (!plate || !profileIcon) return;
  // The plate is set again only when another one is worn. The layout runs regardless, because it
  // also depends on the current rectangles of the card and the avatar.
  if (std::string worn = OwnLook::PlateId(); worn != plate->plateId) plate->SetPlate(worn);
  LayOutOnPlate();
}

// The plate's disc lies under the avatar; the texts go where the plate has room for them.
void ProfilePart::LayOutOnPlate() {
  // The avatar is the fixed point. Its centre and right edge are converted into the card's space,
  // and their distance is the radius to which the plate's disc is scaled.
  Rect icon = profileIcon->transform().Rect(), card = transform().Rect();
  Vec2 centre = LocalToLocal(profileIcon, icon.Center(), object());
  float radius = LocalToLocal(profileIcon, {icon.Right(), icon.Center().y}, object()).x - centre.x;
  // An avatar twice as wide as the disc in the plate's own measure gives a scale of 2. The lower
  // limit keeps the scale above zero, since the experience text's position is divided by it below.
  float scale = std::max(0.05f, 2 * radius / PlateView::AvatarDiameter);
  auto put = [&](Part part, Vec2 onPlate, Vec2 pivot = {0, 0.5f}) {
    if (!part) return;
    part->transform().SetAnchors({0, 0.5f}, {0, 0.5f});
    part->transform().SetPivot(pivot);
    // Positions on the plate count downwards from its top left corner, hence the negative vertical
    // scale. Subtracting the card's left edge and middle height matches the anchors set above;
    // changing one without the other would shift everything.
    SetPosition(part,
                centre - Vec2{card.x, card.Center().y} + (onPlate - PlateView::AvatarCenter) * Vec2{scale, -scale});
  };
  constexpr Rect name = PlateView::NameRect, sub = PlateView::SubRect;
  constexpr float gapBehindBar = 10;
  SetScale(plate, scale);
  put(plate, {0, 0}, {0, 1});
  put(nameUserText, {name.x, name.Center().y});
  SetSize(nameUserText, Vec2{PlateView::NameRightFor(plate->plateId) - name.x, name.height} * scale);
  put(xpRow, {sub.x, sub.Center().y});
  // The row's width and the gap are in card units, and put multiplies by the scale again, so they
  // are divided first. At scale 2, a row of 90 plus the gap of 10 becomes 50 on the plate and 100
  // on the card.
  put(xpText, {sub.x + (xpRow ? (xpRow->transform().Size().x + gapBehindBar) / scale : 0), sub.Center().y});
}

void ProfilePart::SetRoomEditButton(bool show) {
  bool shows = show && roomEditButton && Destinations::IsFilled(Destination::AvatarPicker);
  SetActive(roomEditButton, shows);
  // The pip and the edit button exclude each other. When the picker isn't filled, the pip stays
  // even if the button was asked for.
  SetActive(newAvatarsPip, !shows);
}

void LevelCountHover::PointerEnter(engine::PointerEvent&) {
  if (auto* card = object().InParents<ProfilePart>()) card->ShowXpBreakdown();
}

void LevelCountHover::PointerExit(engine::PointerEvent&) {
  if (auto* card = object().InParents<ProfilePart>()) card->ShowLevelNumber();
}

}  // namespace menu
