#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class ConsumableData;
class Image;
class Text;
class UITweenController;

ENUM(ConsumableTileMode, BattleHud = 0, Battle, EquipSlot, PrepDisplay, PrepInventory)

// A consumable: in the slots of a battle and on its screen, and where the player chooses what to take along.
class ConsumableTileScript : public Component {
    COMPONENT(ConsumableTileScript, Component)
public:
    void Populate(const Ptr<ConsumableData>& row, ConsumableTileMode mode, int slot);
    void RefreshIconState(); // whether it is the chosen one
    void PlayUseAnimation();
    void OnClick();

    static inline Ref<ConsumableTileScript> SelectedTile; // on the battle's screen
    static inline int SelectedSlot = 0;

    Ptr<ConsumableData> Consumable; // none in a free slot
    int EquipAmount = 0;            // uses left in the battle, else how many the player owns
    Ref<Image> icon;
    Ref<Text> amountText, nameText, effectText;
    Ref<SceneObject> warningIcon, emptyGroup, greyGroup, ShatterFX;
    Ref<UITweenController> selectedTween, unselectedTween, useTween, QuickPulseTween;

private:
    ConsumableTileMode m_mode = ConsumableTileMode::BattleHud;
    int m_slot = 0;
};
