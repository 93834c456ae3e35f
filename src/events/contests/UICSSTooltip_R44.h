#pragma once
#include "engine/scene/Component.h"

// Explains what a superstar earns in a contest.
class UICSSTooltip_R44 : public Component {
    COMPONENT(UICSSTooltip_R44, Component)
public:
    void Close();
};

// Wants to know which of them its icon has opened, to close it later.
class ISceneObjectOpenCSSToolTip {
public:
    virtual ~ISceneObjectOpenCSSToolTip() = default;
    virtual void SetTooltipInstance(const Ref<UICSSTooltip_R44>& tooltip) = 0;
};
