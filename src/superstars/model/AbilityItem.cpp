/*
 * Turns a move's table row, level and training points into the numbers it has at that level.
 * Constructors given a row or id, and Deserialize, set Type from the row; the value getters turn
 * AbilityLevel into a growth fraction and read the row or its script there. Progress is kept
 * twice, as TotalXP and as a level with XP inside it. Neither follows a change to the other until
 * a Convert function is called with the rarity.
 */
#include "superstars/model/AbilityItem.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/TriggerScriptData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/PassiveAbilityData.h"
#include "superstars/rows/TPTableData.h"
#include "superstars/rows/WrestlerData.h"
#include <cmath>

static Ptr<AbilityData> FindRow(std::string_view id, bool passive)
{
    return passive ? PassiveAbilityDataManager::Instance().GetData(id) : AbilityDataManager::Instance().GetData(id);
}

AbilityItem::AbilityItem(Ptr<AbilityData> row, bool passive, bool consumable)
    : Form(std::move(row)), isPassive(passive), isConsumable(consumable)
{
    ReadType();
}
AbilityItem::AbilityItem(std::string_view id, bool passive) : Form(FindRow(id, passive)), isPassive(passive) { ReadType(); }
AbilityItem::AbilityItem(Ptr<AbilityData> row, int level, int priority, int rarity, bool passive)
    : Form(std::move(row)), isPassive(passive), AbilityPriority(priority), m_level(level)
{
    // XP is still 0 here, so TotalXP becomes the price of just reaching the level, which the
    // initialiser list has already set.
    ConvertLevelAndTPToTotalTP(rarity);
    ReadType();
}
AbilityItem::AbilityItem(const QuestLoadoutEntry& entry, int rarity)
    : AbilityItem(entry.Ability, entry.AbilityLevel, entry.AbilityPriority, rarity, /*passive*/ false)
{
}

Ptr<AbilityItem> AbilityItem::FromRecord(const Value& record, bool passive)
{
    // The passive flag must be set before Deserialize, which picks the table by it. The move stays
    // at level 1 until ConvertTotalTPToLevelAndTP is called.
    const auto move = New<AbilityItem>(passive);
    move->Deserialize(record);
    return move;
}

void AbilityItem::ReadType()
{
    Type = AbilityType::None;
    if (!Form) return;
    if (Form->AutomaticPin()) Type = Type | AbilityType::Finisher;
    if (Form->TriggerScript() == "GenericSubmission") Type = Type | AbilityType::Submission;
    if (Form->Defensive()) Type = Type | AbilityType::Defensive;
}

std::string_view AbilityItem::GetID() const { return Form ? Form->ID : std::string_view(); }

int AbilityItem::AbilityLevel() const
{
    // Without a callback the stored level comes back unclamped. With one, level 9 plus a bonus of
    // 3 under a MaxLevel of 10 gives 10, and a large negative bonus gives 1.
    if (!getAbilityLevelBonusCallback) return m_level;
    int bonus = getAbilityLevelBonusCallback(Form ? Form->CType() : GemType::None);
    return std::max(1, std::min(m_level + bonus, Form ? Form->MaxLevel() : 1));
}

static float CurveAt(float levelPct) { return float(std::pow(2.0, double(levelPct)) - 1); }

float AbilityItem::LevelPctAt(int level) const
{
    const int maxLevel = Form ? Form->MaxLevel() : 1;
    // A move with a single level counts as fully grown, which also avoids dividing by zero. Level
    // 3 of 5 gives 2 / 4 = 0.5; a level above the maximum gives more than 1.
    return maxLevel < 2 ? 1 : float(int64_t(level) - 1) / float(maxLevel - 1);
}
float AbilityItem::ExpCurve() const { return CurveAt(LevelPct()); }

// In exact arithmetic this is the straight line. Going over the curve rounds differently, and players see that in the values.
float AbilityItem::GrowthAt(int level) const
{
    const float straight = LevelPctAt(level), curve = CurveAt(straight);
    return curve + (straight - curve);
}

int AbilityItem::Cost1() const { return Form ? Form->Cost1().At(LevelGrowth()) : 1; }
int AbilityItem::CoolDown() const { return Form ? Form->Cooldown().At(LevelGrowth()) : 0; }
int AbilityItem::TalentScoreAbility() const
{
    return Form ? Grow(Form->MinTalentScoreAbility(), Form->MaxTalentScoreAbility(), LevelGrowth()) : 0;
}

int AbilityItem::Damage() const
{
    const Ptr<TriggerScriptData> script = Form ? Form->triggerScriptData() : nullptr;
    return script ? scaleDamage + script->Damage().At(LevelGrowth()) : 0;
}
// For a move that runs with another one's script. What the foe adds counts before the fraction is cut.
int AbilityItem::CalcDamage(const TriggerScriptData& script, bool preview, float previewGrowth) const
{
    const MinMaxVal& damage = script.Damage();
    // A growth of 0 is a real value, so a flag tells whether previewGrowth counts. With damage 10
    // to 20, growth 0.5 and scaleDamage 3 the result is 10 + ToInt(5 + 3) = 18.
    float growth = preview ? previewGrowth : LevelGrowth();
    return damage.Min() + ToInt(growth * float(damage.Max() - damage.Min()) + float(scaleDamage));
}

int AbilityItem::TriggerVal(int number) const
{
    const Ptr<TriggerScriptData> script = Form ? Form->triggerScriptData() : nullptr;
    return script ? GetTriggerVal(number, *script) : 0;
}
int AbilityItem::GetTriggerVal(int number, const TriggerScriptData& script, bool useGrowth, float growth) const
{
    int value = script.TriggerVal(number).At(useGrowth ? growth : LevelGrowth());
    // The side comes from the HUD's open popup, so without a battle scene and a HUD the value
    // stays unboosted.
    if (script.IsDamage(number) && SceneFlowManager::InBattleScene() && BattleHudControllerUI_R50::HasInstance()) {
        PlayerType side = BattleHudControllerUI_R50::Instance()->AbilityPopupShowingPlayer;
        value = ToInt(
            BoostController::Instance()->ApplyDamage(side, float(value), 0, {.secondary = script.SecondlyEffect(), .script = &script}));
    }
    // Added after the boosts so that they don't raise it: 40 boosted to 60, with a scaleVal1 of 5,
    // gives 65.
    if (number == 1) value += scaleVal1;
    if (number == 2 && scaleBleedDamage && Form && Form->TriggerScript() == "ChanceToCauseBleed") value += scaleBleedDamage;
    return value;
}

Map<std::string, ParamValue> AbilityItem::BuildParameterDict(const TriggerScriptData& script) const
{
    Map<std::string, ParamValue> parameters;
    for (int i = 1; i <= TriggerScriptData::kValues; ++i) parameters.Set("val" + std::to_string(i), GetTriggerVal(i, script));
    for (int i = 1; i <= TriggerScriptData::kValues; ++i) {
        parameters.Set("TriggerMinVal" + std::to_string(i), script.TriggerVal(i).MinVal());
        parameters.Set("TriggerMaxVal" + std::to_string(i), script.TriggerVal(i).MaxVal());
    }
    return parameters;
}

void AbilityItem::ConvertTotalTPToLevelAndTP(int rarity)
{
    m_level = 1;
    XP = TotalXP;
    Ptr<TPTableData> prices = TPTableDataManager::Instance().GetData(std::to_string(rarity));
    if (!prices) return;
    // With costs 10 and 20, a total of 25 pays the first, can't pay the second and ends at level 2
    // with XP 15. Points left after the last price stay in XP, as do all points when there is no
    // table.
    for (int price : prices->costs) {
        if (XP < price) break;
        XP -= price;
        ++m_level;
    }
}
void AbilityItem::ConvertLevelAndTPToTotalTP(int rarity)
{
    TotalXP = XP;
    Ptr<TPTableData> prices = TPTableDataManager::Instance().GetData(std::to_string(rarity));
    if (!prices || prices->costs.empty()) return;
    // Levels past the table cost its last price each: level 5 with a level count of 2 leaves 5 - 1
    // - 2 = 2 of them. The opposite conversion stops at the last price, so it gives their points
    // back as XP.
    const int64_t levelsBeyondTable = std::max<int64_t>(0, int64_t(m_level) - 1 - prices->GetLevelCount());
    TotalXP = ToInt(double(XP) + prices->GetSpentTP(m_level) + double(levelsBeyondTable) * prices->costs.back());
}

int AbilityItem::GetAbilityLevelCap(const WrestlerItem& wrestler)
{
    constexpr int kCapOfUnlistedRungs = 2;
    const int rung = wrestler.Form->TierRarityToInt();
    const auto& caps = MiscParams::Instance().AbilityLevelCapByTier;
    return rung >= 0 && rung < int(std::size(caps)) ? caps[rung] : kCapOfUnlistedRungs;
}

std::string AbilityItem::GetAbilityIdWithRarity(std::string_view id, int rarity)
{
    constexpr size_t kStarsLength = std::string_view("3Star").size();
    std::string result;
    for (size_t i = 0; i < id.size(); ++i) {
        result += id[i];
        // The length test must come first, as it keeps id[i + 1] and substr in range. A single
        // digit is matched: "Slam_3Star_A" with rarity 5 becomes "Slam_5Star_A".
        bool isStars = id[i] == '_' && i + 1 < id.size() && id[i + 1] >= '0' && id[i + 1] <= '9' && id.substr(i + 2, 4) == "Star";
        if (!isStars) continue;
        result += std::to_string(rarity) + "Star";
        // Lands on the last letter of the old star count; the loop's own step then moves past it.
        i += kStarsLength;
    }
    return result;
}

void AbilityItem::SaveToDict(Value& record) const
{
    record.Set("ID", GetID());
    // The level is not written, so a change made with SetAbilityLevel needs
    // ConvertLevelAndTPToTotalTP before saving.
    record.Set("Xp", TotalXP);
}
void AbilityItem::Deserialize(const Value& record)
{
    const std::string id = TFUtils::LoadString(record, "ID", "");
    Form = FindRow(id, isPassive);
    if (!Form) LogWarning("A move that no table knows: " + id);
    TotalXP = TFUtils::LoadInt(record, "Xp", 0);
    ReadType();
}
