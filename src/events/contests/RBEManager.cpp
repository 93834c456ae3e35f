#include "events/contests/RBEManager.h"
#include "engine/core/NotBuilt.h"
#include "events/contests/CSSManager_R44.h"

DESCRIBE(RBEManager) {}

void RBEManager::CreateCssManagerInstance() { cssManager = New<CSSManager_R44>(); }
void RBEManager::CheckRBEBroadcastingPopup() { NOT_BUILT(); }
List<std::string> RBEManager::CheckIfAnyRBEJoinable()
{
    NOT_BUILT();
    return {};
}
bool RBEManager::IsVIPLock(const RBEEventData&) const
{
    NOT_BUILT();
    return false;
}

bool RBEManager::IsRBEUnlocked()
{
    NOT_BUILT();
    return false;
}
void RBEManager::UpdateLeagueTriggerRBE(const Value& events) { NOT_BUILT(); }
Ptr<RBEUser> RBEManager::GetRBEUser(std::string_view)
{
    NOT_BUILT();
    return nullptr;
}
void RBEManager::LoadRBEProgressionFromPlayerPref() { NOT_BUILT(); }
void RBEManager::FillEmptyProgressionsToPlayerPref() { NOT_BUILT(); }
void RBEManager::EventEndToast() { NOT_BUILT(); }
