#pragma once
#include "events/hubs/HubSection.h"

class VersusTourneyItemData;
enum class HomeHubType : int;

// The tournaments against other players.
class EventsShowdown_r42 : public HubSection {
    COMPONENT(EventsShowdown_r42, HubSection)
public:
    void Populate(const List<Ptr<VersusTourneyItemData>>& tournaments, HomeHubType hub);

    Ref<SceneObject> showdownTourPrefab1x1;
};
