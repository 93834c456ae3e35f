#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include "superstars/Forward.h"

class CSSTourDataBase_R48;
class ChapterData;
class QuestLoadoutData;
class UserFlagData;
struct QuestFlatBufferDataRaw;

// One quest of the campaign.
class QuestData : public FlatRow<QuestFlatBufferDataRaw> {
public:
    SpecialMatchType MatchType() const
    {
        NOT_BUILT();
        return SpecialMatchType::None;
    }
    List<Ptr<QuestLoadoutData>> SetLoadouts() const // its foes, in order
    {
        NOT_BUILT();
        return {};
    }
    // "HardCurrency:10": its guaranteed drop, or what the chapter's fight card gives there.
    std::string FirstWinReward(const ChapterData& chapter) const
    {
        NOT_BUILT();
        return {};
    }
    List<Ptr<UserFlagData>> Flags() const // of its foes
    {
        NOT_BUILT();
        return {};
    }
    bool CanDrop(std::string_view itemID) const // one of its tables can give the item
    {
        NOT_BUILT();
        return false;
    }
    Ptr<ChapterData> Chapter() const
    {
        NOT_BUILT();
        return nullptr;
    }
    List<std::string> Requirements() const // whom each slot of the line-up takes
    {
        NOT_BUILT();
        return {};
    }
    bool HasQuestBoss() const
    {
        NOT_BUILT();
        return false;
    }
    Ptr<CSSTourDataBase_R48> GetCSSTourData() const
    {
        NOT_BUILT();
        return nullptr;
    }
    bool CanFightThisMatch(const List<Ptr<WrestlerItem>>& superstars) const
    {
        NOT_BUILT();
        return true;
    }
    void SwitchLoadout() { NOT_BUILT(); }
    std::string_view LevelName() const { return {}; } // a text key
    std::string_view LevelNo() const { return {}; }
    std::string_view UnlockLeagueID() const { return {}; } // the chapter that it opens
    bool IsBoss() const { return false; }
};

class QuestDataManager {
public:
    static QuestDataManager& Instance()
    {
        static QuestDataManager instance;
        return instance;
    }
    Ptr<QuestData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    Ptr<QuestData> GetDataWithDifficulty(std::string_view id, int difficulty) { return GetData(id); }
    std::string GetLeagueNameDictForCircuitToUnlock(std::string_view chapterId)
    {
        NOT_BUILT();
        return {};
    }
};
