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

FLAT_TABLE(0, BossBreakerDataManager, "db_BossBreaker.bin", BossBreakerFlatBuffer, ID)
FLAT_TABLE(0, BossBreakerTriggerScriptDataManager, "db_BossBreakerTriggerScript.bin", BossBreakerTriggerScriptFlatBuffer, ID)

static bool IsFirstLevelFree(const BossBreakerFlatBufferDataRaw& row)
{
    const auto* costs = row.E();
    const auto* requirements = row.F();
    const bool costsNothing = costs && costs->size() > 0 && costs->Get(0) == 0;
    const bool asksForNothing = !requirements || requirements->size() == 0 || requirements->Get(0)->G1() == 0;
    return costsNothing && asksForNothing;
}

SuperstarStyleType BossBreakerData::subclassType() const { return SuperstarStyleType(raw->A()); }
std::string BossBreakerData::icon() const { return "UI/R53/Icon/BossBreaker/" + std::string(View(raw->B())); }
std::string_view BossBreakerData::name() const { return View(raw->C()); }
List<std::string> BossBreakerData::primaryTriggersID() const { return ListOf(raw->G()); }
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

std::string BossBreakerTriggerScriptData::Desc() const
{
    std::string text = ZQXLocalization::Get(m_description);
    text = ReplaceAll(text, "<damage>", std::to_string(m_damage));
    text = ReplaceAll(text, "<duration>", std::to_string(m_duration));
    text = ReplaceAll(text, "<targetCount>", m_isForAll ? ZQXLocalization::Get("!!R53_BOSSBREAKER_TARGET_ALL") : std::to_string(m_targets));
    for (int place = 0; place < kValues; ++place) text = ReplaceAll(text, Format("<val{0}>", place + 1), Shown(m_values[place]));
    return text;
}

BossBreakerItem::BossBreakerItem(Ptr<BossBreakerData> row, int level, bool unlocked)
    : Form(std::move(row)), Level(level), IsUnlocked(unlocked)
{
    if (!Form) {
        Level = 0;
        IsUnlocked = false;
    } else if (!IsUnlocked && Level == 0 && IsFirstLevelFree(*Form->raw)) {
        UpdateLevel(1);
    }
}
