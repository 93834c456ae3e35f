#pragma once
#include "engine/scene/Component.h"

#include <string>

class Image;

// The emblem of a group whose members may wear a belt.
class BeltGroupDisplayController_R39 : public Component {
    COMPONENT(BeltGroupDisplayController_R39, Component)
public:
    void Populate(const std::string& groupID); // "Male", "Female", or an era or stable; "" for nobody in particular

    Ref<Image> imgEraGroupIcon; // of a gender, era or stable
    Ref<Image> imgWrestlerIcon; // of a group that stands for a single superstar

private:
    std::string cachedGroupID = "DEFAULT_GROUP_ID";
};
