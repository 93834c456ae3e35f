#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Image;
class InvasionElementData_R28;
class Text;

// How long it takes until a city changes hands, or can be attacked again.

// On a city of the overview: who has won it, and when it will be his.
class InvasionMapCityTakeOverController_R28 : public Component {
    COMPONENT(InvasionMapCityTakeOverController_R28, Component)
public:
    void Populate(const Ptr<InvasionElementData_R28>& city);
    void OnEnabled() override;

private:
    Routine ShowIconRoutine();
    void ShowTime();
    Routine AskWhoseItIs();

    Ref<Image> icon_Flag;
    Ref<Text> txt_TimeCountDown;
    Ptr<InvasionElementData_R28> invasionElementData_R28;
    bool m_asks = false;
};

// On a city that is being rebuilt. Once it is, the map is reckoned anew.
class InvasionMapCityUndercontructController_R28 : public Component {
    COMPONENT(InvasionMapCityUndercontructController_R28, Component)
public:
    void Populate(const Ptr<InvasionElementData_R28>& city);
    void OnEnabled() override;

private:
    void ShowTime();
    void UpdateDataWhenTimeOut(InvasionElementData_R28& city);

    Ref<Text> txt_TimeCountDown;
    Ptr<InvasionElementData_R28> invasionElementData_R28; // none once the time has come
};

// Over a node of the city's own map. It hides when the time has come.
class InvasionMapTakeOverPopover_r28 : public Component {
    COMPONENT(InvasionMapTakeOverPopover_r28, Component)
public:
    void Populate(const Ptr<InvasionElementData_R28>& city);
    void OnEnabled() override;

private:
    void ShowTime();

    Ref<Text> takeOverText;
    Ptr<InvasionElementData_R28> mElementData;
};
