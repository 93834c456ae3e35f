// BattleRecord: what is known before the first move.
#include "analytics/LKAnalyticsManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/BattleRecord.h"
#include "battle/BattleReports.h"
#include "battle/rules/BattleScore.h"
#include "battle/rules/BattleScoreData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/ConsumableData.h"
#include "battle/rules/EnforcerSlot.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/Book_R46.h"
#include "campaign/BookProgress_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/LocalizationData.h"
#include "engine/core/Format.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "events/returning/RCSegmentData.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/FBViewMyStat_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/ScoutBoostItem.h"
#include "factions/boss/ScoutMissionManager.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudMember.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "factions/invasion/InvasionTeamData_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/BeltSlotData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/flags/FlagManager.h"
#include "net/ICMultiplayer.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"

#include <cmath>

namespace {
using Team = List<Ptr<WrestlerItem>>;
const char* const kDifficulties[] = {"Normal", "Hard", "Hell"};

const Ptr<QuestData>& ActiveQuest() { return PlayerInfoScript::State().CurrentActiveQuest; }
Ptr<ChapterData> ActiveChapter() { return ActiveQuest() ? ActiveQuest()->Chapter() : nullptr; }
std::string At(const Ptr<WrestlerItem>& one) { return one ? BattleRecord::LongIdOf(*one) : ""; }

std::string LongId(std::string_view id) { return ShardDataManager::GetLongKey(id); }
std::string Named(const char* form, int number) { return Format(form, number); }

// ---- Who fights, and with what

void AddEntourage(BattleRecord& record, const WrestlerItem& superstar, int number, bool isOpponent)
{
    const Ptr<SSGroupData> group = superstar.Form->SSGroup();
    if (!group) return;
    const std::string start = std::string(isOpponent ? "opponent_" : "") + "ss_" + std::to_string(number);
    int coaches = 0, trainers = 0;
    for (int slot = 0; slot < std::min(group->Entourages().Count(), superstar.Trainers.Count()); ++slot) {
        const EntourageKind kind = group->Entourages()[size_t(slot)].EntourageType;
        const Ptr<Trainer>& trainer = superstar.Trainers[size_t(slot)];
        if (kind == EntourageKind::Mentor || !trainer) continue;
        const bool isCoach = kind == EntourageKind::Coach;
        const std::string key = isCoach ? Format("{0}_coach_{1}_id", start, ++coaches) : Format("{0}_trainer_{1}", start, ++trainers);
        record.Set(isCoach || !isOpponent ? key : key + "_id", LongId(trainer->wrestlerID()));
    }
}

void AddMentor(BattleRecord& record, const WrestlerItem& superstar, int number)
{
    const Ptr<Trainer> mentor = superstar.GetMentor();
    if (mentor && TrainerDataManager::Instance().GetMentorData(mentor))
        record.Set(Named("ss_{0}_mentor_1_id", number), LongId(mentor->wrestlerID()));
}

void AddRunes(BattleRecord& record, const BeltItem_R39& belt)
{
    int sets = 0;
    for (const auto& [set, count] : belt.RuneSets)
        for (int i = 0; set && i < count; ++i) record.Set(Named("ss_1_strap_set_bonus_{0}_name", ++sets), set->Name());
    for (const Ptr<BeltSlot_R39>& slot : belt.Slots) {
        const std::string start = Named("ss_1_strap_slot_{0}_", slot->SlotIndex);
        record.Set(start + "id", slot->Data ? slot->Data->ID : slot->SlotID);
        const Ptr<RuneItem_R39> rune = slot->CurrentRune();
        if (!rune) continue;
        record.Set(start + "rune_id", slot->RuneID);
        record.Set(start + "rune_name", rune->NameForAnalytic());
        record.Set(start + "rune_rarity", int(rune->Rarity()));
        if (slot->SlotIndex > 4 || !rune->data) continue;
        const Ptr<BuffRuneEffectData> effect = rune->data->PrimaryEffect();
        record.Set(start + "rune_level", rune->Level);
        record.Set(start + "rune_star_rating", rune->data->StarLvl());
        record.Set(start + "rune_primary_effect_name", effect ? effect->Name() : "data has problem");
    }
}

void AddBelt(BattleRecord& record, const WrestlerItem& superstar, int number, bool isOpponent)
{
    if (isOpponent) {
        const Ptr<BeltItemOpponent>& belt = superstar.beltItemOpponent;
        if (!belt || !belt->item || belt->item->ID.empty()) return;
        record.Set(Named("opponent_ss_{0}_strap_id", number), belt->item->ID);
        record.Set(Named("opponent_ss_{0}_effective_power_rating", number), superstar.Talent() + belt->TalentBoost);
        return;
    }
    const Ptr<BeltItem_R39>& belt = superstar.BeltItem;
    if (!belt) return;
    record.Set(Named("ss_{0}_strap_id", number), belt->ID);
    record.Set(Named("effective_ss_{0}_power_rating", number), superstar.Talent() + belt->TotalTalentBoost);
    if (number > 1) return;
    const Ptr<BeltRarityData> rarity = belt->BeltRarityData();
    const int slots = rarity ? rarity->AllAvailableSlot() : 0;
    constexpr int kMostSlots = 7;
    record.Set("ss_1_strap_name", belt->NameForAnalytic());
    record.Set("ss_1_strap_rarity", belt->Rarity);
    for (int i = 0; i < belt->Group.Count(); ++i) record.Set(Named("ss_1_strap_group_{0}", i + 1), belt->Group[size_t(i)]);
    record.Set("ss_1_strap_bonus", belt->beltBonus ? belt->beltBonus->ID : "null");
    const Ptr<NonBuffRuneEffectData> bonus = belt->beltBonus ? belt->beltBonus->EffectData() : nullptr;
    record.Set("ss_1_strap_bonus_value", bonus ? Value(bonus->Param1) : Value(0));
    const std::pair<const char*, int> counts[] = {{"ss_1_available_strap_slots", slots},
        {"ss_1_unavailable_strap_slots", kMostSlots - slots}, {"ss_1_unlocked_strap_slots", belt->GetUnlockedSlotCount()},
        {"ss_1_locked_strap_slots", belt->GetLockedSlotCount()}, {"ss_1_filled_strap_slots", belt->GetFilledSlotCount()},
        {"ss_1_strap_unlocked_buff_slots", belt->GetUnlockedBuffSlotCount()},
        {"ss_1_strap_unlocked_skill_slots", belt->GetUnlockedSkillSlotCount()}};
    for (const auto& [key, count] : counts) record.Set(key, count);
    AddRunes(record, *belt);
}

void AddSuperstar(BattleRecord& record, WrestlerItem& superstar, int number)
{
    constexpr int kMoves = 5;
    const std::string start = Named("ss_{0}_", number);
    const WrestlerData& row = *superstar.Form;
    const List<Ptr<EraAndStableData>>& stables = row.Stables();
    record.Set(start + "id", BattleRecord::LongIdOf(superstar));
    record.Set(start + "name", stables.Count() > 4 && stables[4] ? std::string(stables[4]->ID) : BattleRecord::LongIdOf(superstar));
    record.Set(start + "health_start", superstar.GetCurrentHP());
    for (int i = 0; i < kMoves; ++i) record.Set(Format("{0}ability_{1}", start, i + 1), "UnEquip");
    for (int i = 0; i < superstar.AbilitySet.Count(); ++i) {
        const Ptr<AbilityItem>& move = superstar.AbilitySet[size_t(i)];
        if (!move || !move->Form) continue;
        const int level = move->AbilityLevel();
        const std::string name = number == 1 ? std::string(move->GetID()) : move->Form->Name();
        record.Set(Format("{0}ability_{1}", start, i + 1), name + "__" + (level ? std::to_string(level) : ""));
    }
    record.Set("is_female_" + start.substr(0, start.size() - 1), row.SSGroup() && row.SSGroup()->Gender() == GenderType::Female);
    record.Set(start + "base_rarity", superstar.StartedRarity);
    record.Set(start + "evo_rarity", row.Rarity());
    record.Set(start + "rarity", std::to_string(row.Rarity()));
    record.Set(start + "level", superstar.Level());
    record.Set(start + "class", NameOf(superstar.GetMainGemType()));
    record.Set(start + "skin_id", superstar.EquipedSkinVisual ? std::string(superstar.EquipedSkinVisual->ID) : "");
    record.Set(start + "skin_count", superstar.acquiredSkinIDs.Count());
}

// ---- Where, and in which kind of battle

int TournamentElo()
{
    const Ptr<LKTournamentPlayerData> last = ICMultiplayer::LastTournamentPlayerData();
    return last ? last->elo : 0;
}

std::string AddShowdown(BattleRecord& record, const std::string& time)
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    const Ptr<LKOpponentData>& opponent = state.PVPOpponent;
    for (const char* key : {"book", "chapter", "group_requirements", "stable_group"}) record.Set(key, "PVP");
    record.Set("match_type", "Tag Team");
    record.Set("battle_id", (opponent ? opponent->ID : "") + "__" + time);
    record.Set("tournament_id", hub && hub->CurrentTournament ? std::string(hub->CurrentTournament->ID) : "");
    record.Set("Odv", hub && hub->CurrentTournamentPlayerData ? hub->CurrentTournamentPlayerData->odv : 0);
    record.Set("opponent_power_rating", opponent ? opponent->talent : 0);
    record.Set("opponent_id", opponent ? opponent->ID : "");
    record.Set("opponent_elo_start", opponent ? opponent->elo : 0);
    record.Set("Opponent_odv", opponent ? opponent->odv : 0);
    if (state.RevengeEntry) record.Set("battle_subtype", "revenge");
    return "PvP";
}

// "2:..." is the third team of the map.
std::string InvasionTeamName(const std::string& id)
{
    if (id.empty() || id == InvasionElementData_R28::kNeutral) return id;
    const int index = InvasionTeamId(id).index;
    return index < 0 ? "" : Format("Team {0}", index + 1);
}

std::string AddInvasion(BattleRecord& record, const std::string& time)
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<InvasionMapNodeSlotStateData>& slot = state.InvasionSlot;
    const InvasionMapNodeStateData* node = slot ? &slot->NodeStateData : nullptr;
    const InvasionMapNodeData_r28* layout = node ? node->MapNodeLayout : nullptr;
    const Ptr<InvasionUserSlotData> defence = slot ? slot->DefenseSlot() : nullptr;
    const Ref<FactionInvasionManager_R28>& invasion = FactionInvasionManager_R28::Instance();
    record.Set("book", node ? node->ElementData.CityName() : "");
    record.Set("chapter", layout ? ZQXLocalization::Get(layout->Title) : "");
    record.Set("group_requirements", "");
    record.Set("stable_group", "");
    record.Set("match_type", !layout ? "" : layout->SlotType == InvasionMapSlotType::Single ? "Single" : "Tag Team");
    record.Set("battle_id", state.currentInvasionBattleId + "__" + time);
    record.Set("opponent_power_rating", 0);
    record.Set("opponent_id", defence ? defence->UserID : "");
    record.Set("transaction_id", AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->ID : "");
    record.Set("opponent_alliance_name", node ? node->ElementData.OwnerTeamName() : "");
    record.Set("opponent_team_name", node ? InvasionTeamName(node->ElementData.owner_team_id) : "");
    record.Set("team_name", invasion && invasion->userInvasion ? InvasionTeamName(invasion->userInvasion->userTeam->Id) : "");
    record.Set("stage_id_1", state.currentInvasionBattleId);
    return "faction_invasion";
}

// What lies in the tables before it, counted from 1; 0 when it isn't there.
int OrderOfChapter(const ChapterData& chapter)
{
    const ChapterDataManager::Chapters all = ChapterDataManager::Instance().GetChapterListByBookID(chapter.BookID());
    return 1 + all.FindIndex([&](const Ptr<ChapterData>& one) { return one && one->ID == chapter.ID; });
}
int OrderOfBook(const ChapterData& chapter)
{
    int order = 0;
    for (const auto& [book, chapters] : ChapterDataManager::Instance().BookDict()) {
        if (book.empty() || book.find("Tutorial") != book.npos) continue;
        ++order;
        if (book == chapter.BookID()) return order;
    }
    return 0;
}

void AddPlaceOfQuest(BattleRecord& record, const QuestData& quest)
{
    const Ptr<ChapterData> chapter = quest.Chapter();
    const bool isOnRoad = chapter && !chapter->LimitedTimeChapter();
    const int difficulty = PlayerInfoScript::Player().SelectedDifficulty;
    const std::string number(quest.LevelNo());
    const size_t dash = number.find('-');
    record.Set("match_type", quest.MatchType() == SpecialMatchType::TagTeam ? "Tag Team" : NameOf(quest.MatchType()));
    record.Set("stage_id_1", quest.ID);
    if (difficulty >= 0 && difficulty < 3) record.Set("level_difficulty", kDifficulties[difficulty]);
    record.Set("book", chapter ? std::string(chapter->BookID()) : "");
    record.Set("chapter", chapter ? std::string(chapter->ID) : "");
    record.Set("group_requirements", quest.StableGroupRequirement());
    record.Set("stable_group", quest.StableGroupRequirement());
    record.Set("difficulty", int(PlayerInfoScript::Player().GameDifficulty));
    record.Set("terminal_node", quest.IsBoss() || PlayerInfoScript::State().NextQuests.empty());
    int whole = 0;
    record.Set("branch_type", TryParseNumber(number, whole) ? "main" : "side");
    record.Set("branch_node_order", dash == number.npos ? 0 : std::atoi(number.c_str() + dash + 1));
    record.Set("base_node_order", dash == number.npos ? 0 : std::atoi(number.c_str()));
    record.Set("chapter_order", isOnRoad ? OrderOfChapter(*chapter) : 0);
    record.Set("book_order", isOnRoad ? OrderOfBook(*chapter) : 0);
}

std::string SubtypeOfBook()
{
    const Ptr<Book_R46> book = PVEUtils_R46::GetBook();
    return !book ? "" : book->IsWebGrandTour ? "Web Tournament" : std::string(NameOf(book->Type));
}

void AddEnforcers(BattleRecord& record)
{
    const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
    if (!chapter) return;
    record.Set("battle_subtype", SubtypeOfBook());
    record.Set("battle_ticket", chapter->TicketID);
    const Ptr<ChapterProgress_R46> progress = PVEUtils_R46::GetChapterProgressById(chapter->ChapterID, chapter->diff);
    if (!progress) return;
    for (int i = 0; i < progress->EnforcerSlots.Count(); ++i) {
        const Ptr<WrestlerItem>& one = progress->EnforcerSlots[size_t(i)]->equippedWrestler;
        record.Set(Named("enforcer_{0}_ss_id", i + 1), one ? std::string(one->Form->ID) : "");
    }
    record.Set("enforcer_ss_boost", RoundHalfEven(std::max(0.0f, progress->RewardBoost()) * 1e4) / 1e4);
}

void AddReactivation(BattleRecord& record)
{
    const std::string challenge = BattleRecord::ChallengeOfReturning();
    if (challenge.empty()) return;
    record.Set("battle_subtype", "reactivation");
    record.Set("tournament_id", challenge);
}

void AddConsumables(BattleRecord& record)
{
    const List<std::string>& chosen = PlayerInfoScript::Player().SelectedConsumableIDs;
    for (int i = 0; i < 3; ++i) {
        const std::string id = i < chosen.Count() ? chosen[size_t(i)] : "", key = "consumable_" + std::to_string(i + 1);
        const Ptr<ConsumableData> row = id.empty() ? nullptr : ConsumableDataManager::Instance().GetData(id, /*allowNull=*/true);
        const int64_t owned = row ? PlayerInfoScript::Resources().GetCurrencyAmount(row->CurrencyID) : 0;
        record.Set(key, id.empty() ? "UnEquip" : id);
        record.Set(key + "_start_quantity", owned);
        record.Set(key + "_end_quantity", owned);
        record.Set(key + "_used", 0);
    }
}

std::string AddQuest(BattleRecord& record, const std::string& time)
{
    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<ChapterData> chapter = ActiveChapter();
    const bool isTicketed = chapter && chapter->IsTicketedEventR46();
    std::string kind = "PvE";
    if (ActiveQuest())
        for (const SpecialSubMatchType type :
            {SpecialSubMatchType::Survival, SpecialSubMatchType::AlternateGemRate, SpecialSubMatchType::GemModSpawn})
            if (ActiveQuest()->ListSubMatchType().Contains(type)) {
                record.Set("battle_subtype", ToLower(NameOf(type)));
                break;
            }
    if (state.IsFightCard) {
        const Ptr<FightCard> card = chapter ? FightCardManager::Instance()->GetFightCardOfChapterID(chapter->ID) : nullptr;
        kind = card && card->Data->FightCardType == FightCardData::CardType::Premium ? "premium_fight_card" : "fight_card";
        if (card) record.Set("battle_ticket", card->Data->TicketID);
    } else if (state.IsFactionFeud) {
        const Ptr<FactionFeudData>& feud = FactionFeudManager::Instance()->curFactionFeud;
        kind = "faction_feud";
        record.Set("battle_subtype", feud && feud->maxMember < 5 ? "2v2" : "5v5");
    } else if (isTicketed) {
        kind = "Ticketed Events";
        AddEnforcers(record);
    }
    AddReactivation(record);
    if (ActiveQuest()) {
        if (!isTicketed && chapter && chapter->LimitedTimeChapter()) kind = "Limited Time Quest";
        AddPlaceOfQuest(record, *ActiveQuest());
    } else {
        record.Set("match_type", state.IsFactionFeud ? "Single" : "Unknown");
    }
    record.Set("battle_id", PlayerInfoScript::Player().PlayerName + "__" + time);
    if (const Ref<PVPHubController>& hub = PVPHubController::Instance(); hub && hub->CurrentTournament)
        record.Set("tournament_id", hub->CurrentTournament->ID);
    AddConsumables(record);
    record.Set("opponent_power_rating", record.opponentTalent);
    return kind;
}

// ---- Against a faction's boss

void AddBuffs(BattleRecord& record, const FBRoomData_R53& room, const Ptr<WrestlerItem>& own)
{
    const BuffList buffs = own ? FBViewMyStat_R53::GetBuffsInBossBattle(*own, *room.bossItem) : room.bossItem->GetAttributeBuffs();
    const auto good = std::ranges::count_if(buffs, [](const Ptr<BuffData>& buff) { return buff->Type == BuffType::Buff; });
    record.Set("buffs_applied", int(good));
    record.Set("debuffs_applied", buffs.Count() - int(good));
}

std::string AddBoss(BattleRecord& record)
{
    const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance();
    const Ptr<FBRoomData_R53> room = lobby ? lobby->GetStartedRoomData() : nullptr;
    const Ptr<FBRoomSlotData_R53> slot = room ? lobby->GetPlayerSlot(room) : nullptr;
    AddConsumables(record);
    if (!slot || !room->bossItem) return "faction_boss";
    const BossData& boss = *room->bossItem->Form;
    record.Set("tournament_id", room->eventId);
    record.Set("battle_id", PlayerInfoScript::State().battle_id);
    record.Set("match_type", "Single");
    record.Set("difficulty", room->bossDifficulty);
    record.Set("opponent_ss_1_id", LongId(boss.SSID));
    record.Set("opponent_power_rating", 0);
    record.Set("opponent_team_id", room->Id);
    record.Set("team_id", room->Id);
    record.Set("opponent_ss_1_health_start", boss.HP);
    for (int i = 0; i < 4; ++i)
        record.Set(Named("opponent_ss_1_ability_{0}", i + 1), i < boss.Abilities.Count() ? Value(boss.Abilities[size_t(i)]) : Value());
    const bool hasBreaker = BossBreakerDataManager::Instance().GetData(slot->bossbreakerID, /*allowNull=*/true) != nullptr;
    record.Set("ss_1_bossbreaker_ability", hasBreaker ? Value(slot->bossbreakerID) : Value());
    if (hasBreaker) record.Set("ss_1_bossbreaker_ability_level", slot->bossbreakerLevel);
    const Ref<ScoutMissionManager>& scouts = ScoutMissionManager::Instance();
    const List<ScoutBoostInfo> boosts = scouts ? scouts->GetScoutBoostInfo() : List<ScoutBoostInfo>();
    for (int i = 0; i < 5; ++i) {
        const bool isOn = i < boosts.Count() && !boosts[size_t(i)].isMissing && boosts[size_t(i)].scoutBoostItem->Form;
        record.Set(Named("ss_1_active_boost_{0}_id", i + 1), isOn ? Value(boosts[size_t(i)].scoutBoostItem->Form->ID) : Value());
    }
    record.Set("user_region", slot->region);
    AddBuffs(record, *room, lobby->GetJoinedWrestler(slot));
    for (const char* key : {"times_disconnected", "healing_done", "bossbreaker_abilities_used", "times_revived"}) record.Set(key, 0);
    return "faction_boss";
}

// ---- Perks

FlagEffectType FlagModeOfBattle()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsFactionFeud) return FlagEffectType::FACTION_FEUD;
    if (state.IsPVP || state.IsInvasion) return FlagEffectType::VERSUS;
    return state.IsFightCard ? FlagEffectType::GAUNTLET_BLITZ : FlagEffectType::PVE;
}

Ptr<FlagManager> OwnFlags()
{
    if (!PlayerInfoScript::State().IsFactionFeud) return PlayerInfoScript::Resources().playerFlagManager;
    const Ptr<FactionFeudMatchup>& team = FactionFeudManager::Instance()->curAllianceMatchup;
    const Ptr<FactionFeudMember> self = team ? team->GetMemberByID(PlayerInfoScript::Player().ID) : nullptr;
    return self ? self->flagManager : nullptr;
}
} // namespace

void LKAnalyticsManager::SetFlagParametersForBattleDataTrack(const Ptr<FlagManager>& flags, bool isPlayer)
{
    BattleRecord& record = BattleRecord::Current();
    int count = 0;
    if (flags)
        for (const FlagManager::Slots* slots : {&flags->permanentSlots, &flags->timedSlots})
            for (const Ptr<FlagSlot>& slot : *slots)
                if (slot->IsActive() && slot->IsMatchGameMode(FlagModeOfBattle()) && slot->equippedFlag->flagData)
                    record.Set(Format("{0}perk_{1}_id", isPlayer ? "" : "opponent_", ++count),
                        slot->equippedFlag->flagData->GetFlagIdForTracking());
    record.Keep();
    Preferences::Save(); // from here on a battle is lost if the game dies in it
}

std::string BattleRecord::ChallengeOfReturning()
{
    const Ptr<RCData>& task = PlayerInfoScript::Player().ReactivationBattleData;
    if (!task || !ActiveQuest() || ActiveQuest()->ID != task->data) return "";
    return Json::Write(ValueMap{{"challenge_id", task->Id}, {"challenge_order", 0}});
}

void BattleRecord::Begin(int talent)
{
    const GameStateData& state = PlayerInfoScript::State();
    const auto boosts = std::exchange(momentBoosts, {});
    const Map<std::string, ValueList> kept = std::move(rewards);
    *this = {};
    rewards = kept;
    fields = ValueMap{{"level_difficulty", "Normal"}};
    opponentTalent = talent;
    loadingStartTime = TFUtils::EpochTime();
    const std::string time = std::to_string(loadingStartTime);
    if (state.IsPVP || state.IsInvasion) {
        Set("branch_type", "main");
        Set("branch_node_order", -1);
        Set("base_node_order", -1);
        Set("terminal_node", {});
    }
    const std::string kind = state.IsPVP           ? AddShowdown(*this, time)
                             : state.IsInvasion    ? AddInvasion(*this, time)
                             : state.IsFactionBoss ? AddBoss(*this)
                                                   : AddQuest(*this, time);
    Set("battle_type", kind);
    Set("puzzle_type", "Standard");

    const int fighters = state.IsFactionFeud ? 1 : LKGame_R50::GetPlayerWrestlerCount();
    const Ptr<WrestlerItem> current = PlayerInfoScript::Resources().GetCurrentWrestler();
    int talentOfTeam = 0;
    for (int i = 0; i < std::min(fighters, state.PlayerWrestlers.Count()); ++i) {
        const Ptr<WrestlerItem>& one = state.PlayerWrestlers[size_t(i)];
        talentOfTeam = one ? talentOfTeam + one->Talent() : current ? current->Talent() : 0;
    }
    Set("power_rating", talentOfTeam);
    Set("elo_start", TournamentElo());
    Set("id", AllianceManager::IsInFaction() ? AllianceManager::Instance()->PlayerAlliance->ID : "");
    for (int i = 0; i < std::min(fighters, 2); ++i) {
        Ptr<WrestlerItem> own = state.PlayerWrestlers[size_t(i)], foe = state.OpponentWrestlers[size_t(i)];
        if (!own && i == 0) own = current;
        if (own && own->Form) {
            AddEntourage(*this, *own, i + 1, false);
            AddBelt(*this, *own, i + 1, false);
            AddMentor(*this, *own, i + 1);
            AddSuperstar(*this, *own, i + 1);
        }
        if (!foe || !foe->Form) continue;
        AddEntourage(*this, *foe, i + 1, true);
        AddBelt(*this, *foe, i + 1, true);
        if (!state.IsFactionBoss) Set(Named("opponent_ss_{0}_health_start", i + 1), foe->GetCurrentHP());
    }
    if (fighters < 2) {
        Set("is_female_ss_2", {});
        for (const char* key : {"ss_2_skin_id", "ss_2_rarity", "ss_2_class"}) Set(key, "");
        Set("ss_2_skin_count", 0);
    }
    for (int i = 0; i < 2; ++i)
        if (boosts[size_t(i)].IsText()) Set(Named("ss_{0}_moment_boost", i + 1), boosts[size_t(i)]);
    for (int i = 1; i <= fighters; ++i) Set(Named("ss_{0}_health_end", i), 1);
    for (const char* key : {"load_time", "duration"}) Set(key, -1);
    for (const char* key : {"abilities_used", "gems_matched", "opponent_gems_matched", "turns", "player_kicks", "opponent_kicks"})
        Set(key, 0);
    Set("outcome_trigger", OutcomeOfQuit());
    if (ICMultiplayer::LastTournamentPlayerData()) LKAnalyticsManager::SetProperty("elo_score", TournamentElo());
    LKAnalyticsManager::SetFlagParametersForBattleDataTrack(OwnFlags(), /*isPlayer=*/true);
}

// The screen that has started the battle knew more than can be found out again: how strong the others are, and their perks.
void BattleRecord::Renew()
{
    const Value before = fields;
    const int64_t loadingSince = loadingStartTime;
    Begin(opponentTalent);
    if (!before.IsMap()) return;
    loadingStartTime = loadingSince;
    for (const auto& [key, value] : before.Map())
        if (key.starts_with("opponent_perk_") || !fields.Contains(key)) Set(key, value);
    Keep();
}

// ---- Battles of the server's books have an event of their own

static Value& TicketedRecord()
{
    static Value record;
    return record;
}

void LKAnalyticsManager::InitDataTrackForTicketedBattle()
{
    Guarded("ticketed_battle", [] {
        const GameStateData& state = PlayerInfoScript::State();
        const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapter();
        if (!chapter) return;
        const Value record = ValueMap{{"battle_id", PlayerInfoScript::Player().PlayerName + "__" + std::to_string(TFUtils::EpochTime())},
            {"battle_type", "Ticketed Events"}, {"battle_subtype", SubtypeOfBook()}, {"battle_ticket", chapter->TicketID}};
        if (chapter->diff >= 0 && chapter->diff < 3) record.Set("difficulty", kDifficulties[chapter->diff]);
        for (int i = 0; i < std::min(2, LKGame_R50::GetPlayerWrestlerCount()); ++i)
            for (const bool isOpponent : {false, true}) {
                const Ptr<WrestlerItem>& one = (isOpponent ? state.OpponentWrestlers : state.PlayerWrestlers)[size_t(i)];
                const std::string start = std::string(isOpponent ? "opponent_" : "") + Named("ss_{0}_", i + 1);
                record.Set(start + "id", At(one));
                record.Set(start + "power_rating", one ? one->Talent() : 0);
            }
        const Ptr<ChapterData> row = ChapterDataManager::Instance().GetData(chapter->ChapterID, /*allowNull=*/true);
        record.Set("book", PVEUtils_R46::GetBook() ? PVEUtils_R46::GetBook()->BookID : "");
        record.Set("chapter", chapter->ChapterID);
        const Ptr<const LocalizationData> name = row ? LocalizationDataManager::Instance().GetData(row->Name()) : nullptr;
        record.Set("chapter_name", name ? name->ID : row ? row->Name() : ""); // not in the player's language
        record.Set("stage", ActiveQuest() ? std::string(ActiveQuest()->ID) : "");
        TicketedRecord() = record;
    });
}

static void AddScore(const Value& record, const BattleScore& score)
{
    int universal = 0, special = 0, universalPlain = 0, specialPlain = 0, total = 0;
    std::string rules, groups, counts, points;
    for (const auto& [id, item] : score.BattleScoreDict) {
        if (!item->Form) continue;
        (item->Form->isUniversal ? universal : special) += item->TotalPoint();
        (item->Form->isUniversal ? universalPlain : specialPlain) += item->TotalPointNoBoost();
        total += item->Count;
        rules += std::string(NameOf(item->Form->Rule)) + ",";
        groups += (item->Form->Group ? std::string(NameOf(*item->Form->Group)) : "") + ",";
        counts += std::to_string(item->Count) + ",";
        points += std::to_string(item->TotalPointNoBoost()) + ",";
    }
    const std::pair<const char*, Value> fields[] = {{"ruleset_triggered", rules}, {"rule_group", groups},
        {"pre_enforcer_bonus_universal_score_earned", universalPlain}, {"pre_enforcer_bonus_special_score_earned", specialPlain},
        {"universal_score_earned", universal}, {"special_score_earned", special},
        {"number_of_rulesets_triggered", score.BattleScoreDict.Count()}, {"ruleset_triggered_total_count", total},
        {"ruleset_triggered_count", counts}, {"ruleset_score", points}};
    for (const auto& [key, value] : fields) record.Set(key, value);
    if (!score.newChapterProgress) return;
    const List<Ptr<EnforcerSlot>>& slots = score.newChapterProgress->EnforcerSlots;
    for (int i = 0; i < slots.Count(); ++i) {
        const EnforcerSlot& slot = *slots[size_t(i)];
        if (!slot.equippedWrestler || !slot.Form) continue;
        const std::string start = Named("enforcer_{0}_", i + 1);
        record.Set(start + "ss_id", At(slot.equippedWrestler));
        record.Set(start + "power_rating", slot.equippedWrestler->Talent());
        record.Set(start + "bonus", RoundHalfEven(slot.FinalBoost() * 1e4) / 1e4);
        record.Set(start + "bonus_tier", slot.isEnhancedBoostActive() ? "advanced" : "basic");
        record.Set(start + "absolute_bonus", "");
    }
}

void LKAnalyticsManager::SendDataTrackForTicketedBattle()
{
    const Value record = std::exchange(TicketedRecord(), {});
    if (!record.IsMap()) return;
    Guarded("ticketed_battle", [&] {
        if (const Ptr<BattleScore> score = BattleScoreManager::Score()) AddScore(record, *score);
        ReportMap("ticketed_battle", record);
    });
}
