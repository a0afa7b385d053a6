// When a draft is complete, both line-ups rise as rows of cards.
#include "base/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/mesh_effects.h"
#include "menu/draft/champions.h"
#include "menu/draft/draft_screen_fx.h"
#include "menu/draft/poses.h"
#include "ui/loc/loc.h"
#include "ui/rig/animated_splash.h"

namespace menu {
namespace {

// Passes null on, so that calls can be nested for a grandparent.
Object* ParentOf(Part part) { return part ? part->Parent() : nullptr; }

// Without a ban, the parent of the name and the grandparent of the icon are switched off, which
// hides their frames too.
void ShowBan(Ref<Text> name, Ref<Picture> icon, Champion ban) {
  SetText(name, NameOf(ban));
  SetActive(ParentOf(name), ban);
  SetActive(ParentOf(ParentOf(icon)), ban);
  SetSprite(icon, PortraitOf(ban));
  if (icon) icon->SetEnabled(static_cast<bool>(icon->sprite));
}

// On a card that leans, a text keeps its distance from the edge.
void FollowSkew(const DraftEndCardView& card, Ref<Text> text) {
  auto* skew = card.object().InChildren<engine::UiSkew>(engine::Inactive::Include);
  if (!skew || !text) return;
  float above = LocalToLocal(text, text->transform().Rect().Center(), skew).y - skew->transform().Rect().Center().y;
  // The shift is the tangent of the lean times the height above the card's middle: at 10 degrees
  // and 50 above, about 8.8. It is added to the present x, so it may run just once per card.
  SetX(text, text->transform().AnchoredPosition().x + std::tan(skew->angle * std::numbers::pi_v<float> / 180) * above);
}

// Poses a card for time t alone, so any moment can be drawn directly. The place in the row delays
// rise and shine by 0.09 a step, which makes the cards follow one another.
void DrawCard(const DraftEndCardView& card, float place, float t) {
  float risen = Ease::K(t, place * 0.09f + 0.15f, 0.7f), shone = Ease::K(t, place * 0.09f + 1, 1.1f);
  // The card climbs from -140 to 8, a little too high, during the first 0.7 of the rise, then
  // sinks to 0. Both branches meet at 8, so there is no jump.
  float y = risen < 0.7f ? -140 + 148 * Ease::OutCubic(risen / 0.7f) : Lerp(8.0f, 0.0f, (risen - 0.7f) / 0.3f);
  SetPosition(card.rise, {0, y});
  SetScale(card.rise, 0.92f + 0.08f * Ease::OutCubic(risen));
  // Full opacity is reached at two thirds of the rise, before the card overshoots.
  SetOpacity(card.rise, 1.5f * risen);
  SetX(card.shine, WidthOf(card.inner) * Lerp(-1.0f, 1.6f, shone));
  SetAlpha(card.shine, 0.6f * Arch(shone));
  if (Object* holder = ParentOf(card.splash))
    SetPosition(holder, {holder->transform().AnchoredPosition().x, 3 * Wave((place * 0.9f + RealNow()) / 5)});
}

}  // namespace

// Cards of an earlier showing are destroyed first. AddCards then fills _cards, blue before red,
// and WriteEnd relies on that order to match names to cards. The skew is followed last, on the
// fresh clones.
void DraftScreenFx::ShowEnd(const LineUp& blue, const LineUp& red, float seconds) {
  if (!view->endGroup) return;
  for (Ref<DraftEndCardView> card : std::exchange(_cards, {})) Destroy(card);
  SetActive(view->endGroup, true);
  for (Ref<Object> cards : {view->endCardsBlue, view->endCardsRed})
    SetX(cards, blue.ban || red.ban ? view->endCardsBesideBans : 0);
  AddCards(blue.picks, view->endCardsBlue, view->endCardTemplateBlue, false);
  AddCards(red.picks, view->endCardsRed, view->endCardTemplateRed, true);
  WriteEnd(blue, red);
  for (Ref<DraftEndCardView> card : _cards) {
    FollowSkew(*card, card->nameText);
    FollowSkew(*card, card->classText);
  }
  _endAnim.Restart(*this, EndIntro(std::max(1.0f, seconds)));
}

// Separate from ShowEnd so that a change of language can rewrite the texts without building the
// cards again. The line-ups must hold the same picks as those the cards were made from.
void DraftScreenFx::WriteEnd(const LineUp& blue, const LineUp& red) {
  SetText(view->endLabel,
          base::Upper(ui::Loc::TOr("code.draftpanel.en_attente_du_debut_du_match", "En attente du début du match")));
  ShowBan(view->endBanBlue, view->endBanBlueIcon, blue.ban);
  ShowBan(view->endBanRed, view->endBanRedIcon, red.ban);
  auto card = _cards.begin();
  for (const LineUp* side : {&blue, &red})
    for (Champion pawn : side->picks) {
      // Empty picks are skipped here as in AddCards; otherwise later names would land on the wrong
      // cards.
      if (!pawn || card == _cards.end()) continue;
      SetText((*card)->nameText, base::Upper(NameOf(pawn)));
      SetText((*card++)->classText, base::Upper(ClassOf(pawn)));
    }
}

void DraftScreenFx::AddCards(const std::vector<Champion>& pawns, Part parent, Ref<DraftEndCardView> pattern, bool red) {
  if (!parent || !pattern) return;
  for (int number = 0; Champion pawn : pawns) {
    // Counted before the empty pick is skipped, so a card keeps the number of its pick: with the
    // second of three empty, the cards read 1 and 3.
    std::string numberText = std::to_string(++number);
    if (!pawn) continue;
    DraftEndCardView& card = *Clone(pattern, parent, "Card" + numberText)->Get<DraftEndCardView>();
    SetActive(card, true);
    const content::SkinSO* skin = SkinOf(pawn, red);
    SplashFraming::Place(card.splash, skin, SplashFraming::SplashOf(skin), red, card.faceTarget, card.splashScale);
    ui::AnimatedSplash::Refresh(card.splash);
    SetText(card.number, numberText);
    _cards.emplace_back(&card);
  }
}

Sequence DraftScreenFx::EndIntro(float seconds) {
  // Runs half a second past the countdown, so that the 0 is still written.
  return DrawFor(seconds + 0.5f, [this, seconds](float t) {
    SetAlpha(view->endGroup, Ease::K(t, 0, 0.35f));
    // Rounded up: with 2.3 seconds left it shows 3, and 0 appears just when the time is over.
    SetText(view->endTimer, std::to_string(static_cast<int>(std::max(0.0f, std::ceil(seconds - t)))));
    // With five blue cards, index 5 is the first red one and gets place 0 again, so both rows rise
    // together.
    for (std::size_t i = 0; i < _cards.size(); ++i)
      if (_cards[i]) DrawCard(*_cards[i], static_cast<float>(i % 5), t);
  });
}

void DraftScreenFx::HideEnd() {
  _endAnim.Stop();
  SetAlpha(view->endGroup, 0);
  SetActive(view->endGroup, false);
}

void DraftScreenFx::FinishEndForPreview() {
  constexpr float longAfter = 10;
  _endAnim.Stop();
  SetAlpha(view->endGroup, 1);
  // Ten seconds is past the end of rise and shine, so each card is drawn at place 0 in its final
  // pose.
  for (Ref<DraftEndCardView> card : _cards)
    if (card) DrawCard(*card, 0, longAfter);
}

}  // namespace menu
