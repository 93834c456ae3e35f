#pragma once
#include "events/hubs/CareerBlitzBase.h"
#include "events/hubs/CareerTourItemBase.h"
#include "events/hubs/HubSection.h"

// What the career has for VIPs: books, and a fight card of each group.
class CareerVipController : public HubSection {
    COMPONENT(CareerVipController, HubSection)
public:
    void Populate(const List<Ptr<ChapterData>>& books);

    Ref<SceneObject> vipPrefab, blitzPrefab;
};

class CareerVipTourScript : public CareerTourItemBase {
    COMPONENT(CareerVipTourScript, CareerTourItemBase)
public:
    void OnTap() override;

protected:
    void SetLockPanel() override;
    bool HasBadge() override;
};

class CareerGauntletBlitzScript : public CareerBlitzBase {
    COMPONENT(CareerGauntletBlitzScript, CareerBlitzBase)
public:
    void OnTap() override;
    void Hide() override {} // whoever has joined still finds his results there

protected:
    void SetLockPanel() override;
    bool TakeBadge() override;
};
