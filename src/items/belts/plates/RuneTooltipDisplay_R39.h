#pragma once
#include "engine/scene/Component.h"

class BeltInventoryController_R39;
class RuneDetail_R39;
class RuneItem_R39;

// What a rune on a belt does, over its place in the belt inventory, with a way to take it off.
class RuneTooltipDisplay_R39 : public Component {
    COMPONENT(RuneTooltipDisplay_R39, Component)
public:
    void Populate(const Ptr<RuneItem_R39>& rune, const Ref<SceneObject>& anchor); // a second time for the same place hides it
    void OnRemoveButtonClicked();
    void CheckAvailTooltip(); // hides it when its rune has left the belt
    void HideTooltip();

    Ref<SceneObject> objTooltipRoot, objTooltipShadow, rectArrow;
    Ref<RuneDetail_R39> RuneDetailR39;

private:
    void Show(bool shown);

    std::string currentSlotID; // empty while it is hidden
    Ptr<RuneItem_R39> currentRuneItem;
};
