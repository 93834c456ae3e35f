#pragma once
#include "engine/scene/Component.h"

class Text;

struct SBGProgressTierOddsData {
    int tier = 1;
    float oddsValue = 0; // percent; 0: nothing is left, -1: it opens at a higher level
};

// How likely a draw brings something of a tier.
class CellViewSBGTierOddsData : public Component {
    COMPONENT(CellViewSBGTierOddsData, Component)
public:
    void SetData(const SBGProgressTierOddsData& odds);

    Ref<Text> lbTier, lbRate;
};
