#pragma once
#include "engine/scene/Component.h"
#include "gacha/GrabBagInfo.h"

// Lists what a bag may hold, by rarity.
class GrabBagModalScript_r25 : public Component {
    COMPONENT(GrabBagModalScript_r25, Component)
public:
    void Populate(const Ptr<GrabBagInfo>& bag, const List<GrabBagInfo::PoolGroup>& groups);
};
