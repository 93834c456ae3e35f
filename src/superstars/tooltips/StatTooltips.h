#pragma once
#include "superstars/tooltips/SuperstarTooltip.h"

class Text;

// What the gems of each colour do. "GemDamage" List<int>: six damages, then the chance and the damage of critical hits;
// "ToolTopDown" bool.
class DetailsGemDamageTooltip : public SuperstarTooltip {
    COMPONENT(DetailsGemDamageTooltip, SuperstarTooltip)
public:
    void Populate(Ptr<ScreenInfo> info) override;

    List<Ref<Text>> GemValue;
};

// What of a hit is held back, by the colour of the gem or move. `Numbers` holds two texts for each colour, for a plain number and
// for a share, in the order red, black, yellow, blue, green, purple; then one for the chance to dodge.
class DefenseTooltip : public SuperstarTooltip {
    COMPONENT(DefenseTooltip, SuperstarTooltip)
public:
    List<Ref<Text>> Numbers;

protected:
    void Show(const ScreenInfo& info, std::string_view key); // List<float> in that order; "ToolTipdown" bool
};
class DetailsGemDefenseTooltip : public DefenseTooltip {
    COMPONENT(DetailsGemDefenseTooltip, DefenseTooltip)
public:
    void Populate(Ptr<ScreenInfo> info) override { Show(*info, "GemDefense"); }
};
class DetailsMoveDefenseTooltip : public DefenseTooltip {
    COMPONENT(DetailsMoveDefenseTooltip, DefenseTooltip)
public:
    void Populate(Ptr<ScreenInfo> info) override { Show(*info, "MoveDefense"); }
};
