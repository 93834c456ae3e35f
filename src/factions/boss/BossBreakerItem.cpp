#include "factions/boss/BossBreakerItem.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/BossBreaker_generated.h"
#include "data/tables/BossBreakerTriggerScript_generated.h"
#include "engine/core/Any.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "ui/text/Grouped.h"

FLAT_TABLE(0, BossBreakerDataManager, "db_BossBreaker.bin", BossBreakerFlatBuffer, ID)
FLAT_TABLE(0, BossBreakerTriggerScriptDataManager, "db_BossBreakerTriggerScript.bin", BossBreakerTriggerScriptFlatBuffer, ID)

SuperstarStyleType BossBreakerData::subclassType() const { return SuperstarStyleType(raw->A()); }
std::string BossBreakerData::icon() const { return "UI/R53/Icon/BossBreaker/" + std::string(View(raw->B())); }
std::string_view BossBreakerData::name() const { return View(raw->C()); }
List<std::string> BossBreakerData::primaryTriggersID() const { return ListOf(raw->G()); }
List<int> BossBreakerData::levelupCost() const { return ListOf(raw->E()); }
List<BBLevelUnlockRequirement> BossBreakerData::levelUnlockRequirement() const
{
    List<BBLevelUnlockRequirement> all;
    if (raw->F())
        for (const auto* row : *raw->F()) all.Add({BBLevelUnlockRequirementType(row->G1()), row->G2()});
    return all;
}
std::string_view BossBreakerData::animationName() const { return View(raw->D()); }
std::string_view BossBreakerData::animation3SSName() const { return View(raw->K()); }
Routine BossBreakerData::LoadAbilityAssetBundleRoutine(const Ptr<BossBreakerData>& row, HeldBundle::Done done, Any parameter, bool is3SS)
{
    const std::string_view name = is3SS && row->HasAnim3SS() ? row->animation3SSName() : row->animationName();
    return HeldBundle::Load(
        {row, &row->m_animBundle}, LKAssetBundleDownloader::GetAbilityAssetBundleName(name), true, std::move(done), std::move(parameter));
}

void BossBreakerDataManager::UnloadAllAbilities()
{
    if (!ZQXResourceManager::IsUsingAssetBundles()) return;
    for (const Ptr<BossBreakerData>& row : GetDatabase()) row->UnloadAbilityAssetBundle();
}

void BossBreakerTriggerScriptData::Populate(const BossBreakerTriggerScriptFlatBufferDataRaw& raw)
{
    ChargeTime = raw.A2();
    BMKey = View(raw.G1());
    BMValue = View(raw.G2());
    m_description = View(raw.F1());
    m_damage = raw.A1();
    m_duration = raw.C1();
    m_targets = raw.D1();
    m_isForAll = m_targets >= MAX_TARGET || View(raw.D0()) == "AllTeammates";
    const std::string_view values[] = {View(raw.B0()), View(raw.B1()), View(raw.B2()), View(raw.B3()), View(raw.B4())};
    std::ranges::copy(values, m_values);
}

static std::string Shown(const std::string& text)
{
    const ParamValue value = AbilityData::ParseValData(text);
    const std::optional<int> number = NumberOf(value);
    return number ? std::to_string(std::abs(*number)) : AbilityItem::R26ConvertToString(value);
}

std::string BossBreakerTriggerScriptData::Describe(std::string (*show)(const std::string& value)) const
{
    std::string text = ZQXLocalization::Get(m_description);
    text = ReplaceAll(text, "<damage>", show(Grouped(m_damage)));
    text = ReplaceAll(text, "<duration>", show(std::to_string(m_duration)));
    text = ReplaceAll(
        text, "<targetCount>", show(m_isForAll ? ZQXLocalization::Get("!!R53_BOSSBREAKER_TARGET_ALL") : std::to_string(m_targets)));
    for (int place = 0; place < kValues; ++place) text = ReplaceAll(text, Format("<val{0}>", place + 1), show(Shown(m_values[place])));
    return text;
}
std::string BossBreakerTriggerScriptData::Desc() const
{
    return Describe([](const std::string& value) { return value; });
}
std::string BossBreakerTriggerScriptData::DescColor() const
{
    const auto stress = [](const std::string& value) { return "<color=@mint>" + value + "</color>"; };
    return ReplaceAll(Describe(stress), "%", stress("%"));
}

// ---- One as a superstar has it

BossBreakerItem::BossBreakerItem(Ptr<BossBreakerData> row, int level, bool unlocked)
    : Form(std::move(row)), Level(level), IsUnlocked(unlocked)
{
    if (!Form) {
        Level = 0;
        IsUnlocked = false;
    } else if (!IsUnlocked && Level == 0 && GetNextCost() == 0 && !HasUpgradeRequirement()) {
        UpdateLevel(1);
    }
}

std::optional<int> BossBreakerItem::GetNextCost() const
{
    const List<int> costs = Form ? Form->levelupCost() : List<int>();
    return Level < costs.Count() ? std::optional(costs[size_t(std::max(Level, 0))]) : std::nullopt;
}
BBLevelUnlockRequirement BossBreakerItem::GetNextRequirement() const
{
    const List<BBLevelUnlockRequirement> all = Form ? Form->levelUnlockRequirement() : List<BBLevelUnlockRequirement>();
    return Level < all.Count() ? all[size_t(std::max(Level, 0))] : BBLevelUnlockRequirement();
}

Ptr<BossBreakerTriggerScriptData> BossBreakerItem::GetPrimaryTriggerScriptData() const
{
    const List<std::string> scripts = Form ? Form->primaryTriggersID() : List<std::string>();
    if (scripts.Count() < GetShownLevel()) return nullptr;
    return BossBreakerTriggerScriptDataManager::Instance().GetData(scripts[size_t(GetShownLevel() - 1)]);
}
int BossBreakerItem::GetChargeTime() const
{
    const Ptr<BossBreakerTriggerScriptData> script = GetPrimaryTriggerScriptData();
    return script ? script->ChargeTime : 0;
}
