#pragma once
#include "app/profile/LKCashContractOffers.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "superstars/Enums.h"
#include "superstars/Forward.h"

#include <array>

class BoostItem;
class GameNoticeNode;
class LKAnalyticsTransaction;
class LKCashContract;
class PlayerSubscriptions;
class RCData;
class VIPLevelsData;
struct VipProgress;
enum class FlagSortType : int;
enum class MomentPosterFilterType : int;
enum class RosterSortType : int;
enum class VIPFunctionType : int;

// Who the player is: names, rank, choices, bans, VIP, and marks of what was seen. Most of it is saved.
// Times are Unix seconds of the server's clock. A source file for each topic: the headings below are their names.
class LKPlayerData {
public:
    static constexpr std::string_view SS_MOVE_BADGE_HEADER = "SSBadge_Move", SS_TRAINER_BADGE_HEADER = "SSBadge_Trainer";

    ENUM_IN_CLASS(BanStatus, NotBanned = 0, PermaBan, Suspension)
    ENUM_IN_CLASS(BanType, NotBanned = -1, EntireApp, TournamentOnly, ChatOnly, TournamentAndChat)
    // Warnings that the player can switch off.
    ENUM_IN_CLASS(DisableWarningType, Health = 0, Talent, Advantage, Consumable, SetTrainer, TrainerInTrain, TrainerNoBuff,
        TrainerDisAdvantage, SetNoBuffEffectTrainer, TrainerInActiveContract, JoinMission, LeaveMission, FullMerchItem,
        JoinAnotherInvasionTeam, LeaveInvasionTeam, OpenInvasionTeam, CloseInvasionTeam, PostMatchSetDefense, FirstTimeSetDefense,
        PurchaseSubscription, BreakTrainer, EnforcerEmpty, SetMentor, StartBattleWithoutMentorBuff, FBGlobalRoomWarning, ResetShard,
        ShardConversionConfirm)

    struct BanParameters {
        BanStatus UserBanType = BanStatus::NotBanned;
        BanType UserBanStatus = BanType::NotBanned;
        DateTime UserBannedUntil;
        std::string UserBanReason;
    };
    // A request to the faction to heal a superstar.
    struct HealRequestedData {
        int progressMax = 0, progressCurrent = 0;
        DateTime timeSubmission, timeExpire;
    };
    struct LastRBEActive {
        std::string eventId;
        int milestone = 0;
        uint32_t endTime = 0;
    };

    LKPlayerData();

    std::string ID = "12345"; // a stand-in until the server has told
    std::string Name = "me!"; // as others see it
    std::string PlayerName;   // of this device or account, never shown
    std::string MultiplayerPlayerName;
    uint64_t MultiplayerBroadcastTimeLast = 0;
    uint32_t DailyGachaLastReceivedTime = 0, DailyBagLastReceivedTime = 0;
    bool UsingFacebook = false, UsingAppleSignIn = false, UsingNorvaneSignIn = false, UsingGameCenterSignIn = false,
         UsingGPGSSignIn = false;
    int64_t ChatLastReceivedAt = 0, AllianceChatLastReceivedAt = 0, FactionFeudChatLastReceivedAt = 0, RecruitmentLogLastReceivedAt = 0;
    int LastFactionLevel = 0;
    std::string LastFactionName;
    bool HasSeenGDPR = false; // the terms of use
    int AdvertCountLifetime = 0, AdvertCountToday = 0;
    int64_t AdvertCountTodayEnd = 0, AdvertNoFillSeenTime = 0;
    std::array<bool, 27> DisableWarnings{}; // by DisableWarningType
    bool LocalNotificationsEnabled = true;
    RosterSortType rosterSortType; // by talent at first
    bool rosterReverseSort = false;
    MomentPosterFilterType momentPosterSortType{};
    bool momentPosterDecendingSort = true;
    FlagSortType flagSortType{};
    int64_t CreatedAt = 0, LevelupAt = 0, FTECompleteAt = 0;
    int HighestPurchase = 0;
    bool PlayerDataLoaded = false; // the server has told id, name and ban

    // Mind the crossed names: UserBanType says for how long the player is banned, UserBanStatus from what.
    bool UserBanned = false;
    BanStatus UserBanType = BanStatus::NotBanned;
    BanType UserBanStatus = BanType::NotBanned;
    DateTime UserBannedUntil;
    std::string UserBanReason;

    List<Ptr<BoostItem>> ActiveBoosts;
    Map<std::string, std::string> BlockedUsers;      // names by player id
    Map<std::string, int64_t> JoinRequestedFactions; // when asked
    Event<const std::string&> onBlockUser, onUnblockUser;
    int64_t TrainerBuildShared = 0;
    Map<std::string, std::string> ActiveOfferIdsLog;
    Ptr<LKCashContract> CashContract;
    Ptr<LKCashContractOffers> ValidCashContractOffers = New<LKCashContractOffers>();
    List<std::string> ListBossFightBookIDs;
    List<int> ListGrandTourEndEpocTime;
    bool LoginFromPortal = false;
    int GameDifficulty = 0, SelectedDifficulty = 0; // 0 normal, 1 hard, 2 hell
    List<std::string> SelectedConsumableIDs;        // empty texts are free slots
    List<Ptr<GameNoticeNode>> Notices;
    Map<std::string, int64_t> FTETracker;
    bool ShowKickPopup = false;
    Ptr<XPTableData> RankXPTable; // none before the profile is loaded
    List<std::string> HealRequestedSS;
    Event<> OnHealRequestedSSChanged;
    int PIPCount = 0, PIPCountMax = 10, PIPCountRate = 60;
    uint32_t PVEStaminaFullAtTime = 0, PVPStaminaFullAtTime = 0, ExtraPVEStamina = 0, ExtraPVPStamina = 0;
    int DailyRewardNotificationProgress = 0;
    int vipPoint = 0;
    uint32_t lastTimeClaimTicket = 0, vipEndTime = 0;
    bool isCanShowVip = false; // in the running battle
    int userFrom = 0;
    bool didShowInfo = false;
    DateTime firstChatSent = DateTime::FromUnix(0), firstInvasionChatSent = DateTime::FromUnix(0);
    int totalChatSent = 0, totalInvasionChatSent = 0;
    bool isWrestlerLevelUpdated = false;
    Map<std::string, uint32_t> CoolDownOffers; // ends by sidebar link
    bool isFinishedGetOffersSBL = false;
    bool isSkipedReactivationTutorial = false, isAlreadyCompleteReactivationTutorial = false;
    std::string R55ReactivationReward;
    Ptr<RCData> ReactivationBattleData;
    Map<std::string, HealRequestedData> HealRequestedSSData; // by superstar
    int lastLockboxPoint = -1, lastUserPoint = -1;
    bool isShownOfferDetailPopup = false;
    bool isShowMessageOfTheDay = false;
    int factionCredit = 0, R47_FactionCredit = 0;
    uint32_t SearchInvasionTeamEndTime = 0;
    List<bool> InvasionTutorialState;
    const Ptr<PlayerSubscriptions> Subscriptions;
    Value sbgEventData = ValueMap();
    bool HaveFirstFreeLTCPull = false;
    List<LastRBEActive> listLastRBEActive;
    bool alreadyTriggerLastREBExpired = false;
    Value NewRunes = ValueMap(), NewBelts = ValueMap();
    uint64_t SkillRuneCurrencyLastUpdate = 0, SkillRuneCurrencyNextUpdate = 0;
    std::string BR_DataSignature;
    int64_t BR_LastedUpdateTime = 0, BeltInvenLST = 0, RuneInvenLST = 0, SkillRuneInvenLST = 0;
    List<std::string> BeltRuneTutorials;
    Value PlayerDailyMissionProgress = ValueMap(), PlayerLaurelProgress = ValueMap();
    List<std::string> ListRBETriggered;

    // ---- LKPlayerData
    void LoadFromDict(const Value& section);    // of the saved document
    bool MoveDailyBagTime();                    // from where older versions kept it; false when there was none
    void LoadFromDict_New(const Value& player); // what the server itself keeps
    void LoadBanStatus(bool banned, int status, int64_t endMilliseconds, const std::string& reason);
    static BanParameters ParseBanStatus(int status, int64_t endMilliseconds, const std::string& reason);

    const std::string& SelectedWrestlerID() const { return m_selectedWrestler; }
    void SetSelectedWrestlerID(const std::string& id); // sets the gender, too
    GenderType SelectedWrestlerGender() const { return m_selectedGender; }
    void SetSelectedWrestlerGender(GenderType gender) { m_selectedGender = gender; }

    void AddNotice(Ptr<GameNoticeNode> notice) { Notices.Add(std::move(notice)); }
    void RemoveFirstNotice();
    void RemoveNotice(const Ptr<GameNoticeNode>& notice) { Notices.Remove(notice); }
    void RemoveAllNotice(std::string_view type); // by class name

    // What the player went through, and how often.
    bool IsExperienced(std::string_view key) const { return FTETracker.Get(key) > 0; }
    void SetExperience(std::string_view key, int64_t value = 1) { FTETracker.Set(key, value); }
    void ClearExperience(std::string_view key) { FTETracker.Remove(key); }
    int64_t AccumulateExperience(std::string_view key, int64_t value) { return FTETracker.Make(key) += value; }
    int64_t GetAccumulatedExperience(std::string_view key) const { return FTETracker.Get(key); }
    void SetSSBadgeStackInfo(std::string_view header, std::string_view group, int64_t count);
    void ClearSSBadgeStackInfo(std::string_view header, std::string_view group);
    int64_t GetSSBadgeStackInfo(std::string_view header, std::string_view group) const;

    void BlockUser(const std::string& id, const std::string& name);
    void UnblockUser(const std::string& id);
    bool IsUserBlocked(std::string_view id) const { return BlockedUsers.Contains(id); }
    bool FindBlockedUserName(std::string_view id, std::string& name) const;
    const Map<std::string, std::string>& GetBlockedUsersEnumerator() const { return BlockedUsers; }

    void SaveJoinRequest(const std::string& factionId);
    bool CanMakeNewRequest(std::string_view factionId) const;
    void ClearJoinRequest();

    void SetTimeForCreation();
    void SetTimeForLevelUp();
    void SetTimeForFTE();
    double TimeSinceCreation() const;
    double GetTimeSinceLastLevelup() const;
    double GetTimeSinceLastFTEComplete();
    void SetGameDifficulty(int difficulty) { GameDifficulty = difficulty; }
    int GetGameDifficulty() const { return GameDifficulty; }

    int OldFactionCredit() const { return factionCredit; }
    int FactionCredit() const;
    void SetFactionCredit(int credit) { factionCredit = credit; }

    void ResetChatStackCounter();
    void ResetFactionFeudChatStackCounter();
    void ResetAllianceChatStackCounter();
    void ResetAllianceInvasionStackCounter();
    void ResetAllianceActivityLogStackCounter();
    void ResetFactionHomeStackCounter();
    void ResetRecruitmentLogStackCounter();

    // Whether this player opens something for the first time.
    bool IsFirstTimeOpenVersusByGender() const;
    void SetFirstTimeOpenVersusByGender(bool first);
    bool IsFirstTimeUniversalNode() const;
    void SetFirstTimeUniversalNode(bool first);
    bool IsFirstTimeOpenFactionFeudByGender(GenderType gender) const;
    void DoneFirstTimeOpenFactionFeudByGender(GenderType gender);
    void ResetFirstTimeOpenFactionFeudByGender(GenderType gender);

    void TriggerShowInfo() { didShowInfo = true; }
    int64_t SearchInvasionTeamTimeLeft() const;
    void UpdateHealRequest() { OnHealRequestedSSChanged(); }
    List<std::string> CheckBossGBData() const; // books with a boss fight, of the fight cards of today
    void SetLocalPushNotification();

    // ---- PlayerRank: rank, daily gifts, advertisements
    int64_t RankXP() const { return m_rankXP; }
    void SetRankXP(int64_t xp);
    void RefreshRankXpData();
    const Ptr<XPLevelData>& RankXpLevelData(); // none before the profile is loaded
    Ptr<XPLevelData> RankXpLevelDataAt(int64_t xp) const;
    int GetPlayerRankFromXp(int64_t xp) const;
    int64_t GetXpToReachRank(int rank) const;
    int GetPlayerRank();
    std::string GetRankLevelText() { return std::to_string(GetPlayerRank()); }
    void SetPlayerRankXP(int64_t xp, const Ptr<LKAnalyticsTransaction>& transaction);
    void AddPlayerRankXP(int64_t xp, const Ptr<LKAnalyticsTransaction>& transaction);
    bool CheckForLevelUpFromXp(int64_t xpAdded, bool immediatePresentation); // whether a level was passed
    bool CheckForLevelUp(int before, int now, bool immediatePresentation);

    int64_t GetDailyGachaTokenAvailableTime() const; // seconds left
    bool CheckDailyGachaTokenAvailability() const;
    void ClaimDailyGachaToken();
    void ResetDailyGachaRespawnTime();
    DateTime GetNextDailyRewardResetTime() const;  // today's, also when it has passed
    int64_t GetDailyBagTokenAvailableTime() const; // 0: now; anything else: not yet
    bool CheckDailyBagTokenAvailability() const;
    void ClaimDailyBagToken(Callback<bool, const Value&> callback);
    void ResetDailyBagRespawnTime();

    void CheckResetAdvertCountToday();
    void TrackAdWatch();
    void TrackAdNoFillSeen();

    // ---- PlayerVip
    bool isVIPActive() const;
    bool HaveSubsOrVipActive() const;
    int vipLevel() const { return GetVipLevel(vipPoint); }
    static int GetVipLevel(int points);
    int vipRoomTier() const { return GetVipRoomTier(vipLevel()); }
    static int GetVipRoomTier(int level);
    int lastVipPoint() const; // as of the last celebration
    void SetLastVipPoint(int points);
    int lastUpTime() const;
    void SetLastUpTime(int seconds);
    int lastVipLevel() const { return GetVipLevel(lastVipPoint()); }
    VipProgress currentVipLevelData() const;
    Ptr<VIPLevelsData> currentVipLevel() const; // none before the first
    int64_t upTime() const;
    float healthRatio() const { return GetHealthBoostRatio(isVIPActive(), vipLevel()); }
    float GetHealthBoostRatio(bool vipActive, int level) const;
    int vipPointBoost() const { return GetVipPointBoost(isVIPActive(), vipLevel()); }
    int GetVipPointBoost(bool vipActive, int level) const;
    bool HasFunction(VIPFunctionType function) const;
    bool HasFunction(int level) const;
    bool isPlaySfxVipDoor() const;
    void SetPlaySfxVipDoor(bool play);

    void UpdateSBGData(const Value& data);

private:
    friend class PlayerSection;

    std::string m_selectedWrestler;
    Value m_feudMarks = ValueMap(); // as saved, for as long as no feud manager knows better
    GenderType m_selectedGender = GenderType::Male;
    int64_t m_rankXP = 0;
    Ptr<XPLevelData> m_rankLevel;
};
