#pragma once
#include "battle/rules/Enums.h"
#include "data/DataManager.h"
#include "events/contests/superstars/ICSSTour_R44.h"
#include "superstars/Forward.h"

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
class QuestData : public FlatRow<QuestFlatBufferDataRaw>, public ICSSTour_R44 {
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

    // ---- QuestTours: what it pays in live events to those who use contest superstars
    static void JoinContests(const Ptr<QuestData>& quest); // enters it into the events that it names
    Ptr<CSSTourDataBase_R48> GetCSSTourData(bool insideCSSTab) override;
    Ptr<CSSTourDataBase_R48> GetCSSTourData() { return GetCSSTourData(/*insideCSSTab=*/false); }
    Ptr<CSSTourDataBase_R48> CurrentCSSTourData() const; // of the event that runs, else the one before
    TourMode GetTourModeForCss() const override;
    bool IsActiveForCSS() const override;
    bool IsUnlockedForCSS() const;
    bool IsCSSCompleted() const override;
    bool IsCSSQuestsCompleted() const; // in all quests of the chapter
    const List<std::string>* GetAllCSSList() const override;
    int GetTourStartTimeForCSS() const override;
    int GetTourTimeLeftForCSS() const override;
    bool ShouldShowTimerForCSS() const override;
    bool IsUnlimitedBonusForCSS() const override { return false; }
    bool IsCSSCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const override;
    CSSTourProgressData_R44 GetPvETourProgressionDataForCSS() const; // of this quest alone
    CSSTourProgressData_R44 GetTourProgressionDataForCSS(std::string_view cssID) const override;
    void SetTourProgressionForCSS(
        CSSTourProgressData_R44 progress, const Ref<Text>& label1, const Ref<Text>& label2, const Ref<Slider>& slider) const override;
    void GetTourTitleForCSS(const Ref<Text>& label) const override;
    void GetBannerTextureForCSS(const Ref<Image>& image) const override;
    void DeepLinkToTourForCSS() const override;
    std::string GetBadgeID() const override;
    int CompareTo(const ICSSTour_R44& other) const override;

    // The same in a chapter of a server book.
    void SetClaimedStateDictR46(const Value& claims, const std::string& bookId);
    bool IsCSSCompletedR46(const std::string& bookId) const;
    CSSTourProgressData_R44 GetPvETourProgressionDataForCSSR46(const std::string& bookId) const;
    CSSTourProgressData_R44 GetTourProgressionDataForCSSR46(const std::string& bookId, std::string_view chapterId) const;
    void GetTourTitleForCSSR46(const Ref<Text>& label, std::string_view bookId, std::string_view chapterId) const;
    void GetBannerTextureForCSSR46(const Ref<Image>& image, std::string_view bookId, std::string_view chapterId) const;
    void DeepLinkToTourForCSSR46(std::string_view bookId, std::string_view chapterId) const;

    void SetDataR46(const Ptr<Chapter_R46>& chapter); // it stands in that chapter of a server book

    int loadoutSwitch = 0;               // 0: the first set of foes
    List<Weak<Chapter_R46>> ChapterR46s; // of the server's books in which it stands
    Value ClaimedCSSDict = ValueMap();   // when the player claimed its bonus there, by event

private:
    friend class QuestDataManager;
    struct Foes {
        Ptr<QuestLoadoutData> first;
        Loadouts all;
    };

    Foes ReadFoes(uint16_t firstColumn) const;
    bool IsSwitched() const { return isUniversalNode() && loadoutSwitch != 0; }
    Ptr<Quest_R46> InPresentBook() const;
    void MakeTours(bool insideCSSTab);
    Ptr<Chapter_R46> FindChapterR46(std::string_view bookId, std::string_view chapterId) const;
    int TeamSize() const;

    int m_difficulty = 0;
    Ptr<ChapterData> m_chapter;
    Foes m_foes, m_otherFoes;
    std::optional<List<Ptr<UserFlagData>>> m_flags;
    std::optional<List<Ptr<CSSTourDataBase_R48>>> m_tours; // none until live events are open to the player
    mutable Ptr<CSSTourDataBase_R48> m_currentTour;
};

// The quests at normal difficulty. Loaded after the chapters and the foes, to which its rows are tied.
class QuestDataManager : public DataManager<QuestData> {
    BINARY_TABLE_MANAGER(QuestDataManager)
public:
    static Ptr<QuestData> GetDataWithDifficulty(std::string_view id, int difficulty);
    std::string GetLeagueNameDictForCircuitToUnlock(std::string_view chapterId); // the shown name of what has to be won to open it
    std::string GetLeagueNameByQuestID(std::string_view id);                     // a text key
    std::string GetQuestNumberByQuestID(std::string_view id);
    void PostLoadData() override; // the quests join their contests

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
