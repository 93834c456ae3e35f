#pragma once
#include "engine/core/Ptr.h"
#include "ui/stack/UIScreen.h"

class Chapter_R46;
class Image;
class Text;
class Texture;

// Celebrates that a chapter of a server book is done.
class WinningMoment_R46 : public UIScreen {
    COMPONENT(WinningMoment_R46, UIScreen)
public:
    static constexpr const char* DISABLE_COMPLETE_BOSS_POPUP_KEY = "Complete_Boss_Popup_Key";
    static constexpr const char* GENERIC_GRANDTOUR_WIN_BANNER_ODL_PATH = "UI/R505/Generic_Summry_Banner";

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PopulateRank();
    void CloseThisPopup();
    void CloseCallback(); // tells of a boss who has been beaten, until the player wants to hear of it no more

    Ref<Text> rankLabel, scoreLabel, chapterNameLabel;
    Ref<Image> imageBanner;

private:
    static void ToggleDisableCompleteBossPopup(bool on);

    Ptr<Chapter_R46> chapterDataR46;
};
