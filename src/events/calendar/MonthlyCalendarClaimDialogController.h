#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class MonthlyCalendarData;
class Sprite;
class Text;

// What waits in the calendar tomorrow. Parameter: "Reward", a row of the calendar.
class MonthlyCalendarClaimDialogController : public UIScreen {
    COMPONENT(MonthlyCalendarClaimDialogController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    void Populate();

    Ref<Text> popupTitle, dialogText, rewardVal;
    Ref<Image> currencyImage, posterImage, rewardLight;
    Ref<SceneObject> shardFrame;
    Ptr<Sprite> glowNormalSprite, glowFeaturedSprite;

    Ptr<MonthlyCalendarData> rewardData;
};
