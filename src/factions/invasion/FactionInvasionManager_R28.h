#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "factions/invasion/InvasionEnums.h"
#include "superstars/Forward.h"

class FactionInvasionInfo_R28;
class InvasionDetailData;
class InvasionLeagueData;
class InvasionRewardData;
class InvasionSeasonData;
class InvasionSeasonRewardData;
class UserInvasionInfo_R28;

// Invasions: teams of players fight over cities. Which invasion there is and how far it has come, what the server knows of the player
// and his faction in it, and what they can win. The map itself is PlayerInfoScript::invasionMapData_R28.
//
//     if (FactionInvasionManager_R28::IsInTeam()) ...;
//
// A preparation begins only when the server agrees; until then the invasion before it is the current one.
class FactionInvasionManager_R28 : public Singleton<FactionInvasionManager_R28> {
    COMPONENT(FactionInvasionManager_R28, Singleton<FactionInvasionManager_R28>)
public:
    void StartCalculateInvasion(); // once the player looks at his faction; later calls do nothing
    void RefreshWhenPause();
    void ReCalculateCurrentInvasion();

    // ---- Questions that anybody may ask at any time
    static bool IsInTeam();                                              // of the current invasion
    static std::string TeamId();                                         // the player's team, "faction:index"; empty without one
    static bool IsWrestlerUsedInInvasion(const WrestlerItem& superstar); // placed on the map; it stays as it is
    static bool HasBattlePhaseEnded();
    static InvasionPhase CurrentPhase(); // End without an invasion

    // ---- Requests. Screens first say for whom, in `curUpdateFlag` and `serverStateFlag`.
    void GetInvasionData();
    void GetInvasionDataWithoutBlock();
    void GetInvasionStateData();
    void GetInvasionStateDataWithoutBlock();
    void ClaimInvasionReward();
    void GetInvasionResultData();
    void GetLeaderboardTopLeague();
    void GetLeaderboardMyLeague();
    bool CanRequestGetInvationData();

    // ---- How it stands
    bool isInvasionActive() const; // the faction's arena shows it, not the feud
    bool hasInvasionStartedYet() const;
    bool isInvasionEnd() const;
    int SecondsSinceInvasionEnded() const; // -1 while it runs
    bool battleCondition() const;          // in a team that was matched
    bool isCalculatingReward() const;
    bool rewardNotReceive() const; // it waits to be claimed
    bool isCurrentInvasionID() const;
    bool hasLastestScores() const;
    bool MissingBattleId() const;
    static bool CanShowInvasionEnergyItem();
    static bool isFFBrawling(); // a feud does

    // ---- Superstars that the player has placed, by their row ids
    void AddUsedWrestlersFromGlobalList(const List<std::string>& ids);
    void RemoveUsedWrestlersFromGlobalList(const List<std::string>& ids);
    void RemoveAllUsedWrestlersFromGlobalList();
    bool DidInvasionUsedWrestler(std::string_view id) const;
    List<Ptr<WrestlerItem>> GetUsedWrestlerFromGlobalList() const;

    // ---- The server may have to form teams anew; the player is told once, then `done` runs
    void CheckAndShowInvasionReformatTeamInfo(Callback<> done);
    bool ShouldShowInvastionReformatPopup() const;
    static void RemoveInvasionReformatTeamInfo();

    // ---- For the handlers of messages
    void GetCurrentInvasionLeague(int points);
    void GetInvasionReward();
    void UpdateInvasionChatChanel();
    static void CheckAndUpdateUIChatPopup();
    static void SortLeagueRank(List<Ptr<FactionInvasionInfo_R28>>& factions);

    static std::string GetNameOfSeasonRank(SeasonRank rank);
    static std::string GetNameOfInvasionRank(InvasionRank rank);
    static bool CheckYourRank(int min, int max, int rank) { return min <= rank && rank <= max; }
    static bool IsKoreanOrJapaneseCharacter(std::string_view text); // one of them is enough

    Ptr<InvasionDetailData> curFactionInvasion; // none before the first look
    Ptr<InvasionLeagueData> curInvasionLeague;
    Ptr<InvasionSeasonData> curInvasionSeason;
    List<Ptr<InvasionRewardData>> listInvasionReward; // of the faction's league, the best place first
    List<Ptr<InvasionSeasonRewardData>> listSeasonReward;
    List<Ptr<FactionInvasionInfo_R28>> listInvasionTopLeague, listInvasionMyLeague;
    Ptr<FactionInvasionInfo_R28> factionInvasion; // none before the server's first answer, as the next
    Ptr<UserInvasionInfo_R28> userInvasion;
    InvasionState currentServerState = InvasionState::None;
    std::string invasionIDfromServer;
    // If the server tells: what the player has won himself, and how the faction stands whose prize he gets.
    struct SeasonShare {
        int own, points, rank;
    };
    std::optional<SeasonShare> seasonShare;
    DateTime timeToNext, timeSeason; // when phase and season end, UTC
    InvasionUpdateFlag curUpdateFlag = InvasionUpdateFlag::None;
    ServerStateFlag serverStateFlag = ServerStateFlag::None;
    bool isWaitServerState = false; // whether a preparation has begun
    bool isDrag = false;            // the overview moves under a finger: its zones can't be pressed
    bool openedEndInvasionPopup = false;
    bool invasionTeamReformated = false;
    static inline bool NeedDisplayToastPreparationBegun = false; // at home, once
    Event<> onUpdateInvasionState;

    void OnEnabled() override;
    void OnDisabled() override;

private:
    void SetCurrent(const Ptr<InvasionDetailData>& invasion);
    void NotePhase();
    Routine WaitForBattle(DateTime moment);
    void OnServerState();
    void OnGetTeamInfoSuccess(int);
    void CalculateCurrentSeason();
    void TellEnd();
    Routine WaitForTables();
    Routine WaitForChange(DateTime moment);
    Routine AskForPrize();
    Routine WaitForSeason(DateTime moment);
    void AskWhetherPreparing(bool blocks);
    void AskLater(); // at most twice
    Routine AskAgain(double seconds);
    void StopWaiting();

    bool m_isStarted = false;
    int m_answers = 0;                    // of the server, that the preparation has not begun
    std::optional<InvasionPhase> m_phase; // as everybody has been told
    RoutineHandle m_tables, m_change, m_battle, m_season, m_askAgain;
};
