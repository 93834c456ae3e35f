#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class RBEEventData;
class UICSSBoostedIcon_R44;

// Beside the superstar of the home: the contest in which it earns extra points.
class SSPreviewInfoPanel : public Component {
    COMPONENT(SSPreviewInfoPanel, Component)
public:
    void Populate(const List<Ptr<RBEEventData>>& contests); // in the order of the loot store; the first is shown

private:
    Ref<UICSSBoostedIcon_R44> m_icon;
};
