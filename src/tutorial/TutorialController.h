#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"

class PZGameGridCellUI_R50;
class TutorialState;

// Runs the tutorials.
class TutorialController : public Singleton<TutorialController> {
    COMPONENT(TutorialController, Singleton<TutorialController>)
public:
    static bool IsFTUEComplete();

    // Both may be asked in a scene without tutorials, and say no there.
    static bool IsInFirstSteps() { return HasInstance() && !IsFTUEComplete(); }
    static bool IsTeaching() { return HasInstance() && Instance()->IsAnyTutorialActive(); }

    // "Name(argument)" or only "Name". The argument reaches to the last ")".
    struct FunctionCall {
        std::string name;
        std::optional<std::string> argument;
    };
    static FunctionCall ParseFunctionCall(std::string_view entry);

    bool IsAnyTutorialActive();
    bool IsBlockActive(const std::string& block);
    bool IsFlagTutorialActive() { return IsBlockActive("PerkR24"); }
    bool IsFlagTutorialFinished() { return IsBlockComplete("PerkR24"); }
    bool IsStateActive(const std::string& state); // one step of a block
    bool IsBlockComplete(const std::string& block);
    void StartTutorialBlock(const std::string& block);
    bool IsTutorialComplete(const std::string& state);
    bool StartTutorial(const std::string& state);                    // false when it may not begin now
    void StartTutorialIfPrevStateComplete(const std::string& state); // the next one of a block
    void StartVipR25Tutorial();
    void CheckReactivationTutorial();
    void ShowNameEntry(); // stays until the server has taken a name
    void ProcessUniqueName(int messageType, const std::string& suggestion);
    bool IsFullScreenColliderActive(); // it takes every touch
    void AdvanceTutorialState(bool force);
    void OnEventEntered(const Ref<SceneObject>& tapped); // counts when the state on screen allows the object
    // The hand over these cells of the board; without any it goes. With the flag it only points at the first.
    void ShowHand(const List<Ref<PZGameGridCellUI_R50>>& cells, bool onlyFirst);
    void PauseBattle();
    void UnpauseBattle();

    std::string GetDisplayedBlock(); // of the state on screen; empty without one

    Ptr<TutorialState> ActiveState; // the step through which the player is led; may be none
    std::string LastEnteredBlock;
    bool isFinishedFactionFTUE = true;
    bool isShowingClaimVipPoinPopup = false;
};
