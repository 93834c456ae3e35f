#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class DropDownMenu;
class RectTransform;
class Text;

// For developers: puts a belt together that only this device knows. Pushed as "frontEnd_debug_add_belt".
class DebugAddFakeBeltController_R39 : public UIScreen {
    COMPONENT(DebugAddFakeBeltController_R39, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnOpenChoices(int place);
    void OnCreateBeltClicked();

    List<Ref<Text>> labels; // rarity, bonus, and three conditions, the first of which is an era
    List<Ref<RectTransform>> buttons;
    Ref<DropDownMenu> menu;

private:
    struct Choice {
        List<std::string> options;
        int chosen = 0;
    };
    std::string Chosen(size_t place) const;
    List<Choice> m_choices;
};
