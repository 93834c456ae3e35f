#pragma once
#include "engine/scene/Component.h"

// A small tile for a prize, a boost or a bonus of a social box.
class SBGProgressLevelItemEntry : public Component {
    COMPONENT(SBGProgressLevelItemEntry, Component)
public:
    void Populate(const std::string& itemID, bool isClaimed, int itemIndex); // -1: nothing of the box, such as a boost
    void Populate(const std::string& itemID, int multiplier);                // a bonus; below 0 without an amount
    void PlayTween(int index);
};
