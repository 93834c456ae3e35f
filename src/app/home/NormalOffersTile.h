#pragma once
#include "engine/scene/Component.h"

class Image;
class MiniTimer;
class SidebarLinkData;
class Text;

// One offer of the strip.
class NormalOffersTile : public Component {
    COMPONENT(NormalOffersTile, Component)
public:
    void Populate(const Ptr<SidebarLinkData>& link);
    void OnClick();

private:
    Ref<Image> icon;
    Ref<Text> label;
    Ref<MiniTimer> timer;
    Ptr<SidebarLinkData> m_link;
};
