#pragma once
#include "data/DataManager.h"
#include "tutorial/ModularFTUEAction.h"

ENUM(ModularDialogType, NormalLeft = 0, NormalRight, BigLeft, BigRight)
ENUM(ModularDialogPosition, Top = 0, Middle, Bottom)

// One step of a new player's guided way: what enters it, what it shows, and what leaves it.
class NewbieModularFTUEData {
public:
    std::string ID;         // its number within its variant, from 0
    std::string TutorialID; // the variant
    std::string StepName;   // for analytics

    ModularFTUEAction EntryCondition = ModularFTUEAction::None, ExitCondition = ModularFTUEAction::None;
    std::string EntryParam, ExitParam;      // what the event must carry
    List<std::string> Actions, ExitActions; // each is the name of an operation and its arguments, with "," between

    std::string DialogText; // a text key; empty without a dialog
    ModularDialogPosition DialogPosition = ModularDialogPosition::Bottom;
    ModularDialogType DialogType = ModularDialogType::NormalLeft;
    std::string SSGroupId, SSAnimTrigger, SSActorPrefab; // who speaks

    void Populate(const Record& record);
};

// The file has several variants of the guided way. The table keeps the steps of the one that the player's segment names.
class NewbieModularFTUEDataManager : public DataManager<NewbieModularFTUEData> {
    TABLE_MANAGER(NewbieModularFTUEDataManager)
public:
    void OverrideNewData(std::string_view variant); // "Default" takes the place of a variant without steps

    std::string currentID; // the variant in force
    bool isOverrideDone = false;

private:
    void OnBatchHidden() override;
    void PostLoad() override { OverrideNewData(m_playersVariant); }
    void Clear() override;

    std::string m_playersVariant = "Default";
};
