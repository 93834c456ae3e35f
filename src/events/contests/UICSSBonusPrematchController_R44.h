#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ICSSTour_R44;

// Marks those of a line-up who earn a bonus in a contest, on the screens before a match.
class UICSSBonusPrematchController_R44 : public Component {
    COMPONENT(UICSSBonusPrematchController_R44, Component)
public:
    void Setup(ICSSTour_R44& tour, const List<Ptr<WrestlerItem>>& lineUp); // an entry for each place, none for a free one
    void OnFocusScreen(const List<Ptr<WrestlerItem>>& lineUp);             // it may have changed
};
