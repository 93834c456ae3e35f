/*
 * Holds the live settings as public fields, with a thin layer of methods that combine them into
 * prices, dates and yes-or-no answers. Callers ask Instance for the current object, then read a
 * field or call a method. Numbers can be 0 and lists empty until the tables arrive, so code that
 * divides by a setting or indexes a list has to allow for that. A few fields are static and shared
 * by all settings objects; the others belong to one object, and a change to them stays with that
 * object.
 */
#pragma once
#include "app/profile/FeatureGating.h"
#include "battle/rules/ParamValue.h"
#include "engine/core/DateTime.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Numbers.h"
#include "engine/core/Ptr.h"

// The declaration is enough here, as the header uses the class only by reference and through Ptr.
// MiscParams.cpp includes the full type.
class ChapterData;

ENUM(BILLING_PERIOD, Weekly, Monthly, Every3Months, Every6Months, Yearly, None)

// A group of subscriptions, and where it stands among the others on the home screen.
struct HomeScreenVipSettings {
    std::string name;
    int priority = 0;
};

// The settings by which the makers tune the live game: costs, limits, timers, switches, texts. They come with the tables;
// before the first load all are 0, false or empty.
//
//     if (level < MiscParams::Instance().MinLvlForBelt) ...
class MiscParams {
public:
    // While the tables load, the game gets a copy of the old settings: don't keep the reference over a wait.
    static MiscParams& Instance();

    // 86400 is 24 * 60 * 60, a day when counted in seconds. HealthyFactionPopupCooldownTimer
    // doesn't start from this constant but from 0.
    static constexpr int DEFAULT_HEALTHY_FACTION_POPUP_COOLDOWN_TIMER = 86400;
    // Static, so it belongs to no single settings object: a write shows at once, whichever object
    // Instance hands out.
    static inline bool SslPinningEnable = false;

    // Without 0x and #: two hexadecimal digits each for red, green, blue and alpha. White when it cannot be read.
    static Color HexToColor(std::string_view text);
    // A date, or the next weekday at a time: "Monday,10:30". Next Sunday when it cannot be read.
    static DateTime ParseTicketDate(std::string_view text);
    // "4_Silver"; rarity 2 and tier 0 when it has another form.
    static void ParseRarityTier(std::string_view text, int& rarity, int& tier);

    // Changes the map of this object only, so another settings object doesn't see the icon.
    void AddFeatureIconDict(FeatureGating feature, const std::string& icon) { featureIconDict.Set(feature, icon); }
    // Writes a static field: the level holds for all settings objects, although the call is made
    // on one.
    void SetAILevelToUsePriorityScore(int level) { AILevelToUsePriorityScore = level; }
    // Sets the switch alone and leaves BattleEnvName as it is.
    void SetIsBattleEnvEnable(bool enable) { IsBattleEnvEnable = enable; }
    // Besides its switch, it overwrites EraIsSSManageEnable and BattleEnvName with fixed texts,
    // whether enable is true or false.
    void SetIsSSManageEnable(bool enable);

    // An empty BossResurrectCost is replaced by a built-in list of four prices, and a negative
    // index takes the first price, so there is a price for any index.
    int GetBossBattleResurrectCost(int index) const; // the last one from there on
    // The number of prices in the table: {100, 200} gives 2. An empty list gives 0, and the
    // built-in prices of GetBossBattleResurrectCost aren't counted.
    int GetBossResurrectMaxTimeLimit() const { return BossResurrectCost.Count(); }
    // The ratio is a factor and not a percentage: a heal amount of 500 with ratio 0.5 gives 250.
    int GetHealthPackageValueByRatio(float ratio) const { return ToInt(float(HealthPackHealAmount) * ratio); }
    // The base cost of the rarity plus its increase for each resurrection already used. A rarity
    // below 1 or beyond ResurrectCostIncrease gives INT_MAX, so compare the result with the
    // player's funds before adding anything to it.
    int GetResurrectionCost(int rarity, int resurrectionsUsed) const;
    // Rarity counts from 1. One beyond the table gives INT_MAX, which overflows if anything is
    // added to it.
    int GetRecoveryFromInjuryCost(int rarity) const;
    // INT_MAX stands for a rarity beyond InjuryMinute; turning that into seconds in an int would
    // overflow.
    int GetInjuryMinute(int rarity) const;
    int SpecialQuestPreviewDays() const { return SpecialQuestPreviewHours * 24; }
    DateTime FightCardTicketRestoreDate() const; // the next one; a week after the last when that has passed
    // The chapter's quest line picks one of the three DifficultyAvailability lists. The difficulty
    // counts from 0 and must lie within that list; a quest line without a list is closed.
    bool IsDifficultyOpen(int difficulty, const ChapterData& chapter) const;
    // False for a null chapter and for a difficulty from DifficultyTypeCount up. Before the first
    // load that count is 0, so no difficulty from 0 up can unlock.
    bool CanLeagueUnlock(int difficulty, const Ptr<ChapterData>& chapter) const;
    // Looks the id up among the chapters and leaves the decision to the overload above.
    bool CanLeagueUnlock(int difficulty, const std::string& leagueId) const;

    // ---- Battle rules, AI and damage
    static inline int AILevelToUsePriorityScore = 0;
    int PVPAILevel = 0;
    int FactionFeudAILevel = 0;
    int InvasionAILevel = 0;
    int FiveMatchAIPriority = 0;
    // Static like AILevelToUsePriorityScore, as is the next field: a copy of the settings doesn't
    // preserve an earlier value of either.
    static inline int IndirectSubmissionPriority = 0;
    static inline int AdjacentSubmissionPriority = 0;
    // Starts at 0 and not at 1, so a product with it is 0 until the tables have been read.
    float HealthBarMult = 0;
    // The three thresholds and the three multipliers after them stand in the same order: low,
    // medium, high.
    float LowHealthDamageMultiplierThreshold = 0;
    float MedHealthDamageMultiplierThreshold = 0;
    float HighHealthDamageMultiplierThreshold = 0;
    float DamageMultiplierLowHealth = 0;
    float DamageMultiplierMedHealth = 0;
    float DamageMultiplierHighHealth = 0;
    // A whole number, unlike the damage multipliers above, so a factor such as 1.5 can't be kept
    // here.
    int PinBarMovementMultiplierNoHealth = 0;
    bool DisableFreezePinMeter = false;
    int AutoAbilityChargeUpAmount = 0;
    bool AutoAbilityChargeUpFinisherOnly = false;
    GemModifier GenericSubmissionDefaultReplacementGemModifier = GemModifier(0);
    ParamValue GenericSubmissionDefaultReplacementGemModifierParam1;
    ParamValue GenericSubmissionDefaultReplacementGemModifierParam2;
    int TagCooldown = 0;
    int DodgedAbilityCost = 0;
    int ModularFTUEDamageCap = 0;
    int TalentStatsAbilityAddition = 0;
    float TalentStatsAbilityMultiplier = 0;
    float TalentBadgesModifier = 0;
    int PlayerSideTrainerTalentMax = 0;
    int PVPStarCountThresholdForTurnCount = 0;
    int ConsumableUsageLimitPerType = 0;
    int OneLootDropReq = 0;
    int TwoLootDropReq = 0;
    int ThreeLootDropReq = 0;
    int HealthCountdownPercentage = 0;
    int HealthCountdownMaxLootGems = 0;
    int HealthCountdownMaxLootGemsVip = 0;
    int OneStarHPReq = 0;
    int TwoStarHPReq = 0;
    int ThreeStarHPReq = 0;

    // ---- Battle preparation, battle flow, boss battles and battle records
    float BattlePrepHealthWarning = 0;
    float BattlePrepTalentWarning = 0;
    int AutoPlayDelay = 0;
    int AutoPlayCooldown = 0;
    int SpeedUpCooldown = 0;
    float SpeedUpUnlockValue = 0;
    float TimeToShowBattleIdlePoupup = 0;
    int WgtMaxBattleTime = 0;
    bool EnableWgtMaxBattleTimer = false;
    bool VerifyBattleData = false;
    bool EnableSaveReplay = false;
    bool EnableSaveBattleLog = false;
    // An exception among the settings: it is 10 before the first load, where its neighbours are 0.
    int TimeToSavePlayerLog = 10;
    int MaxLineOfPlayerLog = 0;
    bool IsBattleEnvEnable = false;
    // Can change without a new table, since SetIsSSManageEnable writes it too.
    std::string BattleEnvName;
    bool IsSSManageEnable = false;
    // A text despite its name. The switch is IsSSManageEnable, and SetIsSSManageEnable sets both.
    std::string EraIsSSManageEnable;
    int BossResurrectTimeLimit = 0;
    // Indexed from 0. Its length is also the answer of GetBossResurrectMaxTimeLimit, so one more
    // price here also raises that limit by one.
    List<int> BossResurrectCost;
    int BossPlayerTurnTimer = 0;
    int ExpiredBossTurnTimer = 0;
    int MinBossTurnTimer = 0;
    std::string ResetBossDiffDefeatedWarningOdl;

    // ---- Start-up, connection, device prompts and account links
    bool ForceDisableDebug = false;
    int InternetConnectionWaitSec = 0;
    std::string OTAAssetbaseURL;
    int ForceRefreshApplicationTime = 0;
    // Whoever sets one of the two must set the other. A second is 10,000,000 steps, so a 32-bit
    // int would overflow after about 214 seconds.
    int64_t ForceRefreshApplicationTick = 0; // the same in steps of 100 ns
    int PingDuration = 0;
    bool IsSendAnalyticServerErrorVersusMode = false;
    bool PromptAndroidEnable = false;
    bool PromptIOSEnable = false;
    int PromptDataSizeThreshold = 0;
    bool PromptCellularEnable = false;
    bool PromptWifiEnable = false;
    bool PromptNerverShowAgainEnable = false;
    bool PromptShowR43 = false;
    int SCSDelayRequestSecond = 0;
    std::string SCSReactivationKey;
    int RemoveTutorialDone = 0;
    float GPGSSignInTimeOut = 0;
    std::string IOSAccountDeletionURL;
    // One text for all the ids, unlike the settings that are kept as a List.
    std::string ListUserIdToForceClearCache;
    bool AllowFacebookConnect = false;
    bool AllowAppleConnect = false;
    std::string FbConnectRewardCurrencyId;
    // Kept as text, like the other connect amounts, so it has to be parsed before any arithmetic.
    std::string FbConnectRewardCurrencyAmount;
    std::string AppleConnectRewardId;
    std::string AppleConnectRewardAmount;
    std::string NvConnectRewardCurrencyId;
    std::string NvConnectRewardCurrencyAmount;
    bool ActiveNorvaneID = false;

    // ---- Superstars, moves and trainers
    int WrestlerRarityMax = 0;
    int AbilityRevealRarityMax = 0;
    // Three stars and tier 1 give 3 * 2 + 1 = 7. With tiers 0 to 2, the 30 places are enough for
    // ten stars, whose last index is 3 * 9 + 2 = 29.
    int AbilityLevelCapByTier[30] = {}; // at 3 * (stars - 1) + tier
    int XPRatio = 0;
    int TPTransferPercentage = 0;
    int MaxLevelUpCap = 0;
    List<std::string> LT_Boost_ID_List_In_Roster;
    List<int> ShardAmountToRecruitSS;
    int SSTPToShardExchangeRate = 0;
    List<int> StarFillCurrencyRequirements;
    std::string EntourageSlotSetIDForMale;
    std::string EntourageSlotSetIDForFemale;
    bool EnableLockedMentorByLeagueLvl = false;
    int TrainerBuildShareBlockMin = 0;
    std::string NoTP_SellItem_ID;
    std::string NoToken_SellItem_ID;
    std::string FocusedSubClassCurrencyID;
    std::string ChaoticSubClassCurrencyID;
    std::string AggressiveSubClassCurrencyID;
    std::string DefensiveSubClassCurrencyID;

    // ---- Inventories and loadouts
    int StartingWrestlerInventorySpace = 0;
    int MaxWrestlerInventorySpace = 0;
    int InventorySpacePurchaseCost = 0;
    int InventorySpacePerPurchase = 0;
    int WrestlerInventoryCostIncrement = 0;
    int StartingPosterInventorySpace = 0;
    int MaxPosterInventorySpace = 0;
    int PosterInventorySpacePerPurchase = 0;
    int PosterInventoryCostIncrement = 0;
    int StartingLoadoutCount = 0;

    // ---- Stamina, currencies and time skips
    int SecondsPerStaminaPVE = 0;
    int StaminaRefillCostPVE = 0;
    int StartingStaminaPointPVE = 0;
    int SecondsPerStaminaPVP = 0;
    int StaminaRefillCostPVP = 0;
    int MaxPVPStamina = 0;
    int PVPStaminaCostPerMatch = 0;
    int PVPCostToFindNewMatch = 0;
    int StartingAmountHardCurrency = 0;
    int StartingAmountSoftCurrency = 0;
    int RushTokenTimeSkipSecs = 0;
    int HardCurrencyTimeSkipSecs = 0;

    // ---- Health packs, injuries and resurrection
    int ReviveCost = 0;
    float InjuredStateRecoveryModifier = 0;
    int HealthPackReplenishRate = 0;
    int HealthPackBankMax = 0;
    int HealthPackBankMin = 0;
    int HealthPackBankCost = 0;
    int HealthPackBankPerPurchase = 0;
    float HealthPackBankRatio = 0;
    // The full amount, which GetHealthPackageValueByRatio scales.
    int HealthPackHealAmount = 0;
    int HealthPackRemoveInjuryCost = 0;
    bool HPRecoveryScalingWithHP = false;
    int LootBoxHealBonus[3] = {};
    // Rarity 2 reads index 1. When this list is shorter than ResurrectCostIncrease, the missing
    // rarities get INT_MAX as their base cost.
    List<int> ResurrectCost; // these four by rarity - 1
    // Its length decides which rarities GetResurrectionCost accepts: with five entries, rarity 6
    // gets INT_MAX whatever ResurrectCost holds.
    List<int> ResurrectCostIncrease;
    List<int> InjuryRecoveryCost;
    List<int> InjuryMinute;

    // ---- Selling
    float SellPercentageofXP = 0; // fractions: 25 in the table is 0.25 here
    float SellPercentageofTP = 0;
    float SellPercentageOfTP1Star = 0;
    float SellPercentageOfTP2Star = 0;
    float SellPercentageOfTP3Star = 0;
    float SellPercentageOfTP4Star = 0;
    float SellPercentageOfTP5Star = 0;
    int TPSoftValue = 0;

    // ---- Belts and runes
    int MinSSStarCanEquipBelt = 0;
    std::string BeltInventoryExtendPrice;
    int BeltInventoryExtendAmount = 0;
    std::string RuneInventoryExtendPrice;
    int RuneInventoryExtendAmount = 0;
    int ForceUpdateBeltRuneDataPeriod = 0;
    int WaitBeforeForceUpdateBeltRuneDataAdditionMinutes = 0;
    int BaseBeltInventoryLimit = 0;
    int BaseRuneInventoryLimit = 0;
    std::string BuffRuneDefaultODL;
    std::string BeltDefaultODL;
    int MinLvlForBelt = 0;
    std::string RuneUpgradeSubs;
    std::string SkillRuneSubs;
    bool IsHideSkillRune = false;
    Map<std::string, List<int>> SkillRuneCurrencyOpts;
    int SkillRuneRegenPeriodUnit = 0;
    int SRCRegenRetry = 0;
    int MaxShowRarityRune = 0;
    int MaxShowTierRune = 0;

    // ---- Gacha and grab bags
    int DailyGachaRespawnMin = 0;
    std::string DailyGachaCurrencyName;
    int DailyBagRespawnMin = 0;
    std::string DailyBagCurrencyName;
    int GachaMaxStars = 0;
    bool GachaOddsTurnOn = false;
    bool GrabBagOddsTurnOn = false;
    bool GachaGuaranteedRewardOnTop = false;
    std::string GachaEventPremiumTutorialID;
    int GetTokenBagsInterval = 0;

    // ---- Upsell bags
    std::string GrabBagID_TP_Upsell[9]; // these three by colour: black, red, blue, green, yellow, purple
    std::string GrabBagID_Token_Upsell[9];
    std::string GrabBagID_TP_Upsell_R35[9];
    std::string GrabBagID_TP_Upsell_Default;
    std::string GrabBagID_Token_Upsell_Default;
    std::string GrabBagUpSell_Consumable;
    List<int> GrabBagUpSell_TP_MoveLevel_Range_R35;
    bool GrabBagUpSell_TP_Switch_Multiple_Offer = false;

    // ---- Offers, store and VIP
    int OfferPriorityDropCountWhenSeen = 0;
    int LeanPlumOfferUA_UpdateInterval = 0;
    std::string VideoAdsSectionID;
    int OfferTimerThresholdShow = 0;
    List<std::string> CashOffers;
    List<std::string> CoinOffers;
    int MaxSecondToShowTimer = 0;
    int UpsellOfferLimitedAmount = 0;
    int MaxOffersInHome = 0;
    float LTVNonSubs = 0;
    float LTVSubsOnePack = 0;
    std::string ValidSKU;
    bool EnableIOSRestorePurchase = false;
    int TimeoutCheckMissPurchase = 0;
    // Unsigned: subtracting a larger number from it wraps round to a huge value instead of going
    // below 0.
    uint32_t AutoClearRegenDuration = 0;

    // ---- Subscriptions
    int SubscriptionBackupDuration = 0;
    int NumberOfNextScheduledRewards = 0;
    std::string DefaultSubsGroupID;
    std::string GoogleSubsFAQURL;
    List<BILLING_PERIOD> SubsBronzeDurationBeHidden;
    List<HomeScreenVipSettings> homeScreenVipSettings;
    std::string LaurelRewardEventSubsID;

    // ---- Advertising and the tracking-permission prompt
    bool SidebarLinksAdsPreferred = false;
    int AdsRequestResetHour = 0;
    int AdsRequestResetDaily = 0;
    int AdsLimitDailyReset = 0;
    int IDFAMacroCooldown = 0;
    int IDFAMicroCooldown = 0;
    int IDFAMacroCap = 0;
    int IDFACreativeCap = 0;
    bool IDFARemoteEnable = false;
    List<int> IDFALocationCap;

    // ---- Social box gacha
    int SBGHighPrizeFromTier = 0;
    int SBGChasePrizeFromTier = 0;
    int SBGContentUpdateInterval = 0;
    int SBGItemOutAnimInterval = 0;
    int SBGItemOutAnimNum = 0;
    // An int and not a bool like ShowSBGOdds, as are the other two Enable fields of this group. In
    // a plain condition any value but 0 counts as on.
    int SBGItemOutAnimEnable = 0;
    int SBGClaimedFromTierAnim = 0;
    int SBGClaimedAnimIntervalSeconds = 0;
    int SBGClaimedAnimNum = 0;
    int SBGClaimedAnimEnable = 0;
    int SBGUnlockedFromTierAnim = 0;
    int SBGUnlockedAnimIntervalSeconds = 0;
    int SBGUnlockedAnimNum = 0;
    int SBGUnlockedAnimEnable = 0;
    bool ShowSBGOdds = false;
    int SBGActivityTrackerUpdateInterval = 0;
    int SBGVaultEndingSoonSec = 0;
    // Each of the three tiers has a pair of settings: a MsgNum here and a MsgInterval below.
    int SBGActivityTrackerLimitTier1MsgNum = 0;
    int SBGActivityTrackerLimitTier2MsgNum = 0;
    int SBGActivityTrackerLimitTier3MsgNum = 0;
    int SBGActivityTrackerLimitTier1MsgInterval = 0;
    int SBGActivityTrackerLimitTier2MsgInterval = 0;
    int SBGActivityTrackerLimitTier3MsgInterval = 0;

    // ---- Faction membership, home and quests
    int HealRequestSlotCount = 0;
    int AllianceCreateCost = 0;
    int FactionJoinRequestBlockMin = 0;
    int DurationAsOnline = 0;
    int CycleUpdateFactionState = 0;
    int HealthyFactionPopupCooldownTimer = 0;
    std::string HealthyFactionPopup_NoFactionBanner;
    std::string FactionRecruitmentHubBanner;
    std::string FactionSoloQuestRewardId;
    // Text, like the connect amounts above, and not a number.
    std::string FactionSoloQuestRewardAmount;
    List<int> FactionGroupQuestTierRangers;
    bool TriggerFactionCurrencyConversion = false;
    bool EnableWebPortalFactionProfiles = false;
    bool EnableWebPortalPlayerProfiles = false;
    bool NewExpeditionRewardCurrency = false;
    std::string WebPortalFactionProfilePath;
    std::string WebPortalFactionScoutMissionURL;

    // ---- Faction feud
    std::string FactionFeudBanner;
    int FactionFeudLeaveSearchingIntervalSeconds = 0;
    int FactionFeudWaitingTimeToLeaveSearching = 0;

    // ---- Invasion
    Color InvasionCanAttackColor{0, 0, 0, 0};
    Color InvasionCannotAttackColor{0, 0, 0, 0};
    int64_t InvasionBattleDisputeCityDuration = 0;
    int64_t InvasionBattleTemporarySetDefenseCityDuration = 0;
    int64_t InvasionBattleMinimumDisputeCityDuration = 0;
    // Unsigned like RewardCalculateDuration below, so take care when subtracting elapsed time from
    // it.
    uint32_t SearchTeamCooldown = 0;
    int MinMemberOfInvasionTeam = 0;
    int MaxMemberOfInvasionTeam = 0;
    uint32_t RewardCalculateDuration = 0;
    int64_t InvasionTakenOverTimeout = 0;
    List<int> InvasionMemberAmountOfUnlockTeam; // how many members a faction needs for each of its teams
    std::string InvasionMapODL;
    std::string InvasionPubnubPrefix;
    int InvasionEnergyCostPerBattle = 0;

    // ---- Faction-boss lobby
    int MaxFBLobbyPerFaction = 0;
    int FBMemberReadyRequirement = 0;
    int FBTimeToKickMember = 0;
    int FBLimitQuitNumber = 0;
    int FBLeaderInviteTimeInSeconds = 0;
    int FBTimeToJoinLobbyAfterKick = 0;
    int FBStartBattleWarningCountdown = 0;
    int FBInvitationToastTime = 0;
    int FBReconnectGracePeriod = 0;
    int FBQuitterBlockTime = 0;
    int LockGlobalBossLevel = 0;
    int FBPropLimit = 0;
    int FBAFKThreshold = 0;
    int FbNewRoomToastCooldown = 0;
    int FactionBossLeaderBoardIntervalSeconds = 0;

    // ---- Chat and publish/subscribe channels
    int PubnubGlobalChannelInitialPull = 0;
    int PubnubGlobalChannelSubsequentPull = 0;
    int PubnubFactionChannelInitialPull = 0;
    int PubnubFactionChannelSubsequentPull = 0;
    int PubnubFactionFeudChannelInitialPull = 0;
    int PubnubFactionFeudChannelSubsequentPull = 0;
    int ChatLimitNumber = 0;
    int ChatLimitLevelCondition = 0;
    // Fractions count: 0.5 is 30 minutes. Multiply by 3600 to compare it with seconds.
    float ChatLimitTime = 0; // hours
    int InvasionChatLimitNumber = 0;
    int InvasionChatLimitLevelCondition = 0;
    float InvasionChatLimitTime = 0; // hours
    int LimitTotalFactionChatEntries = 0;
    bool IsAvoidDuplicateChatMessage = false;
    bool ShouldSubsTorvoChannel = false;
    int ChatAllowInterval = 0;
    int MaxDaysChatMessageCanDisplay = 0;

    // ---- Campaign and quests
    int SpecialQuestPreviewHours = 0;
    int SpecialQuestExpiredHours = 0;
    int DailyPvEQuestPreviewHours = 0;
    int PVE_OnboardingCarousel_DeleteLevel = 0;
    std::string PVE_OnboardingCarousel_CarouselID;
    int MissionRushCost = 0;
    int DailyPvEQuestCount = 0;
    // The exclusive upper bound in CanLeagueUnlock: 3 admits difficulties 0, 1 and 2. The three
    // availability lists need at least as many entries, since IsDifficultyOpen reads them at the
    // difficulty.
    int DifficultyTypeCount = 0;
    int QuestResultStarCount = 0;
    int SpecialPVEUnlockPlayerLevel = 0;
    // For the Tutorial and Main quest lines. Any char but the number 0 means open, so the
    // character '0' would count as open too.
    List<char> DifficultyAvailabilityPVEMain; // whether each difficulty is open
    // For the Special, Event and Recurrent quest lines.
    List<char> DifficultyAvailabilityPVEMission;
    // For the Daily quest line alone.
    List<char> DifficultyAvailabilityPVEDaily;
    std::string PostMatchPVECompletionDialogueWrestlerID;
    std::string PostMatchPVECompletionDialogueLocID;
    int VIPToUnlockHellMode = 0;
    // Fully transparent until set, like the invasion colours.
    Color SurvivalPathColor{0, 0, 0, 0};

    // ---- Fight cards and PvP tickets
    float FightCardLowestTalentMod = 0;
    float FightCardModifierAdjustment = 0;
    // FightCardTicketRestoreDate adds seven days to its answer once the server time has reached
    // this date, but doesn't write the new date back here.
    DateTime TicketRestoreDate; // as the table has it; see FightCardTicketRestoreDate
    int FightCardTicketMin = 0;
    int FightCardTicketMax = 0;

    // ---- First-time flow
    std::string FTUEBrannocCorwellId;
    std::string FTUEDailyMissionId;
    int NewbieRBELevelRequire = 0;
    List<std::string> ShowingDailyMissionAfterFTUEBlueprintIds;

    // ---- Events, leagues, leaderboards, grand tournament and web portal
    int RBEShowTimeAfterEnd = 0;
    // May hold part of an hour: 1.5 is 90 minutes.
    float RulesBasedEventsEndHours = 0;
    int RBEUpcomingDuration = 0;
    std::string DefaultRBEDeeplink;
    int LeagueTransitionLevel = 0;
    int StipulationLeaderBoardIntervalSeconds = 0;
    int StipulationLeaderboardRankCap = 0;
    std::string PortalGrandTourRegisterUri;
    std::string PortalBuyTicketGrandTourUri;
    int LeagueRequirementLocalNotificationGrandTour = 0;
    int NotiTimeBeforeGrandTourqualificationRoundEnd = 0;
    std::string PortalGrandTournamentUri;
    std::string WebPortalDomain;
    std::string LeaderboardHistoryURL;

    // ---- Daily rewards and notifications
    int DailyRewardLoopDate = 0;
    std::string NotiOptInFirstTimeRewardType;
    int NotiOptInFirstTimeRewardQuantity = 0;
    int NotiResurfaceTime = 0;
    // 10:30 is 10 * 60 + 30 = 630, and the last minute of a day is 1439.
    List<int> NotiSchedule;         // minutes of the day
    // Read by position: {10, 30, 0} is 10:30:00. The list is empty before the first load, so check
    // its length before taking the three parts.
    List<int> DailyRewardResetTime; // hours, minutes, seconds
    int DailyStreakMaxDay = 0;
    int TimeToShowNewRewardNoti = 0;
    int TimeToShowDailyStreakNoti = 0;
    // Texts and not numbers, so each has to be parsed before it can multiply anything.
    List<std::string> DailyChanceMultipliers;
    List<std::string> FreeBagTPs;
    List<std::string> DailyStreakAnimNumber;

    // ---- Toasts, links and show limits
    float ActionableToastDuration = 0;
    float InformationalToastDuration = 0;
    float ProgressToastDuration = 0;
    float TermOfUseToastDuration = 0;
    float GlobalToastTimer = 0;
    std::string SocialBlogUrl;
    std::string TermOfUseToastUrl;
    std::string SurveyURL;
    int MaxTimesShowingLootBox = 0;
    int MaxTimesShowingHealthPackBoost = 0;
    int MaxTimesShowingSkipNormalModeOfLTTour = 0;
    bool EnableLightsOnHomeScreen = false;
    bool DisableMomentPosterToast = false;

    // ---- Feature icons
    Map<FeatureGating, std::string> featureIconDict;

    // ---- Quick-access bar
    List<std::string> QuickAccessBarConfig;
    // A setting of its own, not worked out from the length of QuickAccessBarConfig; the two can
    // differ.
    int QuickAccessBarLimit = 0;
};
