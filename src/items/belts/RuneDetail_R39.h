#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "items/belts/RuneTileScript_R39.h"
#include "ui/popups/UIToolTipScreen.h"

// One effect: its name on the left, its strength on the right.
class RuneEffectTile_R39 : public Component {
    COMPONENT(RuneEffectTile_R39, Component)
public:
    void Populate(const std::string& name, const std::string& value);
    Ref<Text> valEffectName, valEffect;
};

// What one rune is and does, in words.
class RuneDetail_R39 : public Component {
    COMPONENT(RuneDetail_R39, Component)
public:
    void Populate(const Ptr<RuneItem_R39>& rune, RuneTileMode mode = RuneTileMode::None);

    Ref<RuneTileScript_R39> runeTile;
    Ref<Text> runeName, textSetEffect;
    Ref<Text> removeCostValue;                // of a skill rune
    List<Ref<RuneEffectTile_R39>> listEffect; // the primary one first

private:
    List<std::pair<std::string, std::string>> DescribeEffects(const RuneItem_R39& rune) const; // name and strength
};

// The same in a tooltip. "buffRune" Ptr<RuneItem_R39>
class BufflistDetailsBuffruneToolTip : public Component, public UIToolTipScreen {
    COMPONENT(BufflistDetailsBuffruneToolTip, Component)
public:
    void Populate(Ptr<ScreenInfo> info) override;
    Ref<RuneDetail_R39> RuneDetail;
};
