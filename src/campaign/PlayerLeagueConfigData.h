/*
 * Holds the league levels at which features open, along with some counts, rewards and timings for
 * league data. The manager inherits these values next to the table machinery, so they are read as
 * members of the manager itself, while the rows of the table serve only to set them. The numbers
 * written here are defaults and hold for a value that no row sets.
 */
#pragma once
#include "app/profile/FeatureGating.h"
#include "data/DataManager.h"

// At which league levels things open, and how the league's data is refreshed.
struct PlayerLeagueConfig {
    int FreeBagGateLvl = 1;
    int DailyMissionGateLvl = 1;
    int ChatGateLvl = 1;
    int EntourageGateLvl = 1;
    int FactionGateLvl = 2;
    int FactionChatGateLvl = 1;
    int FactionHealGateLvl = 1;
    int FactionLockboxGateLvl = 1;
    int FactionExpeditionGateLvl = 1;
    int DailyShowdownGateLvl = 1;
    int PropsGateLvl = 1;
    int PreksGateLvl = 1;
    int LORBEGateLevel = 1;
    int FactionFeudGateLvl = 6;
    int TitlesGateLvl = 1;
    int GearGateLvl = 1;
    int LOShowdownGateLvl = 1;
    int LOBliztGateLvl = 6;
    int LeagueTriggerRBEGateLvl = 1;
    int LeagueTriggerLTTGateLvl = 1;
    int LeagueLevelToPlayOldPlayerTutorial = 2;
    int LeagueLevelToUnlockStipulation = 6;
    int UnlockMentorLeague = 1;
    int AutoPlayUnlockLevel = 1;
    int SpeedUpUnlockLevel = 1;
    int MomentPosterUnlockLevel = 4;

    int LvlBeforeUnlock = 1;
    int DailyMissionMilestoneBags = 1;
    int DailyMissionLeagueLootCoin = 1;
    int DailyShowdownCoin = 1;
    int DailyVipRewards = 1;
    int DailyFreeBag = 1;
    std::string FreeBagCurrencyName = "FreeBagLeagueToken";

    int ForceUpdateLeagueDataPeriod = 7;
    int DelayAPICallSeconds = 30;
    int MaxRetryAPICall = 10;
};

// The table keeps no rows: each sets one of the values above.
class PlayerLeagueConfigData {
public:
    std::string ID;
};
class PlayerLeagueConfigDataManager : public DataManager<PlayerLeagueConfigData>, public PlayerLeagueConfig {
    TABLE_MANAGER(PlayerLeagueConfigDataManager)
public:
    int GetUnlockLevel(FeatureGating feature) const;
    List<FeatureGating> GetFeaturesOfLevel(int level) const; // that open there

protected:
    // Overridden together with ReadRecord because the values live in the manager itself and not in
    // a list of rows.
    void Clear() override;
    void ReadRecord(const Record& record) override;
};
