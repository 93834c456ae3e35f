#include "store/screen/StoreSubscriptionTile.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreSubscriptionTile)
{
    FIELDS(mTitleLbl, mDescriptionLbl, mCostLbl)
    OPTIONAL_FIELDS(mSubsIconImg, m_BadgeGroup, mSubscribingParent, mUnSubsParent)
    BUTTONS(OnClick)
}

void StoreSubscriptionTile::OnCreated()
{
    ICMultiplayerEvent::onSubscriptionVerify += Bind(this, &StoreSubscriptionTile::OnSubscriptionVerified);
}
void StoreSubscriptionTile::OnDestroyed()
{
    ICMultiplayerEvent::onSubscriptionVerify -= Bind(this, &StoreSubscriptionTile::OnSubscriptionVerified);
}

void StoreSubscriptionTile::SetupForSubsTile(const Ptr<PlayerSubsData>& record, Callback<const std::string&> onTap)
{
    m_record = record;
    m_onTap = std::move(onTap);
    Switch(m_BadgeGroup, std::exchange(record->isNew, false));
    OnSubscriptionChange();
}

Ptr<StoreData> StoreSubscriptionTile::PackageOfGroup() const
{
    StoreDataManager& packages = StoreDataManager::Instance();
    const Ptr<StoreData> own = packages.GetDataByProductID(m_record->CurrentSubscriberPackId);
    return own ? own : packages.GetSubsStoreDataToPurchase(m_record->SubscriptionGroupId, BILLING_PERIOD::Monthly);
}

void StoreSubscriptionTile::OnSubscriptionChange()
{
    if (!m_record) return;
    const bool isSubscriber = m_record->IsSubscriber();
    const Ptr<SubscriptionGroupData> group = m_record->SubsGroup();
    const Ptr<StoreData> package = PackageOfGroup();
    Write(mTitleLbl, group ? ZQXLocalization::Get(group->Name) : m_record->SubscriptionGroupId);
    if (group && mSubsIconImg) ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTexture2nd, mSubsIconImg);
    Switch(mSubscribingParent, isSubscriber);
    Switch(mUnSubsParent, !isSubscriber);
    if (isSubscriber)
        return Write(mDescriptionLbl, m_record->IsPermanentGroup() ? ZQXLocalization::Get("!!R32_SUBS_PERMANENT_OFFER_DESC")
                                      : package                    ? package->GetSubsDescription()
                                                                   : "");
    Write(mDescriptionLbl, package ? package->Description() : "");
    Switch(mCostLbl, bool(package));
    if (!package) return;
    const bool isTrial =
        package->IsFreeTrialPack() && StoreDataManager::Instance().AbleToPurchaseTrialOrIntroPack(m_record->SubscriptionGroupId);
    Write(mCostLbl, package->GetSubsShortPrice(LKIAPManager::GetProductDetail(package->ProductID()), isTrial));
}

void StoreSubscriptionTile::OnClick() { m_onTap(m_record->SubscriptionGroupId); }
