#pragma once
#include "core/Singleton.h"
#include "superstars/Forward.h"

class BossLeaderboardData;
class Value;

// A faction in the ranking of a boss event.
struct FactionLeaderboardDataR55 {
    FactionLeaderboardDataR55() = default; // stands for one that is not in it
    explicit FactionLeaderboardDataR55(const Value& record);
    bool IsBlank() const { return ID == "default"; }

    std::string ID = "default", Name, FlagImage; // the last is the symbol of its logo
    int Rank = 0, Tier = 0, MemberNumber = 0, Score = 0;
};

// A member in the ranking within the player's own.
struct MemberLeaderboardDataR55 {
    explicit MemberLeaderboardDataR55(const Value& record);

    std::string ID, Name, Role;
    int Rank = 0, Score = 0;
};

// Where factions and their members stand against the boss, and what that brings.
class FBLeaderboardManager_R55 : public Singleton<FBLeaderboardManager_R55> {
    COMPONENT(FBLeaderboardManager_R55, Singleton<FBLeaderboardManager_R55>)
public:
    // ---- Rankings: of the running battle, or else of the event before. ICMultiplayerEvent::OnGetFactionBossLeaderboardSuccess tells
    // when they have come.
    void CheckAndGetLeaderboard(); // asks now and then, however often it is called
    void ParseDataServer(const Value& rankings);
    bool IsPlayerFactionInTop100() const;
    List<FactionLeaderboardDataR55> lstExternalFactionData;
    List<MemberLeaderboardDataR55> lstInternalFactionData;
    std::optional<FactionLeaderboardDataR55> playerFactionData; // where they stood when a ranking last named them
    std::optional<MemberLeaderboardDataR55> playerData;

    // ---- Prizes
    void ParseRankReward(); // once the event is known
    static BuffList GetFactionBossBoosts(std::string_view boostSetID);
    std::string GetFactionWarBoostID() const; // that the player's rank earns now; empty: none
    List<Ptr<BossLeaderboardData>> listLeaderBoardData, listPreviousLeaderBoardData;

    // ---- Boosts for the feud, earned in the event before
    void PopulateFactionFeudRewardBoost(std::string_view boostSetID);
    BuffList GetFactionBossBuffData() const { return MakeBuffs(factionFeudBoostRewardIDs); }
    List<std::string> factionFeudBoostRewardIDs;

private:
    static BuffList MakeBuffs(const List<std::string>& boosts);
    void GetLeaderboard();

    double lastTimeRequestLeaderboard = 0;      // real time; 0: never
    std::string m_rankedEvent, m_rankedFaction; // whose rankings were asked for
};
