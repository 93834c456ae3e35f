#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class TweenPosition;

// Gives tweens below its object other ends for tall screens.
class iphoneXTweenHelper : public Component {
    COMPONENT(iphoneXTweenHelper, Component)
public:
    ENUM_IN_CLASS(ActionType, Position = 0, Scale)

    struct Item {
        RECORD(Item)
        Ref<TweenPosition> tweenPosition;
        std::string path;
        int instanceId = 0; // of the object that the tween moves
        Vector3 from, to;
    };

    ActionType actionType = ActionType::Position;
    List<Item> items;

    void Init() {}
    void CacheObject();    // finds the tweens of the items
    void ChangePosition(); // and gives them their ends
};
