#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class RBEEventData;

// The icons of the contests in which a superstar brings a bonus.
class UICSSBonusIconLootStoreController_R44 : public Component {
    COMPONENT(UICSSBonusIconLootStoreController_R44, Component)
public:
    void Populate(const List<Ptr<RBEEventData>>& contests, bool isTappable);
};
