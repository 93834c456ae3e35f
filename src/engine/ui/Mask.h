#pragma once
#include "engine/scene/Component.h"

// Shows what lies below it only within its rectangle; touches outside don't reach it either.
class Mask : public Component {
    COMPONENT(Mask, Component)
public:
    bool ShowsGraphic() const { return m_showsGraphic; } // the graphic on its own object
    void SetShowsGraphic(bool shows);

    void OnEnabled() override;
    void OnDisabled() override;

private:
    bool m_showsGraphic = true;
};
