#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class Sprite;
class Text;
class CountdownController_R44;
class RBEBroadcastingEndedEventController_R44;
class RBEBroadcastingStartEventController_R44;
class RBEEventData;
class RBEUser;
class RewardEntry;

// Tells that a contest has begun, or how some have ended, with all that is left to be claimed there.
class RBEBroadcastingController_R44 : public UIScreen {
    COMPONENT(RBEBroadcastingController_R44, UIScreen)
public:
    static void ShowRBEBroadcasting(const Ptr<RBEUser>& rbeUser, const Ptr<RBEEventData>& rbeEvent); // the record may be none
    static void ShowAllEndedRBEBroadcasting(const List<Ptr<RBEUser>>& rbeUsers);
    static bool IsAnythingLeft(const RBEUser& ended); // to be claimed

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<Text> title;
    Ref<RBEBroadcastingStartEventController_R44> startEventController;
    Ref<RBEBroadcastingEndedEventController_R44> endEventController;
    Ref<SceneObject> startButtons;
};

class RBEBroadcastingStartEventController_R44 : public Component {
    COMPONENT(RBEBroadcastingStartEventController_R44, Component)
public:
    void OnFirstFrame() override;

    void Populate(const Ptr<RBEUser>& user, const Ptr<RBEEventData>& event);
    void OnViewEventClicked(); // into the contest, once its progress is there

    Ref<Text> rbeName, rbeType, rbeDesc;
    Ref<Image> rbeBanner, rbeIcon, gradientBG;
    Ptr<Sprite> eventIconVIPSprite;
    Ref<CountdownController_R44> timerCountdown;
    Ref<SceneObject> chaseRewardGroup, chaseRewardParent, rewardTileTemplate;

private:
    static void Enter(const Ptr<RBEEventData>& event);

    Ptr<RBEEventData> _eventData;
    Ptr<Sprite> m_gradient, m_icon; // of the template, for contests without their own
};

// Either the final ranks, or what is left to be claimed, contest by contest: all of it with one button.
class RBEBroadcastingEndedEventController_R44 : public Component {
    COMPONENT(RBEBroadcastingEndedEventController_R44, Component)
public:
    void Populate(const List<Ptr<RBEUser>>& users);
    void ClaimReward();
    void OnClickSubsButton();

    Ref<SceneObject> rows, endedRBEEntryTemplate, endedClaimableRBEEntryTemplate;
    Ref<SceneObject> objButtonClaim, ButtonClose, subscribeButton;

private:
    void ShowRanks(const List<Ptr<RBEUser>>& users);
    void ShowRewards();
    void ClaimNext();
    void OnAnswered(bool success, const Value& reply);

    List<Ptr<RBEUser>> _cachedClaimableRBEUsers;
    bool m_isClaiming = false;
};

// A contest that is over: the player's rank there.
class EndedRBEEntryController : public Component {
    COMPONENT(EndedRBEEntryController, Component)
public:
    void Populate(const Ptr<RBEUser>& user);
    void OnClickPrizeWall();
    void OnClickViewResult(); // what the ranks have earned

    Ref<Text> eventName, eventRank;
    Ref<Image> rbeIcon, vipLevelImg;
    Ptr<Sprite> eventIconVIPSprite; // in place of the icons of contests for VIPs

private:
    Ptr<RBEUser> _cachedUser;
};

// What such a contest still has for the player.
class EndedClaimableRBEEntryController : public Component {
    COMPONENT(EndedClaimableRBEEntryController, Component)
public:
    void Populate(const RBEUser& user, const List<Ptr<RewardEntry>>& rewards);

    Ref<Text> sectionLabel, rankLabel;
    Ref<SceneObject> listRewardGrid, pfbRewardTile;
};
