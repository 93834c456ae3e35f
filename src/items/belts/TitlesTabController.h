#pragma once
#include "engine/scene/Component.h"

// The roster's page of belts.
class TitlesTabController : public Component {
    COMPONENT(TitlesTabController, Component)
public:
    void Populate(bool isFirstTime);
    void SetBeltSeen(); // those that the player has had before his eyes

    float topMassSellHeight = 0;
};
