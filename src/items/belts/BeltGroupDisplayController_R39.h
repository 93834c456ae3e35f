#pragma once
#include "engine/scene/Component.h"

#include <string>

class Image;
enum class BeltRarity : int;

// The emblem of a group whose members may wear a belt.
class BeltGroupDisplayController_R39 : public Component {
    COMPONENT(BeltGroupDisplayController_R39, Component)
public:
    // "Male", "Female", an era or stable, or "Random" for one that is still open; "" for nobody in particular. The emblem of an
    // era is made of the belt's metal.
    void Populate(const std::string& groupID, BeltRarity rarity);

    Ref<SceneObject> objEraGroupIcon; // of a gender, era or stable
    Ref<Image> imgEraGroupIcon;
    Ref<SceneObject> objWrestlerIcon; // of a group that stands for a single superstar
    Ref<Image> imgWrestlerIcon;

private:
    bool ShowEmblem(const std::string& groupID, BeltRarity rarity);

    std::string cachedGroupID = "DEFAULT_GROUP_ID";
};
