#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Text;

// Tells on the home that rewards of a subscription wait, and leads to them.
class SubsScheduleRewardNotification : public Component {
    COMPONENT(SubsScheduleRewardNotification, Component)
public:
    ENUM_IN_CLASS(State, RewardAvaiable = 0, NoRewardAvaiable, AllRewardAreClaimed)

    static State GetScheduleRewardState(int& nextTime); // also when the next reward comes, while none waits
    static int GetNextClaimTime();                      // in Unix seconds; 0: never

    void OnEnterHome(bool addListener);
    void OnLeavingHome();
    void OnClickSubsRewardNotify();
    void OnDestroyed() override;

private:
    void OnUpdatePlayerSubsScheduleRewards() { OnEnterHome(false); }
    void Listen(bool listens);
    Routine LookAgainAfter(float seconds);

    RoutineHandle mCoroutine;

    // ---- Template
    Ref<SceneObject> mSubsScheduleRWNotification;
    Ref<Text> mUnclaimCountLbl;
};
