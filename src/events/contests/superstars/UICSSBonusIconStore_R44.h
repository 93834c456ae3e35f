#pragma once
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"

// Marks an item of a superstar who brings a bonus in some contests.
class UICSSBonusIconStore_R44 : public Component {
    COMPONENT(UICSSBonusIconStore_R44, Component)
public:
    void Populate(const List<Ptr<RBEEventData>>& contests, bool isLocked, UICSSIconLocation location);

    ENUM_IN_CLASS(CSSGroupLocation, None = 0, Store)
    CSSGroupLocation GroupLocation = CSSGroupLocation::None; // in the store, one icon stands for several contests
    int mMax = 2;
    float mIconSize = 36;

private:
    ContestIcons m_icons;
};
