#include "superstars/rows/AbilityData.h"
#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/GemColors.h"
#include "battle/rules/TriggerScriptData.h"
#include "core/ZQXLocalization.h"
#include "data/FlatTable.h"
#include "data/tables/Ability_generated.h"
#include "engine/core/Any.h"
#include "engine/core/Text.h"

FLAT_TABLE(17, AbilityDataManager, "db_Ability.bin", AbilityFlatBuffer, ID)

std::string AbilityData::Name() const { return ZQXLocalization::Get(View(raw->A0())); }
std::string_view AbilityData::AnimTrigger() const { return View(raw->A1()); }
std::string AbilityData::MoveCardIconTexture() const { return "UI/Gems/" + std::string(View(raw->A2())); }
std::string AbilityData::MoveCardIconShadowTexture() const { return "UI/GemShadows/" + std::string(View(raw->A2())); }
int AbilityData::MaxLevel() const { return raw->B0(); }
GemType AbilityData::CType() const { return Parse(View(raw->B1()), GemType::Red); }
MinMaxVal AbilityData::Cost1() const { return {raw->B2(), raw->B3()}; }
MinMaxVal AbilityData::Cooldown() const { return {raw->B5(), raw->B6()}; }
std::string_view AbilityData::TriggerScriptID() const { return View(raw->B4()); }
bool AbilityData::Defensive() const { return raw->B7(); }
bool AbilityData::EndTurn() const { return raw->B8(); }
bool AbilityData::ExtraTurn() const { return raw->B9(); }
bool AbilityData::FreezePinMeter() const { return raw->Ba(); }
bool AbilityData::AutomaticPin() const { return raw->C0(); }
bool AbilityData::PlayAnimAfterScript() const { return raw->C1(); }
bool AbilityData::GenerateMP() const { return raw->C2(); }
int AbilityData::CostToLearn() const { return raw->C3(); }
int AbilityData::GemMatchPriority() const { return raw->D0(); }
int AbilityData::MinTalentScoreAbility() const { return raw->C4(); }
int AbilityData::MaxTalentScoreAbility() const { return raw->C5(); }

const Ptr<TriggerScriptData>& AbilityData::triggerScriptData()
{
    if (!m_triggerScript) m_triggerScript = FindTriggerScript(TriggerScriptID());
    return m_triggerScript;
}
Ptr<TriggerScriptData> AbilityData::FindTriggerScript(std::string_view id) const
{
    return TriggerScriptDataManager::Instance().GetData(id);
}
std::string_view AbilityData::TriggerScript()
{
    const Ptr<TriggerScriptData>& row = triggerScriptData();
    return row ? row->TriggerScript() : std::string_view();
}

ParamValue AbilityData::ParseValData(std::string_view text, bool& damage)
{
    size_t colon = text.find(':');
    damage = colon != text.npos && Trim(text.substr(0, colon)) == "Damage";
    if (!damage) return ParseParam(text);
    std::string_view value = text.substr(colon + 1);
    return ParseParam(value.substr(0, value.find(':')));
}

Color AbilityData::GetGemColorForText() const { return ColorsOf(CType()).onText; }
std::string_view AbilityData::GetStringGemColorForText() const { return ColorsOf(CType()).digits; }
Color AbilityData::GetNameColor() const { return Lerp(GetGemColorForText(), {1, 1, 1, 1}, 0.42f); }
Color AbilityData::GetGemColor() const { return ColorsOf(CType()).plain; }
std::string AbilityData::GetColorName() const
{
    std::string_view key = ColorsOf(CType()).nameKey;
    return key.empty() ? std::string() : ZQXLocalization::Get(key);
}
std::string_view AbilityData::GetMoveType() const
{
    return View(raw->A2()).find("Gem_Frame_Finisher") == std::string_view::npos ? "" : "FINISHER";
}

std::string AbilityData::GetAbilityAssetBundleName() const { return LKAssetBundleDownloader::GetAbilityAssetBundleName(AnimTrigger()); }

Routine AbilityData::LoadAbilityAssetBundleRoutine(const Ptr<AbilityData>& move, HeldBundle::Done done, Any parameter)
{
    return HeldBundle::Load({move, &move->m_animBundle}, move->GetAbilityAssetBundleName(), true, std::move(done), std::move(parameter));
}

void AbilityDataManager::UnloadAllAbilities()
{
    if (!ZQXResourceManager::IsUsingAssetBundles()) return;
    for (const Ptr<AbilityData>& row : GetDatabase()) row->UnloadAbilityAssetBundle();
}
