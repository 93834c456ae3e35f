#include "store/vip/PlayerVipInfoManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PlayerVipInfoManager) {}

void PlayerVipInfoManager::UpdateVipData(const Value& data) { NOT_BUILT(); }
void PlayerVipInfoManager::UpdateSubscriptionData(const Value& records) { NOT_BUILT(); }
void PlayerVipInfoManager::CheckVipAndSubscriptiveStatusOfPlayer(bool force) { NOT_BUILT(); }
bool PlayerVipInfoManager::CheckVipLevelUp()
{
    NOT_BUILT();
    return false;
}

void PlayerVipInfoManager::SetVipInfo(const std::string& id, int64_t amount, bool)
{
    if (id != "VipPoint") return;
    PlayerInfoScript::Player().vipPoint = int(std::clamp<int64_t>(amount, 0, INT32_MAX));
    onUpdateVipInfo();
}
