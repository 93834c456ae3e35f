#pragma once
#include "events/hubs/EventBase_R46.h"

class VersusTourneyItemData;
enum class HomeHubType : int;

// The tile of a tournament against other players: where the player stands, and what can still be earned there today.
class EventsShowdownTourScript_r42 : public EventBase_R46 {
    COMPONENT(EventsShowdownTourScript_r42, EventBase_R46)
public:
    void Populate(const Ptr<VersusTourneyItemData>& tournament, HomeHubType hub);
    void OnClickShowdownTour();
    void OnFocusScreen() override;

    Ref<Text> txtTourProgress, txtNotoriety, reqNotMet;
    Ref<Image> fillProgressImage;
    Ref<SceneObject> notorietySection, vscSection;
    Ptr<VersusTourneyItemData> versusData;

private:
    void Begin(); // also later, when it opens
    void ShowRecord();
    void CheckLock();
    void CheckBadgeState();

    HomeHubType m_hub{};
};
