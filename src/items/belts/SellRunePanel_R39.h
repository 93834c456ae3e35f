#pragma once
#include "engine/core/Callback.h"
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Button;
class RuneItem_R39;
class Text;

// What a sale of runes will bring. It stands in the inventory's foot while the player picks those that go.
class SellRunePanel_R39 : public Component {
    COMPONENT(SellRunePanel_R39, Component)
public:
    void UpdateListSell(const List<Ptr<RuneItem_R39>>& runes);
    void OnClickSellRune(); // asks first
    Callback<> onSold;

    Ref<Text> count, gain;
    Ref<Button> sellButton;

private:
    List<Ptr<RuneItem_R39>> listRuneSell;
};
