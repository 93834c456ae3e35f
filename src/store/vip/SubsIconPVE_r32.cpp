#include "store/vip/SubsIconPVE_r32.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/ui/Image.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/TemplateParts.h"

DESCRIBE(SubsIconPVE_r32) { FIELDS(mIconImg, mActiveImg, mInActiveImg) }

void SubsIconPVE_r32::Populate(const std::string& groupId)
{
    mGroupID = groupId;
    OnSubscriptionUpdate();
    if (const Ptr<SubscriptionGroupData> group = SubscriptionGroupDataManager::Instance().GetData(groupId))
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(std::string(group->IconTexture2nd), mIconImg);
}

void SubsIconPVE_r32::OnSubscriptionUpdate()
{
    const Ptr<PlayerSubsData> subscription = PlayerInfoScript::Subscriptions().GetPlayerSubsData(mGroupID);
    const bool runs = subscription && subscription->IsSubscriber();
    Switch(mActiveImg, runs);
    Switch(mInActiveImg, !runs);
}
