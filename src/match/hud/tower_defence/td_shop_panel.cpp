/*
 * Runs the shop in which a player buys enemies to send to others in tower-defence versus. A
 * purchase counts from the click: AddOne notes the id in _underWay, hands the action to the
 * planning and takes the id out again when the answer comes. Bought joins these ids with the
 * planned sends, and counts, costs, income and the send limit are worked out from that basket each
 * time. RefreshUI then carries the results to the entries and the HUD.
 */
#include "match/hud/tower_defence/td_shop_panel.h"

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "core/model/multiboard_state.h"
#include "match/hud/game_hud.h"
#include "match/orchestration/game_manager.h"
#include "match/orchestration/planning/turn_planning.h"
#include "match/orchestration/tower_defence/versus_flow.h"
#include "ui/loc/loc.h"
#include "ui/loc/refusal_text.h"
#include "ui/notice/error_toast.h"
#include "ui/tooltip/history_tooltip_trigger.h"

namespace match {
namespace {

using base::Format, base::LogInfo, base::LogWarning, core::TDSendableEnemy, ui::Loc;

const core::MultiboardGameState* Boards() { return GameManager::Instance().versus().boards().Known(); }

// Points into the catalogue of the known boards, so the result is for use at once. That is why
// _underWay keeps ids and a Basket is built anew for each call.
const TDSendableEnemy* OfferOf(Name enemyId) {
  if (!Boards()) return nullptr;
  auto offer = std::ranges::find(Boards()->EnemyCatalog, enemyId, &TDSendableEnemy::EnemyId);
  return offer == Boards()->EnemyCatalog.end() ? nullptr : &*offer;
}

using Basket = TDShopPanel::Basket;

int CountOf(Name enemyId, const Basket& bought) {
  return static_cast<int>(std::ranges::count(bought, enemyId, &TDSendableEnemy::EnemyId));
}

// The member pointer picks what is added up, so one loop serves both cost and income: costs of 10
// and 15 give 25.
int Sum(int TDSendableEnemy::*value, const Basket& bought) {
  int sum = 0;
  for (const TDSendableEnemy* enemy : bought) sum += enemy->*value;
  return sum;
}

// Needs known boards; AddOne and RefreshUI both make sure of them before they call it.
bool IsAtSendLimit(const Basket& bought) { return std::ssize(bought) >= Boards()->MaxSendsPerTurn(); }

void Offer(Ref<engine::Button> button, Ref<engine::Group> group, bool isPossible) {
  SetInteractable(button, isPossible);
  SetAlpha(group, isPossible ? 1 : 0.25f);
  if (group) group->isInteractable = isPossible;
}

}  // namespace

void TDShopPanel::Enabled() {
  if (closeButton) WhileEnabled(closeButton->clicked, &TDShopPanel::Hide);
  GameManager& game = GameManager::Instance();
  WhileEnabled(game.OnTurnResolved, &TDShopPanel::RefreshUI);
  WhileEnabled(game.OnBoardsChanged, &TDShopPanel::RefreshUI);
  // Bound to Show instead of RefreshUI, because the translated names are written by Init. As Show
  // also activates the object, the binding must hold only while the panel is enabled.
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &TDShopPanel::Show);
}

void TDShopPanel::Show() {
  SetActive(object(), true);
  // Init sets an entry back to nothing bought, so RefreshUI has to follow to bring the real counts
  // back.
  for (TDShopEntry* entry : object().AllInChildren<TDShopEntry>())
    if (const TDSendableEnemy* offer = OfferOf(entry->enemyId)) entry->Init(*offer, *this);
  RefreshUI();
}

void TDShopPanel::Hide() { SetActive(object(), false); }

// --- limits -----------------------------------------------------------------------------------------------------

int TDShopPanel::GetCurrentSendCount() {
  // Counts the planned sends alone; those still waiting for an answer are only in Bought.
  const GameManager& game = GameManager::Instance();
  return static_cast<int>(
      std::ranges::count(game.PendingActions(), core::ActionType::SendEnemy, &core::GameAction::Type));
}

TDShopPanel::Basket TDShopPanel::UnderWay() const {
  Basket offers;
  for (Name enemyId : _underWay) offers.push_back(OfferOf(enemyId));
  // An id that the catalogue no longer holds gives null and is dropped, so Sum and CountOf can
  // follow each pointer without a test.
  std::erase(offers, nullptr);
  return offers;
}

// Sends waiting for an answer come first, then the planned ones. A send action carries the enemy's
// id in SpellId.
TDShopPanel::Basket TDShopPanel::Bought() const {
  Basket bought = UnderWay();
  for (const core::GameAction& action : GameManager::Instance().PendingActions())
    if (action.Type == core::ActionType::SendEnemy) bought.push_back(OfferOf(action.SpellId.value_or(Name())));
  std::erase(bought, nullptr);
  return bought;
}

int TDShopPanel::GetAvailableOrbs() const {
  if (!Boards()) return 0;
  const GameState* board = Boards()->Boards.Find(GameManager::Instance().localPlayerId);
  const core::Player* owner = board ? board->GetPlayer("player1") : nullptr;
  // Evolutions and revivals are paid from the same purse.
  int planned = GameManager::Instance().planning().GetReservedEnergy();
  // With 100 energy, 30 reserved and 20 for sends under way, 50 are left. The result may fall
  // below zero, which simply makes every offer with a price too dear.
  return (owner ? owner->Energy : 0) - planned - Sum(&TDSendableEnemy::SendCost, UnderWay());
}

// --- buying -----------------------------------------------------------------------------------------------------

void TDShopPanel::AddOne(Name enemyId) {
  LogInfo("[TDShop] AddOne called: " + enemyId.String());
  const TDSendableEnemy* offer = OfferOf(enemyId);
  if (!offer)
    return LogWarning(Format("[TDShop] catalogEntry null for {0}. Catalog count: {1}", enemyId,
                             Boards() ? std::to_string(Boards()->EnemyCatalog.size()) : ""));
  // The orbs are checked before the limit, and either refusal is only logged. The buttons are
  // normally disabled by then, since Refresh applies the same two conditions.
  int orbs = GetAvailableOrbs();
  LogInfo(Format("[TDShop] Available orbs: {0}, cost: {1}", orbs, offer->SendCost));
  if (orbs < offer->SendCost)
    return LogWarning(Format("[TDShop] Can't afford {0}: need {1}, have {2}", enemyId, offer->SendCost, orbs));
  Basket bought = Bought();
  if (IsAtSendLimit(bought))
    return LogWarning(Format("[TDShop] Send limit reached: {0}/{1}", bought.size(), Boards()->MaxSendsPerTurn()));
  GameManager& game = GameManager::Instance();
  // Noted before the action is sent, so a second click that comes ahead of the answer already sees
  // it. With 50 orbs and a price of 30, that click finds 20 and is turned away.
  _underWay.push_back(enemyId);
  // Only brings this local basket up to date for the log line below.
  bought.push_back(offer);
  LogInfo(Format("[TDShop] Added {0}. Count: {1}, pendingCost: {2}, pendingIncome: {3}", enemyId,
                 CountOf(enemyId, bought), Sum(&TDSendableEnemy::SendCost, bought),
                 Sum(&TDSendableEnemy::IncomeBonus, bought)));
  // For a send, PawnId carries the local player's id and SpellId the enemy's.
  core::GameAction send{.Type = core::ActionType::SendEnemy, .PawnId = game.localPlayerId, .SpellId = enemyId};
  engine::Task<core::ActionResponse> sending = game.planning().AddActionAsync(send);
  // The answer may come after the panel is gone, hence the Ref and the test.
  sending.Then([shop = Ref(this), enemyId, sending] {
    if (!shop) return;
    // Takes out one occurrence, so if the same enemy was bought twice, the other purchase keeps
    // waiting for its own answer. This happens whether or not the send was accepted; a refusal
    // then shows a message.
    shop->_underWay.erase(std::ranges::find(shop->_underWay, enemyId));
    shop->RefreshUI();
    if (sending.IsDone() && !sending.Result().Success)
      ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.action_refused", "Action refusée"),
                                  ui::RefusalText(sending.Result().Refusal));
  });
  // Shows the purchase at once, without waiting for the answer.
  RefreshUI();
}

// The planning takes the send back, and the count then follows from its pending actions. Ids
// outside the catalogue are ignored.
void TDShopPanel::RemoveOne(Name enemyId) {
  if (!OfferOf(enemyId)) return;
  GameManager::Instance().planning().TakeBackSend(enemyId);
  RefreshUI();
}

void TDShopPanel::RefreshUI() {
  const core::TDPlayerState* player =
      Boards() ? Boards()->GetPlayerState(GameManager::Instance().localPlayerId) : nullptr;
  // Without a state for the local player the texts stay as they are. Past this point the boards
  // are known, as IsAtSendLimit needs.
  if (!player) return;
  Basket bought = Bought();
  int bonus = Sum(&TDSendableEnemy::IncomeBonus, bought), cost = Sum(&TDSendableEnemy::SendCost, bought);
  // The income on offer is shown as an addition only when something has been bought; the cost text
  // is likewise empty at zero.
  SetText(incomeText, bonus > 0 ? Loc::T("code.tdshoppanel.0_tour_1", player->IncomePerTurn, bonus)
                                : Loc::T("code.tdshoppanel.0_tour", player->IncomePerTurn));
  SetText(pendingCostText, cost > 0 ? Loc::T("code.tdshoppanel.cout_0", cost) : "");
  int orbs = GetAvailableOrbs();
  bool isAtLimit = IsAtSendLimit(bought);
  for (TDShopEntry* entry : object().AllInChildren<TDShopEntry>())
    entry->Refresh(CountOf(entry->enemyId, bought), orbs, isAtLimit);
  GameHUD* hud = GameHUD::Live();
  // The HUD shows energy as well, so it is updated together with the shop.
  if (hud) hud->UpdateEnergy();
  LogInfo(
      Format("[TDShop] RefreshUI done. pendingCost={0}, availableOrbs={1}, HUD found={2}", cost, orbs, hud != nullptr));
}

// --- one kind of enemy ------------------------------------------------------------------------------------------

void TDShopEntry::Init(const core::TDSendableEnemy& catalogEntry, TDShopPanel& parent) {
  _catalogEntry = catalogEntry;
  const content::PawnSO* champion = content::Get().pawns.GetPawnById(enemyId);
  SetText(nameText, champion ? champion->LocalizedName() : catalogEntry.DisplayName);
  SetText(costText, std::to_string(catalogEntry.SendCost));
  SetText(incomeText, base::Format("+{0}", catalogEntry.IncomeBonus));
  if (champion) {
    SetSprite(visualGraphic, content::Load(champion->GetPortrait(EvolutionLevel::Bronze)));
    // Init runs again on each opening and on a change of language, so an existing trigger is set
    // up anew instead of a second one being added.
    object().GetOrAdd<ui::HistoryTooltipTrigger>().Setup(champion->LocalizedName(), champion->LocalizedDescription());
  }
  auto buy = [this, &parent] { parent.AddOne(enemyId); };
  WhenClicked(object().Get<engine::Button>(), *this, buy, "entry");
  WhenClicked(plusButton, *this, buy, "plus");
  WhenClicked(
      minusButton, *this, [this, &parent] { parent.RemoveOne(enemyId); }, "minus");
  Refresh(0, 0, false);
}

void TDShopEntry::Refresh(int count, int availableOrbs, bool atSendLimit) {
  // Having exactly the price is enough: 30 orbs buy an offer that costs 30, unless the limit is
  // reached.
  bool canBuy = _catalogEntry && availableOrbs >= _catalogEntry->SendCost && !atSendLimit;
  float alpha = canBuy || count > 0 ? 1 : 0.5f;
  SetAlpha(infoContainerCG, alpha);
  SetAlpha(visualGraphic, alpha);
  SetText(numberText, std::to_string(count));
  SetActive(numberText, count > 0);
  SetInteractable(object().Get<engine::Button>(), canBuy);
  Offer(plusButton, plusButtonCG, canBuy);
  // Depends on the count alone, so a purchase can still be taken back when the orbs are spent or
  // the limit is reached.
  Offer(minusButton, minusButtonCG, count > 0);
}

}  // namespace match
