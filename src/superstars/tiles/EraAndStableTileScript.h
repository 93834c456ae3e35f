#pragma once
#include "engine/scene/Component.h"

#include <string_view>

class EraAndStableData;
class Image;
class Text;
class WrestlerData;

// The logo of a class, era or stable.
class EraAndStableTileScript : public Component {
    COMPONENT(EraAndStableTileScript, Component)
public:
    void Populate(const EraAndStableData& group);

    // A tile for each group of a superstar. His rarity is none.
    static void FillGrid(const WrestlerData& superstar, const Ref<SceneObject>& grid, const Ref<SceneObject>& prefab);
    // The names of his groups of one kind, "Color" or "Era", and the logo of the last.
    static void ShowGroups(const WrestlerData& superstar, std::string_view kind, const Ref<Text>& names, const Ref<Image>& logo);

private:
    Ref<Image> Icon;
    Ref<Text> label; // may be missing
};
