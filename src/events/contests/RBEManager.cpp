#include "events/contests/RBEManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"
#include "events/contests/CSSManager_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEProgressData_UIBattle_R44.h"
#include "events/contests/RBEUser.h"

DESCRIBE(RBEManager) {}

void RBEManager::CreateCssManagerInstance() { cssManager = New<CSSManager_R44>(); }
void RBEManager::CheckRBEBroadcastingPopup() { NOT_BUILT(); }
List<std::string> RBEManager::CheckIfAnyRBEJoinable()
{
    NOT_BUILT();
    return {};
}
bool RBEManager::IsVIPLock(const RBEEventData& event) const
{
    const Ptr<RBEEventData> row = event.VipReq == 0 ? RBEEventDataManager::Instance().GetDataR42(event.ID) : nullptr;
    const int needed = row ? row->VipReq : event.VipReq;
    const LKPlayerData& player = PlayerInfoScript::Player();
    return needed > 0 && !(player.isVIPActive() && player.vipLevel() >= needed);
}

bool RBEManager::IsRBEUnlocked()
{
    NOT_BUILT();
    return false;
}
void RBEManager::UpdateLeagueTriggerRBE(const Value& events) { NOT_BUILT(); }
Ptr<RBEUser> RBEManager::GetRBEUser(std::string_view eventId) const
{
    return lastRBEUserData.Find([&](const Ptr<RBEUser>& one) { return one->EventID == eventId; });
}
Ptr<RBEUser> RBEManager::GetRBEUserForCSS(std::string_view eventId) const
{
    const std::string withPlayer = std::string(eventId) + "_" + PlayerInfoScript::Player().ID;
    return lastRBEUserData.Find([&](const Ptr<RBEUser>& one) { return one->EventID == eventId || one->EventID == withPlayer; });
}

void RBEManager::RemoveDataRBEFromToastData(const RBEProgressBarData_UIBattle_R44& shown)
{
    const auto toast = std::ranges::find_if(dataForToast,
        [&](const Value& data) { return shown.rbeUser && TFUtils::TryLoadString(data, "event_id") == shown.rbeUser->EventID; });
    if (toast != dataForToast.end()) dataForToast.erase(toast);
}
void RBEManager::LoadRBEProgressionFromPlayerPref() { NOT_BUILT(); }
void RBEManager::FillEmptyProgressionsToPlayerPref() { NOT_BUILT(); }
void RBEManager::EventEndToast() { NOT_BUILT(); }
