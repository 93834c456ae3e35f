#pragma once
#include "engine/scene/Component.h"

// The quest line of new players on the home.
class NewbieTorvoQuestHomeScreenController_R33 : public Component {
    COMPONENT(NewbieTorvoQuestHomeScreenController_R33, Component)
public:
    void Populate();
    void RefreshTorvoQuestUI();
};
