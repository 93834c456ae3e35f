#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class AudioSource;
class Image;
class SceneObject;
class SubscriptionGroupData;
class SubscriptionPrivilegeData;
class SubscriptionScheduledRewardData;
class Text;

// One thing that a subscription gives: a bag that comes at fixed times, or a privilege. A tap explains it.
class UISubsPrivilegeContent : public Component {
    COMPONENT(UISubsPrivilegeContent, Component)
public:
    void Populate(const Ptr<SubscriptionPrivilegeData>& privilege);
    void Populate(const Ptr<SubscriptionScheduledRewardData>& reward);
    void OnClickPrivilegeIcon();

    // All that the group tells of, in place of what the list held.
    static void FillList(const Ref<SceneObject>& container, const Ref<UISubsPrivilegeContent>& prefab, const SubscriptionGroupData& group);

private:
    void ShowBag() const;

    Ptr<SubscriptionPrivilegeData> mData; // one of these two
    Ptr<SubscriptionScheduledRewardData> mSubsScheduleRWData;

    // ---- Template
    Ref<Image> mIcon;
    Ref<Text> mTitleLbl, mDescLbl;
    Ref<SceneObject> mToolTipPos, mTapForMoreInfo;
    List<Ref<Text>> mAutoClearTickets; // three, each in a holder of its own
};
