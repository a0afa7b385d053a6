/*
 * Makes a building on the map glow and answer the pointer. Pointer events only change the state;
 * Frame then moves the shown look towards that state's palette and writes it to a material of the
 * building's own. The same events colour the sign, drive the shared info panel and raise signals
 * for listeners. Name and sign follow the language.
 */
#include "menu/shell/map/building_hover_glow.h"

#include "engine/assets/theme.h"
#include "menu/shell/approach.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "menu/shell/slug.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace menu {

using ui::SoundManager, ui::Sounds;
using Dispatcher = PanelInfoZoneDispatcher;

void BuildingHoverGlow::Created() {
  _image = object().Get<Picture>();
  Ref<engine::Material> authored = _image ? _image->material : nullptr;
  // An unexpected shader is only reported: the setup goes on, and the material is copied all the
  // same.
  if (!authored || authored->ShaderName() != base::Name("UI/SpriteGlow"))
    base::LogWarning(
        base::Format("[BuildingHoverGlow] {0}: Image material should use shader 'UI/SpriteGlow'.", object().Name()));
  if (authored) {
    // Copied because the values are written per building; on a shared material, hovering over one
    // would light every building that uses it.
    _materialInstance = std::make_unique<engine::Material>(*authored, authored->Name() + " (Instance)");
    _image->material = _materialInstance.get();
  }
  // Comes after the copy, as Apply writes to it. The building starts in its first state without a
  // fade.
  SetStateImmediate(initialState);
  WhileAlive(ui::LocalizationManager::OnLanguageChanged, &BuildingHoverGlow::Rename);
  Rename();
}

void BuildingHoverGlow::Rename() {
  // The key is made from the display name, which is also the text shown when there is no
  // translation. Changing that name therefore changes the key.
  _localizedName = ui::Loc::TOr("building." + Slug(displayName) + ".name", displayName);
  SetText(signText, _localizedName);
}

const std::string& BuildingHoverGlow::LocalizedDisplayName() {
  // Fills the name for callers that ask before Created has run.
  if (_localizedName.empty()) Rename();
  return _localizedName;
}

Object* BuildingHoverGlow::GetPanelAnchor(PanelSide side) const {
  switch (side) {
    case PanelSide::Top: return panelAnchorTop.Get();
    case PanelSide::Bottom: return panelAnchorBottom.Get();
    case PanelSide::Right: return panelAnchorRight.Get();
    case PanelSide::Left: return panelAnchorLeft.Get();
  }
  return nullptr;
}

// --- the look ---

BuildingHoverGlow::Look BuildingHoverGlow::Target() const {
  const GlowPalette& palette = _state == GlowState::Idle ? idle : _state == GlowState::Hover ? hover : selected;
  // The gradient switch becomes 0 or 1 so that it can fade like the other numbers; halfway through
  // a change it is in between.
  return {palette.color1, palette.color2, palette.intensity, palette.useGradient ? 1.0f : 0.0f, palette.imageAlpha};
}

void BuildingHoverGlow::SetStateImmediate(GlowState state) {
  _state = state;
  Apply(Target());
}

void BuildingHoverGlow::Frame() {
  Look target = Target();
  // Nothing is written once the look has arrived. A change to the width, the falloff or the pulse
  // alone therefore doesn't show until the look changes again.
  if (target == _look) return;
  const Approach move(lerpSpeed, ui::RealDelta());
  Apply({move(_look.color1, target.color1), move(_look.color2, target.color2), move(_look.intensity, target.intensity),
         move(_look.useGradient, target.useGradient), move(_look.imageAlpha, target.imageAlpha)});
}

void BuildingHoverGlow::Apply(const Look& look) {
  _look = look;
  // The picture's own alpha is set before the material is tested, so a building without one still
  // fades between its states.
  SetAlpha(_image, look.imageAlpha);
  if (!_materialInstance) return;
  _materialInstance->Set("_GlowColor1", look.color1);
  _materialInstance->Set("_GlowColor2", look.color2);
  const std::pair<const char*, float> numbers[] = {{"_UseGradient", look.useGradient},
                                                   {"_GlowIntensity", look.intensity},
                                                   {"_GlowWidth", glowWidth},
                                                   {"_GlowFalloff", glowFalloff},
                                                   {"_GradientAngle", gradientAngle},
                                                   {"_GradientScrollSpeed", gradientScrollSpeed},
                                                   {"_GradientContrast", gradientContrast},
                                                   {"_PulseSpeed", pulseSpeed},
                                                   {"_PulseAmplitude", pulseAmplitude}};
  for (auto [property, value] : numbers) _materialInstance->Set(property, value);
}

// --- pointers ---

// Its sign says its name already.
bool BuildingHoverGlow::NeedsPanel() const { return HasChoiceMenu() || isUnderConstruction || !IsActive(signText); }

void BuildingHoverGlow::LightSign(bool on) const {
  SetColor(signText, engine::ThemeColor(on ? "border-active" : "text"));
}

void BuildingHoverGlow::PointerEnter(engine::PointerEvent&) {
  if (Muted()) return;
  SoundManager::Sfx(&Sounds::buildingHover);
  // A selected building keeps its look under the pointer; the sign and the sound still respond.
  if (_state != GlowState::Selected) _state = GlowState::Hover;
  LightSign(true);
  // The panel appears on hover only if it tells more than the sign does. A click pins it without
  // asking that.
  if (Dispatcher* panels = Dispatcher::Instance(); panels && NeedsPanel()) panels->Show(this);
  onHoverEnter.Raise();
}

void BuildingHoverGlow::PointerExit(engine::PointerEvent& event) {
  if (Muted()) return;
  if (_state != GlowState::Selected) _state = GlowState::Idle;
  LightSign(false);
  // Asked for even if entering showed no panel, since the answer of NeedsPanel can change while
  // the pointer is inside.
  if (Dispatcher* panels = Dispatcher::Instance()) panels->Hide(this, event.IsTouch());
  onHoverExit.Raise();
}

void BuildingHoverGlow::PointerClick(engine::PointerEvent&) {
  if (Muted()) return;
  SoundManager::Sfx(&Sounds::buildingClick);
  if (toggleSelectedOnClick) SetSelected(_state != GlowState::Selected);
  if (Dispatcher* panels = Dispatcher::Instance()) panels->Pin(this);
  // Raised last, so listeners find the selection and the pinned panel already settled.
  onClick.Raise();
}

// It doesn't hear the pointer leave while a page has taken the map's place.
void BuildingHoverGlow::Disabled() {
  LightSign(false);
  // Set at once, because no frame runs here to fade it while disabled; otherwise the building
  // would come back still lit. A selection is kept.
  if (_state == GlowState::Hover) SetStateImmediate(GlowState::Idle);
}

}  // namespace menu
