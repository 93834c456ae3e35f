#pragma once
#include "engine/scene/Component.h"

class BeltItem_R39;
class Image;
class RuneDetail_R39;
class RuneInventoryScreen_R39;
class RuneItem_R39;
class Text;

// A question within the rune inventory before a change that costs something.
class RuneConfirmPanel_R39 : public Component {
    COMPONENT(RuneConfirmPanel_R39, Component)
public:
    void OnClickBack(); // closes it, as going back does

    Ref<Text> costLabel;
    Ref<Image> currencyIcon;

protected:
    void ShowCost(const RuneItem_R39& rune, int cost); // in the currency of that rune
    Ref<RuneInventoryScreen_R39> runeInventory;
};

// The place holds another rune.
class ReplaceRunePanel_R39 : public RuneConfirmPanel_R39 {
    COMPONENT(ReplaceRunePanel_R39, RuneConfirmPanel_R39)
public:
    void Populate(const Ptr<RuneItem_R39>& incoming, const Ptr<RuneItem_R39>& inSlot, const Ptr<BeltItem_R39>& belt,
        const Ref<RuneInventoryScreen_R39>& screen);
    void OnClickReplaceRune();

    Ref<RuneDetail_R39> detailWillEquip, detailEquiped;
    Ref<SceneObject> equippedBadge; // the new one sits on another belt

private:
    Ptr<RuneItem_R39> runeItemWillEquip, runeItemEquiped;
    Ptr<BeltItem_R39> beltItem;
};

class RemoveRunePanel_R39 : public RuneConfirmPanel_R39 {
    COMPONENT(RemoveRunePanel_R39, RuneConfirmPanel_R39)
public:
    void Populate(const Ptr<RuneItem_R39>& rune, const Ref<RuneInventoryScreen_R39>& screen);
    void OnClickRemoveRune();

    Ref<RuneDetail_R39> detail;

private:
    Ptr<RuneItem_R39> runeItem;
};
