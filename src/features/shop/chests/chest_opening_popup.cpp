/*
 * Keeps a queue of unopened chests and takes each through the phases Closed, Opening, Revealing
 * and, with more than one card, Recap. OnChestsReceived fills the queue, ShowNext moves its front
 * into _current, and a click sends the request whose answer ends up in OnChestOpened. The animated
 * steps run in _flow, where a Restart puts a new step in place of the running one, be that the
 * wait for the server or a turning card. The view functions set words, colours and buttons, while
 * the popup decides when.
 */
#include "features/shop/chests/chest_opening_popup.h"

#include "content/device/device_platform.h"
#include "engine/ui/devices.h"
#include "features/parts.h"
#include "features/shop/levels/level_up_panel.h"
#include "net/economy/economy_channel.h"
#include "net/network_manager.h"
#include "ui/connection/outage.h"
#include "ui/connection/server_questions.h"
#include "ui/escape/escape_router.h"
#include "ui/identity/cosmetic_icon_resolver.h"
#include "ui/loc/keep_translated.h"
#include "ui/loc/loc.h"
#include "ui/notice/error_toast.h"

namespace features {
namespace {

using net::NetworkManager, net::PendingChestInfo, ui::Loc;

// A source that is not listed gives an empty caption, so such a chest still opens with its name as
// the title.
std::string SourceLabel(std::string_view source) {
  if (source == "quest") return Loc::TOr("chest.source.quest", "Récompense de quête");
  if (source == "admin") return Loc::TOr("chest.source.admin", "Cadeau de l'équipe Quenvale");
  if (source == "td") return Loc::TOr("chest.source.td", "Parcours Tower Defense");
  if (source == "tournament") return Loc::TOr("chest.source.tournament", "Récompense de tournoi");
  if (source == "level") return Loc::TOr("chest.source.level", "Passage de niveau");
  if (source == "shop") return Loc::TOr("chest.source.shop", "Achat en boutique");
  if (source == "season") return Loc::TOr("chest.source.season", "Classement de saison");
  if (source == "lessons") return Loc::TOr("chest.source.lessons", "Leçons terminées");
  if (source == "campaign") return Loc::TOr("chest.source.campaign", "Récompense de puzzle");
  return "";
}

void TellStillClosed() {
  ui::ErrorToast::ShowMessage(Loc::TOr("toast.title.chest", "Coffre fermé"),
                              Loc::TOr("chest.failed", "Il n'a pas pu s'ouvrir, mais il est toujours à toi."));
}

}  // namespace

void ChestOpeningView::ShowClosed(const ChestLook& look, std::string_view source) {
  carousel->Clear();
  stage->ShowClosed(look);
  // The words can be asked for again after this call, so the lambda owns a copy of the source. A
  // string_view could point to text that is gone by then.
  SetHeader([source = std::string(source)] { return SourceLabel(source); }, [look] { return look.Name(); });
  ShowTier(look);
  HideButtons();
  SetActive(hintText, true);
}

// Hides the tier row as its last step, so ShowClosed must call ShowTier after it. The later
// headers, for the contents and the recap, leave the row hidden.
void ChestOpeningView::SetHeader(Words caption, Words title) {
  auto write = [=, this] {
    SetText(captionText, base::Upper(caption()));
    SetText(titleText, title());
  };
  ui::KeepTranslated(*this, write, "header");
  SetActive(tierRow, false);
}

void ChestOpeningView::ShowTier(const ChestLook& look) {
  SetActive(tierRow, true);
  ui::KeepTranslated(
      *this, [this, look] { SetText(tierText, look.TierLabel()); }, "tier");
  SetColor(tierText, base::Lerp(look.fx.accent, Color{}, 0.25f));
  SetColor(tierPlate, look.fx.accent.WithAlpha(0.16f));
  SetColor(tierPlateEdge, look.fx.accent);
}

// Makes the button clickable again, which Reveal counts on after disabling it for a turning card.
// A count of 0 hides the badge.
void ChestOpeningView::SetAction(Words label, std::function<void()> onClick, int count) {
  WhenClicked(actionButton, *this, std::move(onClick), "action");
  SetActive(actionButton, true);
  SetInteractable(actionButton, true);
  ui::KeepTranslated(
      *this, [=, this] { SetText(actionLabel, base::Upper(label())); }, "label");
  SetActive(actionCount, count > 0);
  SetText(actionCountText, std::to_string(count));
}

void ChestOpeningView::HideButtons() {
  for (Part part : {Part(actionButton), Part(skipButton), Part(hintText)}) SetActive(part, false);
}

// The count includes the chest on screen, so a single chest shows no row. Pips are made when first
// needed and then reused: going from 3 chests to 2 only hides the third, and 12 chests show 8
// pips.
void ChestOpeningView::ShowQueue(int count) {
  SetActive(queueRoot, count >= 2);
  int shown = std::min(count, MostQueuePips);
  while (std::ssize(_queuePips) < shown) _queuePips.emplace_back(ShowCopy(queuePipTemplate, queuePips, "Pip"));
  for (int i = 0; i < std::ssize(_queuePips); ++i) {
    SetActive(_queuePips[i], i < shown);
    // Pip 0 stands for the chest on screen. Without a sprite for its state, a pip keeps the one it
    // has.
    if (Ref<Sprite> sprite = i ? queuePipEmpty : queuePipFilled) SetSprite(_queuePips[i], sprite);
  }
}

void ChestOpeningView::Frame() {
  using engine::Input, engine::Key;
  bool isPressed = Input()[Key::Space].wentDown || Input()[Key::Enter].wentDown || Input()[Key::KeypadEnter].wentDown;
  if (!isPressed || !ui::EscapeRouter::LeavesKeysTo(object())) return;
  // The keys go through the button itself, so while Reveal has it disabled they can't skip ahead
  // either.
  if (actionButton && actionButton->CanInteract()) actionButton->Invoke();
}

void ChestOpeningPopup::Created() {
  FollowMatches(*this, [this] { GiveWay(); });
  WhileAlive(LevelUpPanel::openedOrClosed, &ChestOpeningPopup::GiveWay);
  NetworkManager& network = NetworkManager::Instance();
  WhileAlive(network.economy.OnChestsReceived, &ChestOpeningPopup::OnChestsReceived);
  // An answer without a uid is taken to be about the current chest, and OnChestOpened still checks
  // the phase.
  WhileAlive(network.economy.OnChestOpened, [this](const net::ChestOpened& answer) {
    // One that comes too late would pass for the next chest's.
    if (!answer.chestUid.empty() && _current && answer.chestUid != _current->chestUid) return;
    OnChestOpened(answer.success, net::OrEmpty(answer.error), net::OrEmpty(answer.loot));
  });
  // Asked last, so the answer finds the listeners above in place.
  ui::AskServer(*this, [&network] { network.economy.GetChests(); });
}

// --- the queue --------------------------------------------------------------------------------------

void ChestOpeningPopup::OnChestsReceived(std::vector<PendingChestInfo> chests) {
  // These first: the server remembers only what was in the last one.
  chests.insert(chests.begin(), _unanswered.begin(), _unanswered.end());
  _unanswered.clear();
  for (const PendingChestInfo& chest : chests) {
    // The queue grows within this loop, so a uid that is twice in one list is also caught. With A
    // on screen and B waiting, the list A, B, C, C adds one C.
    bool isKnown = (_current && _current->chestUid == chest.chestUid) ||
                   std::ranges::count(_queue, chest.chestUid, &PendingChestInfo::chestUid);
    if (!chest.chestUid.empty() && !isKnown) _queue.push_back(chest);
  }
  if (_current) RefreshQueue();
  else ShowNext();
}

bool ChestOpeningPopup::MayInterrupt() { return !InMatchOrDraft() && !LevelUpPanel::IsShowing(); }

// Matches and new levels come first. Only a chest that is being opened goes on, over whatever there is.
void ChestOpeningPopup::GiveWay() {
  // A closed chest goes back to the front, so it is the next one shown. The exchange also empties
  // _current, which makes the line below run ShowNext and hide the window.
  if (_current && _phase == Phase::Closed && !MayInterrupt()) _queue.push_front(*std::exchange(_current, std::nullopt));
  if (!_current) ShowNext();
}

bool ChestOpeningPopup::Build() {
  // The prefab is loaded at most once. If that failed, _view stays null and later calls return
  // false without logging again.
  if (std::exchange(_built, true)) return static_cast<bool>(_view);
  Ref<engine::Template> source = content::DevicePlatform::LoadResource<engine::Template>(PrefabPath);
  if (!source) {
    base::LogError(
        "[Chest] Resources/UI/ChestOpeningPanel introuvable : menu Quenvale/Coffres/Régénérer la fenêtre d'ouverture.");
    return false;
  }
  _view = Spawn(source, object())->Get<ChestOpeningView>();
  WhenClicked(_view->chestButton, *this, &ChestOpeningPopup::OnOpenClicked);
  // Takes the place of the turn in progress. RevealAll ends at the last card, so Reveal goes
  // straight on to the recap.
  WhenClicked(_view->skipButton, *this, [this] { _flow.Restart(*this, Reveal(_view->carousel->RevealAll())); });
  return true;
}

void ChestOpeningPopup::ShowNext() {
  _flow.Stop();
  _current.reset();
  // Comes before MayInterrupt is asked, so a level panel that opens here keeps the next chest
  // waiting in the queue.
  if (LevelUpPanel::HasInstance()) LevelUpPanel::Instance().ShowNextIfFree();  // the chest may have brought one
  // Build is asked last, so nothing is loaded before there is a chest that may be shown.
  bool shows = !_queue.empty() && MayInterrupt() && Build();
  SetActive(_view, shows);
  if (!shows) return;
  _current = std::move(_queue.front());
  _queue.pop_front();
  _phase = Phase::Closed;
  _look = ChestLook::Of(_current->chestId);
  ui::CosmeticIconResolver::EnsureCatalog();
  _view->ShowClosed(_look, _current->source);
  // Has to follow ShowClosed, which hides the action button.
  _view->SetAction([] { return Loc::TOr("chest.open", "Ouvrir"); }, [this] { OnOpenClicked(); });
  RefreshQueue();
}

void ChestOpeningPopup::RefreshQueue() {
  // The 1 is the chest on screen: with two more waiting the row shows 3. In the recap 0 hides the
  // row, also when a new list arrives meanwhile.
  _view->ShowQueue(_phase == Phase::Recap ? 0 : 1 + static_cast<int>(_queue.size()));
}

// --- one opening ------------------------------------------------------------------------------------

void ChestOpeningPopup::OnOpenClicked() {
  // The chest and the action button both lead here, and the phase lets only the first click send a
  // request.
  if (!_current || _phase != Phase::Closed) return;
  _phase = Phase::Opening;
  _view->HideButtons();
  _view->stage->StartCharge();
  NetworkManager& network = NetworkManager::Instance();
  auto open = [&economy = network.economy](const Opening& one) { economy.OpenChest(one.chestUid); };
  _opening.emplace(network.sender, net::UntilAnswered<Opening>::Kind{.send = open});
  _opening->Send({.chestUid = _current->chestUid});
  _flow.Restart(*this, AwaitAnswer());
}

// The window has no way out of its own. The chest comes back with the next list.
Sequence ChestOpeningPopup::AwaitAnswer() {
  // An answer ends this wait early, because OnChestOpened either restarts _flow or stops it
  // through ShowNext.
  co_await engine::RealSeconds(PatienceSeconds);
  if (ui::CheckOnline()) TellStillClosed();
  else _queue.clear();  // none opens without a server, and the next list has them all
  _opening.reset();
  // Must come before LeaveClosed, which goes through ShowNext and so empties _current.
  _unanswered.push_back(*_current);
  LeaveClosed("no answer");
}

void ChestOpeningPopup::OnChestOpened(bool success, const std::string& error, const Loot& loot) {
  // Only the first answer during Opening counts. One that comes after the patience ran out, or a
  // second one for the same chest, finds another phase or no chest.
  if (!_current || _phase != Phase::Opening) return;
  _opening.reset();
  if (!success) {
    if (error == "unknownChest")
      ui::ErrorToast::ShowMessage(Loc::TOr("chest.gone", "Ce coffre a déjà été ouvert. Ce qu'il contenait est à toi."));
    else TellStillClosed();
    // The chest is not queued again here, so a failing one can't block those behind it.
    return LeaveClosed(error);
  }
  _phase = Phase::Revealing;
  _flow.Restart(*this, BurstThenReveal(loot));
}

void ChestOpeningPopup::LeaveClosed(std::string_view reason) {
  // Logged first, since ShowNext drops _current.
  base::LogWarning(base::Format("[Chest] {0} could not be opened: {1}", _current->chestUid, reason));
  ShowNext();
}

// Takes the loot by value, because the sequence runs on long after the network event that brought
// it.
Sequence ChestOpeningPopup::BurstThenReveal(Loot loot) {
  auto name = [look = _look] { return look.Name(); };
  co_await _view->stage->Burst();
  // Without loot there is no card to turn, so the final button follows the burst at once.
  if (loot.empty()) {
    _view->SetHeader(name, [] { return Loc::TOr("chest.empty", "Ce coffre était vide."); });
    co_return ShowFinalAction();
  }
  _view->SetHeader(name, [] { return Loc::TOr("chest.opened.title", "Contenu du coffre"); });
  // Not awaited: the chest sinks while the cards fly out of it.
  _view->stage->StartSinking();
  co_await _view->carousel->Deal(loot, _look);
  SetActive(_view->skipButton, loot.size() > 1);
  co_await Reveal(_view->carousel->RevealCurrent());
}

// Plays the given turn, then picks the next button. With three cards the first two turns end in
// "Suivant", and the third leads to the recap and the final button. A single card skips the recap.
Sequence ChestOpeningPopup::Reveal(Sequence turning) {
  // Otherwise a second press would restart _flow in the middle of the turn. SetAction enables the
  // button again.
  SetInteractable(_view->actionButton, false);
  co_await turning;
  if (!_view->carousel->IsAtLast())
    co_return _view->SetAction([] { return Loc::TOr("chest.reveal.next", "Suivant"); }, [this] { OnNextClicked(); });
  if (_view->carousel->Count() > 1) co_await Recap();
  ShowFinalAction();
}

void ChestOpeningPopup::OnNextClicked() { _flow.Restart(*this, Reveal(_view->carousel->RevealNext())); }

Sequence ChestOpeningPopup::Recap() {
  // Set before RefreshQueue, which hides the pips only in this phase.
  _phase = Phase::Recap;
  _view->carousel->StopRarityFx();
  // Hidden before the pause, so that no click can restart _flow while the cards gather.
  _view->HideButtons();
  co_await engine::RealSeconds(0.45);
  auto caption = [look = _look, count = _view->carousel->Count()] {
    return look.Name() + "  ·  " + ui::LocFormat::Plural(count, "chest.recap.count");
  };
  _view->SetHeader(caption, [] { return Loc::TOr("chest.recap.title", "Tout ce que tu as gagné"); });
  RefreshQueue();
  co_await _view->carousel->Gather();
}

void ChestOpeningPopup::ShowFinalAction() {
  _view->HideButtons();
  // Taken at the same moment as the count below, so label and badge agree. After the last chest,
  // ShowNext finds an empty queue and closes the window.
  auto label = [isLast = _queue.empty()] {
    return isLast ? Loc::TOr("chest.continue", "Continuer") : Loc::TOr("chest.next", "Coffre suivant");
  };
  _view->SetAction(
      label, [this] { ShowNext(); }, static_cast<int>(_queue.size()));
}

}  // namespace features
