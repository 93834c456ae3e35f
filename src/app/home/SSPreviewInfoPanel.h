#pragma once
#include "engine/core/List.h"
#include "events/contests/UICSSTooltip_R44.h"

class RBEEventData;
class UICSSBoostedIcon_R44;

// Beside the superstar of the home: the contest in which it earns extra points.
class SSPreviewInfoPanel : public Component, public ISceneObjectOpenCSSToolTip {
    COMPONENT(SSPreviewInfoPanel, Component)
public:
    void Populate(const List<Ptr<RBEEventData>>& contests); // in the order of the loot store; the first is shown
    void SetTooltipInstance(const Ref<UICSSTooltip_R44>& tooltip) override { m_tooltip = tooltip; }

    void OnDisabled() override { CloseTooltip(); }

private:
    void CloseTooltip();

    Ref<UICSSBoostedIcon_R44> m_icon;
    Ref<UICSSTooltip_R44> m_tooltip;
};
