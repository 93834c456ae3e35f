#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class PZGameBlockUI_R50;

// Gems that have left the board, for those that come. A parked gem gets a new component, so that nothing of its last life stays
// and every reference to it reads none.
class GemPoolManager_R50 : public Component {
    COMPONENT(GemPoolManager_R50, Component)
public:
    Ref<PZGameBlockUI_R50> Spawn(); // the one that has waited longest; none when there is none
    void Despawn(const Ref<PZGameBlockUI_R50>& gem);

private:
    List<Ref<PZGameBlockUI_R50>> m_gems;
};
