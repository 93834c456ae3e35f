#pragma once
#include "engine/scene/Component.h"

class Image;

// The mark of a subscription: whether the player has it.
class SubsIconPVE_r32 : public Component {
    COMPONENT(SubsIconPVE_r32, Component)
public:
    void Populate(const std::string& groupId);
    void OnSubscriptionUpdate();

    Ref<Image> mIconImg;
    Ref<SceneObject> mActiveImg, mInActiveImg;

private:
    std::string mGroupID;
};
