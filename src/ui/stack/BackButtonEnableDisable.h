#pragma once
#include "engine/core/Event.h"
#include "engine/scene/BoundCall.h"
#include "engine/scene/Component.h"

// Hears the back key while its object is switched on.
class BackButtonEnableDisable : public Component {
    COMPONENT(BackButtonEnableDisable, Component)
public:
    void RegisterBackButton(bool yes);
    void OnBackButtonCallback();
    void OnEnabled() override { RegisterBackButton(true); }
    void OnDisabled() override { RegisterBackButton(false); }

    Event<> onBackButton;
    List<BoundCall> onBack; // the same for templates
};
