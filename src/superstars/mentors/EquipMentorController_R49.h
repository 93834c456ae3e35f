#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// Gives a superstar a mentor, or another one.
class EquipMentorController_R49 : public UIScreen {
    COMPONENT(EquipMentorController_R49, UIScreen)
public:
    static constexpr char prefabName[] = "frontEnd_equip_mentor_r49";
    static void ShowEquipMentor(const Ptr<WrestlerItem>& wrestler, bool isEquip, Callback<> changed);

    void Setup() override {}
};
