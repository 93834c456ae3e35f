#include "superstars/SuperstarReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/Enums.h"
#include "data/MiscParams.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "factions/boss/BossBreakerItem.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"

#include <deque>

static std::string LongIdOf(const WrestlerItem& superstar)
{
    return WrestlerMappingSTLDataManager::Instance().GetLongKey(superstar.Form->ID);
}

// ---- Its moves

namespace {
struct KnownMove {
    std::string name;
    int level = 0; // of those that more stars would bring
};
}

// Those in use first, in their places.
static List<KnownMove> MovesOf(const WrestlerItem& superstar)
{
    List<KnownMove> moves;
    List<std::string_view> used;
    for (const Ptr<AbilityItem>& move : superstar.AbilitySet) {
        if (!move || !move->Form) continue;
        used.Add(move->GetID());
        moves.Add({move->Form->Name(), move->StoredLevel()});
    }
    const int own = superstar.Form->Rarity(), most = MiscParams::Instance().AbilityRevealRarityMax;
    size_t known = 0;
    for (size_t i = 0; i < superstar.InnateCards.size(); ++i) {
        const Ptr<AbilityItem>& move = superstar.InnateCards[i];
        if (!move || !move->Form) continue;
        known = i + 1;
        if (!used.Contains(move->GetID())) moves.Add({move->Form->Name(), move->StoredLevel()});
    }
    // More stars keep the moves in their places and add new ones behind them.
    for (int rarity = own + 1; rarity <= most; ++rarity) {
        const std::string id = superstar.GetWrestlerIDWithSSGroupTierRarity(rarity, superstar.StartedTier);
        const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id, /*allowNull=*/true);
        for (; row && known < row->InnateCards().size() && row->InnateCards()[known]; ++known)
            moves.Add({row->InnateCards()[known]->Name(), 0});
    }
    return moves;
}

List<int> LKAnalyticsManager::GetAbilityData(const WrestlerItem& superstar)
{
    List<int> levels;
    Guarded("levels of moves", [&] {
        for (const KnownMove& move : MovesOf(superstar)) levels.Add(move.level);
    });
    return levels;
}
List<int> LKAnalyticsManager::GetPlayerStats(const WrestlerItem& superstar)
{
    List<int> stats;
    for (WrestlerStat stat : All<WrestlerStat>()) stats.Add(superstar.GetStat(stat));
    return stats;
}

// ---- How it grows

static const char* NameOfStep(LKAnalyticsManager::SuperStarProgressionType type)
{
    constexpr const char* kNames[] = {"Superstar Fuse", "Superstar Evolve", "Superstar Awakening", "Superstar Enhance", "Ability Level Up",
        "Superstar Ability Level Up", "Superstar Level Up"};
    return size_t(type) < std::size(kNames) ? kNames[int(type)] : "";
}

// "SS_BRANNOC_CLASSIC_1Star_Bronze" is told as "BRANNOC_CLASSIC".
static std::string NameIn(const std::string& longId, const WrestlerItem& superstar)
{
    const List<std::string> parts = Split(longId, '_');
    if (parts.Count() < 3) return superstar.Form->Name();
    return parts[1] + "_" + parts[2];
}

static constexpr struct {
    std::string_view before, after;
    WrestlerStat stat;
} kStats[] = {{"hp_before", "hp_after", WrestlerStat::HP}, {"red_gems_before", "red_gems_after", WrestlerStat::PWR},
    {"black_gems_before", "black_gems_after", WrestlerStat::ATK}, {"blue_gems_before", "blue_gems_after", WrestlerStat::AGI},
    {"green_gems_before", "green_gems_after", WrestlerStat::TEC}, {"yellow_gems_before", "yellow_gems_after", WrestlerStat::RES},
    {"purple_gems_before", "purple_gems_after", WrestlerStat::CHT},
    {"critical_gem_damage_before", "critical_gem_damage_after", WrestlerStat::CritGemDmg},
    {"critical_move_damage_before", "critical_move_damage_after", WrestlerStat::CritMoveDmg},
    {"critical_gem_chance_before", "critical_gem_chance_after", WrestlerStat::CritGemChance},
    {"critical_move_chance_before", "critical_move_chance_after", WrestlerStat::CritMoveChance},
    {"dodge_gem_chance_before", "dodge_gem_chance_after", WrestlerStat::DodgeGemChance},
    {"dodge_move_chance_before", "dodge_move_chance_after", WrestlerStat::DodgeMoveChance}};

static int ValueOf(const List<int>& stats, WrestlerStat stat) { return stats.Count() > int(stat) ? stats[size_t(stat)] : 0; }

namespace {
// What the fields of the third move are called, say. They are written once.
struct MoveFields {
    std::string name, before, after;
};
class MoveFieldNames {
public:
    explicit MoveFieldNames(std::string beginning) : m_beginning(std::move(beginning)) {}
    const MoveFields& operator[](size_t place)
    {
        while (m_known.size() <= place) {
            const std::string move = m_beginning + std::to_string(m_known.size() + 1);
            m_known.push_back({move + "_name", move + "_level_before", move + "_level_after"});
        }
        return m_known[place];
    }

private:
    std::string m_beginning;
    std::deque<MoveFields> m_known; // reports refer to them
};
}

static void AddMoves(LKAnalyticsManager::ReportFields& fields, const WrestlerItem& superstar, const List<int>& levelsBefore)
{
    static MoveFieldNames names("ability_");
    const List<KnownMove> moves = MovesOf(superstar);
    for (size_t i = 0; i < moves.size(); ++i) fields.push_back({names[i].name, moves[i].name});
    for (size_t i = 0; i < moves.size(); ++i) {
        fields.push_back({names[i].before, i < levelsBefore.size() ? levelsBefore[i] : 0});
        fields.push_back({names[i].after, moves[i].level});
    }
}

// The one that the superstar takes along is the first.
static void AddWrestlerBossBreakerData(LKAnalyticsManager::ReportFields& fields, const WrestlerItem& superstar, const std::string& upgraded)
{
    static MoveFieldNames names("bossbreaker_ability_");
    size_t count = 0;
    const auto add = [&](const BossBreakerItem& one) {
        if (!one.Form) return;
        const MoveFields& field = names[count++];
        fields.push_back({field.name, one.Form->name()});
        fields.push_back({field.before, one.GetID() == upgraded ? one.Level - 1 : one.Level});
        fields.push_back({field.after, one.Level});
    };
    const Ptr<BossBreakerItem>& taken = superstar.equipedBossBreaker;
    if (taken) add(*taken);
    for (const Ptr<BossBreakerItem>& one : superstar.BossBreakerSet)
        if (one && !(taken && taken->GetID() == one->GetID())) add(*one);
}

void LKAnalyticsManager::TrackSuperstarProgression(const std::string& groupId, const List<int>& abilitiesBefore, int talentBefore,
    int levelBefore, const List<int>& statsBefore, SuperStarProgressionType type, const std::string& bossBreaker)
{
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(groupId);
    if (!superstar) return;
    Report("ss_progression", [&] {
        const std::string id = LongIdOf(*superstar);
        const int rarity = superstar->Form->Rarity();
        ReportFields fields{{"ss_level_up_type", NameOfStep(type)}, {"ss_id", id}, {"ss_name", NameIn(id, *superstar)},
            {"ss_rarity", std::to_string(rarity) + "Star"}, {"ss_full_stars", superstar->StartedRarity},
            {"ss_hollow_stars", rarity - superstar->StartedRarity}, {"power_rating_before", talentBefore},
            {"power_rating_after", superstar->Talent()}, {"ss_level_before", levelBefore}, {"ss_level_after", superstar->Level()}};
        fields.reserve(100);
        const List<int> statsNow = GetPlayerStats(*superstar);
        for (const auto& [before, after, stat] : kStats) fields.push_back({before, ValueOf(statsBefore, stat)});
        for (const auto& [before, after, stat] : kStats) fields.push_back({after, ValueOf(statsNow, stat)});
        AddMoves(fields, *superstar, abilitiesBefore);
        AddWrestlerBossBreakerData(fields, *superstar, bossBreaker);
        return fields;
    });
}

void LKAnalyticsManager::TrackSSLevelup(const Ptr<WrestlerItem>& superstar, const List<int>& statsBefore, const List<int>& statsNow,
    bool evolved, bool meetsRequirement, int64_t softCurrency, bool awakened, int collectionMax, bool fused)
{
    using Type = SuperStarProgressionType;
    Report("ss_level_up", [&] {
        const Type type = fused ? Type::FUSE : evolved ? Type::EVO : awakened ? Type::AWAKEN : Type::DEFAULT;
        ReportFields fields = {{"progression_type", NameOfStep(type)}, {"level_up", type == Type::DEFAULT}, {"ss_id", LongIdOf(*superstar)},
            {"ss_name", superstar->Form->Name()}, {"ss_base_rarity", superstar->StartedRarity},
            {"ss_evo_rarity", superstar->Form->Rarity()}, {"ss_level", superstar->Level()}, {"soft_currency", -softCurrency},
            {"clicks", 0}};
        static constexpr struct {
            const char *before, *after;
            WrestlerStat stat;
        } kPairs[] = {{"purple_before", "purple_after", WrestlerStat::CHT}, {"yellow_before", "yellow_after", WrestlerStat::RES},
            {"red_before", "red_after", WrestlerStat::PWR}, {"blue_before", "blue_after", WrestlerStat::AGI},
            {"green_before", "green_after", WrestlerStat::TEC}, {"black_before", "black_after", WrestlerStat::ATK},
            {"health_before", "health_after", WrestlerStat::HP}};
        for (const auto& [before, after, stat] : kPairs) {
            fields.push_back({before, ValueOf(statsBefore, stat)});
            fields.push_back({after, ValueOf(statsNow, stat)});
        }
        fields.push_back({"collection_size", PlayerInfoScript::Resources().Wrestlers.Count()});
        fields.push_back({"collection_max", collectionMax});
        fields.push_back({"meets_reqs", meetsRequirement});
        fields.push_back({"can_evo", superstar->IsMaxLevel()});
        return fields;
    });
}

// ---- One move. What was there before waits for the server's answer.

static Value s_skillUp;
static const OnReload s_forgetSkillUp([] { s_skillUp = {}; });

void LKAnalyticsManager::SetParametersForAbilitySkillUpDataTrack(
    const Ptr<WrestlerItem>& superstar, const Ptr<AbilityItem>& move, int price)
{
    Guarded("ability_skill_up", [&] {
        const bool isUsed = superstar->AbilitySet.Any([&](const Ptr<AbilityItem>& one) { return one && one->GetID() == move->GetID(); });
        s_skillUp = ValueMap{{"ss_id", LongIdOf(*superstar)}, {"ss_name", superstar->Form->Name()},
            {"ss_base_rarity", superstar->StartedRarity}, {"ss_evo_rarity", superstar->Form->Rarity()}, {"ss_level", superstar->Level()},
            {"ability_id", move->GetID()}, {"ability_level_start", move->StoredLevel()}, {"is_equipped", isUsed}, {"merge_qty", price}};
    });
}
void LKAnalyticsManager::SendAbilitySkillUpDataTrack(const AbilityItem& move, const std::string& spent)
{
    const Value fields = std::exchange(s_skillUp, {});
    if (!fields.IsMap()) return;
    fields.Set("ability_level_end", move.StoredLevel());
    fields.Set("merged_poster", spent);
    ReportMap("ability_skill_up", fields);
}

// ---- Those who help it

static void AddBuffs(const Value& fields, const BuffList& buffs)
{
    std::string types, effects;
    for (int i = 0; i < buffs.Count(); ++i) {
        const BuffData& buff = *buffs[size_t(i)];
        const std::string number = std::to_string(i + 1);
        if (buff.ParamType == BuffParamType::Percent) fields.Set("buff_value_percentage_" + number, ToInt(std::floor(buff.Value * 100)));
        if (buff.ParamType == BuffParamType::Absolute) fields.Set("buff_value_absolute_" + number, buff.Value);
        types += (i ? "," : "") + std::string(NameOf(buff.Type));
        effects += (i ? "," : "") + std::string(NameOf(buff.Effect));
        fields.Set("buff_id_" + number, buff.BuffID);
        fields.Set("buff_type_" + number, types);
        fields.Set("buff_modifier_" + number, effects);
    }
}

void LKAnalyticsManager::TrackTrainer(const Ptr<WrestlerItem>& trainee, const Ptr<WrestlerItem>& trainer, bool comes)
{
    Guarded("trainer", [&] {
        const Value fields = ValueMap{{"type", comes ? "assign" : "remove"}};
        if (trainee && trainer) {
            fields.Set("ss_id_assign", LongIdOf(*trainer));
            fields.Set("ss_name_assign", trainer->Form->Name());
            fields.Set("ss_level_assign", trainer->Level());
            fields.Set("ss_talent_score_assign", trainer->Talent());
            fields.Set("ss_id_receive", LongIdOf(*trainee));
            fields.Set("ss_name_receive", trainee->Form->Name());
            fields.Set("ss_level_receive", trainee->Level());
            fields.Set("ss_talent_score_received", trainee->Talent());
            fields.Set("ss_trainers_received", trainee->GetTrainerCount() + (comes ? 1 : -1));
            const BuffList all = TrainerDataManager::Instance().GetActiveBuffAsTrainer(*trainer, TrainerDataManager::Order::OfTable);
            AddBuffs(fields, TrainerDataManager::GetFilteredBuff(all, TrainerDataManager::TrainerType::User));
        }
        ReportMap("trainer", fields);
    });
}

// "plus_perc_0.1_movedamage|plus_abs_20_health"
static std::string DescribeBonus(const WrestlerItem& trainer)
{
    std::string text;
    const int talent = trainer.Talent();
    for (const Ptr<TrainerData>& row : TrainerDataManager::Instance().GetTrainerBuffs(trainer.Form->GroupID()))
        if (row->IsForTalent(talent)) text += BuffData(*row).GetEntourageBonusAnalytic_R49(row->param1());
    return ToLower(text.substr(std::min(text.find_first_not_of('|'), text.size())));
}

void LKAnalyticsManager::TrackEntourageEvent(
    const std::string& action, const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool isEffective, int slot)
{
    Guarded("entourage", [&] {
        if (!trainer || !trainer->Form) return;
        const std::string group(trainer->Form->GroupID());
        const List<Ptr<TrainerData>>& rows = TrainerDataManager::Instance().GetTrainerBuffs(group);
        if (rows.empty()) return;
        if (trainee && slot == -1) slot = trainee->FindTrainerIndex(group);
        const std::string lowest = WrestlerItem::GetLowestWrestlerIDOnSSGroup(group);
        Report("entourage", {{"entourage_action", action}, {"entourage_type", NameOf(rows[0]->entourageType())},
                                {"ss_id", trainee ? LongIdOf(*trainee) : "", bool(trainee)},
                                {"ss_name", trainee ? trainee->Form->Name() : "", bool(trainee)},
                                {"ss_entourage_id", WrestlerMappingSTLDataManager::Instance().GetLongKey(lowest)},
                                {"ss_entourage_name", trainer->Form->Name()}, {"entourage_ability", rows[0]->BuffID()},
                                {"entourage_slot", slot + 1}, {"is_benefit", isEffective}, {"entourage_bonus", DescribeBonus(*trainer)}});
    });
}
