#pragma once
#include "engine/core/Math.h"
#include "engine/ui/RecyclingList.h"

class Button;
class DailyMission;
class DailyMissionTabContentController_r42;
class Image;
class Slider;
class Text;
class UITweenController;

// A mission of the day: how far the player is, the way to where it can be done, and its points once it is.
class DailyMissionTabScrollerTileCellView : public RecyclingCell {
    COMPONENT(DailyMissionTabScrollerTileCellView, RecyclingCell)
public:
    void SetData(const Ptr<DailyMission>& mission);
    void RefreshCellView() override { PopulateUI(); }
    void PopulateUI();
    void ClaimDailyMissionCallback(bool ok, const std::string& mission);

    void OnCurrencyClicked();
    void OnGoClicked();
    void OnClaimDailyMissionClicked();

    Ref<DailyMissionTabContentController_r42> dailyMissionTabController;

private:
    void ShowProgress(int progress, const std::string& text, const Color& color);

    Ptr<DailyMission> data;
    bool isClaiming = false;

    // ---- Template
    Ref<SceneObject> objClaimable, objBtnGo, objClaimed;
    Ref<Slider> progressSlider;
    Ref<Text> progressValue, missionPoint, missionTitle, missionDesc;
    Ref<Image> missionPointIcon, progressFG;
    Ref<Button> claimableButton;
    Ref<UITweenController> vfxCheckMark;
    Color underWay, complete;
};
