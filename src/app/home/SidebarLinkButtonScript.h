#pragma once
#include "engine/scene/Component.h"

class SidebarLinkButtonScript : public Component {
    COMPONENT(SidebarLinkButtonScript, Component)
public:
    Ref<SidebarLinkButton> SidebarLinkBtn;
};
