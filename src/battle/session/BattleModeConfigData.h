#pragma once
#include "data/DataManager.h"

struct BattleModeConfigFlatBufferDataRaw;

ENUM(BattleModeSpecific, None = 0, CareerTheRoad, CareerDaily, CareerVipWeekly, CareerVipGauntletBlitz, GauntletBlitz, LimitedTimeTour,
    Stipulation, Versus, FactionFeud)

// What one kind of battle offers and asks. Each number is also the switch: 0 is off.
class BattleModeConfigData {
public:
    std::string ID;
    int autoPlayAiLevel = 0;
    float speedUpLimit = 0;
    int captchaBattleThreshold = 0; // battles of one quest, after which the picture quiz is due
    int timeResetVerifyCaptcha = 0; // minutes, after which they are counted anew
    void Populate(const BattleModeConfigFlatBufferDataRaw& raw);

    bool isAutoPlayEnable() const { return autoPlayAiLevel != 0; }
    bool isSpeedUpEnable() const { return speedUpLimit != 0; }
    bool isCaptchaEnable() const { return captchaBattleThreshold != 0; }
    bool IsExceedBattleAmountThreshold(int battles) const { return battles >= captchaBattleThreshold; }
};
class BattleModeConfigDataManager_R58 : public DataManager<BattleModeConfigData> {
    BINARY_TABLE_MANAGER(BattleModeConfigDataManager_R58)
public:
    Ptr<BattleModeConfigData> GetBattleModeConfig(BattleModeSpecific mode) const; // without a row, all is off
};
