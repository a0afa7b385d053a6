/*
 * Turns the turn indicator's panel into a bar at the bottom of a phone's screen, and into a small
 * stack while a pawn is selected or the shop is open. The first Late of a played match runs Setup,
 * which gathers the parts and makes each row a button that selects its pawn. After that each frame
 * sizes the rows, then the panel around them, and last the sheets and the shop, which start at the
 * panel's new right edge.
 */
#include "match/hud/phone/mobile_turn_bar.h"

#include <algorithm>

#include "base/maths.h"
#include "content/device/device_platform.h"
#include "engine/assets/template.h"
#include "engine/ui/canvas.h"
#include "engine/ui/layout_group.h"
#include "match/hud/frame/turn_info_bar.h"
#include "match/hud/plan/turn_indicator.h"
#include "match/input/player_input_controller.h"
#include "match/orchestration/game_manager.h"
#include "match/versus/intro_versus.h"
#include "ui/tooltip/history_tooltip_trigger.h"

namespace match {
namespace {

using engine::Transform;

// Opens the tooltip that the host already carries instead of one of its own. The trigger is looked
// up at each showing, and without one nothing is shown.
struct SpellInfo : ui::TooltipTrigger {
  Ref<Object> host;

 protected:
  bool Show(ui::TooltipManager&) override {
    auto* spell = host ? host->Get<ui::HistoryTooltipTrigger>() : nullptr;
    if (spell) spell->ShowNow();
    return spell;
  }
};

// With anchors and pivot in the lower left corner, a position is simply the distance from the
// parent's corner, which PlaceRows counts on.
void PinToCorner(Transform& place) {
  place.SetAnchors({0, 0}, {0, 0});
  place.SetPivot({0, 0});
}

// Only the icon stays; the tile's name has no room.
void CompactBox(Object* box, float x, std::string_view arrow, std::string_view icon, float iconWidth) {
  if (!box) return;
  ui::SetX(box, x);
  SetSize(box, {MobileTurnBar::BoxW, box->transform().Size().y});
  // A scale of zero hides the part without touching its active flag.
  SetScale(box->Find(arrow), 0);
  SetScale(box->Find("Case position"), 0);
  ui::SetX(box->Find(icon), (MobileTurnBar::BoxW - iconWidth) / 2);
}

void CompactRow(Object& row, bool isMini) {
  CompactBox(row.Find("InfoMove"), MobileTurnBar::MoveX, "MoveArrow", "MoveIcon", 42);
  CompactBox(row.Find("InfoSpell"), MobileTurnBar::SpellX, "powerArrow", "PowerIcon", 45);
  ui::SetX(row.Find("cancelButton"), MobileTurnBar::CancelX);
  // The mini stack takes no clicks, so its cancel button is hidden; the full bar brings it back.
  SetScale(row.Find("cancelButton"), isMini ? 0 : 1);
}

}  // namespace

void MobileTurnBar::Install(GameHUD& hud) {
  if (!content::DevicePlatform::IsMobile()) return;
  hud.object().GetOrAdd<MobileTurnBar>();
  // The bar shrinks on selection and has to stay in sight, so the indicator's own hiding is
  // switched off.
  if (hud.turnIndicator) hud.turnIndicator->mobileHideTurnIndicatorOnSelect = false;
}

// --- once -------------------------------------------------------------------------------------------------------

void MobileTurnBar::Setup() {
  GameHUD& hud = *Hud();
  _panel = hud.TurnIndicatorPanel();
  _rows = hud.TurnRowsParent();
  _column = object().Find("PanelPastillePersonnageBlue");
  _endTurn = object().Find("Fin Tour");
  _shop = object().Find("TDShopPanel");
  _shopButton = object().Find("buttonSendUnits");
  for (std::string_view path : {"InfoPawn", "InfoKingUIRevive"})
    if (Object* sheet = object().Find(path))
      _sheets.push_back({sheet, sheet->transform().AnchoredPosition(), sheet->transform().LocalScale()});
  if (!_panel || !_rows) return;

  // Before the children are gathered: still in the panel, the energy would land in the hidden
  // parts and be scaled to nothing.
  if (hud.turnIndicator->headerEnergyZone) KeepEnergyInSight(hud.turnIndicator->headerEnergyZone->object());
  for (Object* part : _panel->Children())
    if (_rows != part) _hidden.push_back(part);
  PinToCorner(_panel->transform());
  // An enabled column would arrange the rows itself, against the positions from PlaceRows.
  if (auto* column = _rows->Get<engine::Column>()) column->SetEnabled(false);
  PinToCorner(_rows->transform());
  SetPosition(_rows, {0, 0});
  for (Object* row : _rows->Children()) WireRow(*row);
}

// It would go with the panel's header, and tower defence has no players' bar that tells it.
void MobileTurnBar::KeepEnergyInSight(Object& energy) {
  _energy = &energy;
  energy.SetParent(&object());
  energy.MoveAfter(*_panel);
  energy.transform().SetAnchors({0, 1}, {0, 1});
  energy.transform().SetPivot({0, 1});
  SetPosition(energy, {0, -gap});
  SetScale(energy, barScale);
  SetAlpha(energy.Get<engine::Graphic>(), 0.9f);  // no plate lies below it now
}

void MobileTurnBar::WireRow(Object& row) {
  auto& button = row.GetOrAdd<engine::Button>();
  button.highlighted = button.pressed = button.disabled = Color();
  for (std::string_view name : {"BackgroundChampion", "BackgroundRoi"}) {
    Ref<engine::Graphic> background = row.Find(name) ? row.Find(name)->Get<engine::Graphic>() : nullptr;
    if (background) background->isPointerTarget = true;
    // The first background found becomes the button's target, though both of them catch the
    // pointer.
    if (!button.target) button.target = background;
  }
  // The index is kept and the pawn is asked for at the click, since a row can show another pawn by
  // then. An empty id or a missing input does nothing.
  WhileAlive(button.clicked, [this, index = static_cast<int>(row.SiblingIndex())] {
    if (Name pawnId = Hud()->TurnRowPawnId(index); pawnId && Input()) Input()->SelectPawnById(pawnId);
  });
}

void MobileTurnBar::AddSpellInfoButtons() {
  for (int i = 0; i < Hud()->SpellSlotCount(); ++i)
    if (Object* host = Hud()->SpellTooltipHost(i); host && host->Parent()) CreateInfoButton(*host);
}

void MobileTurnBar::CreateInfoButton(Object& host) {
  constexpr float overlap = 10;
  std::string name = "MobileSpellInfo_" + std::string(host.Name());
  // The name is made from the host's, so a host that already has its button gets no second one.
  auto* button = host.Parent()->Find(name) ? nullptr : engine::Spawn<engine::Button>("hud/spell_info", host.Parent());
  if (!button) return;
  button->object().Rename(name);
  const Transform& place = host.transform();
  button->transform().SetAnchors(place.AnchorMin(), place.AnchorMax());
  // Position plus size times (1 - pivot) is the host's upper right corner. A host of 100 x 100
  // with its pivot in the middle, at (0, 0), has it at (50, 50), and the button goes to (40, 40).
  SetPosition(button, place.AnchoredPosition() + place.Size() * (Vec2{1, 1} - place.Pivot()) - Vec2{overlap, overlap});
  button->object().Add<SpellInfo>().host = host;
}

// --- each frame -------------------------------------------------------------------------------------------------

void MobileTurnBar::Late() {
  constexpr float leastBarScale = 0.8f;
  // A spectator's panel stays as it is: those of a caster are copies of it.
  const GameManager& game = GameManager::Instance();
  bool isPlayed = game.CurrentState() && !game.IsLiveSpectator();
  // The test for a played match comes first, so _ready stays false until there is one and Setup is
  // not used up early.
  if (isPlayed && !std::exchange(_ready, true)) Setup();
  // Stands before the early returns, so the energy also goes when the panel does. It shows only
  // while the players' bar does not.
  SetActive(_energy, IsActive(_panel) && !IsActive(Hud()->turnInfoBar));
  base::Rect root = space().Bounds();
  if (!_rows || !IsActive(_panel) || root.width < ui::RootSpace::narrowest) return;
  for (const auto& part : _hidden) SetScale(part, 0);
  if (ActiveRowCount() == 0) return;

  auto column = space().ChildrenRect(_column), endTurn = space().RectOf(_endTurn);
  float left = std::max(root.x, column ? column->Right() : root.x) + gap;
  float right = (endTurn ? endTurn->x : root.Right()) - gap;
  bool isMini = (Input() && Input()->SelectedPawn()) || IsActive(_shop);
  Vec2 size = PlaceRows(isMini);
  // The room divided by the rows' width is the scale that would just fill it, held between 0.8 and
  // barScale. The mini stack has a fixed scale and ignores the room.
  PlacePanel(size, isMini ? miniScale : base::Clamp((right - left) / size.x, leastBarScale, barScale), left);
  SetGroup(!isMini);
  for (const Sheet& sheet : _sheets)
    if (isMini) PlaceSheet(sheet, space().RectOf(_panel)->Right() + gap, right);
    else RestoreSheet(sheet);
  if (IsActive(_shop)) PlaceShop(space().RectOf(_panel)->Right() + gap);
  if (!std::exchange(_hasInfoButtons, true)) AddSpellInfoButtons();
}

std::size_t MobileTurnBar::ActiveRowCount() const {
  return static_cast<std::size_t>(std::ranges::count_if(_rows->Children(), &Object::IsActiveSelf));
}

Vec2 MobileTurnBar::PlaceRows(bool isMini) {
  constexpr float stackGap = 6;
  Vec2 size{isMini ? MiniRowW : RowW, RowH};
  Vec2 step = isMini ? Vec2{0, -(RowH + stackGap)} : Vec2{RowW + rowGap, 0};
  // Needs at least one active row, as the unsigned count would wrap below zero; Late returns
  // before that. Three stacked rows start at a height of 2 * (RowH + 6) and end at 0, so the first
  // is on top, and the size returned spans them all.
  Vec2 way = step * static_cast<float>(ActiveRowCount() - 1), place{0, -way.y};
  for (Object* row : _rows->Children()) {
    if (!row->IsActiveSelf()) continue;
    CompactRow(*row, isMini);
    PinToCorner(row->transform());
    SetPosition(row, place);
    SetSize(row, size);
    place = place + step;
  }
  return size + Vec2{way.x, -way.y};
}

void MobileTurnBar::PlacePanel(Vec2 size, float scale, float left) {
  SetSize(_rows, size);
  SetSize(_panel, size);
  _panel->transform().SetLocalScale({scale, scale, 1});
  // Shifted last, because the rectangle it measures depends on the size and scale set above.
  space().Shift(*_panel, Vec2{left, space().Bounds().y + bottomMargin} - space().RectOf(_panel)->Min());
}

void MobileTurnBar::SetGroup(bool isInteractive) {
  engine::Group& group = engine::GroupOf(*_panel);
  // During the intro the panel is made invisible and deaf to the pointer, but stays active.
  group.alpha = IntroVersus::Running() ? 0 : 1;
  group.isInteractable = group.blocksPointer = isInteractive && !IntroVersus::Running();
}

void MobileTurnBar::PlaceSheet(const Sheet& sheet, float left, float right) {
  constexpr float portraitBand = 62, leastShare = 0.75f;
  if (!IsActive(sheet.object)) return;
  Transform& place = sheet.object->transform();
  // The width the sheet would take at its authored scale, with the band for the portrait, in the
  // root's units. A room of 600 for a width of 720 gives a share of 0.83; below 0.75 it shrinks no
  // further.
  float width = (place.Size().x + portraitBand) * sheet.scale.x / space().ToParent(*sheet.object).x;
  float share = base::Clamp((right - left) / std::max(width, 1.0f), leastShare, 1.0f);
  // Multiplied from the stored scale, not the present one, or the sheet would shrink further with
  // each frame.
  place.SetLocalScale({sheet.scale.x * share, sheet.scale.y * share, 1});

  engine::Canvas* canvas = engine::CanvasOf(object());
  // The sheet stands on the lower edge of the whole canvas where there is one, otherwise on that
  // of the root's bounds.
  float bottom = canvas ? space().RectOf(canvas->Root())->y : space().Bounds().y;
  Vec2 corner{left + portraitBand * place.LocalScale().x, bottom};
  space().Shift(*sheet.object, corner - space().RectOf(sheet.object)->Min());
}

void MobileTurnBar::RestoreSheet(const Sheet& sheet) {
  SetPosition(sheet.object, sheet.position);
  if (sheet.object) sheet.object->transform().SetLocalScale(sheet.scale);
}

// Up to the button that opens it.
void MobileTurnBar::PlaceShop(float left) {
  constexpr float leastShare = 0.75f;
  Transform& place = _shop->transform();
  auto button = space().RectOf(_shopButton);
  float right = (button ? button->x : space().Bounds().Right()) - gap;
  // Divided by the present scale to get the full width: 640 drawn at 0.8 is 800. The share
  // therefore stays the same from frame to frame.
  float width = space().RectOf(_shop)->width / place.LocalScale().x;
  float share = base::Clamp((right - left) / std::max(width, 1.0f), leastShare, 1.0f);
  place.SetLocalScale({share, share, 1});
  space().Shift(*_shop, Vec2{left, space().Bounds().y + bottomMargin} - space().RectOf(_shop)->Min());
}

}  // namespace match
