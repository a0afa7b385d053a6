#include "features/profile/champions/profile_champion_cards.h"

#include "base/maths.h"
#include "engine/ui/layout_group.h"
#include "features/parts.h"
#include "features/profile/champions/profile_card_flip.h"
#include "features/profile/champions/profile_champion_detail.h"
#include "features/profile/profile_champions.h"
#include "features/profile/profile_page.h"

namespace features {

void ProfileCardsFit::Refit() {
  constexpr float tolerance = 0.5f;
  float room = transform().Size().x;
  if (room <= 1) return;
  auto* row = object().Get<engine::Row>();
  float spacing = row ? row->spacing : 0, used = row ? row->padding.Width() : 0;
  for (Object* child : object().Children()) {
    auto* card = child->Get<ProfileChampionRowView>();
    if (!card) continue;
    float width = card->Layout().preferred.x > 0 ? card->Layout().preferred.x : child->transform().Size().x;
    bool fits = room + tolerance >= used + width;
    child->SetActive(fits);
    if (fits) used += spacing + width;
  }
}

void ProfileChampionCards::FillChampions(const std::vector<net::ChampionCareer>& careers) {
  if (!championsContainer || !championRowTemplate) return;
  championsContainer->object().ClearChildren();
  _cards.clear();
  for (const net::ChampionCareer& career : careers)
    if (career.games > 0 && !ProfileChampions::IsHidden(career.id)) AddCard(career);
  SetActive(championsEmptyText, _cards.empty());
  SizeCards();
  championsContainer->Refit();
}

void ProfileChampionCards::AddCard(const net::ChampionCareer& career) {
  ProfileChampionRowView* card = ShowCopy(championRowTemplate, championsContainer, "Card_" + career.id);
  card->Fill(career);
  _cards.push_back({card, career.games});
  if (auto* flip = card->object().Get<ProfileCardFlip>(); flip && ProfileChampionDetail::IsAvailable())
    flip->onOpen = [career] { ProfileChampionDetail::Show(ProfilePage::Instance(), career); };
}

void ProfileChampionCards::SetHeights(float least, float most) {
  championCardMinHeight = least;
  championCardMaxHeight = most;
  SizeCards();
}

void ProfileChampionCards::SizeCards() {
  if (_cards.empty()) return;
  auto mostGames = static_cast<float>(std::ranges::max(_cards, {}, &PlayedCard::games).games);
  for (const auto& [card, games] : _cards)
    card->Layout().min.y = card->Layout().preferred.y =
        base::Lerp(championCardMinHeight, championCardMaxHeight, static_cast<float>(games) / mostGames);
}

}  // namespace features
