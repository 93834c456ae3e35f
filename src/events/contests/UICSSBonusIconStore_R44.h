#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class RBEEventData;

ENUM(UICSSIconLocation, LootStore = 2, ContextualUpsell = 7)

// Marks an item of a superstar who brings a bonus in a contest.
class UICSSBonusIconStore_R44 : public Component {
    COMPONENT(UICSSBonusIconStore_R44, Component)
public:
    void Populate(const List<Ptr<RBEEventData>>& contests, bool isLocked, UICSSIconLocation location);
};
