#pragma once
#include "engine/scene/Component.h"

class Image;
class Material;
class MeshRenderer;

// Shows the current language's version of a picture, wherever there is one.
class LocalizedAsset : public Component {
    COMPONENT(LocalizedAsset, Component)
public:
    void OnCreated() override { LocalizeAsset(); }
    void LocalizeAsset();

    // One of the three.
    Ref<Image> image;
    Ptr<Material> material;
    Ref<MeshRenderer> renderer;
};
