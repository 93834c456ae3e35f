#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Ref.h"

class Record;
class TutorialDragObject;
class TutorialObject;

// One step of a tutorial: a text, a pointer, a forced tap, and the conditions and actions around it.
class TutorialState {
public:
    ENUM_IN_CLASS(ContinueThroughType, Default = 0, False, True)
    ENUM_IN_CLASS(TargetEnum, None = 0, Floating, PointObject, TapObject, League, Quest, PlayerWrestler, OpponentWrestler, Gacha, Special,
        AdvanceImmediately, Wrestler, WrestlerPrepScreen, PosterInInventory, RosterInInventory, Circuit, Tour, InjuredSS, TrainerSlot,
        Trainer, Trainer_Stats, TrainerSlotSet, DailyMission, PerkR24, OldPlayerR42, NewPlayerLeagueR42, NewPlayerDailyMissionR42,
        NewContestR44, MapCylinder, DailyClaimReward)
    ENUM_IN_CLASS(SpecialTargetEnum, None = 0, AddBadgeToSlot)
    ENUM_IN_CLASS(ForceActionEnum, None = 0)
    struct ForceAction {
        ForceActionEnum Action = ForceActionEnum::None;
        List<std::string> Targets;
    };

    void Populate(const Record& record); // throws FormatError for a name that is not in one of these enumerations

    std::string Text() const; // empty: there is no popup
    std::string TextHeader() const;
    std::optional<std::string> TargetId(int index) const;
    bool HideArrow() const { return m_hideArrow || Target == TargetEnum::Floating || IsAddingBadge(); }
    bool ManualClose() const { return m_manualClose || IsAddingBadge(); } // a tap on the target does not move the tutorial
    bool UseFullScreenCollider() const;
    void ClearOutDestroyedTutorialObjects();

    std::string ID;
    int Index = 0; // in the file
    // A row that leaves these out has those of the row before it; only the first row of a block starts without the last two.
    std::string Block, QuestID;
    List<std::string> PrerequisiteBlocks;
    std::string Trigger;   // "FTUE" on the first row of a block for new players
    bool EndState = false; // it completes its block
    bool FTUE_EndState = false;
    std::string TutorialType;
    ContinueThroughType ContinueThrough = ContinueThroughType::Default;
    bool ManualAdvance = false; // a tap on the target passes it without going on
    float StartDelay = 0;       // seconds until it is shown

    TargetEnum Target = TargetEnum::None;
    SpecialTargetEnum SpecialTarget = SpecialTargetEnum::None;
    List<std::string> TargetIds;
    List<ForceAction> ForceActions;

    bool PositionSet = false;
    Vector3 PopupPos;
    bool PanelReverse = false, BigPanel = false, TextOnly_Panel_R33 = false;
    std::string ActorPrefab, ActorGroupID, AnimTrigger; // who speaks, and his gesture
    float ActorAngle = 0;                               // by which he turns away

    // Conditions and actions, each as TutorialController::ParseFunctionCall reads it.
    List<std::string> ShouldStartFunctionCalls, ShouldSkipFunctionCalls, ShouldAdvanceFunctionCall;
    List<std::string> EntryFunctionCalls, DisplayFunctionCalls, ExitFunctionCalls;

    // While the game runs; none of this is saved.
    List<Ref<TutorialObject>> ObjectList;
    List<Ref<TutorialDragObject>> DragTargetList;
    bool Passed = false, Completed = false;

private:
    void ReadTarget(std::string_view text);
    void ReadPopupPosition(const Record& record);
    bool IsAddingBadge() const { return SpecialTarget == SpecialTargetEnum::AddBadgeToSlot; }

    std::string m_text, m_textHeader;
    bool m_hideArrow = false, m_manualClose = false;
};
