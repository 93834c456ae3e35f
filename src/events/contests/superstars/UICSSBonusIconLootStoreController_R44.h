#pragma once
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"

// The icons of the contests in which a superstar brings a bonus.
class UICSSBonusIconLootStoreController_R44 : public Component {
    COMPONENT(UICSSBonusIconLootStoreController_R44, Component)
public:
    void Populate(const List<Ptr<RBEEventData>>& contests, bool sort); // with `sort`, in the order of the loot store

    float mSize = 50;
    int mMax = 2;
    bool mShowIconC = false;

private:
    ContestIcons mCSSRBELst;
};
