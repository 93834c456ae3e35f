#pragma once
#include "app/profile/FeatureGating.h"
#include "battle/rules/ParamValue.h"
#include "data/SmallTables.h"
#include "engine/core/DateTime.h"
#include "engine/core/Math.h"

class ChapterData;

ENUM(BILLING_PERIOD, Weekly, Monthly, Every3Months, Every6Months, Yearly, None)

// The settings by which the makers tune the live game: costs, limits, timers, switches, texts. They come with the tables;
// before the first load all are 0, false or empty.
//
//     if (level < MiscParams::Instance().MinLvlForBelt) ...
class MiscParams {
public:
    // Replaced as a whole by each load: don't keep the reference over a wait.
    static MiscParams& Instance();

    static constexpr int DEFAULT_HEALTHY_FACTION_POPUP_COOLDOWN_TIMER = 86400;
    static inline bool SslPinningEnable = false;

    // Without 0x and #: two hexadecimal digits each for red, green, blue and alpha. White when it cannot be read.
    static Color HexToColor(std::string_view text);
    // A date, or the next weekday at a time: "Monday,10:30". Next Sunday when it cannot be read.
    static DateTime ParseTicketDate(std::string_view text);
    // "4_Silver"; rarity 2 and tier 0 when it has another form.
    static void ParseRarityTier(std::string_view text, int& rarity, int& tier);

    void AddFeatureIconDict(FeatureGating feature, const std::string& icon) { featureIconDict.Set(feature, icon); }
    void SetAILevelToUsePriorityScore(int level) { AILevelToUsePriorityScore = level; }
    void SetIsBattleEnvEnable(bool enable) { IsBattleEnvEnable = enable; }
    void SetIsSSManageEnable(bool enable);

    int GetBossBattleResurrectCost(int index) const; // the last one from there on
    int GetBossResurrectMaxTimeLimit() const { return BossResurrectCost.Count(); }
    int GetHealthPackageValueByRatio(float ratio) const { return int(float(HealthPackHealAmount) * ratio); }
    int GetResurrectionCost(int rarity, int resurrectionsUsed) const;
    int GetRecoveryFromInjuryCost(int rarity) const;
    int GetInjuryMinute(int rarity) const;
    int SpecialQuestPreviewDays() const { return SpecialQuestPreviewHours * 24; }
    DateTime FightCardTicketRestoreDate() const; // the next one; a week after the last when that has passed
    bool IsDifficultyOpen(int difficulty, const ChapterData& chapter) const;
    bool CanLeagueUnlock(int difficulty, const Ptr<ChapterData>& chapter) const;
    bool CanLeagueUnlock(int difficulty, const std::string& leagueId) const;

    // In the order in which they are read
    static inline int AILevelToUsePriorityScore = 0;
    int WrestlerRarityMax = 0, AbilityRevealRarityMax = 0, StartingWrestlerInventorySpace = 0, MaxWrestlerInventorySpace = 0;
    int InventorySpacePurchaseCost = 0, InventorySpacePerPurchase = 0, WrestlerInventoryCostIncrement = 0, HealRequestSlotCount = 0;
    int StartingPosterInventorySpace = 0, MaxPosterInventorySpace = 0, PosterInventorySpacePerPurchase = 0;
    int PosterInventoryCostIncrement = 0, XPRatio = 0, StartingLoadoutCount = 0, ReviveCost = 0, SecondsPerStaminaPVE = 0;
    int StaminaRefillCostPVE = 0, StartingStaminaPointPVE = 0, SecondsPerStaminaPVP = 0, StaminaRefillCostPVP = 0, MaxPVPStamina = 0;
    int PVPStaminaCostPerMatch = 0;
    bool ForceDisableDebug = false;
    float HealthBarMult = 0;
    int SpecialQuestPreviewHours = 0, SpecialQuestExpiredHours = 0, DailyPvEQuestPreviewHours = 0, TalentStatsAbilityAddition = 0;
    float TalentStatsAbilityMultiplier = 0, TalentBadgesModifier = 0, InjuredStateRecoveryModifier = 0;
    int FiveMatchAIPriority = 0, PVPCostToFindNewMatch = 0, PVPStarCountThresholdForTurnCount = 0;
    int PVE_OnboardingCarousel_DeleteLevel = 0;
    std::string PVE_OnboardingCarousel_CarouselID;
    int MissionRushCost = 0, PVPAILevel = 0, DailyGachaRespawnMin = 0;
    std::string DailyGachaCurrencyName;
    int DailyBagRespawnMin = 0;
    std::string DailyBagCurrencyName;
    int InternetConnectionWaitSec = 0;
    std::string SurveyURL, LeaderboardHistoryURL;
    int StartingAmountHardCurrency = 0, StartingAmountSoftCurrency = 0;
    float LowHealthDamageMultiplierThreshold = 0, MedHealthDamageMultiplierThreshold = 0, HighHealthDamageMultiplierThreshold = 0;
    float DamageMultiplierLowHealth = 0, DamageMultiplierMedHealth = 0, DamageMultiplierHighHealth = 0;
    int PinBarMovementMultiplierNoHealth = 0, OneLootDropReq = 0, TwoLootDropReq = 0, ThreeLootDropReq = 0, DailyPvEQuestCount = 0;
    int DifficultyTypeCount = 0, QuestResultStarCount = 0;
    std::string OTAAssetbaseURL;
    float BattlePrepHealthWarning = 0, BattlePrepTalentWarning = 0;
    std::string NoTP_SellItem_ID, NoToken_SellItem_ID;
    int AutoAbilityChargeUpAmount = 0;
    bool AutoAbilityChargeUpFinisherOnly = false;
    int HealthCountdownPercentage = 0, HealthCountdownMaxLootGems = 0, HealthCountdownMaxLootGemsVip = 0, OneStarHPReq = 0;
    int TwoStarHPReq = 0, ThreeStarHPReq = 0;
    float FightCardLowestTalentMod = 0, FightCardModifierAdjustment = 0;
    int FightCardTicketMin = 0, FightCardTicketMax = 0;
    float SellPercentageofXP = 0, SellPercentageofTP = 0, SellPercentageOfTP1Star = 0, SellPercentageOfTP2Star = 0;
    float SellPercentageOfTP3Star = 0, SellPercentageOfTP4Star = 0, SellPercentageOfTP5Star = 0;
    int TPSoftValue = 0, HealthPackReplenishRate = 0, HealthPackBankMax = 0, HealthPackBankMin = 0, HealthPackBankCost = 0;
    int HealthPackBankPerPurchase = 0, AllianceCreateCost = 0;
    float HealthPackBankRatio = 0;
    int FactionJoinRequestBlockMin = 0, DurationAsOnline = 0, TrainerBuildShareBlockMin = 0, MaxLevelUpCap = 0;
    int RushTokenTimeSkipSecs = 0, HardCurrencyTimeSkipSecs = 0;
    List<int> ResurrectCost, ResurrectCostIncrease, InjuryRecoveryCost, InjuryMinute;
    int SpecialPVEUnlockPlayerLevel = 0, TPTransferPercentage = 0, AbilityLevelCapByTier[30] = {}, LootBoxHealBonus[3] = {};
    int FactionFeudAILevel = 0;
    List<char> DifficultyAvailabilityPVEMain, DifficultyAvailabilityPVEMission, DifficultyAvailabilityPVEDaily;
    int HealthPackHealAmount = 0, HealthPackRemoveInjuryCost = 0;
    bool HPRecoveryScalingWithHP = false;
    int ConsumableUsageLimitPerType = 0;
    bool SidebarLinksAdsPreferred = false;
    std::string GrabBagID_TP_Upsell[9], GrabBagID_Token_Upsell[9], GrabBagID_TP_Upsell_R35[9], GrabBagID_TP_Upsell_Default;
    std::string GrabBagID_Token_Upsell_Default, GrabBagUpSell_Consumable;
    GemModifier GenericSubmissionDefaultReplacementGemModifier = GemModifier(0);
    ParamValue GenericSubmissionDefaultReplacementGemModifierParam1, GenericSubmissionDefaultReplacementGemModifierParam2;
    bool AllowFacebookConnect = false, AllowAppleConnect = false;
    List<std::string> LT_Boost_ID_List_In_Roster;
    int PubnubGlobalChannelInitialPull = 0, PubnubGlobalChannelSubsequentPull = 0, PubnubFactionChannelInitialPull = 0;
    int PubnubFactionChannelSubsequentPull = 0, PubnubFactionFeudChannelInitialPull = 0, PubnubFactionFeudChannelSubsequentPull = 0;
    std::string PostMatchPVECompletionDialogueWrestlerID, PostMatchPVECompletionDialogueLocID;
    int OfferPriorityDropCountWhenSeen = 0, PlayerSideTrainerTalentMax = 0, LeanPlumOfferUA_UpdateInterval = 0;
    int DailyRewardLoopDate = 0, CycleUpdateFactionState = 0;
    uint32_t AutoClearRegenDuration = 0;
    int ForceRefreshApplicationTime = 0;
    int64_t ForceRefreshApplicationTick = 0; // the same in steps of 100 ns
    float ActionableToastDuration = 0, InformationalToastDuration = 0, ProgressToastDuration = 0, TermOfUseToastDuration = 0;
    int GachaMaxStars = 0, VIPToUnlockHellMode = 0;
    std::string SocialBlogUrl, TermOfUseToastUrl, FbConnectRewardCurrencyId, FbConnectRewardCurrencyAmount, AppleConnectRewardId;
    std::string AppleConnectRewardAmount, NvConnectRewardCurrencyId, NvConnectRewardCurrencyAmount;
    bool ActiveNorvaneID = false;
    Color SurvivalPathColor;
    int MaxTimesShowingLootBox = 0, MaxTimesShowingHealthPackBoost = 0, MaxTimesShowingSkipNormalModeOfLTTour = 0;
    bool GachaOddsTurnOn = false, GrabBagOddsTurnOn = false;
    Color InvasionCanAttackColor;
    int64_t InvasionBattleDisputeCityDuration = 0, InvasionBattleTemporarySetDefenseCityDuration = 0;
    int64_t InvasionBattleMinimumDisputeCityDuration = 0;
    Color InvasionCannotAttackColor;
    int InvasionAILevel = 0;
    uint32_t SearchTeamCooldown = 0;
    int MinMemberOfInvasionTeam = 0, MaxMemberOfInvasionTeam = 0;
    uint32_t RewardCalculateDuration = 0;
    int64_t InvasionTakenOverTimeout = 0;
    List<int> InvasionMemberAmountOfUnlockTeam;
    int PingDuration = 0;
    std::string InvasionMapODL, InvasionPubnubPrefix;
    List<int> ShardAmountToRecruitSS;
    int SSTPToShardExchangeRate = 0, ChatLimitNumber = 0, ChatLimitLevelCondition = 0;
    float ChatLimitTime = 0;
    std::string EntourageSlotSetIDForMale, EntourageSlotSetIDForFemale;
    int TagCooldown = 0;
    bool IsSendAnalyticServerErrorVersusMode = false;
    int SBGHighPrizeFromTier = 0, SBGChasePrizeFromTier = 0, SBGContentUpdateInterval = 0, SBGItemOutAnimInterval = 0;
    int SBGItemOutAnimNum = 0, SBGItemOutAnimEnable = 0, SBGClaimedFromTierAnim = 0, SBGClaimedAnimIntervalSeconds = 0;
    int SBGClaimedAnimNum = 0, SBGClaimedAnimEnable = 0, SBGUnlockedFromTierAnim = 0, SBGUnlockedAnimIntervalSeconds = 0;
    int SBGUnlockedAnimNum = 0, SBGUnlockedAnimEnable = 0;
    bool ShowSBGOdds = false;
    int SBGActivityTrackerUpdateInterval = 0, SBGVaultEndingSoonSec = 0, SBGActivityTrackerLimitTier1MsgNum = 0;
    int SBGActivityTrackerLimitTier2MsgNum = 0, SBGActivityTrackerLimitTier3MsgNum = 0, SBGActivityTrackerLimitTier1MsgInterval = 0;
    int SBGActivityTrackerLimitTier2MsgInterval = 0, SBGActivityTrackerLimitTier3MsgInterval = 0, SubscriptionBackupDuration = 0;
    int NumberOfNextScheduledRewards = 0;
    std::string DefaultSubsGroupID, GoogleSubsFAQURL;
    int TimeoutCheckMissPurchase = 0;
    List<BILLING_PERIOD> SubsBronzeDurationBeHidden;
    std::string GachaEventPremiumTutorialID, FTUEBrannocCorwellId, FTUEDailyMissionId;
    int NewbieRBELevelRequire = 0;
    List<std::string> ShowingDailyMissionAfterFTUEBlueprintIds;
    bool PromptAndroidEnable = false, PromptIOSEnable = false;
    int PromptDataSizeThreshold = 0;
    bool PromptCellularEnable = false, PromptWifiEnable = false, PromptNerverShowAgainEnable = false, PromptShowR43 = false;
    int RBEShowTimeAfterEnd = 0;
    float RulesBasedEventsEndHours = 0;
    int InvasionChatLimitNumber = 0, InvasionChatLimitLevelCondition = 0;
    float InvasionChatLimitTime = 0;
    bool VerifyBattleData = false, EnableSaveReplay = false, EnableSaveBattleLog = false;
    List<HomeScreenVipSettings> homeScreenVipSettings;
    int InvasionEnergyCostPerBattle = 0, LimitTotalFactionChatEntries = 0;
    bool IsAvoidDuplicateChatMessage = false;
    int GetTokenBagsInterval = 0;
    List<int> GrabBagUpSell_TP_MoveLevel_Range_R35;
    bool GrabBagUpSell_TP_Switch_Multiple_Offer = false;
    List<int> StarFillCurrencyRequirements;
    float LTVNonSubs = 0, LTVSubsOnePack = 0;
    bool EnableLightsOnHomeScreen = false;
    std::string VideoAdsSectionID;
    int OfferTimerThresholdShow = 0;
    List<std::string> CashOffers, CoinOffers;
    int SCSDelayRequestSecond = 0, MinSSStarCanEquipBelt = 0;
    std::string BeltInventoryExtendPrice;
    int BeltInventoryExtendAmount = 0;
    std::string RuneInventoryExtendPrice;
    int RuneInventoryExtendAmount = 0, ForceUpdateBeltRuneDataPeriod = 0, BaseBeltInventoryLimit = 0, BaseRuneInventoryLimit = 0;
    std::string BuffRuneDefaultODL, BeltDefaultODL;
    int MinLvlForBelt = 0;
    std::string RuneUpgradeSubs;
    int AdsRequestResetHour = 0, AdsRequestResetDaily = 0, AdsLimitDailyReset = 0;
    std::string SkillRuneSubs;
    bool IsHideSkillRune = false;
    Map<std::string, List<int>> SkillRuneCurrencyOpts;
    int SkillRuneRegenPeriodUnit = 0, DodgedAbilityCost = 0, SRCRegenRetry = 0;
    static inline int IndirectSubmissionPriority = 0;
    static inline int AdjacentSubmissionPriority = 0;
    Map<FeatureGating, std::string> featureIconDict;
    std::string FactionFeudBanner, LaurelRewardEventSubsID;
    int LeagueTransitionLevel = 0;
    std::string SCSReactivationKey;
    List<std::string> QuickAccessBarConfig;
    int QuickAccessBarLimit = 0, MaxSecondToShowTimer = 0;
    std::string ValidSKU;
    bool IsBattleEnvEnable = false;
    std::string BattleEnvName;
    bool IsSSManageEnable = false;
    std::string EraIsSSManageEnable;
    int RBEUpcomingDuration = 0;
    std::string DefaultRBEDeeplink;
    float GlobalToastTimer = 0;
    int HealthyFactionPopupCooldownTimer = 0;
    std::string HealthyFactionPopup_NoFactionBanner, FactionRecruitmentHubBanner;
    bool ShouldSubsTorvoChannel = false;
    int ChatAllowInterval = 0, UpsellOfferLimitedAmount = 0, RemoveTutorialDone = 0;
    std::string WebPortalDomain, FactionSoloQuestRewardId, FactionSoloQuestRewardAmount;
    List<int> FactionGroupQuestTierRangers;
    bool TriggerFactionCurrencyConversion = false, EnableWebPortalFactionProfiles = false, EnableWebPortalPlayerProfiles = false;
    bool NewExpeditionRewardCurrency = false;
    int MaxShowRarityRune = 0, MaxShowTierRune = 0, IDFAMacroCooldown = 0, IDFAMicroCooldown = 0, IDFAMacroCap = 0;
    int IDFACreativeCap = 0;
    bool IDFARemoteEnable = false;
    List<int> IDFALocationCap;
    bool EnableLockedMentorByLeagueLvl = false;
    int ModularFTUEDamageCap = 0;
    float TimeToShowBattleIdlePoupup = 0;
    std::string PortalGrandTourRegisterUri, PortalBuyTicketGrandTourUri;
    int LeagueRequirementLocalNotificationGrandTour = 0, NotiTimeBeforeGrandTourqualificationRoundEnd = 0;
    std::string PortalGrandTournamentUri, NotiOptInFirstTimeRewardType;
    int NotiOptInFirstTimeRewardQuantity = 0, NotiResurfaceTime = 0;
    List<int> NotiSchedule, DailyRewardResetTime;
    int DailyStreakMaxDay = 0, TimeToShowNewRewardNoti = 0, TimeToShowDailyStreakNoti = 0;
    List<std::string> DailyChanceMultipliers, FreeBagTPs, DailyStreakAnimNumber;
    int StipulationLeaderBoardIntervalSeconds = 0, StipulationLeaderboardRankCap = 0, MaxFBLobbyPerFaction = 0;
    int FBMemberReadyRequirement = 0, FBTimeToKickMember = 0, FBLimitQuitNumber = 0;
    std::string FocusedSubClassCurrencyID, ChaoticSubClassCurrencyID, AggressiveSubClassCurrencyID, DefensiveSubClassCurrencyID;
    int BossResurrectTimeLimit = 0;
    List<int> BossResurrectCost;
    int FBLeaderInviteTimeInSeconds = 0, FBTimeToJoinLobbyAfterKick = 0, FBStartBattleWarningCountdown = 0, FBInvitationToastTime = 0;
    int BossPlayerTurnTimer = 0, ExpiredBossTurnTimer = 0, FBReconnectGracePeriod = 0, FBQuitterBlockTime = 0, LockGlobalBossLevel = 0;
    int TimeToSavePlayerLog = 10, MaxLineOfPlayerLog = 0, FBPropLimit = 0, FBAFKThreshold = 0, MinBossTurnTimer = 0;
    int MaxOffersInHome = 0;
    bool GachaGuaranteedRewardOnTop = false;
    int FbNewRoomToastCooldown = 0;
    bool DisableFreezePinMeter = false, EnableIOSRestorePurchase = false;
    int WgtMaxBattleTime = 0;
    bool EnableWgtMaxBattleTimer = false;
    std::string ResetBossDiffDefeatedWarningOdl;
    int FactionBossLeaderBoardIntervalSeconds = 0, WaitBeforeForceUpdateBeltRuneDataAdditionMinutes = 0;
    int MaxDaysChatMessageCanDisplay = 0;
    std::string WebPortalFactionProfilePath, WebPortalFactionScoutMissionURL;
    int FactionFeudLeaveSearchingIntervalSeconds = 0, FactionFeudWaitingTimeToLeaveSearching = 0;
    float GPGSSignInTimeOut = 0;
    std::string IOSAccountDeletionURL;
    int AutoPlayDelay = 0, AutoPlayCooldown = 0, SpeedUpCooldown = 0;
    float SpeedUpUnlockValue = 0;
    std::string ListUserIdToForceClearCache;
    bool DisableMomentPosterToast = false;

private:
    friend class MiscParamsTable;
    struct Setting;
    struct Steps;
    static const Setting kSettings[];
    void Read(const Record& record);

    DateTime m_ticketRestoreDate;
};
