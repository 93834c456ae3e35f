#include "store/screen/StoreSubscriptionTile.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/TemplateParts.h"

DESCRIBE(StoreSubscriptionTile)
{
    FIELDS(mTitleLbl, mCostLbl, mSubscribingDescLbl, mSubscribingParent, mUnSubsParent, mLayoutElmt)
    OPTIONAL_FIELDS(mSubsMainIconImg, mSubsIconImg, mPremimumContents, m_BadgeGroup, mMainBGUnSubs, mMainBGSubs, mFrameRect)
}

void StoreSubscriptionTile::OnCreated()
{
    ICMultiplayerEvent::onSubscriptionVerify += Bind(this, &StoreSubscriptionTile::OnSubscriptionVerified);
}
void StoreSubscriptionTile::OnDestroyed()
{
    ICMultiplayerEvent::onSubscriptionVerify -= Bind(this, &StoreSubscriptionTile::OnSubscriptionVerified);
}

static constexpr std::string_view kByPrice[] = {"Bronze", "Silver", "Gold"}; // each with a rim of its metal; all others share one

void StoreSubscriptionTile::SetupForSubsTile(
    const Ptr<PlayerSubsData>& record, Callback<const std::string&> onTap, const Ref<RectTransform>& scroller)
{
    mPlayerSubsData = record;
    m_onTap = std::move(onTap);
    m_Scroller = scroller;
    Switch(m_BadgeGroup, record->IsNew());
    ApplyTint(int(std::ranges::find(kByPrice, record->SubscriptionGroupId) - kByPrice));
    Write(mTitleLbl, record->SubsGroup() ? record->GroupName() : record->SubscriptionGroupId);
    if (const Ptr<SubscriptionGroupData> group = record->SubsGroup(); group && mSubsIconImg)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTexture2nd, mSubsIconImg);
    OnSubscriptionChange();
}

// ---- Its two faces

void StoreSubscriptionTile::OnSubscriptionChange()
{
    mIsSubscribed = mPlayerSubsData->IsSubscriber();
    const Ptr<StoreData> package = mPlayerSubsData->PackOnOffer();
    Switch(mSubscribingParent, mIsSubscribed);
    Switch(mUnSubsParent, !mIsSubscribed);
    if (mIsSubscribed) Switch(m_BadgeGroup, false);
    mIsSubscribed ? OnSubscribing(package) : OnUnsubscribing(package);
    UpdateTileHeight(mIsSubscribed);
    OpenPayments::Follow(this, &StoreSubscriptionTile::OnSubscriptionChange);
}

// What the player has goes to the end of the list, what he has lost to its start.
void StoreSubscriptionTile::OnSubscriptionVerified(bool)
{
    if (!mPlayerSubsData) return;
    const bool wasSubscribed = mIsSubscribed;
    OnSubscriptionChange(); // a year on top of a month, too
    if (mIsSubscribed == wasSubscribed) return;
    mIsSubscribed ? GetObject().SetAsLastSibling() : GetObject().SetAsFirstSibling();
}

void StoreSubscriptionTile::OnSubscribing(const Ptr<StoreData>& package)
{
    Write(mSubscribingDescLbl, mPlayerSubsData->IsPermanentGroup() ? ZQXLocalization::Get("!!R32_SUBS_PERMANENT_OFFER_DESC")
                               : package                           ? package->GetSubsDescription()
                                                                   : "");
}

void StoreSubscriptionTile::OnUnsubscribing(const Ptr<StoreData>& package)
{
    if (const Ptr<SubscriptionGroupData> group = mPlayerSubsData->SubsGroup()) {
        if (mSubsMainIconImg) ZQXResourceManager::LoadOnDemandLooseTextureToImage(group->IconTextureMain, mSubsMainIconImg);
        group->SetPremiumContents(mPremimumContents);
    }
    Switch(mCostLbl, bool(package));
    if (!package) return;
    const bool isTrial =
        package->IsFreeTrialPack() && StoreDataManager::Instance().AbleToPurchaseTrialOrIntroPack(mPlayerSubsData->SubscriptionGroupId);
    Write(mCostLbl, package->GetSubsButtonText(LKIAPManager::GetProductDetail(package->ProductID()), isTrial));
}

void StoreSubscriptionTile::UpdateTileHeight(bool isSubscriber)
{
    constexpr float kHeight = 232, kHeightOfSubscriber = 160, kGap = 20;
    const float height = isSubscriber ? kHeightOfSubscriber : kHeight;
    mLayoutElmt->SetMinHeight(height);
    mLayoutElmt->SetPreferredHeight(height);
    if (mFrameRect) mFrameRect->SetHeight(height - kGap);
    Switch(mMainBGUnSubs, !isSubscriber);
    Switch(mMainBGSubs, isSubscriber);
}

// ---- The player

void StoreSubscriptionTile::OnFrame()
{
    if (!m_Scroller || !mPlayerSubsData || !mPlayerSubsData->IsNew()) return;
    const RectTransform::Corners seen = m_Scroller->GetWorldCorners();
    const Vector3 place = GetTransform().GetPosition();
    if (place.x >= seen.bottomLeft.x && place.x <= seen.topRight.x && place.y >= seen.bottomLeft.y && place.y <= seen.topRight.y)
        mPlayerSubsData->SetIsNewStatus(false);
}

const std::string& StoreSubscriptionTile::GetSubsGroupID() const { return mPlayerSubsData->SubscriptionGroupId; }

void StoreSubscriptionTile::OnClick() { m_onTap(GetSubsGroupID()); }
