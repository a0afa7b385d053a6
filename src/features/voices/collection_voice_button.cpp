/*
 * Drives the button that leads from a champion's page to its voice window. Created records the
 * resting place and colours, Refresh takes in the champion and whether it is owned, and clicks and
 * hovering then act on that stored state. A champion that can't be chosen from gets grey graphics
 * and a short message instead of the window. Seen ids of all champions share one stored set,
 * against which HasUnseen checks the lines owned now.
 */
#include "features/voices/collection_voice_button.h"

#include <numbers>

#include "base/storage.h"
#include "content/cosmetics/champion_voice_catalog.h"
#include "engine/ui/canvas.h"
#include "features/owned/holdings.h"
#include "features/voices/window/voice_window_panel.h"
#include "net/network_manager.h"
#include "net/wardrobe/ownership.h"
#include "ui/loc/loc.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {
namespace {

using ui::Loc;

std::vector<std::string> OwnedLines(const content::PawnSO* champion) {
  std::vector<std::string> ids;
  const net::NetworkManager& network = net::NetworkManager::Instance();
  if (!champion) return ids;
  for (const content::ChampionVoiceSO* line : content::ChampionVoiceCatalog::ForPawn(champion->pawnId))
    if (network.ownership.IsVoiceOwned(line->Id())) ids.push_back(line->Id());
  return ids;
}

// Moves each channel 60% of the way to a cool grey and keeps the alpha: a red of 1 becomes 0.4 * 1
// + 0.6 * 0.45 = 0.67.
Color Greyed(Color color) { return base::Lerp(color, Color{0.45f, 0.45f, 0.5f, color.a}, 0.6f); }

}  // namespace

std::set<std::string> CollectionVoiceButton::Seen() {
  std::vector<std::string> seen = base::StoredSettings().Ids(SeenKey);
  return {seen.begin(), seen.end()};
}

void CollectionVoiceButton::MarkSeen(const content::PawnSO* champion) {
  // With nothing new there is no write and no flush. Otherwise the owned ids are merged into the
  // stored ones, so that the marks of other champions survive.
  if (!HasUnseen(champion)) return;
  std::set<std::string> seen = Seen();
  for (std::string& id : OwnedLines(champion)) seen.insert(std::move(id));
  base::StoredSettings().SetIds(SeenKey, seen);
  base::StoredSettings().Flush();
}

bool CollectionVoiceButton::HasUnseen(const content::PawnSO* champion) {
  return std::ranges::any_of(OwnedLines(champion),
                             [seen = Seen()](const std::string& id) { return !seen.contains(id); });
}

void CollectionVoiceButton::Created() {
  WhenClicked(button, *this, &CollectionVoiceButton::OnClick);
  SetActive(lockMessage, false);
  // Read before Late moves the button. Late uses it as the leftmost place, so a value read later
  // would let the button drift.
  _defaultX = transform().AnchoredPosition().x;
  if (pip) _pipPlace = pip->transform().AnchoredPosition();
  for (Graphic* graphic : object().AllInChildren<Graphic>(engine::Inactive::Include)) {
    auto holds = [graphic](Ref<Object> part) { return part && graphic->object().IsInside(*part); };
    // These parts keep their own colours when the rest turns grey. The others are stored once, so
    // that Refresh greys the original colour and not one that is already grey.
    if (!holds(lockIcon) && !holds(lockMessage) && !holds(pip)) _baseColors.emplace_back(graphic, graphic->color);
  }
}

void CollectionVoiceButton::Refresh(const content::PawnSO* champion, bool owned) {
  // A refresh for the same champion, still locked, lets a message that is being shown run its
  // time.
  if (champion != _pawn || owned) SetActive(lockMessage, false);
  _pawn = champion;
  _canChoose = owned && !Holdings::IsOffline();
  SetText(label, Loc::TOr("voice.button", "VOIX"));
  SetActive(lockIcon, !owned);
  for (const auto& [graphic, color] : _baseColors) SetColor(graphic, _canChoose ? color : Greyed(color));
  SetActive(pip, _canChoose && HasUnseen(champion));
}

// A page is laid out only after it has been filled.
void CollectionVoiceButton::Late() {
  constexpr float gap = 14;
  Object* parent = object().Parent();
  if (!_nameText || _nameText->text.empty() || !parent || !parent->transform().IsRectangle()) return;
  float nameEnd = engine::LocalToLocal(_nameText, {_nameText->Layout().Bounds().Right(), 0}, parent).x;
  float half = transform().Size().x / 2 * transform().LocalScale().x;
  // An offset from the parent's right edge. If the name ends 200 before that edge and half the
  // button is 60, this gives -200 + 60 + 14 = -126; a default of -150 yields to it, one of -100
  // stays.
  float wanted = nameEnd + half + gap - parent->transform().Rect().Right();
  SetPosition(object(), {std::max(_defaultX, wanted), transform().AnchoredPosition().y});
}

void CollectionVoiceButton::OnClick() {
  if (!_pawn) return;
  if (!_canChoose) return _msg.Restart(*this, FlashLockMessage());
  MarkSeen(_pawn);
  SetActive(pip, false);
  VoiceWindowPanel::Open(_pawn);
}

void CollectionVoiceButton::PointerEnter(engine::PointerEvent&) {
  if (_pawn && !_canChoose) _msg.Restart(*this, FlashLockMessage());
}

Sequence CollectionVoiceButton::FlashLockMessage() {
  // Being offline is tested first, since an owned champion can't be chosen from then either. The
  // other text needs _pawn, which both callers check.
  SetText(lockMessageText,
          Holdings::IsOffline()
              ? Loc::TOr("voice.offline", "Hors ligne : connecte-toi pour choisir ses voix.")
              : Loc::TOr("voice.locked", "Débloque {0} pour choisir ses voix.", _pawn->LocalizedName()));
  SetActive(lockMessage, true);
  co_await engine::RealSeconds(2.2);
  SetActive(lockMessage, false);
}

Sequence CollectionVoiceButton::HopLoop() {
  for (;;) {
    SetPosition(pip, _pipPlace);
    co_await engine::RealSeconds(1.8);
    // The loop keeps waiting while the dot is hidden, so Refresh can show it again without
    // restarting anything.
    if (!IsActive(pip)) continue;
    co_await ui::RealTween(0.3f, [this](float t) {
      SetPosition(pip, _pipPlace + Vec2{0, std::sin(std::numbers::pi_v<float> * t) * 9});
    });
  }
}

}  // namespace features
