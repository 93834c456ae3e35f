#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "ui/popups/UIToolTipScreen.h"

class BuffData;

// An effect of a buff rune: its name on the left, its strength on the right.
class RuneEffectTile_R39 : public Component {
    COMPONENT(RuneEffectTile_R39, Component)
public:
    void Populate(const std::string& name, const std::string& value, bool removeColor); // the game's own colour is for primary effects
    Ref<Text> valEffectName, valEffect;
};

// What a skill rune does, in a line.
class SkillRuneEffectItem_R41 : public Component {
    COMPONENT(SkillRuneEffectItem_R41, Component)
public:
    void Pupulate(const BuffData& buff);
    Ref<Text> effectText;
};

// What one rune is and does.
class RuneDetail_R39 : public Component {
    COMPONENT(RuneDetail_R39, Component)
public:
    void Populate(const Ptr<RuneItem_R39>& rune, RuneTileMode mode = RuneTileMode::None);

    Ptr<RuneItem_R39> RuneItem;

    List<Ref<SceneObject>> buffRuneGroup, skillRuneGroup; // that only one kind shows
    Ref<RuneTileScript_R39> runeTile;
    Ref<Text> runeName; // where no tile stands beside it
    Ref<Text> textRarity, textSetName, textSetEffect;
    Ref<RuneEffectTile_R39> primaryEffect;
    List<Ref<RuneEffectTile_R39>> listSecondaryEffect;
    Ref<Text> skillRuneName, skillRuneRarity;
    List<Ref<SkillRuneEffectItem_R41>> effectList;
    Ref<Image> removeCostRuneIcon;
    Ref<Text> removeCostValue; // of a skill rune

private:
    void ShowBuffRune();
    void ShowSkillRune();
    void ShowRemovalCost();
};

// The same in a tooltip.
class BufflistDetailsBuffruneToolTip : public Component, public UIToolTipScreen {
    COMPONENT(BufflistDetailsBuffruneToolTip, Component)
public:
    static constexpr char BUFFRUNE[] = "buffRune"; // Ptr<RuneItem_R39>
    void Populate(Ptr<ScreenInfo> info) override;
    Ref<RuneDetail_R39> RuneDetail;
};
