#pragma once
#include "engine/scene/Component.h"

class SidebarLinkButton;

// The root of a link button that other screens make from its template.
class SidebarLinkButtonScript : public Component {
    COMPONENT(SidebarLinkButtonScript, Component)
public:
    Ref<SidebarLinkButton> SidebarLinkBtn;
};
