#pragma once
#include "data/DataManager.h"
#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

class RewardEntry;

ENUM(NewbieTorvoDialogPlace, NA = 0, PreBattle, NodeSelection, ManageSS, FightModeSelect, HomeScreen)

// What a quest of the line for new players asks for. The texts are keys; {0} in them, if any, is the value that completes it.
class NewbieTorvoQuestData_R33 {
public:
    void Populate(const Record& record);
    std::string Title() const;
    std::string Task() const;

    std::string ID, Name, Description, Guide;
    List<Ptr<RewardEntry>> Rewards;
    float CompletionValue = 0;
    List<std::string> Tips;
    List<NewbieTorvoQuestBadge> Badges; // which spots it lights
    NewbieTorvoDialogPlace TorvoDialogPlace = NewbieTorvoDialogPlace::NA;
    std::string TORVODialogTutorialBlockID, ObjectToFocus;
};

class NewbieTorvoQuestDataManager_R33 : public DataManager<NewbieTorvoQuestData_R33> {
    TABLE_MANAGER(NewbieTorvoQuestDataManager_R33)
};
