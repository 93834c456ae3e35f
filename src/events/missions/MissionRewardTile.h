#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;
class UITweenController;

// A reward of the older missions or of the calendar: its picture, and how many.
class MissionRewardTile : public Component {
    COMPONENT(MissionRewardTile, Component)
public:
    void PlayClaimTween();
    void PlayMonthlyCalendarClaimTween();

    Ref<Image> Icon;
    Ref<Text> Amount;
    Ref<UITweenController> claimTween, montlyCalendarClaimTween;
    int amount = 1;

protected:
    void ShowAmount(int count);
};
