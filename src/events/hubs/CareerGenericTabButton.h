#pragma once
#include "engine/scene/Component.h"

class GenericTabButtonScript;
class Text;

// The tab of a difficulty: its stars, or the league that opens it.
class CareerGenericTabButton : public Component {
    COMPONENT(CareerGenericTabButton, Component)
public:
    void SetTabButton(const std::string& progress, bool islock, int leagueUnlock);

    Ref<Text> TxtName, TxtProgress, TxtLock;
    Ref<SceneObject> LockPanel;
    Ref<GenericTabButtonScript> tab; // on the same object
};
