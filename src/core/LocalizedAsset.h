#pragma once
#include "engine/scene/Component.h"

class Material;

// Shows the current language's version of a picture, wherever there is one.
class LocalizedAsset : public Component {
    COMPONENT(LocalizedAsset, Component)
public:
    void OnCreated() override { LocalizeAsset(); }
    void LocalizeAsset();

    Ref<Component> localizeTarget;  // an Image or a MeshRenderer; other classes, also derived ones, are left alone
    Ptr<Material> localizeMaterial; // for a target that is a material, and so no component
};
