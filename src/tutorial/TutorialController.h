#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Ptr.h"

class LessonCourse;
class PZGameGridCellUI_R50;
class TutorialObject;
class TutorialState;

// Gives the lessons: somebody speaks, points at something, and for a moment only that can be pressed. Each lesson is a block of
// rows in the table of TutorialDataManager. What the rows may ask for and do is registered where it belongs, see LessonWords.h.
//
//     if (!tutorials->IsBlockComplete("FactionR47_Home")) tutorials->StartTutorialBlock("FactionR47_Home");
//
// A step is entered, shown as soon as its target is there, passed, and then the next one is entered. The step under way belongs
// to the player's game and not to the scene: it may begin at home and go on in a battle.
class TutorialController : public Singleton<TutorialController> {
    COMPONENT(TutorialController, Singleton<TutorialController>)
public:
    // ---- Asked by everybody

    static bool IsFTUEComplete(); // the first steps of a new player, see NewbieModularFTUEController
    // Both may be asked in a scene without tutorials, and say no there.
    static bool IsInFirstSteps() { return HasInstance() && !IsFTUEComplete(); }
    static bool IsTeaching() { return HasInstance() && Instance()->IsAnyTutorialActive(); }

    static Ptr<TutorialState> GetActiveState(); // the step under way; may be none
    bool IsAnyTutorialActive() const { return bool(GetActiveState()); }
    bool IsBlockActive(const std::string& block) const;
    bool IsStateActive(const std::string& state) const;
    bool IsStateActiveAndNotPassed(const std::string& state) const;
    bool IsBlockComplete(const std::string& block) const;    // also when there is no such block
    bool IsTutorialComplete(const std::string& state) const; // the step, or its block
    bool IsFTUETutorialActive() const;                       // one of the blocks that a new player once learned from
    bool DisallowPlayerLoss() const { return IgnoreEnergyCosts() || IsFTUETutorialActive(); }
    bool IgnoreEnergyCosts() const { return IsBlockActive("Intro"); }
    bool IsFlagTutorialActive() const { return IsBlockActive("PerkR24"); }
    bool IsFlagTutorialFinished() const { return IsBlockComplete("PerkR24"); }
    bool isFinishedFactionFTUE() const; // all that there is to learn about factions

    // "Name(argument)" or only "Name", as the table writes what it asks for and does. The argument reaches to the last ")".
    struct FunctionCall {
        std::string name;
        std::optional<std::string> argument;
    };
    static FunctionCall ParseFunctionCall(std::string_view entry);

    // ---- Begin and end

    // False when it may not begin now. A finished block runs again, so ask IsBlockComplete first.
    bool StartTutorialBlock(const std::string& block);
    bool StartTutorial(const std::string& state);
    void StartTutorialIfPrevStateComplete(const std::string& state); // the next one of a block
    void LoadInitialTutorialQuest() { StartTutorialBlock("Intro"); }
    bool CheckTutorialTriggers(); // starts the first block for new players that is not complete
    void StopTutorial();          // it can start again from its first step
    void ReleaseCurrentTutorial();
    void CompleteActiveBlock();
    void CompleteBlock(const std::string& block);
    void CompleteTutorial(const std::string& state);
    void CompletePrevTutorialsInBlock(const std::string& state);
    void DebugCompleteAllTutorials(bool ftueOnly, bool ignoreUnlock);
    void DebugCompleteCurrentTutorialBlock();

    // Home screen and returning players: starts what is due.
    void StartVipR25Tutorial();
    bool CheckReactivationTutorial();

    // ---- From step to step

    void AdvanceTutorialState(bool backwards = false);
    void PassCurrentState(); // what it shows goes; it then waits for one of its conditions
    void PassIfOnState(const std::string& state);
    void AdvanceIfOnState(const std::string& state);
    void BackUpIfOnState(const std::string& state);
    void AdvanceIfNextStateIs(const std::string& state);
    void AdvanceToState(const std::string& state);

    // ---- What is on screen

    Ptr<TutorialState> DisplayedState() const; // none while the step waits for its target
    std::string GetDisplayedBlock() const;
    bool IsAnyPanelActive() const;           // somebody speaks
    bool IsFullScreenColliderActive() const; // it takes every touch
    void AddStateObject(TutorialObject& object);
    void OnEventEntered(const Ref<SceneObject>& tapped); // counts when the step on screen allows the object
    void OnClickFullScreenCollider();
    // The hand over these cells of the board; without any it goes. With the flag it only points at the first.
    void ShowHand(const List<Ref<PZGameGridCellUI_R50>>& cells, bool onlyFirst);
    void SetHandVisible(bool visible);
    void ResetHand(bool setVisible);
    static void PauseBattle();
    static void UnpauseBattle();

    // ---- The name of a new player

    void ShowNameEntry(); // stays until the server has taken a name
    void ProcessUniqueName(int messageType, const std::string& suggestion);

    std::string LastEnteredBlock;
    Ptr<TutorialState> OverwriteNextState; // what an exit action has chosen in place of the next row
    bool isShowingClaimVipPoinPopup = false;
    bool isClickFaction = false;                          // a lesson has led the player to the factions
    Event<const std::string&> onProcessTutorialCompleted; // an action of the table tells it
    Ptr<LessonCourse> course;                             // how far the step is; for the sources of the lessons

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;
};
