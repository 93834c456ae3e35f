#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class BeltRuneCurrencyController_R39;
class Button;
class RuneInventoryScreen_R39;
class RuneItem_R39;
class Text;

// What a sale of runes will bring. It stands in the inventory's foot while the player picks those that go.
class SellRunePanel_R39 : public Component {
    COMPONENT(SellRunePanel_R39, Component)
public:
    void Populate(const List<Ptr<RuneItem_R39>>& runes, const Ref<RuneInventoryScreen_R39>& screen);
    void UpdateListSell(const List<Ptr<RuneItem_R39>>& runes);
    void OnClickSellRune(); // asks first

    Ref<Text> count;
    Ref<BeltRuneCurrencyController_R39> gain;
    Ref<Button> sellButton;

private:
    List<Ptr<RuneItem_R39>> listRuneSell;
    Ref<RuneInventoryScreen_R39> runeInventory;
};
