#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"

#include <array>

// The settings of the tournaments, with the values that hold where their table is silent.
struct VersusConfig {
    // The nth new choice of opponents costs base + base * n^exponent.
    float MatchmakingRefreshBaseCost = 900;
    float MatchmakingExponentValue = 2;
    int MatchmakingRefreshScale = 1;
    uint32_t MatchmakingResultExpireTime = 1800; // seconds until n begins anew
    int ShieldCountLimit = 2;                    // after so many shielded opponents, others are chosen

    int VersusShopRefreshInterval = 0; // minutes
    int VersusShopManualRefreshBaseCost = 0;
    DateTime VersusShopStartDatetime{2018, 1, 30, 8};

    // The three loot boxes after a match: the loot gems that fill each, and the health that it gives back.
    std::array<int, 3> LootBoxThresholds{3, 6, 13};
    std::array<int, 3> LootBoxThresholdHealthRegainPercent{2, 3, 5};

    WeekDay WeeklyRewardDayOfWeekToSend = WeekDay::Monday;
    int WeeklyRewardHourToTriggerJob = 23;
    DateTime VSCEarnedStartTime = DateTime::FromUnix(0); // of the first period with a limit on earnings

    // A link that names no tournament opens the first of these that is active.
    std::array<std::string, 3> VersusTourneyDefault{"Tournament_2019_Male", "Tournament_2019_Female", "Tournament_2019_Mix"};
};

class VersusConfigDataManager_R36 : public DataTable, public VersusConfig {
    TABLE_MANAGER(VersusConfigDataManager_R36)
public:
    int GetDataCount() const override { return 0; }

protected:
    void Clear() override { static_cast<VersusConfig&>(*this) = {}; }
    void ReadCsv(const std::string& bytes) override;
};
