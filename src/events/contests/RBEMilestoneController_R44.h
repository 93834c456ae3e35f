#pragma once
#include "engine/core/Math.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Image;
class MultiViewScrollerController;
class RBEEventData;
class RBEEventTile_R44;
class RBEMilestoneEntry;
class RBEUser;
class RectTransform;
class RewardTileScript;
class Sprite;
class Text;

// The track of a contest's milestones, with what each of them pays. Those that are reached can be claimed one by one, or all at once.
class RBEMilestoneController_R44 : public UIScreen {
    COMPONENT(RBEMilestoneController_R44, UIScreen)
public:
    void ClaimMilestoneReward(const List<Ptr<RBEMilestoneEntry>>& milestones);
    void OnClickClaimAll();

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    Ref<MultiViewScrollerController> mMultiScroller;
    Ref<SceneObject> claimAllButton;
    Ref<Text> claimAllLabel;
    Ptr<AudioClip> claimSound;

private:
    void Refresh() { Populate(/*keepPos*/ true); }
    void Populate(bool keepPos);

    Ptr<RBEEventData> rbeEvent;
    Ptr<RBEUser> user;
};

// Above the track: the contest, and how much of it is done.
class UIRBEMilestoneStaticRow_R44 : public Component {
    COMPONENT(UIRBEMilestoneStaticRow_R44, Component)
public:
    void Populate(const Ptr<RBEEventData>& event, const RBEUser& progress);

    Ref<RBEEventTile_R44> eventTile;
    Ref<Image> currencyIcon;
    Ref<Text> reachedLabel, pointsLabel;
};

// A milestone on the track.
class RBEMilestoneRewardRow_R44 : public Component {
    COMPONENT(RBEMilestoneRewardRow_R44, Component)
public:
    struct State {
        bool isReached = false, isClaimable = false;
        float walked = 0;       // 0 to 1: how much of the road along this row
        std::string title = {}; // above what it pays
    };
    static float WalkedAlong(int row, const RBEUser& progress); // where the first milestone stands at the top
    void Populate(const Ptr<RBEMilestoneEntry>& milestone, const Ptr<RBEEventData>& event, State state, Callback<> claim);
    void OnClick();       // claims it, or tells what it pays
    void OnClickPoints(); // tells what is counted

    Ref<RewardTileScript> rewardTile;
    Ref<Image> rewardImage, highlightBackground, stone;
    Ref<Text> pointsText, amountLabel;
    Ref<SceneObject> claimedSection, claimableBackground, claimEffect;
    Ref<RectTransform> walked;
    Color stoneReached, stoneAhead, pointsReached, pointsAhead;

private:
    void ShowRewards(const RBEEventData& event);

    Ptr<RBEMilestoneEntry> msEntry;
    std::string m_currencyID; // of the points
    Ptr<Sprite> m_chest;      // of the template, for several rewards without a picture of their own
    State m_state;
    Callback<> m_claim;
};
