/*
 * Shows a player's title and pinned achievements, with an intro if asked for. Bind names the
 * player; ShowOrRequest shows what is known at once or requests it, and the Changed event brings
 * the answer to Show. Show fills the view and may start Intro, which draws each frame from the
 * seconds passed. Create must come first, because it sets the _view that the other methods use
 * unchecked.
 */
#include "features/achievements/showcase/player_showcase.h"

#include <cmath>

#include "engine/assets/template.h"
#include "features/achievements/achievement_text.h"
#include "features/parts.h"
#include "features/profile/profile_style.h"
#include "net/network_manager.h"
#include "net/social/player_displays.h"
#include "ui/loc/loc.h"
#include "ui/loc/localization_manager.h"
#include "ui/motion/canvas_group_fader.h"

namespace features {
namespace {

using base::Clamp01, net::NetworkManager;

constexpr float titleSeconds = 0.35f, firstPinAt = 0.3f, pinStagger = 0.15f, popSeconds = 0.45f, flashSeconds = 0.6f;
constexpr Color flashColor{1, 0.94f, 0.76f, 0};

// From one value over a peak to another.
float Over(float from, float peak, float to, float peakAt, float k) {
  // k runs from 0 to 1. With 0.3, 1.18, 1 and a peakAt of 0.55, the value grows from 0.3 to 1.18
  // at k = 0.55 and settles at 1. peakAt must stay below 1, or the second part would divide by
  // zero at the end.
  return k < peakAt ? std::lerp(from, peak, k / peakAt) : std::lerp(peak, to, (k - peakAt) / (1 - peakAt));
}

}  // namespace

// --- a pin ---

void PlayerShowcaseHover::Attach(Object& card, const net::PlayerShowcasePin& pin) {
  // Each call adds another trigger, so a card should be attached only once.
  auto& hover = card.Add<PlayerShowcaseHover>();
  hover.entry = Entry(pin);
  hover.isSilent = true;
}

net::AchievementEntry PlayerShowcaseHover::Entry(const net::PlayerShowcasePin& pin) {
  auto [id, threshold] = AchievementText::Identify(pin.api);
  // Builds an entry with a single level and counts it as reached, so that the tooltip shows it as
  // obtained. The pin's own id goes before the one worked out from its api.
  return {.id = pin.id.empty() ? id : pin.id,
          .level = 1,
          .levels = {{pin.api, threshold, pin.tier, pin.stars, pin.group, 0, pin.percent}}};
}

void PlayerShowcasePinView::Fill(const net::PlayerShowcasePin& pin) {
  auto [id, threshold] = AchievementText::Identify(pin.api);
  ShowSprite(icon, AchievementText::Icon(pin.api, false));
  // This colour has an alpha of 0, so the flash stays unseen until PopIn raises it.
  SetColor(flash, flashColor);
  SetText(nameText, AchievementText::Name(id, threshold, false, false));
  ShowAchievementStars(starsContainer, starTemplate, pin.stars, pin.group);
  PlayerShowcaseHover::Attach(object(), pin);
}

// Takes the seconds since this pin's own start, which are negative while it waits.
void PlayerShowcasePinView::PopIn(float seconds) {
  float popped = Clamp01(seconds / popSeconds);
  // At 0 the curve would already give a scale of 0.3, so a waiting pin is set to 0 to stay out of
  // sight.
  SetScale(pop, popped > 0 ? Over(0.3f, 1.18f, 1, 0.55f, popped) : 0);
  SetAngle(pop, Over(-12, 3, 0, 0.55f, popped));
  // The flash begins halfway through the pop, at 0.225 s, is brightest a quarter of its 0.6 s
  // later, at 0.375 s, and is gone at 0.825 s.
  SetColor(flash, flashColor.WithAlpha(Over(0, 0.9f, 0, 0.25f, Clamp01((seconds - popSeconds / 2) / flashSeconds))));
}

// --- the whole ---

match::ShowcasePresenter* PlayerShowcase::Create(Object& parent, bool compact) {
  auto* view = engine::Spawn<PlayerShowcaseView>(compact ? CompactPrefabPath : LargePrefabPath, parent);
  // The caller gets null if the view couldn't be spawned.
  if (!view) return nullptr;
  view->object().Rename(compact ? "PlayerShowcaseCompact" : "PlayerShowcase");
  SetActive(view->pinTemplate, false);
  SetAlpha(view->group, 0);
  auto& showcase = view->object().Add<PlayerShowcase>();
  showcase._view = view;
  return &showcase;
}

void PlayerShowcase::Bind(const std::string& userId, bool animateIn) {
  // Binding the shown player again changes nothing and so doesn't replay the intro. If his data
  // hasn't come yet, the rest runs and asks once more.
  if (userId == _userId && _shown) return;
  _userId = userId;
  _animate = animateIn;
  _shown = false;
  SetAlpha(_view->group, 0);
  DestroyAll(_pins);  // unseen, they would still open their tooltips
  ShowOrRequest();
}

// The player may have chosen another title while this was away.
void PlayerShowcase::Enabled() {
  WhileEnabled(NetworkManager::Instance().displays.Changed, [this](const net::PlayerDisplayInfo& info) {
    // The event tells of any player, not just this one.
    if (info.userId == _userId) Show(info);
  });
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, [this] {
    // Fill rather than Show, so that new words don't restart the intro.
    if (const net::PlayerDisplayInfo* known = _shown ? NetworkManager::Instance().displays.Find(_userId) : nullptr)
      Fill(*known);
  });
  ShowOrRequest();
}

void PlayerShowcase::ShowOrRequest() {
  NetworkManager& network = NetworkManager::Instance();
  // Until Bind has named a player there is nothing to look up; this also keeps an early Enabled
  // away from Show.
  if (_userId.empty()) return;
  if (const net::PlayerDisplayInfo* known = network.displays.Find(_userId)) Show(*known);
  else network.displays.Request({_userId});
}

void PlayerShowcase::Show(const net::PlayerDisplayInfo& info) {
  _shown = true;
  // An intro still running would otherwise draw alongside the new one.
  StopSequences();
  Fill(info);
  // A player with nothing to show counts as shown, but stays invisible.
  SetAlpha(_view->group, info.IsEmpty() ? 0 : 1);
  if (_animate && IsOn() && !info.IsEmpty()) Start(Intro());
}

void PlayerShowcase::Fill(const net::PlayerDisplayInfo& info) {
  SetActive(_view->titleBadge, !info.titleApi.empty());
  SetText(_view->titleText, info.titleApi.empty() ? "" : base::Upper(AchievementText::Title(info.titleApi)));
  SetColor(_view->titleText, ProfileStyle::TitleColor);
  // Comes before the return below, so that _pins never keeps those of earlier data.
  DestroyAll(_pins);
  if (!_view->pinsContainer || !_view->pinTemplate) return;
  // Pins without an api are left out of _pins too, so they leave no gap in the intro's rhythm.
  for (const net::PlayerShowcasePin& pin : info.showcase)
    if (!pin.api.empty()) _pins.emplace_back(ShowCopy(_view->pinTemplate, _view->pinsContainer))->Fill(pin);
}

Sequence PlayerShowcase::Intro() {
  // Three pins take 0.3 + 0.45 + 0.6 + 2 * 0.15 = 1.65 s, enough for the last one's flash to end.
  // The max keeps an empty list from shortening the time.
  float total =
      firstPinAt + popSeconds + flashSeconds + pinStagger * std::max(static_cast<float>(_pins.size()) - 1, 0.f);
  for (float seconds = 0; seconds < total; seconds += ui::RealDelta()) {
    DrawIntro(seconds);
    co_await engine::NextFrame();
  }
  // The loop stops short of the total, so this last draw puts everything at its exact end.
  DrawIntro(total);
}

void PlayerShowcase::DrawIntro(float seconds) {
  float title = Clamp01(seconds / titleSeconds);
  if (_view->titleBadge) GroupOf(*_view->titleBadge).alpha = title;
  SetScale(_view->titleBadge, 0.9f + 0.1f * OutSquare(title));
  // Each pin starts 0.15 s after the one before: the third, at place 2, at 0.3 + 0.3 = 0.6 s.
  // _pins is read anew on each frame, so pins replaced by a change of language join in at the
  // right moment.
  for (float place = 0; Ref<PlayerShowcasePinView> pin : _pins) pin->PopIn(seconds - firstPinAt - pinStagger * place++);
}

// --- on a profile ---

void AchievementSlotView::Fill(const net::AchievementEntry* entry) {
  const net::AchievementLevelEntry* level = entry ? entry->Shown() : nullptr;
  ShowSprite(icon, level ? AchievementText::Icon(level->api, false) : nullptr);
  SetText(nameText, entry ? AchievementText::Name(entry->id, level ? level->threshold : 0, false, false) : "");
  SetText(tierText,
          level ? ui::Loc::TOr("ach.ui.tier_level", "Palier {0}", AchievementText::TierName(level->tier)) : "");
  if (level) SetColor(tierText, AchievementText::TierColor(level->tier));
  if (entry) object().GetOrAdd<AchievementTooltipTrigger>().entry = *entry;
}

void AchievementShelf::FillShowcase(const std::vector<std::string>& ids, std::span<const net::AchievementEntry> known) {
  SetActive(showcaseEmptyText, ids.empty());
  if (!showcaseContainer || !showcaseSlotTemplate) return;
  ClearBut(showcaseContainer, showcaseSlotTemplate);
  for (const std::string& id : ids) {
    auto entry = std::ranges::find(known, id, &net::AchievementEntry::id);
    ShowCopy(showcaseSlotTemplate, showcaseContainer)->Fill(entry == known.end() ? nullptr : &*entry);
  }
}

}  // namespace features
