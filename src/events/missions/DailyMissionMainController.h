#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Button;
class Image;
class DailyMissionTileController;
class MissionRewardInfo;
class Slider;
class Text;
class UITweenController;

// The older missions of the day: what each of them pays, and what all of them pay together.
class DailyMissionMainController : public UIScreen {
    COMPONENT(DailyMissionMainController, UIScreen)
public:
    static constexpr const char* kShortName = "frontEnd_daily_mission_main";
    ENUM_IN_CLASS(DailyMissionMainState, PROGRESS = 0, COMPLETED, CLAIMED)

    void Refresh();
    void OnClickClaim();
    void OnClickBag();                                                           // which all of them pay, too
    Ref<SceneObject> GetGoButtonForTutorial(const std::string& missionId) const; // none when the mission is not there
    void PrevenLockForGoButton(const std::string& missionId);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    Routine PopRoutine() override;
    void OnEnabled() override;

    // Parts of the template
    Ref<Slider> progressBar;
    Ref<Text> progressText, resetTimeText, bagName;
    Ref<Image> bagImage;
    Ref<SceneObject> missionTile, missionListGrid, progressUI, claimUI, claimedUI, rewardSpawnPoint, claimEffect, bagEffect, empty;
    Ref<Button> claimButton;
    Ref<UITweenController> claimTween;
    Ptr<AudioClip> ClaimSound;
    Color grayRewardTextColor, normalRewardTextColor; // of its amount, claimed or not

private:
    void OnRewardUpdate(const Ptr<MissionRewardInfo>& info);
    void SetState(DailyMissionMainState state);
    void UpdateTime();
    Ref<DailyMissionTileController> FindTile(const std::string& missionId) const;

    Ptr<MissionRewardInfo> missionInfo;
    List<Ref<DailyMissionTileController>> tileCtrls;
    bool isClaiming = false, m_hasHiddenTabs = false;
    double m_asksAgainAt = 0; // real time, once the day is over
};
