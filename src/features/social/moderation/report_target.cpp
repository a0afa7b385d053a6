/*
 * Decides whether a piece of content can be reported and puts a report button on its host object.
 * Attach makes or reuses the button and stores a function that gives the target; Refresh shows or
 * hides the button by it, and a click asks it again before opening the ReportWindow. After
 * FollowTextEnd, Late keeps a visible button just behind the text.
 */
#include "features/social/moderation/report_target.h"

#include "account/cognito_auth_service.h"
#include "base/text.h"
#include "engine/ui/layout.h"
#include "features/social/moderation/report_window.h"
#include "net/network_manager.h"

namespace features {

bool ReportTarget::IsReportable() const {
  constexpr std::string_view officialAccount = "QuenvaleOfficiel";
  if (IsSelf(TargetUserId) || base::EqualAnyCase(base::Trim(TargetName), officialAccount)) return false;
  if (Kind == "chat") return !TargetUserId.empty() && !MessageId.empty();
  if (Kind == "player") return !TargetUserId.empty();
  if (Kind == "puzzle") return !PuzzleId.empty();
  return Kind == "comment" && !PuzzleId.empty() && !TargetUserId.empty();
}

bool ReportTarget::IsSelf(std::string_view userId) {
  std::string_view id = base::Trim(userId);
  return SameId(id, account::CognitoAuthService::UserId()) || (SameId(id, net::NetworkManager::Instance().UserId()));
}

bool ReportTarget::SameId(std::string_view a, std::string_view b) {
  // An empty own id matches nothing; otherwise a target without an id would count as oneself while
  // signed out.
  return !base::Trim(b).empty() && base::EqualAnyCase(a, base::Trim(b));
}

ReportHoverButton* ReportHoverButton::Attach(Part host, Target target, Vec2 anchor, Vec2 pivot, Vec2 offset) {
  if (!host) return nullptr;
  // A host that already has a button keeps it where it is: anchor, pivot and offset count just at
  // creation, while the target is replaced on each call.
  ReportHoverButton* hover = host->Get<ReportHoverButton>();
  if (!hover) hover = Create(*host.Get(), anchor, pivot, offset);
  if (!hover) return nullptr;
  hover->_target = std::move(target);
  hover->Refresh();
  return hover;
}

ReportHoverButton* ReportHoverButton::Create(Object& host, Vec2 anchor, Vec2 pivot, Vec2 offset) {
  static bool wasMissed = false;
  auto layout = engine::Load<engine::Template>(ResourcePath);
  if (!layout && !std::exchange(wasMissed, true))
    base::LogError("[Moderation] Prefab introuvable : " + std::string(ResourcePath));
  if (!layout) return nullptr;

  Object& button = engine::SpawnNeeded(layout, host);
  button.Rename("ReportButton");
  button.transform().SetAnchors(anchor, anchor);
  button.transform().SetPivot(pivot);
  button.transform().SetAnchoredPosition(offset);
  button.GetOrAdd<engine::LayoutElement>().isIgnored = true;
  auto& hover = host.Add<ReportHoverButton>();
  hover._button = button;
  WhenClicked(button.Get<Button>(), hover, &ReportHoverButton::OnClick);
  return &hover;
}

void ReportHoverButton::Hover(bool isOver) {
  _hover = isOver;
  Refresh();
}

void ReportHoverButton::Refresh() {
  if (!_button) return;
  // On a phone the button shows without a hover, at TouchAlpha until there is one; elsewhere it
  // needs the hover. Either way the target must be reportable at this moment.
  _button->SetActive((engine::IsPhone() || _hover) && _target && _target().IsReportable());
  GroupOf(*_button).alpha = engine::IsPhone() && !_hover ? TouchAlpha : 1;
  if (_instead) GroupOf(*_instead).alpha = _button->IsActive() ? 0 : 1;
}

void ReportHoverButton::OnClick() {
  ReportTarget target = _target ? _target() : ReportTarget{};
  if (!target.IsReportable()) return;
  Hover(false);
  ReportWindow::Open(target);
}

void ReportHoverButton::FollowTextEnd(Ref<Text> text, float gap) {
  _follow = text;
  _followGap = gap;
  if (_follow && _button) PlaceAfterText();
}

void ReportHoverButton::Late() {
  if (_follow && IsActive(_button)) PlaceAfterText();
}

void ReportHoverButton::PlaceAfterText() {
  constexpr Vec2 leftMiddle{0, 0.5f};
  constexpr float nearEnough = 0.5f;
  Rect label = _follow->transform().Rect();
  engine::Transform& place = _button->transform();
  const engine::TextLayout& layout = _follow->Layout();
  float textEnd = _follow->text.empty() ? 0 : layout.CaretAt(std::string::npos).x - label.x;
  // Keeps the button within the label: with a label 200 wide, a button of 24 and a gap of 8, text
  // ending at 120 gives 128, and text ending at 190 gives 176 instead of 198. The inner max keeps
  // the bounds in order when the button is wider than the label.
  Vec2 wanted{std::clamp(textEnd + _followGap, 0.0f, std::max(label.width - place.Size().x, 0.0f)), 0};
  place.SetAnchors(leftMiddle, leftMiddle);
  place.SetPivot(leftMiddle);
  // Small differences are left alone, so that the position is not set anew each frame.
  if ((place.AnchoredPosition() - wanted).Length() > nearEnough) place.SetAnchoredPosition(wanted);
}

}  // namespace features
