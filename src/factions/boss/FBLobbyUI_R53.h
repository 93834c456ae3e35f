#pragma once
#include "engine/scene/Component.h"

// The rooms in which players gather against the faction boss.
class FBLobbyUI_R53 : public Component {
    COMPONENT(FBLobbyUI_R53, Component)
public:
    bool CanLeave(); // says why not
    static void ShowWarningMustReady();
    static void ShowWarningBattleLock(); // to whoever waits in a room and would fight elsewhere
};
