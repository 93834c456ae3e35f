#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class RBEEventData;

// The icon of the event currency that a contest superstar earns.
class UICSSBoostedIcon_R44 : public Component {
    COMPONENT(UICSSBoostedIcon_R44, Component)
public:
    ENUM_IN_CLASS(Location, None = 0, LootStore = 2)

    static Ref<UICSSBoostedIcon_R44> CreateInstance(const Ref<SceneObject>& parent);
    UICSSBoostedIcon_R44& SetData(const Ptr<RBEEventData>& event);
    UICSSBoostedIcon_R44& SetFlagShowIconC(bool shown);
    void Build(Location location, float size);

    Ref<Component> mIGOOpenCssToolTipInstance; // an ISceneObjectOpenCSSToolTip, or none
};
