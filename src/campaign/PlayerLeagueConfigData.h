#pragma once
#include "app/profile/FeatureGating.h"
#include "data/DataManager.h"

// At which league levels things open, and how the league's data is refreshed.
struct PlayerLeagueConfig {
    int FreeBagGateLvl = 1, DailyMissionGateLvl = 1, ChatGateLvl = 1, EntourageGateLvl = 1, FactionGateLvl = 2, FactionChatGateLvl = 1,
        FactionHealGateLvl = 1, FactionLockboxGateLvl = 1, FactionExpeditionGateLvl = 1, DailyShowdownGateLvl = 1, PropsGateLvl = 1, PreksGateLvl = 1,
        LORBEGateLevel = 1, FactionFeudGateLvl = 6, TitlesGateLvl = 1, GearGateLvl = 1, LOShowdownGateLvl = 1, LOBliztGateLvl = 6,
        LeagueTriggerRBEGateLvl = 1, LeagueTriggerLTTGateLvl = 1, LeagueLevelToPlayOldPlayerTutorial = 2, ForceUpdateLeagueDataPeriod = 7,
        DelayAPICallSeconds = 30, MaxRetryAPICall = 10, LvlBeforeUnlock = 1, LeagueLevelToUnlockStipulation = 6, UnlockMentorLeague = 1,
        DailyMissionMilestoneBags = 1, DailyMissionLeagueLootCoin = 1, DailyShowdownCoin = 1, DailyVipRewards = 1, DailyFreeBag = 1,
        AutoPlayUnlockLevel = 1, SpeedUpUnlockLevel = 1, MomentPosterUnlockLevel = 4;
    std::string FreeBagCurrencyName = "FreeBagLeagueToken";
};

class PlayerLeagueConfigData { // a setting leaves no row
public:
    std::string ID;
};
class PlayerLeagueConfigDataManager : public DataManager<PlayerLeagueConfigData>, public PlayerLeagueConfig {
    TABLE_MANAGER(PlayerLeagueConfigDataManager)
public:
    int GetUnlockLevel(FeatureGating feature) const;
    List<FeatureGating> GetFeaturesOfLevel(int level) const; // that open there

protected:
    void Clear() override;
    void ReadRecord(const Record& record) override;
};
