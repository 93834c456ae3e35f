#pragma once
#include "data/DataManager.h"
#include "engine/core/Enum.h"

#include <array>

class RewardEntry;
enum class QuestLineEnum : int;

ENUM(PromotionFunctionType, NONE = 0, NEW, UP, AMBUSH)

// What a level allows, as the player is told of it.
struct PromotionFunctionData {
    std::string Icon, Title, Description, DescriptionValue, upValue;
    PromotionFunctionType Type = PromotionFunctionType::NONE;
};
// What reaching a level brings.
struct PromotionItemData {
    std::string ID;
    int Count = 0;
};

// A VIP level, reached with points.
class VIPLevelsData {
public:
    std::string ID; // its number
    int Point = 0, VipTier = 0;
    int HealthBoost = 0, VipPointBoost = 0; // percent, while VIP is active
    int LootBoxBonus = 0;                   // more loot boxes for a won battle
    List<QuestLineEnum> LootBoxMatchType;   // of these kinds
    int AutoClearTicket1 = 0, AutoClearTicket2 = 0, AutoClearTicket3 = 0;
    std::string Locked;
    List<PromotionFunctionData> PromotionFunction;
    List<PromotionItemData> PromotionItem;
    void Populate(const Record& record);

    int Level() const;
    std::array<int, 3> TicketsADay() const; // of each kind, with those that the player's subscriptions add
    bool IsContainsLootBoxMatchType(QuestLineEnum kind) const { return LootBoxMatchType.Contains(kind); }
};

// How far the player is on the way through the levels.
struct VipProgress {
    int mCurrentVipLevel = 0, mCurrentVipPoint = 0;
    int mVipPointToReachCurrentVipLevel = -1; // -1: none is reached
    int mVipPointToPassCurrentVipLevel = INT32_MAX, mRemainingVipPointToVipLevelUp = INT32_MAX;
    int mTotalVipPointInCurrentVipLevel = 0, mVipPointEarnedWithinCurrentVipLevel = 0;
    float mPercentThroughCurrentVipLevel = 1; // 0 to 1
    bool mIsAtMaxVipLevel = false;
    int mMaxVipLevel = 0, mVipPointToReachMaxVipLevel = 0;
};

// One of two levels in the panel of the health packs.
struct ActiveVIPLevelsData {
    bool IsActive = false, IsMaxLevel = false;
    Ptr<VIPLevelsData> VipLevelData;
};

class VIPLevelsDataManager : public DataManager<VIPLevelsData> {
    TABLE_MANAGER(VIPLevelsDataManager)
public:
    int GetMaxVipLevelID() { return GetDatabase().Count(); }
    Ptr<VIPLevelsData> GetVipLevelByLevelID(int level); // none for 0
    int GetVipPointToReachLevel(int level);             // -1: there is no such level
    int GetCurrentVipLevel(int points);
    int GetVipPointToPassLevelID(int level); // from the one before
    VipProgress GetVipLevelByVipPoint(int points);
    List<ActiveVIPLevelsData> GetActiveLevelWithHealthBoost(int limit, int playerLevel, bool vipActive, bool subscriber);

    // All that the levels after `from`, up to `to`, bring; the time of VIP only with `withUptime`.
    List<Ptr<RewardEntry>> PrizesOfLevels(int from, int to, bool withUptime);
};
