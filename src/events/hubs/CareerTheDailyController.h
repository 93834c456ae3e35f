#pragma once
#include "events/hubs/CareerTourItemBase.h"
#include "events/hubs/HubSection.h"

// Books of the campaign with other matches each day.
class CareerTheDailyController : public HubSection {
    COMPONENT(CareerTheDailyController, HubSection)
public:
    void Populate(const List<Ptr<ChapterData>>& books);
    static void OpenDaily(const Ptr<ChapterData>& book);

    Ref<SceneObject> dailyPrefab;
};

class CareerDailyTourScript : public CareerTourItemBase {
    COMPONENT(CareerDailyTourScript, CareerTourItemBase)
public:
    void OnTap() override;
    void Hide() override {} // tomorrow it is open again

protected:
    bool HasBadge() override;
};
