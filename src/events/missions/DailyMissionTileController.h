#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class AudioClip;
class Button;
class MissionInfo;
class MissionManager;
class Slider;
class Text;
class UITweenController;
class Value;

// One of the older missions, in the list of the day.
class DailyMissionTileController : public Component {
    COMPONENT(DailyMissionTileController, Component)
public:
    ENUM_IN_CLASS(DailyMissionTileState, NONE = 0, PROGRESS, COMPLETED, CLAIMING, CLAIMED, LOCKED_BY_LEVEL, AVAILABLE_ON_RESET, TIMEOUT)

    void Populate(const Ptr<MissionInfo>& mission);
    static DailyMissionTileState StateOf(const MissionInfo& mission);
    const Ptr<MissionInfo>& mission() const { return m_Mission; }
    void UpdateWait();   // until a swapped mission begins, or until one that is open for hours is over
    bool IsOver() const; // it was open for hours, and another one takes its place
    void OnClickClaim();
    void OnClickGo();
    void OnClickSwap();      // for another one, which begins a little later
    void OnClickRush();      // or at once, for a price
    void OnClickGoProcess(); // nobody asks any more whether the player may leave

    // Parts of the template
    Ref<Text> missionTitle, missionDesc, progress, unlockText, rushCost, limitText;
    Ref<Slider> progressBar;
    Ref<Button> buttonGo, buttonClaim;
    Ref<SceneObject> rewardSpawnPoint, claimedImage, fadeUI, claimEffect, buttonSwap, buttonRush, limit;
    Ref<UITweenController> claimTween;
    Ptr<AudioClip> ClaimSound;

private:
    void ShowState(DailyMissionTileState state);
    void OnAnswer(bool success);
    void Send(void (MissionManager::*request)(const std::string& id, Callback<bool, const Value&> done));

    Ptr<MissionInfo> m_Mission;
    DailyMissionTileState m_CurrState = DailyMissionTileState::NONE;
    bool m_IsWaitingForServerCallback = false;
};
