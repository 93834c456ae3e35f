#pragma once
#include "events/hubs/CareerTourItemBase.h"
#include "events/hubs/HubSection.h"

// Tours for a limited time.
class EventsTourSection : public HubSection {
    COMPONENT(EventsTourSection, HubSection)
public:
    void Populate(const List<Ptr<ChapterData>>& tours);

    Ref<SceneObject> eventsTourItemPrefab;
};

class EventsTourItem : public CareerTourItemBase {
    COMPONENT(EventsTourItem, CareerTourItemBase)
public:
    void OnTap() override;

protected:
    bool HasBadge() override;
};
