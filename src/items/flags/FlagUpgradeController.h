#pragma once
#include "ui/stack/UIScreen.h"

class FlagData;
class Image;
class ScrollView;
class Text;
class UITweenController;
class UserFlagData;

// Celebrates a flag's new level: each boost as it was, and then as it is now. Opened with "oldFlagData", the row of the level
// before, and "upgraded", the flag.
class FlagUpgradeController : public UIScreen {
    COMPONENT(FlagUpgradeController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Ref<SceneObject> GetButtonClose() const { return btnClose; }

    // Parts of the template
    Ref<UITweenController> TweenShowStart, TweenLevelup, TweenTextContinue;
    Ref<Image> FlagIcon;
    Ref<Text> FlagLevelCurrent, FlagLevelText, FlagLevelUpgraded;
    Ref<SceneObject> parentBonusObject, bonusTilePrefab, btnClose;
    Ref<ScrollView> scrollRectItem;

private:
    Ptr<UserFlagData> newUserFlagData;
    Ptr<FlagData> oldFlagData;
};
