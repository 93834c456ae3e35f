#pragma once
#include "engine/scene/Component.h"

class Image;
class Text;

// A round button at the side of the home.
class SidebarButton : public Component {
    COMPONENT(SidebarButton, Component)
public:
    void FixPrefab(); // gets its effects ready

    Ref<SceneObject> ButtonParent; // what is shown or hidden of it
    Ref<SceneObject> effectTemplate;
    Ref<Image> icon;
    Ref<Text> label;
};
