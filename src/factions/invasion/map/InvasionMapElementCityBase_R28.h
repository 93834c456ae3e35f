#pragma once
#include "engine/scene/Component.h"

class Image;
class InvasionCityLayoutData_r28;
class InvasionElementData_R28;
class InvasionMapLayoutData_R28;
class Text;

// What labels tell of a city. A template may leave out any of them.
class InvasionMapElementCityBase_R28 : public Component {
    COMPONENT(InvasionMapElementCityBase_R28, Component)
public:
    // A new map brings new records: whoever shows a city for longer looks it up again.
    void SetCity(const Ptr<InvasionElementData_R28>& city, const Ptr<InvasionMapLayoutData_R28>& layout);
    void UpdateAllData();
    void UpdateCityHealth();

    Ptr<InvasionMapLayoutData_R28> invasionMapLayoutData_R28;
    Ptr<InvasionCityLayoutData_r28> invasionCityLayoutData_R28; // may be none
    Ptr<InvasionElementData_R28> invasionElementData_R28;

    Ref<Text> CityName, CityPointBonus, CityTotalTalent, CityNodeCount, CityPointMultiple, CityHealthValue, CityPoint,
        CityPointMultipleValue;
    Ref<Image> fgCityHealth;

private:
    void UpdateCityPoint();
};
