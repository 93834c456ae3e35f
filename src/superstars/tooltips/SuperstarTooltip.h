#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"
#include "ui/popups/UIToolTipScreen.h"

// What stands in the bubble that explains a superstar's numbers. It reaches to the rim, on backgrounds of its own.
class SuperstarTooltip : public Component, public UIToolTipScreen {
    COMPONENT(SuperstarTooltip, Component)
public:
    void OnDisabled() override;

protected:
    void Open(List<int> backgrounds, bool pointsDown);

private:
    List<int> m_backgrounds;
};
