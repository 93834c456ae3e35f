#pragma once
#include "engine/animation/Tween.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class Slider;
class Text;
struct GroupFactionQuestMilestone;
struct GroupFactionQuestMilestoneEntry;

// A present on the bar of the faction's points.
class GroupFactionQuestMilestoneRewardTile : public Component {
    COMPONENT(GroupFactionQuestMilestoneRewardTile, Component)
public:
    void Populate(const Ptr<GroupFactionQuestMilestoneEntry>& entry);
    void PopulateUI();
    void OnClick();
    void Jump(); // the bar has just reached it

    void OnEnabled() override;

private:
    void TellOfBoss();
    void ClaimReward();
    void OnClaimed(const Ptr<GroupFactionQuestMilestoneEntry>& entry, bool isGranted);
    Routine PointAtBoss();

    Ptr<GroupFactionQuestMilestoneEntry> mileStoneData;
    Ref<Text> milestoneValue;
    Ref<SceneObject> activeIcon, inactiveIcon, rewardGlow, claimedIcon, bossIcon;
    bool isClaiming = false;
};

// The bar of all points that the faction's quests have brought. Each present ends a part of it, all of the same length.
class GroupFactionQuestMilestoneController : public Component {
    COMPONENT(GroupFactionQuestMilestoneController, Component)
public:
    void Populate();
    static float NormalizeProgress(const GroupFactionQuestMilestone& bar, int points); // 0 to 100
    void ShowGroupQuestCurrencyInfo();

    void OnEnabled() override;
    void OnDisabled() override { Stop(); }

private:
    void Stop();
    void OnMilestoneDataChanged(float delay);
    Routine UpdateProgressBar(float delay);
    void OnProgressChanged(float value);
    void UpdateBossIcon();

    Ref<Slider> progress;
    Ref<Text> currentProgressPointText;
    Ref<Image> currencyIcon;
    List<Ref<GroupFactionQuestMilestoneRewardTile>> rewardTiles;
    RoutineHandle m_rising;
    Tween m_filling;
};
