#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class PVEPrepScreenWrestlerSlot;

// All about several superstars, a card beside the other. Each card can be closed alone; the strip goes with the last one.
class SuperstarInfoStrip : public Component {
    COMPONENT(SuperstarInfoStrip, Component)
public:
    void Show(const List<Ref<PVEPrepScreenWrestlerSlot>>& slots, bool inInvasion);
    void Close();

    List<Ref<SceneObject>> places; // of the cards

private:
    Routine LeaveWithLastCard();
};
