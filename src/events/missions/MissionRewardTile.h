#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;
class UITweenController;

// A reward of the older missions or of the calendar: its picture, and how many.
class MissionRewardTile : public Component {
    COMPONENT(MissionRewardTile, Component)
public:
    // What lies there is the player's now: it pops, and copies of its picture fly away.
    static void Collect(const Ref<SceneObject>& place);
    void PlayClaimTween();
    void PlayMonthlyCalendarClaimTween();

    Ref<Image> Icon;
    Ref<Text> Amount;
    Ref<UITweenController> claimTween, montlyCalendarClaimTween;
    int amount = 1;

protected:
    void ShowAmount(int count);
};
