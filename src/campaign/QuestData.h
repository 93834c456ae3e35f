#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include "superstars/Forward.h"

class CSSTourDataBase_R48;
class ChapterData;
class Chapter_R46;
class GachaWeightTable;
class QuestLoadoutData;
class Quest_R46;
class RewardEntry;
class UserFlagData;
struct QuestFlatBufferDataRaw;

// One match of the campaign at one difficulty: against whom, by which rules, and for what.
// A "universal" quest has a second set of foes, of the other gender, to which the player may switch.
class QuestData : public FlatRow<QuestFlatBufferDataRaw> {
public:
    static constexpr int MAX_LOOT_DROP = 3, MAX_LOOT_ITEMS_DISPLAYED = 10, MAX_WRESTLER_PER_TEAM = 5;
    using Loadouts = List<Ptr<QuestLoadoutData>>; // an unknown id leaves its place empty

    std::string_view LevelName() const; // a text key
    std::string_view LevelNo() const;
    int GetIntQuestId() const; // -1 when the id is no number
    int Difficulty() const { return m_difficulty; }
    Ptr<ChapterData> Chapter() const { return m_chapter; } // may be none
    void SetChapter(Ptr<ChapterData> chapter) { m_chapter = std::move(chapter); }
    std::string_view UnlockLeagueID() const; // the chapter that it opens
    bool IsBoss() const;                     // the last of its chapter
    bool QuestBoss() const;                  // against a boss
    std::string_view HyperString() const;    // path of the picture that marks a boss fight
    int ScreenLogoTextureType() const;

    // ---- Rules
    SpecialMatchType MatchType() const;
    List<SpecialSubMatchType> ListSubMatchType() const;
    std::string_view WinType() const; // "All_SS": all foes have to be beaten
    bool EasyPin() const;

    // ---- Foes
    Ptr<QuestLoadoutData> SetLoadout() const; // the first
    Loadouts SetLoadouts() const;
    const List<Ptr<UserFlagData>>& Flags();
    int GetOpponentWrestlerCount() const { return m_foes.all.Count(); }
    int GetRecommendedTalentScore(bool returnAverageForMultipleOpponents) const;
    bool IsMaleOnlyQuest() const;
    bool ContainsDumbAI() const;
    bool isUniversalNode() const { return bool(m_otherFoes.first); }
    bool isSameGenderOnUNode() const;
    void SwitchLoadout() { loadoutSwitch = loadoutSwitch == 0; }

    // ---- Who may fight it
    List<std::string> QuestRequirements() const; // for each slot, empty for anybody; no list when there are none
    std::string_view StableGroupRequirement() const;
    bool CanFightThisMatch(const List<Ptr<WrestlerItem>>& lineup) const;
    static List<Ptr<WrestlerItem>> GetWrestlerListForEnterQuest(); // the roster, and those who wait in posters

    // ---- Rewards
    int XPReward() const;
    int FactionXP() const;
    List<Ptr<RewardEntry>> CurrencyRewards() const;
    std::string_view GuaranteedDrop() const;           // for the first win: "HardCurrency:10"
    std::string FirstWinReward() const;                // that, or what the fight card of its chapter gives instead
    List<Ptr<GachaWeightTable>> WeightsTables() const; // its loot; an unknown id leaves its place empty

    // ---- Bonuses for the contest superstars of live events. None of this is built yet, nor the quest's role as such a tour.
    Ptr<CSSTourDataBase_R48> GetCSSTourData() const;
    void SetClaimedStateDictR46(const Value& claims, std::string_view bookId);

    void SetDataR46(const Ptr<Chapter_R46>& chapter); // it stands in that chapter of a server book

    int loadoutSwitch = 0;               // 0: the first set of foes
    List<Weak<Chapter_R46>> ChapterR46s; // of the server's books in which it stands

private:
    friend class QuestDataManager;
    struct Foes {
        Ptr<QuestLoadoutData> first;
        Loadouts all;
    };

    Foes ReadFoes(uint16_t firstColumn) const;
    bool IsSwitched() const { return isUniversalNode() && loadoutSwitch != 0; }
    Ptr<Quest_R46> InPresentBook() const;
    int TeamSize() const;

    int m_difficulty = 0;
    Ptr<ChapterData> m_chapter;
    Foes m_foes, m_otherFoes;
    std::optional<List<Ptr<UserFlagData>>> m_flags;
};

// The quests at normal difficulty. Loaded after the chapters and the foes, to which its rows are tied.
class QuestDataManager : public DataManager<QuestData> {
    BINARY_TABLE_MANAGER(QuestDataManager)
public:
    static Ptr<QuestData> GetDataWithDifficulty(std::string_view id, int difficulty);
    std::string GetLeagueNameDictForCircuitToUnlock(std::string_view chapterId); // the shown name of what has to be won to open it
    std::string GetLeagueNameByQuestID(std::string_view id);                     // a text key
    std::string GetQuestNumberByQuestID(std::string_view id);

protected:
    virtual int DifficultyType() const { return 0; }

private:
    static QuestDataManager* OfDifficulty(int difficulty);
    void Clear() override;

    Ptr<ChapterData> m_lastChapter; // rows without a chapter belong to the one named last, even in the table before
};
class QuestDataManager_1 : public QuestDataManager {
    TABLE_MANAGER(QuestDataManager_1)
    int DifficultyType() const override { return 1; }
};
class QuestDataManager_2 : public QuestDataManager {
    TABLE_MANAGER(QuestDataManager_2)
    int DifficultyType() const override { return 2; }
};
