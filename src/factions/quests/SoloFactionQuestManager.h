#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"

class CurrencyData;
class Image;

ENUM(SoloFactionQuestType, EarnFactionCurrency = 0, SpendFactionCurrency, ClaimFinalDailyBag)

// What a member does for himself each day. Its id names what is to be done.
class SoloFactionQuestData {
public:
    std::string ID;
    SoloFactionQuestType Type = SoloFactionQuestType::EarnFactionCurrency;
    int FCTargetValue = 0, FCRewardValue = 0;
    void Populate(const Record& record);
    std::string Desc() const; // with a place for what is missing, in the player's language

private:
    std::string desc;
};
class SoloFactionQuestDataManager : public DataManager<SoloFactionQuestData> {
    TABLE_MANAGER(SoloFactionQuestDataManager)
};

struct SoloFactionQuest {
    bool IsCompleted() const { return progress >= maxProgress; }
    bool IsClaimable() const { return IsCompleted() && !isClaimed; }

    Ptr<SoloFactionQuestData> form;
    int progress = 0, maxProgress = 1;
    bool isClaimed = false;
    std::string id;
};

// The player's quests of the day. FactionManager_r47 owns them.
class SoloFactionQuestManager {
public:
    static constexpr const char* SOLO_FACTION_QUEST_START_CURRENCY_ID = "R47_SoloQuestStar";
    static constexpr int kQuestsForGrandReward = 3;

    void LoadFromDict(const Value& reply);
    void UpdateProgressSoloQuest(const Value& quests); // by id
    bool IsNewSoloQuest(int64_t endTime) const;        // Unix milliseconds
    int CountClaimed() const;
    static void LoadCurrencyToImage(const Ref<Image>& image); // the star
    static Ptr<CurrencyData> SoloFactionCurrency();           // of the grand reward; may be none

    List<Ptr<SoloFactionQuest>> availableQuests;
    DateTime ResetCountDown;
    bool SoloQuestFinishClaimed = false; // the grand reward of the day
    bool QuestEnable = false;
};
