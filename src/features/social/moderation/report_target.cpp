#include "features/social/moderation/report_target.h"

#include "account/cognito_auth_service.h"
#include "base/text.h"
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
  return !base::Trim(b).empty() && base::EqualAnyCase(a, base::Trim(b));
}

}  // namespace features
