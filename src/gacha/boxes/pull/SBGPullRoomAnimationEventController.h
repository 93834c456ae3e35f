#pragma once
#include "engine/scene/Component.h"

class SBGPullRoomController;

// Hears what the animation of the pull room reports.
class SBGPullRoomAnimationEventController : public Component {
    COMPONENT(SBGPullRoomAnimationEventController, Component)
public:
    void ShowPullRoomCards();
    void BeginCardFlight(); // with streaks
    void EndCardFlight();
    void PlayCardDrawingSound();
    void EnableCardFaces();

    Ref<SBGPullRoomController> sbgPullRoom;
};
