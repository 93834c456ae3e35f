#pragma once
#include "campaign/ChapterData.h"
#include "engine/core/Map.h"
#include "pvp/cards/FightCardData.h"
#include "superstars/Forward.h"

class FightCardRewardsData;
class FightCardSlotTemplateData;
class GameStateData;
class ICSSTour_R44;
class QuestLoadoutData;

// A run of a fight card: one line-up, locked for as long as it goes on, fights a bot in each quest of the card's chapter.
// The campaign's progress keeps who takes part and what is left of the bots.
class FightCard {
public:
    using Team = List<Ptr<WrestlerItem>>;

    FightCard() = default;
    FightCard(Ptr<FightCardData> row, Ptr<ChapterData> chapter);
    void Init(); // reads what was saved of its battles
    List<Ptr<QuestData>> Matches() const { return Chapter->QuestsWithDifficulty(0); }

    // ---- The line-up
    void Join(const List<std::string>& superstars); // ids; without any, or with one that is not locked for it, the run ends here
    void Quit();
    void RefreshWrestlerList();       // after the roster has changed
    void ApplyQuitState(bool isQuit); // the run is over, by the player's will or not
    bool CheckAllWrestlersInjured() const;
    int GetTotalTalent() const;
    int getSlotTierFromSlotIndex(int slot) const; // -1 beyond the last

    // ---- The bots
    void BuildFightCardOpponent();
    int GetTalentOfMatch(int match) const;                               // from 1: what its bot is to have
    Ptr<GameStateData> BuildGameStateData(const QuestData& quest) const; // of a battle; none without a bot
    void SetOpponentHealth(std::string_view questID, const std::string& opponentID, float percent);
    float GetOpponentHealthPercentageRemaining(std::string_view questID, std::string_view groupID) const;
    void FlushOpponentHealth() { m_health.clear(); }
    void RecordPlayerVictory(std::string_view questID, const Team& superstars); // the first one stays

    // ---- Progress and prizes
    int GetNextUnlockedQuestIndex() const;                                           // also the matches that are won
    int GetProgressQuest() const;                                                    // the last one won, from 1
    bool IsOver() const { return GetNextUnlockedQuestIndex() >= Matches().Count(); } // all are won
    Ptr<FightCardRewardsData> FindTier(int talent) const;                            // may be none
    Ptr<FightCardRewardsData> GetRewardTier() const;                                 // for the talent of the line-up; may be none
    int GetCurrentTier() const;                                                      // its place, from 1
    std::string GetRewardOfQuest(std::string_view questID) const; // "HardCurrency:10"; empty when the tier has none for it

    bool CheckAvailability() const;
    bool HasEnded() const;            // also when the next evening has begun
    int64_t GetTimeRemaining() const; // seconds; 0 also for one that never ends
    std::string DescribeTimeLeft() const;
    int GetCSSTourIndex() const; // of the first quest with a contest; -1 without one
    Ptr<QuestData> GetICSSTour() const;

    Ptr<ChapterData> Chapter;
    Ptr<FightCardData> Data;
    List<Ptr<FightCardRewardsData>> Rewards;
    List<Ptr<FightCardSlotTemplateData>> Slots;
    Team Wrestlers;            // free places are empty
    std::string TransactionID; // of joining it
    int Difficulty = 0;        // always
    int LockedTotalTalent = 0; // of the line-up when it joined; 0 before
    bool Joined = false;
    Map<std::string, Team> Opponents, VictoriousSuperStars; // by quest

private:
    struct MatchHealth {
        std::string WrestlerID;
        float PercentRemaining = 1;
    };

    void ForgetMatches();
    std::optional<Team> FindLockedTeam(const List<std::string>& ids) const; // none when one of them is free
    Ptr<WrestlerItem> BuildOpponent(const QuestLoadoutData& loadout, int talent, bool usesItsMoves) const;
    void Raise(WrestlerItem& bot, int talent) const;

    Map<std::string, List<MatchHealth>> m_health; // by quest
    int m_highestTalent = 0;
    int64_t m_end = 0; // seconds since 1970; 0 for one that never ends
};
