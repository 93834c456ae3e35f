#include "battle/session/BattleInfo.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "battle/preparation/LineUp.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/LinkBonusController.h"
#include "campaign/Book_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "factions/boss/FBLeaderboardManager_R55.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudTrophyData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/flags/FlagManager.h"
#include "pvp/LKOpponentData.h"
#include "pvp/PVPConfigData.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/VIPLevelsData.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

static constexpr size_t kLineUp = 5;
static constexpr char kFirstQuest[] = "FTUE_3Battle_1_1", kFirstFoe[] = "FTUE_3Battle_1_1_1"; // of a new player
static constexpr char kBossQuest[] = "Q_QXN_001";

Ptr<WrestlerItem> BattleInfo::MakeStandIn(PlayerType side)
{
    return New<WrestlerItem>(side == PlayerType::User ? "SS_1321B" : "SS_1411B", 0);
}

// The server expects each of them, in this order.
BattleInfo::BattleInfo()
    : m_record{{"isInvasion", false}, {"isPVP", false}, {"isFactionFeud", false}, {"isFightCard", false}, {"isFTUEComplete", false},
          {"moveTrayPos1", 0}, {"moveTrayPos2", 0}, {"moveTrayPos3", 0}, {"factionFeudConsumableLimit", 0},
          {"questLoadoutIDList", ValueList()}, {"isTicketedEventR46", false}, {"isScoringMatch", false}, {"scoringStar", nullptr},
          {"battleScoreIDs", nullptr}, {"isActiveScoringRule", false}, {"questR46ScoringTurn", 0}, {"questR46MaxScore", 0},
          {"questR46MaxCurrencyWin", 0}, {"isPersistencyQuestR46", false}, {"isSurvivalMatch", false}, {"hasAlterGemWeightMode", false},
          {"hasGemModSpawnMode", false}, {"isCanShowVip", false}, {"subsBonus", 0}, {"lootBoxBonus", 0}, {"randomSeed", 0},
          {"currentFactionFeudAvailable", false}, {"pvpOpponentAvailable", false}, {"currentActiveQuestId", nullptr},
          {"p1LinkBoostID", nullptr}, {"p2LinkBoostID", nullptr}, {"factionFeudTrophyBoost", nullptr}, {"difficulty", 0}, {"bestScore", 0},
          {"vipLevel", 0}, {"enforcerRewardBoostVal", 0.0f}, {"mentorBonusScoreForStipulation", 0.0f}, {"legalBoostsIDList", ValueList()},
          {"playerFlagBoostIDList", ValueList()}, {"pvpOpponentFlagBoostIDList", ValueList()}, {"playerFactionFeudFlagBoosts", ValueList()},
          {"opponentFactionFeudFlagBoosts", ValueList()}, {"selectedConsumableIDs", ValueList()}, {"listHPPercentage", nullptr},
          {"playerWrestlersList", ValueList()}, {"opponentWrestlersList", ValueList()}, {"trainerWrestlersList", ValueList()},
          {"currentFightCardBoostsDict", ValueMap()}, {"currentOpponentFactionFeudBoostsDict", ValueMap()},
          {"currentBeltRuneBuffDict", ValueMap()}, {"currentOpponentBeltRuneBuffDict", ValueMap()}, {"enforceScoreBoostDict", nullptr},
          {"playerID", nullptr}, {"isActivePlayer", false}, {"isBossMode", false}, {"isWebGT", false}, {"scoutBoostDict", ValueMap()},
          {"factionFeudBoostByBossLeaderboard", ValueList()}, {"blueprintChangeList", ""}}
{
}

void BattleInfo::Set(std::string_view key, Value value)
{
    if (!m_record.Contains(key)) throw MissingKey(std::string(key)); // a slip of the pen would leave the real one empty
    m_record.Set(key, std::move(value));
}

std::string BattleInfo::ToJson() const { return Json::Write(m_record); }

static ValueList ToValues(const auto& items)
{
    ValueList values;
    for (const auto& item : items) values.Add(item);
    return values;
}

static Ptr<WrestlerItem> At(const List<Ptr<WrestlerItem>>& lineUp, size_t slot)
{
    const Ptr<WrestlerItem> superstar = slot < lineUp.size() ? lineUp[slot] : nullptr;
    return superstar && superstar->Form ? superstar : nullptr;
}

void BattleInfo::PopulateBattleInfoData()
{
    GameStateData& state = PlayerInfoScript::State();
    Set("isInvasion", state.IsInvasion);
    Set("isPVP", state.IsPVP);
    Set("isFactionFeud", state.IsFactionFeud);
    Set("isFightCard", state.IsFightCard);
    Set("pvpOpponentAvailable", state.PVPOpponent && (state.IsPVP || state.IsInvasion));
    Set("isFTUEComplete", TutorialController::HasInstance() && TutorialController::IsFTUEComplete());
    SetQuest();
    SetCampaign();
    SetVip();
    SetBoosts();
    if (!At(state.PlayerWrestlers, 0)) state.PlayerWrestlers[0] = MakeStandIn(PlayerType::User);
    if (!At(state.OpponentWrestlers, 0)) state.OpponentWrestlers[0] = MakeStandIn(PlayerType::Opponent);
    SetPlayerTeam();
    SetOpponentTeam();
    SetFeud();
    SetPlayer();
    if (!TutorialController::IsFTUEComplete() && state.CurrentActiveQuest)
        PlayerInfoScript::Progress().LastActiveQuest = state.CurrentActiveQuest->ID;
}

// What the faction's scouts have found out.
static ValueMap ScoutBoosts()
{
    ValueMap values;
    if (const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance())
        for (const ScoutBoostInfo& one : scouts->GetScoutBoostInfo())
            if (!one.isMissing && one.scoutBoostItem->Form && one.scoutBoostItem->buffData)
                values.Set(one.scoutBoostItem->Form->ID, one.scoutBoostItem->buffData->Value);
    return values;
}

void BattleInfo::PopulateBattleBossInfoData()
{
    // The others in the room see who comes.
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = lobby ? lobby->GetStartedRoomData() : nullptr;
    const Ptr<FBRoomSlotData_R53> slot = room ? lobby->GetPlayerSlot(*room) : nullptr;
    const Ptr<WrestlerItem> superstar = At(PlayerInfoScript::State().PlayerWrestlers, 0);
    if (slot && superstar) slot->ssID = superstar->Form->ID;
    Set("isBossMode", true);
    Set("scoutBoostDict", ScoutBoosts());
    Set("isFTUEComplete", true);
    Set("currentActiveQuestId", kBossQuest);
    ValueList foes;
    if (const Ptr<QuestData> quest = QuestDataManager::GetDataWithDifficulty(kBossQuest, 0))
        for (const Ptr<QuestLoadoutData>& foe : quest->SetLoadouts())
            if (foe) foes.Add(foe->ID);
    Set("questLoadoutIDList", foes);
    SetBoosts();
    SetPlayerTeam();
    SetPlayer();
}

// ---- The battle

void BattleInfo::SetQuest()
{
    const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest;
    if (!quest) {
        if (NewbieModularFTUEController::IsModularFTUECompleted()) return;
        Set("currentActiveQuestId", kFirstQuest);
        return Set("questLoadoutIDList", ValueList{kFirstFoe});
    }
    Set("currentActiveQuestId", quest->ID);
    ValueList foes;
    for (const Ptr<QuestLoadoutData>& foe : quest->SetLoadouts())
        if (foe) foes.Add(foe->ID);
    Set("questLoadoutIDList", foes);
    const List<SpecialSubMatchType> rules = quest->ListSubMatchType();
    Set("isSurvivalMatch", rules.Contains(SpecialSubMatchType::Survival));
    Set("hasAlterGemWeightMode", rules.Contains(SpecialSubMatchType::AlternateGemRate));
    Set("hasGemModSpawnMode", rules.Contains(SpecialSubMatchType::GemModSpawn));
}

// What the server's own books add to a quest: scores, enforcers, wounds that last.
void BattleInfo::SetCampaign()
{
    if (!LineUp::IsOfMap()) return;
    const GameStateData& state = PlayerInfoScript::State();
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    Set("difficulty", difficulty);
    const Ptr<ChapterData>& chapter = state.CurrentActiveQuestChapter;
    const bool isTicketed = chapter && chapter->IsTicketedEventR46();
    Set("isTicketedEventR46", isTicketed);

    if (const Ptr<Chapter_R46> inBook = isTicketed ? PVEUtils_R46::GetChapter() : nullptr) { // else that of a tour seen before
        Set("scoringStar", ToValues(inBook->ScoringStar));
        Set("battleScoreIDs", ToValues(inBook->ScoringRules));
        Set("isActiveScoringRule", inBook->ActiveScoring);
        Set("isScoringMatch", inBook->isScoringMatch());
        const Ptr<Book_R46> book = inBook->Book();
        Set("isWebGT", book && book->IsWebGrandTour);
    }
    if (const Ptr<Quest_R46> inBook = PVEUtils_R46::GetQuest()) {
        Set("questR46ScoringTurn", inBook->ScoringTurn);
        Set("questR46MaxScore", inBook->MaxScore);
        Set("questR46MaxCurrencyWin", inBook->MaxRewardWin);
        Set("isPersistencyQuestR46", inBook->Persistency == 1);
    }
    const Ptr<ChapterProgress_R46> progress = chapter ? PVEUtils_R46::GetChapterProgressById(chapter->ID, difficulty) : nullptr;
    if (!progress) return;
    Set("enforcerRewardBoostVal", progress->RewardBoost());
    ValueMap scores;
    for (const auto& [rule, boost] : progress->ScoreBoostByEnforcers()) scores.Set(rule, boost.boost);
    Set("enforceScoreBoostDict", scores);
    const Ptr<QuestProgress_R46> quest =
        state.CurrentActiveQuest ? PVEUtils_R46::GetQuestProgressById(progress, state.CurrentActiveQuest->ID) : nullptr;
    if (!quest) return;
    Set("bestScore", quest->Best);
    if (isTicketed) Set("listHPPercentage", ToValues(quest->hpPercentage));
}

void BattleInfo::SetVip()
{
    const GameStateData& state = PlayerInfoScript::State();
    LKPlayerData& player = PlayerInfoScript::Player();
    Set("vipLevel", player.vipLevel());
    Set("subsBonus", PlayerInfoScript::Subscriptions().GetSubsPrivilegesBonus(SubsPrivilegeType::lootbox_bonus_number));
    const Ptr<VIPLevelsData> level = VIPLevelsDataManager::Instance().GetData(std::to_string(player.vipLevel()));
    if (!level) return;
    const Ptr<ChapterData>& chapter = state.CurrentActiveQuestChapter;
    const bool isListed = (state.IsInvasion && level->IsContainsLootBoxMatchType(QuestLineEnum::Invasion)) ||
                          (state.IsPVP && level->IsContainsLootBoxMatchType(QuestLineEnum::PvP)) ||
                          (chapter && level->IsContainsLootBoxMatchType(chapter->QuestLine()));
    player.isCanShowVip = isListed && player.HaveSubsOrVipActive();
    Set("isCanShowVip", player.isCanShowVip);
    Set("lootBoxBonus", level->LootBoxBonus);
}

// ---- What helps each side

static ValueList BoostIdsOf(const Ptr<FlagManager>& flags)
{
    ValueList ids;
    if (flags)
        for (const Ptr<BoostItem>& boost : flags->GetUserFlagBoosts(PlayerInfoScript::State().GetFlagMode())) ids.Add(boost->ID);
    return ids;
}

static bool HasGroup(const List<Ptr<WrestlerItem>>& lineUp, std::string_view groupId)
{
    return lineUp.Any(
        [&](const Ptr<WrestlerItem>& superstar) { return superstar && superstar->Form && superstar->Form->GroupID() == groupId; });
}

void BattleInfo::SetBoosts()
{
    const GameStateData& state = PlayerInfoScript::State();
    const bool isBoss = m_record["isBossMode"].Bool();
    if (const Ref<BoostController>& boosts = BoostController::Instance()) {
        ValueList ids;
        for (const Ptr<BoostItem>& boost : boosts->legal_boosts) {
            if (!boost || !boost->bData) continue;
            const std::string& group = boost->bData->WrestlerGroupID;
            if (HasGroup(state.PlayerWrestlers, group) || (!isBoss && HasGroup(state.OpponentWrestlers, group))) ids.Add(boost->bData->ID);
        }
        Set("legalBoostsIDList", ids);
    }
    Set("playerFlagBoostIDList", BoostIdsOf(PlayerInfoScript::Resources().playerFlagManager));
    if (state.IsPVP && state.PVPOpponent) Set("pvpOpponentFlagBoostIDList", BoostIdsOf(state.PVPOpponent->flagManager));
    if (const Ref<LinkBonusController>& links = LinkBonusController::Instance(); links && !isBoss)
        for (const bool isOpponent : {false, true})
            if (const Ptr<LinkBonusItem> link = links->ActiveLink(isOpponent))
                Set(isOpponent ? "p2LinkBoostID" : "p1LinkBoostID", link->link_ID);
    Set("selectedConsumableIDs", ToValues(PlayerInfoScript::Player().SelectedConsumableIDs));
    if (AllianceManager::IsInFaction() && AllianceManager::Instance()->PlayerAlliance)
        if (const auto trophy =
                FactionFeudTrophyDataManager::Instance().GetData(AllianceManager::Instance()->PlayerAlliance->FactionFeudTrophy))
            Set("factionFeudTrophyBoost", trophy->trophyBoost);
    const PVPConfigDataManager& moves = PVPConfigDataManager::Instance();
    Set("moveTrayPos1", moves.MoveTrayPos1);
    Set("moveTrayPos2", moves.MoveTrayPos2);
    Set("moveTrayPos3", moves.MoveTrayPos3);
}

// ---- Who fights

static void AddUnlessEmpty(ValueMap& lists, const WrestlerItem& superstar, const List<std::string>& ids)
{
    if (!ids.empty()) lists.Set(superstar.Form->ID, ToValues(ids));
}

void BattleInfo::SetPlayerTeam()
{
    const GameStateData& state = PlayerInfoScript::State();
    ValueList team, trainers;
    ValueMap boosts, runes;
    for (size_t slot = 0; slot < kLineUp; ++slot) {
        const Ptr<WrestlerItem> superstar = At(state.PlayerWrestlers, slot);
        team.Add(superstar ? superstar->SaveToDictR50(false, false, int(slot)) : Value());
        if (!superstar) continue;
        for (const Ptr<Trainer>& trainer : superstar->Trainers) {
            const Ptr<WrestlerItem> owned = trainer ? PlayerInfoScript::Resources().GetWrestlerFromGroupId(trainer->groupID()) : nullptr;
            if (owned) trainers.Add(owned->SaveToDictR50(true, false, int(slot)));
        }
        if (state.IsFightCard) AddUnlessEmpty(boosts, *superstar, BoostController::GetFightCardBoostIDs(*superstar));
        if (state.IsFactionFeud) AddUnlessEmpty(boosts, *superstar, BoostController::GetFeudBoostIDs(*superstar, false));
        if (const std::string buffs = BeltRuneManager_R39::GetBeltRuneBuffs_STS(*superstar, false); !buffs.empty())
            runes.Set(superstar->Form->ID, buffs);
    }
    Set("playerWrestlersList", team);
    Set("trainerWrestlersList", trainers);
    Set("currentFightCardBoostsDict", boosts);
    Set("currentBeltRuneBuffDict", runes);
}

void BattleInfo::SetOpponentTeam()
{
    const GameStateData& state = PlayerInfoScript::State();
    ValueList team;
    ValueMap boosts, runes;
    for (size_t slot = 0; slot < std::min(kLineUp, state.OpponentWrestlers.size()); ++slot) {
        const Ptr<WrestlerItem> superstar = At(state.OpponentWrestlers, slot);
        team.Add(superstar ? superstar->SaveToDictR50(false, true, int(slot)) : Value());
        if (!superstar) continue;
        if (state.IsFactionFeud) AddUnlessEmpty(boosts, *superstar, BoostController::GetFeudBoostIDs(*superstar, true));
        if (const std::string buffs = BeltRuneManager_R39::GetBeltRuneBuffs_STS(*superstar, true); !buffs.empty())
            runes.Set(superstar->Form->ID, buffs);
    }
    Set("opponentWrestlersList", team);
    Set("currentOpponentFactionFeudBoostsDict", boosts);
    Set("currentOpponentBeltRuneBuffDict", runes);
}

void BattleInfo::SetFeud()
{
    const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
    if (!feuds || !feuds->curFactionFeud) return;
    Set("currentFactionFeudAvailable", true);
    Set("factionFeudConsumableLimit", feuds->curFactionFeud->consumableLimit);
    if (!PlayerInfoScript::State().IsFactionFeud) return;
    const std::string& id = PlayerInfoScript::Player().ID;
    const auto flagsOf = [](const Ptr<FactionFeudMember>& member) { return BoostIdsOf(member ? member->flagManager : nullptr); };
    if (feuds->curAllianceMatchup) Set("playerFactionFeudFlagBoosts", flagsOf(feuds->curAllianceMatchup->GetMemberByID(id)));
    if (feuds->curOpponentMatchup) Set("opponentFactionFeudFlagBoosts", flagsOf(feuds->curOpponentMatchup->GetClaimingMember(id)));
    if (const Ref<FBLeaderboardManager_R55>& ranks = FBLeaderboardManager_R55::Instance())
        Set("factionFeudBoostByBossLeaderboard", ToValues(ranks->factionFeudBoostRewardIDs));
}

void BattleInfo::SetPlayer()
{
    constexpr int kSeedRange = 6968;
    Set("mentorBonusScoreForStipulation", TrainerDataManager::Instance().GetMentorBonusForStipulation());
    Set("randomSeed", TFUtils::EpochTime() - Random::Below(kSeedRange + 1));
    Set("blueprintChangeList", SpindleLoadingUtils::GetBlueprintChangelist());
    Set("isActivePlayer", true);
    Set("playerID", PlayerInfoScript::Player().ID);
}
