#pragma once
#include "app/home/MenuType.h"
#include "engine/scene/Component.h"

class Image;

// A tab of the lower menu whose feature opens in a later league has a lock, and a pale picture.
class MenuTabLock : public Component {
    COMPONENT(MenuTabLock, Component)
public:
    void OnEnabled() override;

private:
    void Show();

    MenuType menu{};
    Ref<SceneObject> lock;
    Ref<Image> picture;
};
