#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Button;
class CountdownController_R44;
class FactionMissionResponseData;
class Image;
class Sparks;
class Text;
enum class FactionMissionState : int;

// One place for an outing, and how it stands with it. A change that the player sees happen is shown as one.
class FactionPROfficeMissionSlotController : public Component {
    COMPONENT(FactionPROfficeMissionSlotController, Component)
public:
    void Populate(const Ptr<FactionMissionResponseData>& mission, int slot);
    void UpdateUI(bool isInit);
    void OnClickMissionPopup();

    void OnDisabled() override;
    void OnDestroyed() override { Forget(); }

    Ptr<FactionMissionResponseData> missionResponeData;
    Ref<Button> MissionButton;

private:
    enum SlotStateType { NewMissionAndWaiting, Starts, Ends, Rewards, Lock };

    void Forget();
    void OnChangeData() { UpdateUI(/*isInit=*/false); }
    void UpdateMissionIcon();
    void OnTimeCountEnd();
    void ShowState(SlotStateType look, std::string_view text, const std::string& members = {});
    Routine ShowChangeStateAnim();
    void EndChange();
    void ShowLock();
    void OpenClaim();
    void AskAboutFullStore();
    void DoShowMissionInfo();

    Ref<Text> missionStateText, MissionTimeLeft, memberText;
    Ref<Image> MissionIcon, BotBG, missionFrame, missionGlow, rewardGlow;
    Ref<SceneObject> newMark;
    Ref<SceneObject> timeObj, joinedObj, stuffsObject;
    Ref<Sparks> changeStateEffects; // in the colour of its rarity
    List<Ref<SceneObject>> states;  // by SlotStateType
    Ref<CountdownController_R44> timer;

    int slotId = 0;
    FactionMissionState currentState{};              // as shown
    Ref<SceneObject> currentStateObject, m_oldStuff; // the latter goes while the new state comes
};
