#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class PVEPrepScreenWrestlerSlot;
class SuperstarInfoCard;

// The superstars of both sides at once, a card for each. A tap on one tells all about him.
class SuperstarInfoStrip : public Component {
    COMPONENT(SuperstarInfoStrip, Component)
public:
    void Show(const List<Ref<PVEPrepScreenWrestlerSlot>>& slots, bool inInvasion);
    void Close(); // first what lies above the cards

    void OnDisabled() override;

    List<Ref<SuperstarInfoCard>> cards;
    Ref<SceneObject> more; // where one of them tells all

private:
    void ShowMore(const Ref<PVEPrepScreenWrestlerSlot>& slot, bool inInvasion);
};
