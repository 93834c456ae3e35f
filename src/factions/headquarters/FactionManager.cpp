#include "factions/headquarters/FactionManager.h"

#include "core/Follow.h"
#include "core/TFUtils.h"
#include "engine/scene/SceneObject.h"
#include "factions/headquarters/DeveloperEvents.h"
#include "factions/headquarters/FactionTiersData.h"
#include "factions/headquarters/MerchStoreItemController.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"

DESCRIBE(FactionManager) {}

void FactionManager::MakeInstance()
{
    if (!Instance()) SceneObject::Make("Faction").AddComponent<FactionManager>();
}

void FactionManager::OnEnabled() { Follow(this, MerchStoreItemController::OnMerchItemExpired, &FactionManager::HandleOnItemExpired); }

void FactionManager::HandleOnItemExpired(const Ptr<MerchStoreItemResponseData>& item)
{
    PlayerFaction->PlayerFactionMerchStoreData.Remove(item);
    OnDoneUpdateMerchItemExpired();
}

Ptr<FactionTiersData> FactionManager::factionTierData() const
{
    constexpr int kFirstLevel = 1;
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    return FactionTiersDataManager::Instance().GetTier(factions ? std::max(factions->PlayerAlliance->Level, kFirstLevel) : kFirstLevel);
}

Ptr<FactionTiersData> FactionManager::nextTierData() const
{
    const Ptr<FactionTiersData> tier = factionTierData();
    return tier ? FactionTiersDataManager::Instance().GetData(std::to_string(TFUtils::GetIntValue(tier->ID) + 1)) : nullptr;
}

bool FactionManager::IsAbleToGoToNextTier() const
{
    const Ptr<FactionTiersData> next = nextTierData();
    if (!next) return false;
    const size_t items = std::min(next->UpgradeItemType.size(), next->UpgradeItemValue.size());
    for (size_t i = 0; i < items; ++i)
        if (GetTokenCount(next->UpgradeItemType[i]) < next->UpgradeItemValue[i]) return false;
    return true;
}

// ---- For developers

static int& Level() { return AllianceManager::Instance()->PlayerAlliance->Level; }

void FactionManager::OnCheatLevelUpSuccess()
{
    ICMultiplayerEvent::onProcessCheatLevelAndExp -= Bind(this, &FactionManager::OnCheatLevelUpSuccess);
    ++Level();
}
void FactionManager::OnCheatLevelUpSuccess_R47(int level) { Level() = level; }
void FactionManager::OnCheatLevelUpToNextTier()
{
    ICMultiplayerEvent::onProcessCheatLevelAndExp -= Bind(this, &FactionManager::OnCheatLevelUpToNextTier);
    if (const Ptr<FactionTiersData> next = nextTierData()) Level() = next->LevelUnlock - 1;
}
void FactionManager::OnCheatResetFactionLevelTo1()
{
    ICMultiplayerEvent::onProcessCheatLevelAndExp -= Bind(this, &FactionManager::OnCheatResetFactionLevelTo1);
    Level() = 1;
}
