#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "factions/boss/BossAttributeFilterInfo.h"

class Text;
class Toggle;

// A group of toggles by which the roster is filtered, under one title.
class StipulationFilterCategory_R461 : public Component {
    COMPONENT(StipulationFilterCategory_R461, Component)
public:
    using Category = BossAttributeFilterInfo::Category;

    void Populate(Category category, const List<std::string>& labels, Callback<bool, int> switched); // on or off, and which
    void PopulateBossFilterCategory(
        Category category, const List<BossAttributeFilterInfo>& filters, Callback<bool, const BossAttributeFilterInfo&> switched);

    Ref<Text> titleText;
    Ref<SceneObject> list;
    Ref<Toggle> togglePattern;
};
