#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class RewardEntry;
class UITweenController;

// Lets rewards fly out of their box.
class DailyClaimRewardAnimationController_R52 : public Component {
    COMPONENT(DailyClaimRewardAnimationController_R52, Component)
public:
    void Populate(const List<Ptr<RewardEntry>>& rewards); // of a daily claim: then the server hands them over, and the screens go on
    // Out of another box, which stands below. None without rewards.
    void Populate_RC(const List<Ptr<RewardEntry>>& rewards, Callback<> done, const Ptr<AudioClip>& welcome = nullptr);
    void OnDestroyed() override;

private:
    void CentreRows(int count);
    void LetFly(int place, const Ptr<RewardEntry>& reward);
    Routine PlayDailyClaim(List<Ptr<RewardEntry>> rewards);
    Routine PlayWelcome(List<Ptr<RewardEntry>> rewards, Callback<> done, Ptr<AudioClip> welcome);

    Ref<SceneObject> box, rewardPrefab;
    Ref<UITweenController> boxIn, boxOut;
    List<Ref<Image>> ItemFlys; // what is left over does not fly
};
