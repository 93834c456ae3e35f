#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class Text;

// On the home: how far the faction's invasion and its feud are, and the way to each. What is not on is not there.
class InvasionAccessPointController_R28 : public Component {
    COMPONENT(InvasionAccessPointController_R28, Component)
public:
    ENUM_IN_CLASS(DisplayMode, COMING_SOON = 0, STARTING_SOON, LIVE, SEARCHING, IN_PROGRESS, OVER) // of the feud
    static DisplayMode CalcCurDisplayMode();

    void OnClickInvasion(); // to whichever is on: the feud comes first
    void OnTappedInvasionAccessPoint();
    void OnTappedFactionFeudAccessPoint();

    void OnEnabled() override;

private:
    void ShowTimes();
    void PopulateInvasionAP();
    void PopulateFFAP();
    void OnUpdateAccessPoint();
    void onGetServerStateCallback();
    void GoToInvasion();

    Ref<SceneObject> invasionPanel, invasionGlowBlue, invasionGlowGreen; // blue while teams prepare, green in battle; as the feud's
    Ref<Text> teamName, invasionState, invasionTime;
    Ref<SceneObject> factionPanel, factionGlowBlue, factionGlowGreen;
    Ref<Text> factionState, factionTime;
    bool m_hasAsked = false; // the server, how the invasion stands
};
