#pragma once
#include "engine/scene/Component.h"

class SidebarLinkButton;

// The box with the bag of the day, and beside it what else the home gives away.
class HomeDailyBagBox : public Component {
    COMPONENT(HomeDailyBagBox, Component)
public:
    void OnClickBag();
    void OnEnabled() override;

private:
    Ref<SidebarLinkButton> freeCurrency;
};
