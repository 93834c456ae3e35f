#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "factions/boss/FBQOLManager_R55.h"

class BossMilestoneTile;
class Image;
class RewardEntry;
class Slider;
class Text;

// How many battles of this event the player has fought, and the stars that they bring his faction.
class PersonalQoLController_R55 : public Component {
    COMPONENT(PersonalQoLController_R55, Component)
public:
    // Places count to 100. The last milestone stands before the end, where the stars go.
    static float NormalizeProgress(const PersonalQOLMilestone& way, int point);

    void Populate();
    void UpdateFactionBossRank(); // the player's own, in his faction
    void OnClickToolTip();
    void OnClickLeaderboardButton();

    void OnEnabled() override;

private:
    Routine OnMilestoneDataChanged();

    Ref<Slider> progress;
    Ref<Text> currentProgressPointText, txtRank;
    Ref<SceneObject> milestones, objToolTip, objCurrentPoint, objComplete, starBurst;
    Ref<BossMilestoneTile> milestonePrefab;
    RoutineHandle m_change;
};

// What a milestone of the faction brings: benefits for all its members, and prizes.
class FactionQoLMilestoneRewardTile : public Component {
    COMPONENT(FactionQoLMilestoneRewardTile, Component)
public:
    void Populate(const GroupQOLMilestone::Entry& milestone, bool isReached);
    void OnClickToolTip();

private:
    Ref<Text> milestoneValue;
    Ref<SceneObject> activeIcon, claimedIcon;
    FBQOLManager_R55::Benefits qoLBenefitDatas;
    Ptr<RewardEntry> rewardCurrency; // may be none
};

// The way of the whole faction in this event.
class QOLMilestoneController_R55 : public Component {
    COMPONENT(QOLMilestoneController_R55, Component)
public:
    static float NormalizeProgress(const GroupQOLMilestone& way, int point); // places count to 100

    void Populate();
    void OnEnabled() override;

private:
    Routine UpdateProgressBar(); // from where the player saw it last
    void ShowRewards(const GroupQOLMilestone& way) const;

    Ref<SceneObject> objFactionMilestone, milestones, trail; // the last one rides at the end of the bar while it moves
    Ref<FactionQoLMilestoneRewardTile> rewardPrefab;
    Ref<Slider> progress;
    Ref<Text> currentProgressPointText;
    List<Ref<FactionQoLMilestoneRewardTile>> m_rewards;
    RoutineHandle m_fill;
};
