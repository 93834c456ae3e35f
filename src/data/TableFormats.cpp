/*
 * Decides from a blueprint path whether its file counts as CSV, new JSON, protobuf or FlatBuffers.
 * Four constant lists hold the names, and one question per list asks whether a name from it occurs
 * in the path. The lists are constinit, so they are ready before any static object that is built
 * at run time. When a name moves to another list, the format that its table declares has to change
 * with it, because TableEntry::Name throws when the two disagree.
 */
#include "data/GameConstants.h"

#include <algorithm>

// Which file of the blueprint zip is in which format. The server decides that, so the lists also name tables that no feature
// reads. An entry without an extension stands for its file whatever that ends in.

// They go by the names that they had as JSON; their files end in ".csv".
constinit const GameConstants::FileNames GameConstants::NEW_CSV_FILES_PATH = {"db_GrabBags.json", "db_Currency.json",
    "db_MapNodeTemplates.json", "db_InvasionCityLayout.json", "db_InvasionCityNodeLayout.json", "db_InvasionDetail.json",
    "db_InvasionMapLayout.json", "db_InvasionLeague.json", "db_InvasionReward.json", "db_InvasionSeason.json",
    "db_InvasionSeasonReward.json", "db_InvasionZone.json", "db_InvasionRule.json", "db_InvasionTalentExtraPoint.json",
    "db_MonthlyCalendarAlternative.json", "db_MonthlyCalendar.json", "db_MonthlyCalendarBonus.json", "db_SubsGroup.json",
    "db_SubsPrivileges.json", "db_SubsScheduledRewards.json", "db_SBGBoosts.json", "db_SBGEvents.json", "db_SBGPointRules.json",
    "db_SBGWeightTables.json", "db_NewbieTorvoQuest.json", "db_ModularFTUE.json", "db_ModularFTUEBattle.json", "db_VersusConfig.json",
    "db_VersusShopBagList.json", "db_VersusTourney.json", "db_VersusLeagueConfiguration.json", "db_BeltSlots.json", "db_BeltRarities.json",
    "db_BeltBonuses.json", "db_BuffRuneEffects.json", "db_NonBuffRuneEffects.json", "db_BuffRuneRarities.json", "db_RuneSets.json",
    "db_RuneLevels.json", "db_BuffRuneLevelUpDesc.json"};

// db_RBELeaderboards, db_RBEMilestones and db_EventCarousel stand here with .json and in
// PROTOBUF_FILE with .data; only the extension in the path tells the two files apart.
// db_FactionGroupQuestMilestones has none, so it matches with any ending.
constinit const GameConstants::FileNames GameConstants::NEW_JSON_FILES_PATH = {"db_Profanity.json", "db_GachaEvents.json",
    "db_EventCarousel.json", "db_RBELeaderboards.json", "db_RBEMilestones.json", "db_RBEEvents.json", "db_DailyMissions.json",
    "db_Flags.json", "db_FlagSlots.json", "db_FactionMissions.json", "db_BonusObjectivePools.json", "db_FactionTiers.json",
    "db_Lockbox.json", "db_LockboxRuleSets.json", "db_MerchItems.json", "db_MerchRestock.json", "db_FactionInventorySource.json",
    "db_VIPPromotion.json", "db_PTBWeightTables.json", "db_SBGSegments.json", "db_EntourageSlot.json", "db_EntourageSlotSet.json",
    "db_RBESegments.json", "db_RBESegments_r34.json", "db_BeltGenerator.json", "db_BuffRuneGenerator.json", "db_FightCardSlot.json",
    "db_Tutorials.json", "db_StoreData.json", "db_FactionWarTrophies.json", "db_RBEPointMethodGroupEvent.json",
    "db_RBEPointMethodGroupBonus.json", "db_MapBGThemes.json", "db_PlayerRankRewards.json", "db_TagIntro.json", "db_Consumables.json",
    "db_VictoryAnim.json", "db_EvoParams.json", "db_BeltTemplates.json", "db_RunesTemplates.json", "db_PlayerLeague.json",
    "db_LaurelRewardEvent.json", "db_LeagueObjective.json", "db_LeagueDailyMissions.json", "db_Boost_Parvel.json",
    "db_WrapperRBECarousel.json", "db_FactionGroupQuests.json", "db_FactionSoloQuests.json", "db_AdvancedShops.json",
    "db_AdvancedShopItemPools.json", "db_AdvancedShopPoolItems.json", "db_FactionGroupQuestMilestones", "db_BossModGems.json"};

// Every name here carries .data, so a path must hold that extension to match.
constinit const GameConstants::FileNames GameConstants::PROTOBUF_FILE = {"db_GachaPoolsV2.data", "db_GachaWeights.data",
    "db_FactionWarsLeaderboards.data", "db_RBEPointMethods.data", "db_RBEMilestones.data", "db_RBELeaderboards.data", "db_SSPreview.data",
    "db_FightCards.data", "db_EventCarousel.data", "db_MiscParams.data", "db_OfferDisplay.data"};

// The extension also closes a name: db_Quest.bin does not match db_Quest_1.bin, so each numbered
// file needs an entry of its own. The entries without an extension are open at the end, so
// db_MomentPosterBoost would also match a longer name that begins with it.
constinit const GameConstants::FileNames GameConstants::FLATBUFFER_FILE = {"db_Wrestler.bin", "db_QuestLoadouts.bin",
    "db_QuestLoadouts_1.bin", "db_QuestLoadouts_2.bin", "db_Quest.bin", "db_Quest_1.bin", "db_Quest_2.bin", "db_Ability.bin",
    "db_GemModSpawn.bin", "db_GemModSpawn_1.bin", "db_GemModSpawn_2.bin", "db_AlternateGemWeight.bin", "db_AlternateGemWeight_1.bin",
    "db_AlternateGemWeight_2.bin", "db_SSGroup.bin", "db_Trainer.bin", "db_SurvivalMatch.bin", "db_SurvivalMatch_1.bin",
    "db_SurvivalMatch_2.bin", "db_MapNodeTemplates.bin", "db_ConsumableAbility.bin", "db_Poster.bin", "db_Chapters.bin", "db_Skins.bin",
    "db_SkinVisual.bin", "db_TrainerBuffDesc.bin", "db_AbilityTriggerBuffTable.bin", "db_AbilityAnimTrigger.bin", "db_WrestlerLinks.bin",
    "db_EraAndStableGroup.bin", "db_SkinBoosts.bin", "db_AbilityTriggerScript.bin", "db_ConsumableTriggerScript.bin",
    "db_WrestlerMapLTS.bin", "db_SSGroupMapLTS.bin", "db_WrestlerMapSTL.bin", "db_SSGroupMapSTL.bin", "db_GlobalMentorDeeplink.bin",
    "db_Localization.bin", "db_BattleScore.bin", "db_EnforcerSlot.bin", "db_StatScaling.bin", "db_PushMessages.bin",
    "db_OffersTriggerPoints.bin", "db_ISO4217.bin", "db_BossBreaker.bin", "db_BossAbility.bin", "db_BossAbilityTriggerScript.bin",
    "db_BossEvent.bin", "db_PlayerBoost.bin", "db_Boss.bin", "db_BossBreakerTriggerScript.bin", "db_ScoutMissionDeck.bin",
    "db_ScoutMission.bin", "db_ScoutBoost.bin", "db_FactionQoLBenefit.bin", "db_FactionQoLMilestone", "db_PersonalQoLMilestone.bin",
    "db_BossLeaderboard.bin", "db_FactionBossBoost.bin", "db_BossModGemAbility.bin", "db_BossModGemAbilityTriggerScript.bin",
    "db_RCSegment.bin", "db_WrestlerTier.bin", "db_MomentPosterTier.bin", "db_MomentPoster.bin", "db_MomentPosterLevel",
    "db_MomentPosterRarity", "db_MomentPosterBoost", "db_BattleModeConfig.bin"};

// The match is a case-sensitive search anywhere in the path, so "Blueprints/db_Boss.bin" is found
// by "db_Boss.bin", while "Blueprints/db_BossEvent.bin" is not. An empty entry would match every
// path and must not be added to a list.
static bool ContainsAny(std::string_view path, GameConstants::FileNames names)
{
    return std::ranges::any_of(names, [path](std::string_view name) { return path.find(name) != path.npos; });
}

// Expects the .json name: "Blueprints/db_Currency.json" gives true and
// "Blueprints/db_Currency.csv" gives false, so a caller has to ask before it changes the
// extension.
bool GameConstants::IsCsvInitFiles(std::string_view path) { return ContainsAny(path, NEW_CSV_FILES_PATH); }
bool GameConstants::IsNewJsonInitFiles(std::string_view path) { return ContainsAny(path, NEW_JSON_FILES_PATH); }
bool GameConstants::IsProtobufFiles(std::string_view path) { return ContainsAny(path, PROTOBUF_FILE); }
// A path for which all four answers are false is in none of the lists, as is the case for
// db_Tips.json.
bool GameConstants::IsFlatbufferFiles(std::string_view path) { return ContainsAny(path, FLATBUFFER_FILE); }
