#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class RewardEntry;
class RewardTileScript;
class UITweenController;

// Several rewards that share one place: each is shown for a while, then the next one comes.
class RewardRotation : public Component {
    COMPONENT(RewardRotation, Component)
public:
    void StartRewardScroll(); // nothing with a single reward, or while it runs
    void StopRewardScroll() { m_rotation.Stop(); }
    void OnDisabled() override { StopRewardScroll(); }

protected:
    void SetRewards(const List<Ptr<RewardEntry>>& rewards); // shows the first
    void ShowReward();

    List<Ptr<RewardEntry>> rewardEntries;
    int rewardIndex = 0;
    Ref<RewardTileScript> rewardTile;
    float rewardScale = 1;

private:
    Routine CR_RotateReward();
    void HideTweenCallback();

    float rewardRewardScrollInterval = 2.5f;
    Ref<UITweenController> showIconRewardTween, hideIconRewardTween;
    RoutineHandle m_rotation;
};
