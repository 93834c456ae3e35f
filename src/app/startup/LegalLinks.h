#pragma once
#include "engine/scene/Component.h"

// Opens the terms of service and the privacy notice in the player's browser.
class LegalLinks : public Component {
    COMPONENT(LegalLinks, Component)
public:
    void OnClickTerms();
    void OnClickPrivacy();
};
