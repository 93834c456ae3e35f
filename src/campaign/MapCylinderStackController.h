#pragma once
#include "engine/core/Ptr.h"
#include "ui/stack/StackBaseController.h"

class ChapterData;

// The campaign's map on the screen stack: "League" is the chapter that it shows, "MenuType" the panel of the map.
class MapCylinderStackController : public StackBaseController {
    COMPONENT(MapCylinderStackController, StackBaseController)
public:
    void PopulateMap(const Ptr<ChapterData>& chapter);
    void OnClickRetryButton() { PopulateMap(leagueData); }
    void RestoreMapPortraits();
    void OnCloseNotMeetRequirementScreen();

    void Setup() override {}
    bool IsWholePage() const override { return true; } // canvases lie over the world
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;
    using StackBaseController::OnFocus;
    void OnFocus() override;

    Ptr<ChapterData> leagueData;

private:
    Routine WaitAndBack();
};
