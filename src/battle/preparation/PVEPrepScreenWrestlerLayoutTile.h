#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

// The cards of both line-ups. While they are to be seen, the title bar shows the special rules of the quest, and the device's back
// key does what the bar's arrow does.
class PVEPrepScreenWrestlerLayoutTile : public Component {
    COMPONENT(PVEPrepScreenWrestlerLayoutTile, Component)
public:
    void ShowSpecialRules(bool isFactionFeud); // feuds have none
    void HideSpecialRules();

    void OnEnabled() override;
    void OnDisabled() override;

private:
    Routine ListenToBackKey();
};
