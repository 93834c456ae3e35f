#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class MissionInfo;
class MissionManager;
class Slider;
class Text;
class UITweenController;
class Value;

// A mission that can be claimed, given back for another one, or, when that one is still to come, hurried up for cash.
class MissionTileController : public Component {
    COMPONENT(MissionTileController, Component)
public:
    ENUM_IN_CLASS(MissionTileState, PROGRESS = 0, COMPLETED, TIMEOUT)

    void Populate(const Ptr<MissionInfo>& mission);
    const Ptr<MissionInfo>& mission() const { return m_Mission; }
    MissionTileState currState() const { return m_CurrState; }
    bool IsTrashable() const;
    bool isWaitingForServerCallback() const { return m_IsWaitingForServerCallback; }
    void PlayInsertTween();
    void PlayRemoveTween(Callback<> done);

    void OnClickDump();
    void OnClickClaim();
    void OnClickRushRefresh();

    void OnEnabled() override;

    // Parts of the template
    List<Ref<Image>> typeColoredImages, typeColoredBarImages;
    Ref<Slider> progressBar;
    Ref<Image> tileTypeImage;
    Ref<Text> title, description, progress, missionType, timerValue, limitedTimerValue, rushRefreshCost;
    Ref<SceneObject> timerObject, limitedTimerObject, progressGO, rewardSpawnPoint, trashButton, completeButton, claimedImage,
        rushRefreshButton;
    Color limitedTimeColor, completeColor, defaultColor, missionDisabledColor;
    Color limitedTimeBarColor, completeBarColor, defaultBarColor;
    Ref<UITweenController> removeTileTween, insertTileTween;
    Ptr<AudioClip> ClaimSound;

private:
    using Request = void (MissionManager::*)(const std::string& id, Callback<bool, const Value&> done);
    void Send(Request request);
    void SetState(MissionTileState state);
    void UpdateMissionTypeColor();
    void UpdateTimer();
    void OnMissionCallback();

    Ptr<MissionInfo> m_Mission;
    MissionTileState m_CurrState = MissionTileState::PROGRESS;
    bool m_IsWaitingForServerCallback = false;
    double m_asksAgainAt = 0; // by the real clock, when the time of a mission was up
};
