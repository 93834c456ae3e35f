#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class RewardEntry;
class UITweenController;

// Lets the rewards of a daily claim fly out of their box; then the server hands them over, and the screens go on.
class DailyClaimRewardAnimationController_R52 : public Component {
    COMPONENT(DailyClaimRewardAnimationController_R52, Component)
public:
    void Populate(const List<Ptr<RewardEntry>>& rewards);
    void OnDestroyed() override;

private:
    Routine LetFly(List<Ptr<RewardEntry>> rewards);

    Ref<UITweenController> boxIn, boxOut;
    List<Ref<Image>> ItemFlys; // what is left over does not fly
};
