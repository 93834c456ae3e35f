#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Image;
class PlayerSubsData;
class SubscriptionScheduledRewardData;
class Text;

// One bag that a subscription brings at fixed times: to be claimed, on its way, or for subscribers only.
class UIScheduleRewardTile : public Component {
    COMPONENT(UIScheduleRewardTile, Component)
public:
    void Populate(const Ptr<PlayerSubsData>& record, const Ptr<SubscriptionScheduledRewardData>& reward);
    void ReUpdateUI();
    void UpdateTimer();
    void ClaimReward();
    void OnDestroyed() override;

private:
    void OnUpdatePlayerSubsScheduleRewards(PlayerSubsData& record, const std::string& scheduleId);

    Ptr<PlayerSubsData> mPlayerSubsData;
    Ptr<SubscriptionScheduledRewardData> mScheduleRWData;
    uint32_t mRemainTime = 0; // when the next one comes
    bool m_isUpdating = false;
    Ref<SceneObject> claimedMark;

    // ---- Template
    Ref<Image> rewardPicture;
    Ref<Text> nameLabel, descriptionLabel, countdownLabel, claimLabel;
    Ref<SceneObject> claimButton, outOfSchedule;
    Ptr<AudioClip> claimSound;
};

// The bags of one subscription.
class UIScheduleRewardGroup : public Component {
    COMPONENT(UIScheduleRewardGroup, Component)
public:
    void Populate(const Ptr<PlayerSubsData>& record);
    void ReUpdateUI();
    void UpdateTimer();
    void OnClickSubscribe();
    const Ptr<PlayerSubsData>& Record() const { return mPlayerSubsData; }

private:
    Ptr<PlayerSubsData> mPlayerSubsData;
    List<Ref<UIScheduleRewardTile>> mTilesScript;

    // ---- Template
    Ref<Image> groupIcon;
    Ref<Text> groupName;
    Ref<SceneObject> tilesRoot, subscribeButton, newMark;
    Ref<UIScheduleRewardTile> tileTemplate;
};

// All of them: those that can be claimed first.
class ScheduleRewardDetailsController : public UIScreen {
    COMPONENT(ScheduleRewardDetailsController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    using UIScreen::OnFocus;
    void OnFocus() override;
    void OnEnabled() override;

private:
    void ReUpdateGroupUI(bool);
    Routine RunTimers();

    List<Ref<UIScheduleRewardGroup>> m_groups;

    // ---- Template
    Ref<SceneObject> groupsRoot;
    Ref<UIScheduleRewardGroup> groupTemplate;
};
