#pragma once
#include "engine/scene/Component.h"

class WrestlerItem;

// Tells about one superstar: over its portrait in a battle, and elsewhere.
class BattleSuperstarInfoPopupController : public Component {
    COMPONENT(BattleSuperstarInfoPopupController, Component)
public:
    void Show(const Ptr<WrestlerItem>& wrestler, bool isOpponent);
    void HideAndDestroy();

    bool IsUsedInInvasion = false;
};
