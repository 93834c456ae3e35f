#pragma once
#include "engine/core/Enum.h"
#include "ui/stack/UIScreen.h"

class Image;
class InvasionElementData_R28;
class Text;

ENUM(TakeOverDisplayType, TakenNode = 0, TakenFinalNode, TakenCity)

// A banner across the screen: a city has fallen, or belongs to the player's team for good. It closes by itself.
//
//     InvasionTakeOverCityController_R28::Show(city, TakeOverDisplayType::TakenCity);
class InvasionTakeOverCityController_R28 : public UIScreen {
    COMPONENT(InvasionTakeOverCityController_R28, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_takeover_city_r28";
    static constexpr float DISPLAY_DURATION = 3; // s
    static void Show(const Ptr<InvasionElementData_R28>& city, TakeOverDisplayType type);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostTween() override;

private:
    void Populate();
    Routine Disappear();

    Ref<Image> imgBackgroundBanner, imgCityIcon;
    Ref<Text> txtDescription, txtContent, txtMiddleContent;
    TakeOverDisplayType mDisplayType = TakeOverDisplayType::TakenNode;
    Ptr<InvasionElementData_R28> mCityData;
};
