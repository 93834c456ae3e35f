#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class FactionMissionsData;
class Image;
class Text;

// What the faction must have gathered before the outing into its next tier can leave: of each item how many it has, and needs. All
// other outings need nothing, and show nothing.
class TierUpItems : public Component {
    COMPONENT(TierUpItems, Component)
public:
    void Populate(const FactionMissionsData& mission);

    void OnEnabled() override;

    struct TierUpPlace {
        RECORD(TierUpPlace)
        Ref<SceneObject> place;
        Ref<Image> icon;
        Ref<Text> value;
    };

private:
    void ShowAmounts();

    List<TierUpPlace> places;
};
