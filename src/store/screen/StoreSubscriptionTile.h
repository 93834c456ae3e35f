#pragma once
#include "engine/core/Ptr.h"
#include "store/tiles/StoreTile.h"

#include <string>

class LayoutElement;
class PlayerSubsData;
class RectTransform;
class StoreData;
class Text;

// A subscription in the store: what it brings and costs, or that the player has it.
class StoreSubscriptionTile : public StoreTile {
    COMPONENT(StoreSubscriptionTile, StoreTile)
public:
    // A tap gives the group's id. The subscription is no longer new once the player has seen the tile within `scroller`.
    void SetupForSubsTile(const Ptr<PlayerSubsData>& record, Callback<const std::string&> onTap, const Ref<RectTransform>& scroller = {});
    void OnClick() override;
    void OnSubscriptionChange();
    const std::string& GetSubsGroupID() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

    // Parts of the template
    Ref<Text> mTitleLbl, mCostLbl, mSubscribingDescLbl;
    Ref<Image> mSubsMainIconImg, mSubsIconImg;
    List<Ref<Text>> mPremimumContents;
    Ref<SceneObject> m_BadgeGroup, mSubscribingParent, mUnSubsParent, mMainBGUnSubs, mMainBGSubs;
    Ref<LayoutElement> mLayoutElmt;
    Ref<RectTransform> mFrameRect;

private:
    void OnSubscriptionVerified(bool);
    void OnSubscribing(const Ptr<StoreData>& package);
    void OnUnsubscribing(const Ptr<StoreData>& package);
    void UpdateTileHeight(bool isSubscriber);

    Ptr<PlayerSubsData> mPlayerSubsData;
    bool mIsSubscribed = false; // which face shows
    Callback<const std::string&> m_onTap;
    Ref<RectTransform> m_Scroller;
};
