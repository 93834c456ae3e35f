#pragma once
#include "ui/stack/StackBaseController.h"

class InvasionElementData_R28;
class InvasionMapBattleSlotData_R28;
class InvasionSlotCoordinates;

// The map of a city on the screen stack: "InvasionElementData" is the city, "MenuType" the panel of the map. It keeps the map in step
// with what the others do there, and tells when the city or a node of it falls.
class InvasionMapCylinderStackController_r28 : public StackBaseController {
    COMPONENT(InvasionMapCylinderStackController_r28, StackBaseController)
public:
    const Ptr<InvasionElementData_R28>& City() const { return mInvasionElementData; } // may be none

    void Setup() override {}
    bool IsWholePage() const override { return true; } // canvases lie over the world
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;

    void OnEnabled() override;
    void OnAppPause(bool paused) override;

private:
    void PopulateMap();
    void CheckTakenOver();
    void TellFallenNode();
    void TakenTimeCountdownProcess();
    Routine CR_TakenTimeCountdown(double seconds);
    void RestartInvasionUnderConstructionTimer();
    Routine CheckUnderConstruction();

    void OnSlotDataChange(const Ptr<InvasionMapBattleSlotData_R28>& battle);
    void OnDefenseSlotChange(const InvasionSlotCoordinates& place);
    Routine QueueTopScreenAndShowMessage(int nodeIndex);
    void OnTakeOverEmptyCitySuccess(const Value&);
    void OnCityTakenByAnotherProcess();
    void OnUpdateSingleBattleMapDataChange(const std::string& elementId);
    void OnNewMap();

    Ptr<InvasionElementData_R28> mInvasionElementData;
    RoutineHandle TakenTimeCountdown, checkUnderConstructionIE;
};
