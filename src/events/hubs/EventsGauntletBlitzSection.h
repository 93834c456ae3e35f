#pragma once
#include "events/hubs/CareerBlitzBase.h"
#include "events/hubs/HubSection.h"

// The fight cards of the events.
class EventsGauntletBlitzSection : public HubSection {
    COMPONENT(EventsGauntletBlitzSection, HubSection)
public:
    void Populate(const List<Ptr<FightCard>>& cards);

    Ref<Text> txtTourName; // of their group
    Ref<SceneObject> gbItemPrefab;
};

class EventsGauntletBlitzItem : public CareerBlitzBase {
    COMPONENT(EventsGauntletBlitzItem, CareerBlitzBase)
public:
    void OnTap() override;

protected:
    void SetLockPanel() override; // by league
    bool TakeBadge() override;
};
