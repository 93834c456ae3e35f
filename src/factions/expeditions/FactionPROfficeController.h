#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class FactionPROfficeData;
class FactionPROfficeMissionSlotController;
class FactionQoLBenefitData;

// The faction's outings in its home: a tile for each place.
class FactionPROfficeController : public Component {
    COMPONENT(FactionPROfficeController, Component)
public:
    static constexpr int MAX_AMOUNT_OF_MISSION = 4;

    void Populate(const Ptr<FactionPROfficeData>& office);
    void UpdateIconQOL();
    void OnclickToolTipQoL();
    bool HasReturned() const; // somebody is back

    void OnCreated() override;

    List<Ref<FactionPROfficeMissionSlotController>> ListMissionSlot;

private:
    Ref<FactionPROfficeMissionSlotController> missionSlotPrefab;
    Ref<SceneObject> listMissionRoot, objQoLIcon; // the latter: outings are over sooner
    List<Ptr<FactionQoLBenefitData>> qoLBenefitData;
};
