#pragma once
#include "events/hubs/HubSection.h"

class VersusTourneyItemData;
enum class HomeHubType : int;

// The tournaments against other players.
class EventsShowdown_r42 : public HubSection {
    COMPONENT(EventsShowdown_r42, HubSection)
public:
    void Populate(const List<Ptr<VersusTourneyItemData>>& tournaments);

    Ref<SceneObject> showdownTourPrefab1x1;

protected:
    virtual HomeHubType Hub() const;
};

// Those of each day.
class CareerPvpController : public EventsShowdown_r42 {
    COMPONENT(CareerPvpController, EventsShowdown_r42)
protected:
    HomeHubType Hub() const override;
};
