#pragma once
#include "tutorial/guide/GuideScreen.h"

class HandController_r33;
class NewbieModularFTUEData;

// What a new player sees of the guided way.
class NewbieModularTutorialUI_r33 : public GuideScreen {
    COMPONENT(NewbieModularTutorialUI_r33, GuideScreen)
public:
    void ShowDialog(const NewbieModularFTUEData& step, Callback<> shown); // at once for a step that says nothing
    void ShowOverlay(const std::string& wanted);                          // "Full" or "Full:BTN_GO"; "Gemboard" is the battle's
    void HideAll();

    Ref<HandController_r33> swipe; // over two gems
};
